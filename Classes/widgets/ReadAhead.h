#pragma once

#include <deque>
#include <set>

#include "Classes/widgets/Common.h"

// Reads files before they are shown, so that no frame has to wait for them, and keeps them for as long as it lives.
// Other threads decode the pictures.
class ReadAhead : public Object {
public:
    // Pictures, sheets, layouts and sounds, read in the order of asking; again: no effect.
    void want(const std::vector<std::string>& files);
    // The same before all others.
    void wantFirst(const std::vector<std::string>& files);
    bool isFirstThere() const { return _first.empty(); }

protected:
    // Keeps what is there, such as a texture.
    virtual void read(const std::string& file);

private:
    void begin();
    std::deque<std::string>& unread();
    void readNext();
    void readPictures();  // as many as are decoded and a frame has time for
    void readMore(float);

    std::set<std::string> _known;
    std::deque<std::string> _first, _rest;  // still to be read
    std::vector<Ref<Object>> _held;
};
