// A picture that a camera draws and that can then be shown, or read back.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/Texture.h"

class RenderTarget {
public:
    RenderTarget(int width, int height);
    ~RenderTarget();

    const Texture& Picture() const { return picture_; }
    void Bind() const;
    static void BindScreen();
    static void SetScreen(const RenderTarget* screen);  // draw the "screen" into this first

private:
    Texture picture_;
    mutable unsigned frame_ = 0;
};
