#pragma once

#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/PopUp.h"

// Raises a piece of equipment: once, or by itself until the server refuses.
class EqlevelUpView : public PopUp {
public:
    static Ref<EqlevelUpView> create() { return createWithInit<EqlevelUpView>(); }
    void bind(Binder& layout) override;
    void load(const gameobject::UserEquipment& piece);
    // What the server answered. Its numbers show when the rise has been told.
    void upToLevel(int level);
    void stop() { _isAutomatic = false; }

private:
    void refreshByLevel();
    void showLevel();
    void showStat(std::size_t row, const gameobject::EqProperty& now, const gameobject::EqProperty& next);
    void showPrice();
    void tellGain(const gameobject::Equipment& raised);
    void goOn();
    void levelup();
    void autoLevelup();

    int _piece = 0;
    Ref<const gameobject::Equipment> _shown;
    bool _isAutomatic = false;
    Ref<Label> _nameLabel, _LevelLabel, _LevelUpLabel, _upLevel, _golds, _RemainStones, _Stones;
    Ref<HeroCardIconItem> _eqCurrentIcon;
    Ref<Sprite> _loop;
    Weak<Label> _gain;
    std::vector<Ref<Node>> _propertyNode;
    std::vector<Ref<Label>> _propertyName, _property, _propertyUp;
};
