#include "Tables.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "engine/base/Json.h"

namespace assets {
namespace json = engine::json;

const std::vector<Json::Value>& Tables::rows(const std::string& file) const {
    const auto [place, fresh] = _files.try_emplace(file);
    std::vector<Json::Value>& rows = place->second;
    std::ifstream stream(_folder + "/" + file);
    if (!fresh || !stream) return rows;
    std::ostringstream text;
    text << stream.rdbuf();
    Json::Value document = json::parse(text.str()).value_or(Json::Value());
    if (document.isObject() && document.size() == 1 && document.begin()->isArray()) {
        const Json::Value list = *document.begin();
        document = list;
    }
    if (document.isArray())
        rows.assign(document.begin(), document.end());
    else if (document.isObject())
        rows.push_back(document);
    return rows;
}

std::vector<std::string> cut(const std::string& text, char sign) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, sign);) parts.push_back(part);
    return parts;
}

namespace {

using Values = std::vector<Json::Value>;

bool allows(const Json::Value& row, const std::string& condition) {
    const auto equals = condition.find('=');
    const auto allowed = cut(condition.substr(equals + 1), '|');
    const std::string value = json::looseText(json::member(row, condition.substr(0, equals)));
    return std::find(allowed.begin(), allowed.end(), value) != allowed.end();
}

void takeMembers(const Json::Value& value, const std::string& step, Values& next) {
    if (!value.isObject()) return;
    if (step.back() != '*') {
        if (value.isMember(step)) next.push_back(value[step]);
        return;
    }
    for (const std::string& name : value.getMemberNames())
        if (name.starts_with(step.substr(0, step.size() - 1))) next.push_back(value[name]);
}

void take(const Json::Value& value, const std::string& step, Values& next) {
    const std::string text = json::looseText(value);
    if (step == "[]") {
        if (value.isArray()) next.insert(next.end(), value.begin(), value.end());
    } else if (step == "{}") {
        if (value.isObject())
            for (const std::string& name : value.getMemberNames()) next.emplace_back(name);
    } else if (step == "json") {
        next.push_back(json::nested(value));
    } else if (step == "," || step == ";") {
        for (const std::string& part : cut(text, step.front())) next.emplace_back(part);
    } else if (step == "abs") {
        next.emplace_back(text.starts_with('-') ? text.substr(1) : text);
    } else if (step == "base") {
        next.emplace_back(json::looseInteger(value) % 10000);
    } else if (step == "?") {
        if (text != "0" && !text.empty()) next.push_back(value);
    } else if (std::isdigit(static_cast<unsigned char>(step.front()))) {
        next.push_back(json::element(value, std::stoul(step)));
    } else {
        takeMembers(value, step, next);
    }
}

}  // namespace

std::vector<std::string> valuesAt(const Json::Value& row, const std::string& path) {
    Values values{row};
    for (const std::string& step : cut(path, '/')) {
        Values next;
        if (step.find('=') != step.npos) {
            if (!allows(row, step)) return {};
            continue;
        }
        for (const Json::Value& value : values) take(value, step, next);
        values = std::move(next);
    }
    std::vector<std::string> texts;
    for (const Json::Value& value : values) texts.push_back(json::looseText(value));
    return texts;
}

std::vector<int> column(const std::vector<Json::Value>& rows, const std::string& key) {
    std::vector<int> numbers;
    for (const Json::Value& row : rows) numbers.push_back(json::looseInteger(json::member(row, key)));
    return numbers;
}

}  // namespace assets
