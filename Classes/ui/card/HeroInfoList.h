#pragma once

#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/RecordList.h"

// A group that a hero belongs to.
struct HeroGroup : Object {
    HeroGroup(const gameobject::Group& group, gameobject::UserHero* hero) : group(group), hero(hero) {}
    const gameobject::Group& group;  // a row of the table
    const Ref<gameobject::UserHero> hero;
};

// With whom a hero is stronger.
class HeroInfoList : public RecordList {
public:
    static Ref<HeroInfoList> create() { return createWithInit<HeroInfoList>(); }
    void onLoaded() override;
    void listreload(gameobject::UserHero* hero);
    Size rowSizeAt(ListView* list, int index) override;
};

// One such group. Partners who fight beside the hero are lit, and what the group gives once it is complete.
class HeroInfoItemCell : public RecordRow<HeroGroup> {
public:
    static Ref<HeroInfoItemCell> create() { return make<HeroInfoItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(HeroGroup* entry) override;

private:
    void showGains(const gameobject::Group& group, bool isComplete);

    Ref<Label> _groupName, _labelDesc;
    std::vector<Ref<Label>> _name, _labelAdd;
    std::vector<Ref<HeroCardIconItem>> _head;
};
