// Clips that run backwards.
#pragma once

#include "engine/sprite/SpriteAnimator.h"

namespace SpriteAnimationClipExtensions {
using Clip = SpriteAnimator::Clip;

// Made once for each clip. Of a reversed clip: the one it was made from.
Clip Reverse(const Clip& clip);
void Clear();  // at each change of the level; what plays goes on
}  // namespace SpriteAnimationClipExtensions
