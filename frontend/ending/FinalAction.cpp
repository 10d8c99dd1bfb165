/*
 * Shows, hides and animates what belongs to one step of the ending.
 */
#include "frontend/ending/FinalAction.h"

#include "engine/object/Read.h"

DESCRIBE_RECORD(FinalAction, list_objects, sprAnim_anim, str_anim, f_showTime, str_textId, b_dialog)

void FinalAction::Show(bool show) const {
    // Empty references in the list are passed over, and a step without an animator is just its
    // objects.
    for (const Ref<SceneObject>& object : list_objects)
        if (object) object->SetActive(show);
    if (sprAnim_anim) sprAnim_anim->Host().SetActive(show);
}

void FinalAction::PlayAnimation() const {
    if (sprAnim_anim) sprAnim_anim->Play(str_anim);
}
