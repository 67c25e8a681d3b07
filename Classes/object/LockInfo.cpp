#include "Classes/object/LockInfo.h"

#include <map>

#include "Classes/util/Row.h"
#include "Classes/util/Tool.h"

namespace gameobject {

void LockInfo::read(Row& row) {
    static const std::map<int, std::string> names = {
        {lm_None, "lm_None"},           {lm_ShengJi, "lm_ShengJi"}, {lm_JinHua, "lm_JinHua"}, {lm_JiNeng, "lm_JiNeng"},
        {lm_CanWu, "lm_CanWu"},         {lm_MingGe, "lm_MingGe"},   {lm_ZhenFa, "lm_ZhenFa"}, {lm_Dragon, "lm_Dragon"},
        {lm_ZhuangBei, "lm_ZhuangBei"}, {lm_SuiPian, "lm_SuiPian"}, {lm_BeiBao, "lm_BeiBao"}, {lm_Sea, "lm_Sea"},
        {lm_DouFa, "lm_DouFa"},         {lm_PaTa, "lm_PaTa"},       {lm_BaoKu, "lm_BaoKu"},   {lm_Welkin, "lm_Welkin"},
        {lm_General, "lm_General"},     {lm_Hard, "lm_Hard"},       {lm_Harder, "lm_Harder"}};
    row.with("menu_name", [this](const Json::Value& name) {
        _Type = static_cast<LockMenuType>(util::Tool::getEnumValue(name, names));
    });
    row("level", _Level);
    row("description", _Description);
}

std::string LockInfo::getText() const {
    constexpr int neverOpens = 999;
    if (_Level >= neverOpens) return _Description;
    std::string text;
    for (std::size_t i = 0; i < _Description.size(); ++i) {
        const std::string_view sign = std::string_view(_Description).substr(i, 2);
        if (sign == "%d") {
            text += std::to_string(_Level), ++i;
        } else if (sign == "%%") {
            text += '%', ++i;
        } else {
            text += _Description[i];
        }
    }
    return text;
}

}  // namespace gameobject
