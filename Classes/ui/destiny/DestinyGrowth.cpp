#include "Classes/ui/destiny/DestinyGrowth.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/util/Sum.h"

using gameobject::Destiny;
using gameobject::UserDestiny;

namespace {

const gameobject::DestinyExp* costsOf(const UserDestiny& destiny) {
    return util::tables().getDestinyExpByQuality(destiny.getDestiny()->getQuality());
}

}  // namespace

DestinyGrowth::DestinyGrowth(const UserDestiny& destiny)
    : _costs(costsOf(destiny)), _level(destiny.getLevel()), _exp(destiny.getExp()) {}

int DestinyGrowth::needed() const {
    return _costs ? _costs->getExp(_level) : 0;
}

int DestinyGrowth::percent() const {
    if (isFull()) return 100;
    return needed() > 0 ? int(std::int64_t(_exp) * 100 / needed()) : 0;
}

void DestinyGrowth::add(int exp) {
    _exp = util::sum(_exp, exp);
    for (int cost; (cost = needed()) > 0 && _exp >= cost; ++_level) _exp -= cost;
}

// White destinies are worth the same at any level.
int DestinyGrowth::getTotalExp(const UserDestiny& food) {
    constexpr int white = 1;
    const auto* costs = costsOf(food);
    if (!costs) return 0;
    if (food.getDestiny()->getQuality() == white) return costs->getDevourExp();
    return util::sum(costs->getDevourExp(),
                     util::sum(util::tables().getTotalDestinyExp(costs, food.getLevel()), food.getExp()));
}
