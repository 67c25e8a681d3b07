#include "server/Signature.h"

#include <map>

#include "engine/base/Digest.h"

namespace server {

std::string flat(const Json::Value& value) {
    std::map<std::string, std::string> members;
    for (auto member = value.begin(); member != value.end(); ++member) {
        const std::string name = value.isArray() ? std::to_string(member.index()) : member.name();
        std::string& text = members[name];
        if (member->isArray() || member->isObject())
            text = flat(*member);
        else if (member->isString())
            text = member->asString();
        else if (member->type() == Json::intValue && member->isInt())
            text = std::to_string(member->asInt());
    }
    std::string all;
    for (const auto& [name, text] : members) all += name + "~" + text;
    return all;
}

std::string signature(const std::string& command, const std::string& userId, const std::string& flat,
                      const std::string& salt) {
    return engine::md5Text(command + userId + flat + salt);
}

}  // namespace server
