// "Interact" takes a display away the way it came: the clips below it run backwards, then it is switched off.
#pragma once

#include "engine/object/Component.h"

class SpriteAnimator;

class StageClearDisabler : public Component {
public:
    int m_playFromFrame = 25;  // of the reversed clips; at most their last

    void Interact();
    DESCRIBED

private:
    Routine HideAfter(Ref<SpriteAnimator> last);
};
