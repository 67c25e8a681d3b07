// Pen: draws figures and things in units of their own, each part lit from the upper left and edged with ink.
#pragma once

#include <initializer_list>

#include "canvas.h"

namespace art {

struct Spot {
    double x, y;
    bool corner = false;
};

class Pen {
public:
    // One unit is `scale` pixels; `ink` is the width of the outlines in units.
    Pen(Canvas& canvas, double x, double y, double scale, double ink = 0.07, double angle = 0);
    ~Pen();
    Pen(const Pen&) = delete;
    Pen& operator=(const Pen&) = delete;

    Canvas& c;
    double ink;
    Color inkColor = rgb(0x1a1214);

    // Paths.
    Pen& curve(std::initializer_list<Spot> spots, bool close = true);  // smooth through all spots but the corners
    Pen& curve(const std::vector<Spot>& spots, bool close = true);
    Pen& poly(std::initializer_list<Spot> spots, bool close = true);
    Pen& circle(double x, double y, double radius);
    Pen& oval(double x, double y, double rx, double ry);
    Pen& rect(double x, double y, double w, double h, double radius = 0);

    // Paint for the path just made.
    void paint(const Color& color, double shade = 0.34);  // light, shadow and outline
    void flat(const Color& color);                        // no outline
    void line(const Color& color, double width);          // a coloured line with ink edges
    void detail(double width = 0);                        // an ink line
    void thin(const Color& color, double width);          // a line without edges

    // Everything drawn by `paint` is moved, turned (degrees) and scaled.
    template <typename Paint>
    void at(double x, double y, double scale, double degrees, Paint&& paintIt) {
        cairo_save(c.cr());
        cairo_translate(c.cr(), x, y);
        cairo_rotate(c.cr(), degrees * 0.017453292519943295);
        cairo_scale(c.cr(), scale, scale);
        const double before = ink;
        ink /= scale < 0 ? -scale : scale;
        paintIt();
        ink = before;
        cairo_restore(c.cr());
    }
    template <typename Paint>
    void mirrored(Paint&& paintIt) {  // once as it is, once with x turned round
        paintIt();
        cairo_save(c.cr());
        cairo_scale(c.cr(), -1, 1);
        paintIt();
        cairo_restore(c.cr());
    }
};

}  // namespace art
