#include <cstdio>
#include <exception>
#include <string>

#include "Workshop.h"

namespace {

constexpr const char* usage =
    "usage: make_tables TEXTS ASSETS OUTPUT   make the tables from the descriptions in TEXTS and the heroes in ASSETS\n"
    "       make_tables TEXTS ASSETS --pace   show how a player gets on with them\n"
    "       make_tables TEXTS ASSETS --tries  fight the missions of ASSETS with the teams that players have\n";

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs(usage, stderr);
        return 2;
    }
    const std::string texts = arguments[1], assets = arguments[2], output = arguments[3];
    try {
        tables::Workshop shop{texts, tables::Heroes(assets), {}, {}};
        if (output == "--pace") {
            tables::printPace(shop);
            return 0;
        }
        if (output == "--tries") {
            tables::printTries(shop, assets);
            return 0;
        }
        for (const auto make :
             {tables::makeEquipment, tables::makeItems, tables::makeDestinies, tables::makeDragons, tables::makeLevels,
              tables::makeFormations, tables::makeRewards, tables::makeTasks, tables::makeBattles})
            make(shop);
        shop.files.writeTo(output);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "make_tables: %s\n", error.what());
        return 1;
    }
}
