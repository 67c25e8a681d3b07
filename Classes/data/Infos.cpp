/*
 * Turns server notices into text lines and keeps them in the device's settings, under keys that
 * contain the player's id. A notice is filled by read, put into its line by toString and stored by
 * writeAppBuffer; stored goes the other way. Writing saves the line as it stands, so toString has
 * to be called after fields change.
 */
#include "Classes/data/Infos.h"

#include "Classes/data/DataManager.h"
#include "Classes/util/Row.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Settings.h"

namespace json = engine::json;
using engine::Settings;

namespace gameobject {

void Infos::read(Row& row) {
    const auto entry = [&](std::size_t i) -> const Json::Value& { return json::element(row.value(), i); };
    const auto has = [&](std::size_t i) { return !entry(i).isNull(); };
    _IsKept = json::looseInteger(entry(0)) != 0;
    // An entry that is null leaves its field as it was.
    if (has(1)) _Type = json::looseInteger(entry(1));
    if (has(2)) _UserID = json::looseInteger(entry(2));
    if (has(3)) _Content = json::looseText(entry(3));
    if (has(4)) _AtTime = json::integer(entry(4));
}

const std::string& Infos::toString() {
    _line = engine::format("%d#%d#%s#%ld#%d", _Type, _UserID, _Content.c_str(), long(_AtTime), int(_HasConfirmed));
    return _line;
}

// The text may hold "#" itself, so type and player are cut off at the front, time and mark at the end.
void Infos::readAppBuffer() {
    const std::size_t player = _line.find('#'), text = _line.find('#', player + 1);
    const std::size_t mark = _line.rfind('#'), time = mark == 0 ? mark : _line.rfind('#', mark - 1);
    // Fewer than four separators make the text start at or after the time, and the fields then
    // stay untouched. In "1#42#a#b#1700#0" the text is "a#b".
    if (player == std::string::npos || text == std::string::npos || text >= time) return;
    _Type = std::atoi(_line.c_str());
    _UserID = std::atoi(_line.c_str() + player + 1);
    _Content = _line.substr(text + 1, time - text - 1);
    _AtTime = std::atol(_line.c_str() + time + 1);
    _HasConfirmed = std::atoi(_line.c_str() + mark + 1) != 0;
}

std::string Infos::countKey() {
    return "infos_" + std::to_string(player().getUserID());
}

std::string Infos::lineKey(int n) {
    return countKey() + "_" + std::to_string(n);
}

int Infos::count() {
    return Settings::integer(countKey());
}

Ref<Infos> Infos::stored(int n) {
    const auto notice = make<Infos>(Settings::text(lineKey(n)));
    notice->setKey(n);
    notice->readAppBuffer();
    return notice;
}

void Infos::writeAppBuffer() {
    const int last = std::max(count(), 0);
    // The count goes up first, because writeAppBuffer(int) refuses a number that is not below it.
    Settings::set(countKey(), last + 1);
    writeAppBuffer(last);
    player().setIsNewInfo(true);
}

bool Infos::writeAppBuffer(int n) const {
    if (n < 0 || n >= count()) return false;
    Settings::set(lineKey(n), _line);
    Settings::flush();
    return true;
}

bool Infos::swapAppBuffer(int a, int b) {
    const int lines = count();
    if (a < 0 || b < 0 || a >= lines || b >= lines) return false;
    const std::string first = Settings::text(lineKey(a));
    Settings::set(lineKey(a), Settings::text(lineKey(b)));
    Settings::set(lineKey(b), first);
    Settings::flush();
    return true;
}

void Infos::makeSelfDown() const {
    // Each swap moves the line one place down: B in A B C D ends as A C D B. A failed swap ends
    // the loop. Key is not updated, so notices loaded earlier may carry old numbers.
    for (int i = _Key; i < count() - 1 && swapAppBuffer(i, i + 1);) ++i;
}

}  // namespace gameobject
