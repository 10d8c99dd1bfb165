#pragma once

#include <stdexcept>

#include "engine/render/Painter.h"
#include "start/Game.h"

inline void StartGameOnce() {
    if (Painter::IsOpen()) return;
    std::string why;
    Game::Start();
    if (!Painter::Open("", true, why)) throw std::runtime_error(why);
}
