#pragma once

#include "Classes/data/Arena.h"
#include "Classes/object/Features.h"
#include "Classes/widgets/RecordList.h"

// A player's row in a ranking. The first three have a medal and a colour of their own.
struct RankRow {
    Ref<Label> place, name, points;
    Ref<Sprite> medal;

    void bind(Binder& layout, const char* pointsName);
    // The medals are frames such as "tower_rank_no1.png".
    void show(int index, const std::string& player, int count, const std::string& medals) const;
};

class PVPInfoItemCell : public RecordRow<gameobject::PVPRank> {
public:
    static Ref<PVPInfoItemCell> create() { return make<PVPInfoItemCell>(); }
    void bind(Binder& layout) override { _row.bind(layout, "_pointLabel"); }
    void onInit(gameobject::PVPRank* rank) override {
        _row.show(index(), rank->getNickname(), rank->getPoint(), "pvp_rank_no");
    }

private:
    RankRow _row;
};

class TowerRankItemCell : public RecordRow<gameobject::TowerRank> {
public:
    static Ref<TowerRankItemCell> create() { return make<TowerRankItemCell>(); }
    void bind(Binder& layout) override { _row.bind(layout, "_floorLabel"); }
    void onInit(gameobject::TowerRank* rank) override {
        _row.show(index(), rank->getUserName(), rank->getTopScore(), "tower_rank_no");
    }

private:
    RankRow _row;
};
