// Waiting for clips without the risk of waiting for ever.
#pragma once

#include "engine/sprite/SpriteAnimator.h"

// Until the clip that plays now has ended or is replaced, or the animator is switched off or gone.
Routine WaitForClip(Ref<SpriteAnimator> animator);

// Also while the animator's scene is read.
std::shared_ptr<SpriteCollection> CollectionOf(const SpriteAnimator& animator);
bool ClipRepeats(const SpriteAnimator& animator, const std::string& clip);
