#pragma once

#include "Classes/object/Reward.h"
#include "Classes/widgets/PopUp.h"

// What the arena pays: for the player's rank, for each other rank, and for victories; with the arena's rules.
class PVPRewardView : public PopUp {
public:
    static Ref<PVPRewardView> create() { return createWithInit<PVPRewardView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;

private:
    void showOwn();
    void addRow(const gameobject::OpposeItem& reward, const std::string& title, int row);

    Ref<ScrollView> _list;
    Ref<Node> _myReward, _content, _begin;
    Ref<Label> _myRank, _ruleLabel;
    Ref<Sprite> _detail;
};

class PVPRewardCell : public Layer {
public:
    static Ref<PVPRewardCell> create() { return createWithInit<PVPRewardCell>(); }
    void bind(Binder& layout) override { layout.member("_rewardNode", _rewardNode).member("_title", _title); }
    void load(const gameobject::OpposeItem& reward, const std::string& title);

private:
    Ref<Node> _rewardNode;
    Ref<Label> _title;
};
