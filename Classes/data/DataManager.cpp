/*
 * Holds the one DataManager, created on first use, and works out card levels from experience. A
 * reference got from shareDataManager is dead once clearData has run.
 */
#include "Classes/data/DataManager.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/RecoverTimes.h"
#include "Classes/object/Rules.h"
#include "Classes/util/Tool.h"

namespace {
std::unique_ptr<DataManager> instance;
}

DataManager& DataManager::shareDataManager() {
    if (!instance) instance = std::make_unique<DataManager>();
    return *instance;
}

void DataManager::clearData() {
    instance.reset();
}

int DataManager::maxLevel(int quality) {
    return rules::highestLevel(quality);
}

int DataManager::atLevel(int exp, int startIndex, int quality) {
    const auto& rows = util::tables().getExps();
    const int top = std::min(maxLevel(quality), int(rows.size()));
    // With needs of 100 and 200 and a higher top, 250 points from index 0 pay the first row, leave
    // 150 and give level 2. At the top level the loop ends, so surplus points change nothing.
    int index = std::max(startIndex, 0);
    for (; index + 1 < top; ++index) {
        const int needed = rows[index]->needed(quality);
        if (exp < needed) break;
        exp -= needed;
    }
    return std::min(index + 1, top);
}

std::string recoverKey(int userID) {
    return "activity_recover_data_" + std::to_string(userID);
}

std::string util::Tool::getGuideKey() {
    const int id = player().getUserID();
    return id < 1 ? "guide_id_" : "guide_id_" + std::to_string(id);
}
