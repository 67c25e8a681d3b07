#pragma once
// All widgets that screens are made of, and openCCB's way to them.
#include "Classes/ui/custom/Alert.h"
#include "Classes/ui/custom/DragSprite.h"
#include "Classes/ui/custom/ErrorAlert.h"
#include "Classes/ui/custom/GameScrollView.h"
#include "Classes/ui/custom/GraySprite.h"
#include "Classes/ui/custom/StrokeControlButton.h"
#include "Classes/ui/custom/StrokeLabel.h"
#include "Classes/ui/custom/TableView.h"
#include "Classes/ui/custom/TouchMenus.h"
#include "Classes/ui/pop/PopLayerManager.h"
