#include <cstdio>
#include <exception>

#include "Workshop.h"

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr,
                     "usage: make_tables TEXTS ASSETS OUTPUT\n"
                     "Reads the descriptions in TEXTS and heros.json in ASSETS; writes the tables to OUTPUT.\n");
        return 2;
    }
    try {
        tables::Workshop shop{arguments[1], {}, {}};
        tables::makeEquipment(shop);
        tables::makeDestinies(shop);
        tables::makeDragons(shop);
        tables::makeItems(shop);
        shop.files.writeTo(arguments[3]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "make_tables: %s\n", error.what());
        return 1;
    }
}
