#pragma once

#include "Classes/widgets/Common.h"

// The widgets that any layout file may name; util::Tool::openCCB knows them without being told. A new widget for
// several screens gets a line in the .cpp file.
const LayoutClasses& widgetClasses();
