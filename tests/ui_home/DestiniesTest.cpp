#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyUpgrade.h"
#include "Home.h"

namespace {

class DestinyPages : public Home {
protected:
    DestinyPages() { player().setLevel(30); }

    static gameobject::UserHero& hero(int id = 501) { return *player().getUserHeroByID(id); }
    static gameobject::UserDestiny& add(int id, int kind, int level = 1, int exp = 0) {
        const auto destiny = gameobject::UserDestiny::create();
        destiny->setUserDestinyId(id);
        destiny->setGridId(kind);
        destiny->setLevel(level);
        destiny->setExp(exp);
        EXPECT_TRUE(destiny->loadObject()) << kind;
        player().getUserDestinys().push_back(destiny);
        return *destiny;
    }
    static void dress(gameobject::UserHero& card, std::vector<int> destinies) {
        card.setHeroGridIds(std::move(destinies));
        card.loadHeroGrid(player());
        card.loadObjects();
    }
    static void answer(const std::string& command, const std::string& reply, const std::string& parameters = "{}") {
        control::DestinyControl::shareDestinyControl().receiveData(
            format(R"({"m":"%s","e":0,%s})", command.c_str(), reply.c_str()),
            *json::parse(format(R"({"m":"%s","p":%s})", command.c_str(), parameters.c_str())));
    }
    // The names of the icons or rows that show, in their order.
    static std::string names(const std::string& row, const char* label) {
        std::string text;
        for (int i = 1; Play::find(format("%s[%d]", row.c_str(), i)); ++i)
            if (const std::string path = format("%s[%d] %s", row.c_str(), i, label); shows(path))
                text += Play::text(path) + " ";
        return text;
    }
    static std::string icons() { return names("HeroCardDestinyIcon", "_destinyName"); }
    static void expectTold(const std::string& text) {
        EXPECT_TRUE(shows("Alert \"" + text + "\"")) << text;
        tap("Alert _ok");
    }
    static void tap(const std::string& path) {
        EXPECT_TRUE(Play::tap(path)) << path;
        Play::run(0.5f);
    }
};

TEST_F(DestinyPages, AHeroShowsWhatHeWearsAndWhatItAdds) {
    add(31, 402, 3);
    add(32, 409);
    dress(hero(), {31, 99, 32});  // the server names one that the player doesn't have
    enter();
    home().openDestinyEquipment(&hero());
    Play::run(0.5f);
    EXPECT_EQ(icons(), "七杀 天同 ");
    EXPECT_EQ(Play::text("_attackLabel"), "+130");
    EXPECT_EQ(Play::text("_hpLabel"), format("+%d", hero().getHP() * 3 / 100));
    EXPECT_EQ(Play::text("_critLabel") + Play::text("_wufangLabel"), "+0%+0");
    answer("penetrate.devour", R"("devourid":{"id":31,"grid_id":402,"level":4},"devoured_grids":[])");
    EXPECT_EQ(Play::text("_attackLabel"), "+160") << "it was still eating when he came here";
    tap("place[3]");
    EXPECT_EQ(Play::text("DestinyInfo _descLabel"), "增加生命 3%");
    tap("cross");
    tap("place[2]");
    EXPECT_TRUE(shows("DestinyList"));
}

TEST_F(DestinyPages, AHeroIsOfferedWhatHeMayWear) {
    add(31, 202, 5);
    add(32, 401);
    add(33, 101);  // white
    add(34, 509);  // life, as 32
    add(35, 302, 2);
    add(36, 302, 4);
    add(37, 303);
    dress(hero(), {31, 32});
    dress(hero(502), {37});
    enter();
    home().openDestinyList(&hero());
    Play::run(0.5f);
    EXPECT_EQ(names("DestinyCell", "_destinyAttr"), "增加暴击 2% ");
    EXPECT_EQ(Play::text("DestinyCell _heroName"), "装备于：" + hero(502).getHero()->getHeroName());
    home().openDestinyList(&hero(), player().getUserDestinyById(31));
    Play::run(0.5f);
    EXPECT_EQ(names("DestinyCell", "_destinyLV"), "4 2 1 ") << "the best attack first, and not the one he has";

    const std::string parameters = R"({"card_id":501,"grid_id":37,"replace_id":31})";
    answer("penetrate.equip", R"("hero_grids":[37,32],"old_card":502,"old_card_grids":[])", parameters);
    Play::run(0.5f);
    EXPECT_EQ(player().getUserDestinyById(31)->getCardId(), 0);
    EXPECT_EQ(player().getUserDestinyById(37)->getCardId(), 501);
    EXPECT_TRUE(hero(502).getHeroGrid().empty());
    EXPECT_TRUE(shows("DestinyEquipment"));
    home().openFriend();
    Play::run(0.5f);
    answer("penetrate.equip", R"("hero_grids":[32],"old_card":0,"old_card_grids":[])", parameters);
    Play::run(0.5f);
    EXPECT_TRUE(shows("FriendListView")) << "whoever has gone elsewhere stays there";
}

TEST_F(DestinyPages, WhatIsDrawnComesOneByOneAndNothingIsLost) {
    add(31, 201);
    enter();
    home().openDestinyExtraction(1);
    Play::run(1);
    EXPECT_EQ(icons(), "甘露 ");
    answer("penetrate.getGrid", R"("gold":700,"penetrate_level":3,"grids":{"41":302,"42":101,"43":303})");
    EXPECT_EQ(player().getGold(), 700);
    EXPECT_EQ(player().getTreasure(), 49) << "a total that is missing stays";
    EXPECT_TRUE(shows("_xdSprite") && !shows("_lqSprite"));
    Play::run(0.22f);
    EXPECT_TRUE(Play::find("HeroCardDestinyIcon[2]") && !Play::find("HeroCardDestinyIcon[3]"));
    EXPECT_EQ(icons(), "甘露 ") << "on its way";
    answer("penetrate.getGrid", R"("penetrate_level":4,"grids":{"44":404})");
    Play::run(2);
    EXPECT_EQ(icons(), "甘露 白虎 萌芽 惊雷 天梁 ");
    tap("call");
    expectTold("你已完成过召唤，可以直接参悟");
}

TEST_F(DestinyPages, EachStageOfTheIntroductionBeginsAtItsTop) {
    enter();
    home().openDestinyIntrduce();
    Play::run(0.5f);
    const TableView& list = *dynamic_cast<RecordList*>(Play::find("_listLayer"))->table();
    tap("stage[5]");
    Play::drag({300, 250}, {300, 450});
    Play::run(1);
    EXPECT_GT(list.rowsOnShow().front()->index(), 0);
    tap("stage[4]");
    EXPECT_EQ(list.rowsOnShow().front()->index(), 0);
}

TEST_F(DestinyPages, NothingIsEatenBeyondTheTop) {
    auto& destiny = add(31, 201, 8);  // 408 and 486 to the top
    add(32, 202, 8, 20);              // 1206
    add(33, 203, 2);                  // 60
    add(34, 101, 9);                  // 10
    add(35, 301);                     // better
    add(36, 204);
    dress(hero(), {36});
    enter();
    home().openDestinyUpgrade(&destiny, DUpgradeOpenType::extraction);
    Play::run(0.5f);
    auto& page = *home().screen<DestinyUpgrade>();
    const auto shown = [] { return Play::text("_addlvLabel") + " " + Play::text("_expLabel"); };
    EXPECT_EQ(names("_listLayer HeroCardDestinyIcon", "_destinyName"), "萌芽 流星 锋镝 ");
    tap("_listLayer HeroCardDestinyIcon[2]");
    EXPECT_EQ(shown(), " 60/408");
    tap("_listLayer HeroCardDestinyIcon[3]");
    EXPECT_EQ(shown(), "+2 ");
    EXPECT_EQ(Play::text("_descLabel"), "增加生命 320");
    tap("_listLayer HeroCardDestinyIcon[1]");
    expectTold("最高能升级到10级,您所选的已经可以升级达到最大等级");
    page.autoSelect(7);
    expectTold("已经升级达到最大的命格，不能再升级");
    EXPECT_EQ(shown(), "+2 ");
    EXPECT_FALSE(shows("_listLayer HeroCardDestinyIcon[1] _seleted"));
    EXPECT_TRUE(shows("_listLayer HeroCardDestinyIcon[2] _seleted"));
    tap("_listLayer HeroCardDestinyIcon[3]");
    EXPECT_EQ(shown(), " 60/408");
    page.autoSelect(1);
    EXPECT_EQ(shown(), " 10/408") << "begins anew";
    page.autoSelect(7);
    EXPECT_EQ(shown(), "+2 ");
    tap("cancel");
    EXPECT_EQ(shown(), " 0/408");
    tap("_ensureBtn");
    expectTold("请先选择要吞噬的命格！");
    answer("penetrate.devour", R"("devourid":{"id":31,"grid_id":201,"level":9,"cur_exp":5},"devoured_grids":[32])");
    EXPECT_EQ(Play::text("_lvLabel") + shown(), "9 5/486");
    EXPECT_EQ(names("_listLayer HeroCardDestinyIcon", "_destinyName"), "萌芽 流星 ");
    answer("penetrate.devour", R"("devourid":{"id":31,"grid_id":201,"level":77,"cur_exp":5},"devoured_grids":[])");
    EXPECT_EQ(destiny.getLevel(), 9) << "there is no such level";
}

TEST_F(DestinyPages, OfHundredsOnlyThoseInViewExist) {
    for (int i = 0; i < 300; ++i) add(1000 + i, 100 * (i % 5 + 1) + i % 8 + 1, i % 10 + 1);
    enter();
    home().openDestinyExtraction(1);
    Play::run(1);
    EXPECT_FALSE(Play::find("HeroCardDestinyIcon[17]"));
    home().openDestinyUpgrade(player().getUserDestinys()[4].get(), DUpgradeOpenType::worn);
    Play::run(1);
    EXPECT_FALSE(Play::find("HeroCardDestinyIcon[26]"));
    home().openDestinyList(&hero());
    Play::run(1);
    EXPECT_FALSE(Play::find("DestinyCell[11]"));
}

}  // namespace
