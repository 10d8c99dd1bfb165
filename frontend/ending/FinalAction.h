// One step of the ending: a picture, and a line that is typed under it.
#pragma once

#include "engine/sprite/SpriteAnimator.h"
#include "localization/LocalizedTextID.h"

struct FinalAction {
    std::vector<Ref<SceneObject>> list_objects;
    Ref<SpriteAnimator> sprAnim_anim;
    std::string str_anim;
    float f_showTime = 2;  // after its text is written
    std::string str_textId;
    bool b_dialog = false;  // plays its clip

    void Show(bool show) const;
    void PlayAnimation() const;
    LocalizedTextID GetStringID() const { return FindTextID(str_textId).value_or(NO_TEXT); }
};
DESCRIBED_RECORD(FinalAction)
