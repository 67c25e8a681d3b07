#pragma once

#include "Meter.h"

// What the quads of oneSheetScene() cost when nothing but OpenGL is in the way: ready vertices, one buffer, two draw
// calls. Leaves the drawing context unusable for the engine; lose it afterwards.
Cost bareLoop();
