#pragma once

#include "Classes/fight/ResultScreens.h"
#include "Classes/ui/fightPrepared/result/Spoils.h"

// The places of a page of spoils: amounts with their picture, and icons.
struct SpoilsPage {
    std::vector<Ref<Node>> _amount;
    std::vector<Ref<Sprite>> _typeSprite;
    std::vector<Ref<Label>> _ttf;
    Ref<Layer> _itemLayer;

    void bind(Binder& layout);
    void show(const Spoils& spoils);
};

// After a won battle: its stars, and what it has brought. Amounts come first, then the things; once all has been shown,
// the player may go back and forth between them.
class WinResultView : public BattleVictory {
public:
    static Ref<WinResultView> create() { return createWithInit<WinResultView>(); }
    void bind(Binder& layout) override;
    void fillData(const util::ReplyList& rewards, int success) override;
    void close();

private:
    void played(const std::string& sequence);
    void refresh(float);

    SpoilsPage _page;
    Ref<const util::ReplyList> _rewards;
    Ref<Menu> _menu;
    Ref<MenuItem> _closeMenuItem;
    Ref<Layer> _wordLayer, _list;
    std::vector<Ref<Sprite>> _star;
    Ref<Node> _places;  // of the stars
};

// Both pages side by side.
class WinResultLayer : public Layer {
public:
    static Ref<WinResultLayer> create() { return createWithInit<WinResultLayer>(); }
    void bind(Binder& layout) override { _page.bind(layout); }
    void fillData(const util::ReplyList& rewards) { _page.show(Spoils(rewards)); }

private:
    SpoilsPage _page;
};
