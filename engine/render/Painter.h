// The graphics card: a window or, for headless runs, none, and the shaders that paint quads.
#pragma once

#include <string>

#include "engine/render/QuadList.h"

struct SDL_Window;

namespace Painter {
// False, with a line in `why`, when there is no display or no OpenGL ES 3.0.
bool Open(const std::string& title, bool headless, std::string& why, bool fullScreen = false);
bool IsOpen();
void Close();
SDL_Window* Window();
Vector2 WindowSize();  // in the monitor's own pixels

// The frame is drawn with the 720 lines that the game counts, or with 1080, as finely as sheets are. Unless
// it is asked for one of these, it has 1080 where a graphics card draws them and the window has room for more
// than 720.
constexpr int FINE_LINES = int(SCREEN_HEIGHT * FINENESS);
void AskForLines(int lines);  // 0: as suits the window
int FrameWidth();
int FrameHeight();
float PixelsPerUnit();  // of the frame

void Clear(Color color);
void Paint(const QuadList& quads, const Rect& view, float colorfulness = 1);  // 0: black and white
void Present();                             // shows the finished frame, scaled to the window
void SavePicture(const std::string& file);  // of the frame, as PNG
std::vector<uint8_t> Picture();             // the frame's RGBA pixels, from the upper left
Vector2 WindowToScreen(Vector2 place);      // in the window, as the desktop tells it
}  // namespace Painter
