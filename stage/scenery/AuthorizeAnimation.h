// May this clip start now? And the frames of a collection by name.
#pragma once

#include <string>

class SpriteAnimator;
class SpriteCollection;
struct SheetFrame;

namespace AuthorizeAnimation {
// A clip that plays already is not restarted; one that has ended only when it is not locked.
bool AuthorizePlayAnimation(const SpriteAnimator* animator, const std::string& animationName,
                            bool lockedAnimation);
bool TryPlay(SpriteAnimator* animator, const std::string& animationName, bool lockedAnimation);
const SheetFrame* GetSpriteDefinition(const SpriteCollection* data, const std::string& name);
}  // namespace AuthorizeAnimation
