#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Stage.h"

// Clear and one background picture: what each screen pays at least.
engine::Ref<engine::Scene> floorScene(std::uint8_t opacity = 255);
// 300 sprites on the background, each moving all the time.
engine::Ref<engine::Scene> oneSheetScene();
// The same, but each differs from the one before in texture, blending or clipping.
engine::Ref<engine::Scene> changingScene();
// The layout below on a background; some of its labels show another number in each frame.
engine::Ref<engine::Scene> screenScene(int changingLabels);
// A layout of 150 nodes, 40 of them outlined labels; written into the writable folder.
std::string layoutFile();
engine::Ref<engine::Scene> actionsScene(int nodes);

// The sprites' places on the first frame of oneSheetScene().
constexpr int spriteCount = 300;
constexpr float spriteSide = 48;
engine::Vec2 spritePlace(int index);
engine::Rect spritePixels(int index);
engine::Image sheetImage();
engine::Image backgroundImage();
