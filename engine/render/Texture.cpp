/*
 * Puts a picture on the card when its name is first asked for, and can take it off again if a
 * source can supply it anew. Name() notes the time of each use, and ReleaseIdle() goes by these
 * times when too much is held. Textures without a source are neither counted nor released, because
 * their pixels are given up once they are on the card.
 */
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/render/Painter.h"

// Those on the card that can come back. Never destroyed: textures may outlive everything else.
static auto& releasable = *new std::vector<const Texture*>;

void Texture::Release() const {
    glDeleteTextures(1, &name_);
    // With the name at 0, the next call of Name() loads the picture again.
    name_ = 0;
    std::erase(releasable, this);
}

void Texture::ReleaseIdle() {
    const float fineness = Painter::PixelsPerUnit() / PIXELS_PER_UNIT;
    // The limit is 90 MiB at a fineness of 1 and grows with it, to 135 MiB at 1.5.
    const size_t most = size_t(fineness * (90 << 20));
    constexpr double STILL_NEEDED = 1;  // seconds after it was drawn
    size_t held = 0;
    for (const Texture* texture : releasable) held += texture->bytes_;
    while (held > most) {
        const Texture& idlest = **std::ranges::min_element(releasable, {}, &Texture::drawnAt_);
        // If even the longest unused one was needed within the last second, so were all the
        // others. The limit is then exceeded for now, rather than loading the same pictures again
        // and again.
        if (Clock::RealTime() - idlest.drawnAt_ < STILL_NEEDED) return;
        held -= idlest.bytes_;
        idlest.Release();
    }
}

void Texture::ReleaseAll() {
    while (!releasable.empty()) releasable.back()->Release();
}

Texture::~Texture() {
    std::erase(releasable, this);
    if (name_) glDeleteTextures(1, &name_);
}

unsigned Texture::Name() const {
    // Noted before the early return, so that a texture already on the card counts as used too.
    drawnAt_ = Clock::RealTime();
    if (name_) return name_;
    int width = width_, height = height_;
    if (source_) {
        Picture picture = source_();
        // The source may give a smaller picture. Only the upload uses its size; Width() and
        // Height() stay, and so do texture coordinates worked out from them.
        width = picture.width;
        height = picture.height;
        pixels_ = std::move(picture.pixels);
        bytes_ = pixels_.size();
        releasable.push_back(this);
    }
    bool indexed = format_ == Format::Indexed;
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    // Rows follow each other without gaps. By default OpenGL expects each to start at a multiple
    // of four bytes, which would skew an indexed picture 5 pixels wide.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, indexed ? GL_R8 : GL_RGBA8, width, height, 0, indexed ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels_.empty() ? nullptr : pixels_.data());
    // Indices mustn't be mixed: half-way between entries 2 and 8 lies 5, which may be quite
    // another colour.
    GLint filter = indexed ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    pixels_ = std::vector<uint8_t>();  // `= {}` would keep the memory
    return name_;
}
