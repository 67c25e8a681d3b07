#pragma once

#include "Classes/util/ReplyList.h"
#include "Classes/util/Tool.h"
#include "tests/model_player/Player.h"

// The player with three cards, and replies that reach him.
struct Replies : Player, Shows<ErrorBox>, Shows<LoginEnd>, Shows<Reminders>, Shows<PlayerBar> {
    std::vector<std::string> errors, reminders;
    int refreshed = 0;

    void showError(const std::string& text) override { errors.push_back(text); }
    void endLogin(const std::string& text) override { errors.push_back("login: " + text); }
    void addReminder(const std::string& text, int tag, int seconds) override {
        reminders.push_back(text + " " + std::to_string(tag) + " " + std::to_string(seconds));
    }
    void refresh() override { ++refreshed; }
    bool addNotice(const std::string&) override { return false; }

    Replies() {
        static const bool written = (writeMoreTables(), true);
        (void)written;
        login(threeCards);
    }

    // What a controller gets: "e:0 m:hero.refine aInt:[504,503]"; records show as "*".
    static std::string shown(const util::ReplyList& list) {
        std::string text;
        for (const auto& entry : list.entries()) {
            std::string values;
            for (const auto& value : entry.values) values += (values.empty() ? "" : ",") + shown(value);
            text += (text.empty() ? "" : " ") + entry.key + ":" + (entry.isList ? "[" + values + "]" : values);
        }
        return text;
    }
    // The reply's list; "refused: " leads it when the parser says so.
    std::string read(const std::string& reply) {
        list = make<util::ReplyList>();
        const bool complete = util::Tool::parseObjectJSON(*list, json(reply));
        return (complete ? "" : "refused: ") + shown(*list);
    }
    Ref<util::ReplyList> list;

private:
    static std::string shown(const util::ReplyList::Value& value) {
        if (const int* number = std::get_if<int>(&value)) return std::to_string(*number);
        if (const auto* text = std::get_if<std::string>(&value)) return "'" + *text + "'";
        const auto inner = engine::cast<util::ReplyList>(std::get<Ref<Object>>(value));
        return inner ? "{" + shown(*inner) + "}" : "*";
    }
    static void writeMoreTables() {
        const std::pair<const char*, const char*> tables[] = {
            {"items",
             R"({"item_id":52,"item_title":"铜钱","item_type":1},{"item_id":38,"item_title":"仙丹","item_type":7},
                {"item_id":3,"item_title":"重置丹","item_type":3},{"item_id":4,"item_title":"转灵丹","item_type":4},
                {"item_id":9,"item_title":"忘忧草","item_type":9},{"item_id":54,"item_title":"a","item_type":5},
                {"item_id":53,"item_title":"b","item_type":6},{"item_id":8,"item_title":"辟谷丹","item_type":8},
                {"item_id":55,"item_title":"水晶","item_type":12},{"item_id":13,"item_title":"统御令","item_type":13},
                {"item_id":15,"item_title":"因果石","item_type":15},{"item_id":99,"item_title":"谜","item_type":99},
                {"item_id":3001,"item_title":"哪吒之魂","item_type":10,"item_ext":1},
                {"item_id":3999,"item_title":"无名之魂","item_type":10,"item_ext":999},
                {"item_id":5001,"item_title":"枪","item_type":16,"item_ext":2001},
                {"item_id":6001,"item_title":"枪片","item_type":17,"item_ext":301},
                {"item_id":6999,"item_title":"无名片","item_type":17,"item_ext":999})"},
            {"equipdebrislist",
             R"({"debris_id":301,"name":"火尖枪碎片","equip_id":2001},{"debris_id":302,"equip_id":2002})"},
            {"tasks", R"({"task_id":9,"task_type":0},{"task_id":10,"task_type":1,"task_requirement":"{\"level\":20}"},
                         {"task_id":11,"task_type":1,"task_requirement":"{\"level\":21}"})"},
            {"dailytask", R"({"type":0,"done_num":10},{"type":1,"done_num":2},{"type":3,"done_num":5})"},
        };
        for (const auto& [name, text] : tables)
            engine::Files::write(std::string(name) + ".json", "{\"" + std::string(name) + "\":[" + text + "]}");
        engine::Files::write("errors.txt", "1:稍后再试\n10001:请求的内容不完整\n99998:登录已过期\n5:%s%n");
    }
};
