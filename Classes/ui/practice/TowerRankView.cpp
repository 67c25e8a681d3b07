#include "Classes/ui/practice/TowerRankView.h"

#include "Classes/data/DataManager.h"
#include "Classes/ui/practice/RankCells.h"

void TowerRankView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_rankList", _rankList);
}

void TowerRankView::onLoaded() {
    if (const auto& tower = player().getTowerData()) _rankList->show<TowerRankItemCell>(tower->getRanks());
}
