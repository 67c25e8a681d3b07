#pragma once

#include "Classes/ui/guide/AVGLayer.h"
#include "Classes/ui/main/MapScreens.h"

// Tells a map's story over the world map, a line for each tap.
class DramaGuide : public StoryPlayer {
public:
    static Ref<DramaGuide> create() { return createWithInit<DramaGuide>(); }
    bool init() override;
    // The last argument has no effect.
    void showAVGLayer(const gameobject::List<gameobject::DramaContent>& dialogs, int) override;

    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

private:
    void showNextDialog();

    Ref<AVGLayer> _avgLayer;
    gameobject::List<gameobject::DramaContent> _dialogs;
    std::size_t _dialogIndex = 0;  // of the next line
};
