#pragma once

#include "engine/platform/Application.h"

class GameApplication : public engine::Application {
public:
    bool started() override;
};
