#include "Classes/ui/activity/DailyRewardDonghua.h"

#include "Classes/data/ConfigDatabase.h"

void DailyRewardDonghua::bind(Binder& layout) {
    layout.member("signln_itemIcon", _icons);
}

void DailyRewardDonghua::loadData(const Ref<gameobject::Reward>& reward) {
    SequencePlayer* player = SequencePlayer::of(this);
    const auto& gifts = reward->getDetails();
    if (!player || gifts.empty()) return close();

    // So many gifts stand in these places, from the left; the layout has a sequence for each number.
    static const std::vector<std::vector<std::size_t>> places{{2}, {2, 4}, {1, 2, 3}, {0, 1, 2, 3}, {0, 1, 2, 3, 4}};
    for (const auto& icon : _icons) icon->setVisible(false);
    const std::size_t count = std::min(gifts.size(), places.size());
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t place = places[count - 1][i];
        if (place >= _icons.size() || !util::tables().getItemByID(gifts[i]->getID())) continue;
        _icons[place]->setRewardItem(gifts[i].get());
        _icons[place]->setVisible(true);
    }
    player->onEnd({this, &DailyRewardDonghua::close});
    player->run(std::to_string(count));
}
