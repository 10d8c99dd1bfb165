#include "engine/render/Texture.h"

#include <epoxy/gl.h>

Texture::~Texture() {
    if (name_) glDeleteTextures(1, &name_);
}

unsigned Texture::Name() const {
    if (name_) return name_;
    bool indexed = format_ == Format::Indexed;
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, indexed ? GL_R8 : GL_RGBA8, width_, height_, 0, indexed ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels_.empty() ? nullptr : pixels_.data());
    GLint filter = indexed ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    pixels_ = std::vector<uint8_t>();  // `= {}` would keep the memory
    return name_;
}
