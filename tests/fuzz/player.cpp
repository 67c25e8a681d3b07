#include "Classes/control/UserControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "tests/fuzz/ForgetStored.h"
#include "tests/fuzz/MixValues.h"

namespace {

void apply(const std::string& reply) {
    forgetStored();
    DataManager::clearData();
    gameobject::User& user = player();
    control::UserControl::shareUserControl().receiveData(reply);

    user.loadObjects();
    user.calculateExtProperty();
    user.resetTaskComplete();
    for (const auto& card : user.getUserHeros()) {
        if (!card->getHero()) std::abort();
        card->getFightPoint();
    }
    for (const auto& destiny : user.getUserDestinys())
        if (!destiny->getDestiny()) std::abort();
    // Once more on a player who has all that already.
    control::UserControl::shareUserControl().receiveData(reply);
}

}  // namespace

// A reply may hold anything: the player's records must stand it, and so must whoever uses them afterwards.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static const bool ready = (engine::Files::setSearchFolders({GAME_ASSETS "/"}), true);
    (void)ready;
    const std::string reply(reinterpret_cast<const char*>(bytes), size);
    apply(reply);
    auto document = engine::json::parse(reply);
    if (!document) return 0;
    mixValues(*document, size);
    apply(engine::json::write(*document));
    return 0;
}
