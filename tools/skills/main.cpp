#include <cstdio>
#include <exception>

#include "OpeningBattle.h"

// Usage: hero_tables [ROOT OF THE REPOSITORY] [FOLDER FOR THE TABLES]
int main(int count, char** arguments) try {
    const std::filesystem::path root = count > 1 ? arguments[1] : ".";
    const auto texts = root / "tools/skills";
    tables::Files files;
    const tables::Skills skills(texts / "skills.txt");
    tables::Heroes heroes(texts / "heroes.txt", skills);
    heroes.writeGroups(texts / "groups.txt", files);
    heroes.write(files);
    tables::writeOpeningBattle(texts / "opening.txt", heroes, skills, files);
    skills.writeDetails(files);
    skills.writeEffects(root / "docs/effects.md", files);
    files.writeTo(count > 2 ? arguments[2] : (root / "assets").string());
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
