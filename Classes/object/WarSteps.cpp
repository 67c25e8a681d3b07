#include "Classes/object/WarSteps.h"

#include <cstdlib>

#include "Classes/util/Tool.h"
#include "engine/base/Log.h"

namespace {

struct Key {
    std::string_view name;
    void (WarSteps::*setNumber)(int) = nullptr;
    void (WarSteps::*setList)(std::vector<int>) = nullptr;
};
constexpr Key keys[] = {
    {"1", &WarSteps::setRound},
    {"2", &WarSteps::setAttackTeamIndex},
    {"3", &WarSteps::setAttackRoleCardIndex},
    {"4", &WarSteps::setBeHurtTeamIndex},
    {"5", nullptr, &WarSteps::setBeHurtRoleCardIndex},
    {"6", nullptr, &WarSteps::setAttack},
    {"8", nullptr, &WarSteps::setDead},
    {"9", nullptr, &WarSteps::setCrit},
    {"10", nullptr, &WarSteps::setBountyType},
    {"11", &WarSteps::setSkillID},
    {"f", &WarSteps::setBeDefeated},
    {"s", &WarSteps::setSuccess},
};

void readField(const std::string& field, WarSteps& step) {
    const std::vector<std::string> pieces = util::Tool::split(field, ":");
    if (pieces.empty()) return;
    const std::string value = pieces.size() > 1 ? pieces[1] : "";
    for (const Key& key : keys) {
        if (key.name != pieces[0]) continue;
        if (key.setNumber) (step.*key.setNumber)(std::atoi(value.c_str()));
        if (key.setList) (step.*key.setList)(util::Tool::splitToIntger(value, ","));
    }
}

}  // namespace

// "1:1;2:1;3:4;4:2;5:0,3;6:152,98;8:0,1;9:1,0;11:101|2:0|1:3;s:1": steps, fields, key and value, items.
gameobject::List<WarSteps> util::Tool::parseWarSteps(const std::string& text) {
    gameobject::List<WarSteps> steps;
    for (const std::string& part : split(text, "|")) {
        const std::vector<std::string> fields = split(part, ";");
        if (fields.empty()) continue;
        const auto step = WarSteps::create();
        for (const std::string& field : fields) readField(field, *step);
        steps.push_back(step);
    }
    engine::log("data::%d", int(steps.size()));
    return steps;
}
