#include "OpeningBattle.h"

// Usage: hero_tables [ROOT OF THE REPOSITORY] [FOLDER FOR THE TABLES]
int main(int count, char** arguments) {
    const std::filesystem::path root = count > 1 ? arguments[1] : ".";
    const std::filesystem::path assets = count > 2 ? arguments[2] : root / "assets";
    const auto texts = root / "tools/skills";
    const tables::Skills skills(texts / "skills.txt");
    tables::Heroes heroes(texts / "heroes.txt", skills);
    heroes.writeGroups(texts / "groups.txt", assets / "groups.json");
    heroes.write(assets / "heros.json");
    tables::writeOpeningBattle(texts / "opening.txt", heroes, skills, assets / "guide_war.json");
    skills.writeDetails(assets / "skilldetail.json");
    skills.writeEffects(root / "docs/effects.md", assets);
}
