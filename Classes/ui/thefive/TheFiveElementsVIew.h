#pragma once

#include "Classes/control/TheFiveControl.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"

// Where a hero gets another element, chosen or drawn. Nothing leads here yet.
class TheFiveElementsVIew : public HomePage, public AboutHero, public Shows<control::TheFiveScreen> {
public:
    static Ref<TheFiveElementsVIew> create() { return createWithInit<TheFiveElementsVIew>(); }
    void bind(Binder& layout) override;
    void onLoaded() override { loaded(nullptr); }
    void loaded(gameobject::UserHero* hero) override;

    // A drawn element is found by a light that runs around and slows down.
    void drawMoment(const gameobject::UserHero& card) override;
    void updateUI() override;

private:
    void selectHero();
    void thefiveDraw();
    void thefiveChange();
    void selectTheFive(Node* icon);
    void sendresetArr(int element);
    void light(std::size_t icon);
    void step(float = 0);

    Ref<gameobject::UserHero> _hero;
    bool _isDrawing = false;
    int _counter = 0, _target = 0;
    std::vector<Ref<MenuItem>> _icons;  // by element, from 1
    Ref<Label> _heroName;
    Ref<BitmapLabel> _level, _draw_number, _change_number;
    Ref<MenuItem> _main;
    Ref<Layer> _lightLayer, _roundLayer;
    Ref<Node> _effectNode, _spriteNode;
};
