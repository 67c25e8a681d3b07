#include "Classes/ui/practice/PVPRewardView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/object/Rules.h"

using gameobject::OpposeItem;

namespace {

constexpr int forVictories = 1, forRank = 2;  // kinds of rewards
constexpr float rowHeight = 60;

// From the first place down, and after how many victories.
constexpr const char* ranks[] = {
    "第1名:",         "第2名:",          "第3名:",        "第4-10名:",     "第11-20名:",
    "第21-50名:",     "第51-200名:",     "第201-500名:",  "第501-1000名:", "第1001-2000名:",
    "第2001-5000名:", "第5001-10000名:", "第10000名以后:"};
constexpr const char* victories[] = {"胜利2场:", "胜利5场:", "胜利10场:", "胜利15场:", "胜利25场:"};

constexpr const char* ruleText =
    "1、每天有10次免费的挑战机会，挑战战斗后有5分钟的CD时间\n"
    "2、次数使用完后，可花费水晶购买次数 ( 与VIP等级有关 )\n"
    "3、挑战冷却时间未到时，可花费水晶消除CD时间\n"
    "4、挑战对手后，胜利获得仙道值，失败 ( 不扣除仙道值 ) 获得少量仙道值，被战胜的对手不扣除仙道值\n"
    "5、可免费刷新对手，刷新无CD时间\n"
    "6、可选择最多5名上仙 ( 根君领导力限制 ) 设置防守阵容\n"
    "7、每天24点重置当日挑战次数\n"
    "8、每天23-24点期间进行斗战圣殿当日胜场数结算，期间不能参加斗战圣殿，根据仙道值排名发送奖励\n"
    "9、每周日23-24点期间进行一次仙道值的排名结算，期间不能参加斗战圣殿，根据仙道值排名发送奖励\n";

// Icons are tagged from 101 on, their counts from 201 on.
void showItems(const OpposeItem& reward, const Node& group, bool onlyKnown) {
    constexpr int icons = 101, counts = 201;
    int place = 0;
    for (const auto& item : reward.getOpposeItemDetail()) {
        auto* icon = dynamic_cast<Sprite*>(group.childByTag(icons + place));
        auto* count = dynamic_cast<Label*>(group.childByTag(counts + place));
        ++place;
        if (!icon || !count) return;
        const bool known = item->getID() >= rules::item::gold && item->getID() <= rules::item::crystals;
        icon->setFrame(
            FrameCache::find(format("pvp_icon_%d.png", known || !onlyKnown ? item->getID() : int(rules::item::gold))));
        icon->setVisible(true);
        count->setText(std::to_string(item->getNum()));
        count->setVisible(true);
    }
}

}  // namespace

void PVPRewardView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_list", _list).member("_content", _content).member("_myReward", _myReward);
    layout.member("_myRank", _myRank)
        .member("_begin", _begin)
        .member("_detail", _detail)
        .member("_ruleLabel", _ruleLabel);
}

// The best ranks stand last in the table.
void PVPRewardView::onLoaded() {
    _ruleLabel->setText(ruleText);
    showOwn();
    const auto& rewards = util::tables().getOpposeItems();
    std::size_t rank = 0, victory = 0;
    int row = 1;
    for (auto each = rewards.rbegin(); each != rewards.rend(); ++each)
        if ((*each)->getOpposeItemType() == forRank && rank < std::size(ranks)) addRow(**each, ranks[rank++], row++);
    _detail->setPosition(_detail->position().x, _begin->position().y - rowHeight * float(row++) + rowHeight / 2);
    for (const auto& each : rewards)
        if (each->getOpposeItemType() == forVictories && victory < std::size(victories))
            addRow(*each, victories[victory++], row++);
    _list->setOffset(_list->lowestOffset());
}

void PVPRewardView::addRow(const OpposeItem& reward, const std::string& title, int row) {
    const auto cell = util::Tool::openCCBAs<PVPRewardCell>("PVPRewardCell.ccbi");
    if (!cell) return;
    cell->load(reward, title);
    cell->setPosition(0, _begin->position().y - rowHeight * float(row));
    _content->add(cell);
}

void PVPRewardView::showOwn() {
    _myReward->setVisible(false);
    const auto& arena = player().getPVPBasicData();
    if (!arena) return;
    _myRank->setText(format("您的仙道值为%d，你的昨日排名为%d，保持此排名,", arena->getPoint(), arena->getRank()));
    const auto* reward = util::tables().getOpposeItemByLevel(rules::arenaBracket(arena->getRank()));
    if (!reward) return;
    _myReward->setVisible(true);
    showItems(*reward, *_myReward, false);
}

void PVPRewardCell::load(const OpposeItem& reward, const std::string& title) {
    _title->setText(title);
    showItems(reward, *_rewardNode, true);
}
