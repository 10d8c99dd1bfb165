/*
 * Opens the game and a headless painter once for the benchmarks, and measures held memory and
 * finished drawing.
 */
#pragma once

#include <epoxy/gl.h>

#include <fstream>
#include <stdexcept>

#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "start/Game.h"

inline void StartGameOnce() {
    if (Painter::IsOpen()) return;
    std::string why;
    Game::Start();
    if (!Painter::Open("", /*headless=*/true, why)) throw std::runtime_error(why);
}

inline double MegabytesHeld() {
    double pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    /* The second number of statm counts resident pages, taken here as 4096 bytes each: 25000 pages
       give 102.4. */
    return resident * 4096 / 1e6;
}

inline void Draw() {
    Camera::DrawAll();
    glFinish();
}
