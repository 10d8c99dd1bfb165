/*
 * Lets drawing go into a texture through a framebuffer that is made at the first Bind().
 * BindScreen() leads either to the target chosen with SetScreen() or to the window itself.
 */
#include "engine/render/RenderTarget.h"

#include <epoxy/gl.h>

#include "engine/render/QuadList.h"

// Not owned. The destructor of the target clears it, so BindScreen() doesn't follow a pointer to
// something gone.
static const RenderTarget* screen = nullptr;

RenderTarget::RenderTarget(int width, int height) : picture_(width, height, Texture::Format::Color, {}) {}

RenderTarget::~RenderTarget() {
    if (frame_) glDeleteFramebuffers(1, &frame_);
    if (screen == this) screen = nullptr;
}

void RenderTarget::Bind() const {
    if (!frame_) {
        // Name() creates the texture if need be, which must happen before it can be attached. As
        // it has no source, ReleaseIdle() doesn't take it away from the framebuffer.
        unsigned picture = picture_.Name();
        glGenFramebuffers(1, &frame_);
        glBindFramebuffer(GL_FRAMEBUFFER, frame_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture, 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, picture_.Width(), picture_.Height());
}

void RenderTarget::SetScreen(const RenderTarget* target) { screen = target; }

void RenderTarget::BindScreen() {
    if (screen) return screen->Bind();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, SCREEN_WIDTH, SCREEN_HEIGHT);
}
