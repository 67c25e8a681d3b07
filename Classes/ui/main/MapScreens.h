#pragma once

#include "Classes/object/Drama.h"
#include "Classes/widgets/Common.h"

namespace gameobject {
class User;
}
namespace util {
class ReplyList;
}

// What the world map opens, as it knows it. The classes register in GameSceneControl::screenClasses(), each under the
// name that stands behind it; until then nothing opens.

class MissionSelection : public Layer {  // "SelectMapLayer"
public:
    virtual void setMapIndex(int map) = 0;
    virtual void setSelector(int tab) = 0;  // 0 normal missions, 1 elite, 2 heroes
    virtual int getSelector() const = 0;
    virtual void back() = 0;
    virtual std::string sweepHint() const = 0;  // why the chosen mission can't be swept yet, or nothing
    // Sweeps the chosen mission, once or ten times.
    virtual void onHuayuan() = 0;
    virtual void onHuayuanTen() = 0;
};

class MissionResult : public Layer {  // "FightResultLayer"
public:
    virtual void fillData(util::ReplyList* rewards, int unused) = 0;
};

class LevelUpResult : public Layer {  // "LevelUpResultLayer"
public:
    virtual void readData(gameobject::User* user) = 0;
};

class SweepResults : public Layer {  // "SweepView"
public:
    // One after the other.
    virtual void showBattles(const gameobject::List<util::ReplyList>& battles) = 0;
};

class StoryPlayer : public Layer {  // "DramaGuide"
public:
    virtual void showAVGLayer(const gameobject::List<gameobject::DramaContent>& dialogs, int value) = 0;
    // The next story has been told to its last line.
    void onTold(Callback<void()> told) { _told = std::move(told); }

protected:
    Callback<void()> _told;
};
