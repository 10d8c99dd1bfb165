// The step in which somebody talks.
#include "core/fighter/NormalPlayerController.h"
#include "engine/object/World.h"
#include "events/actions/Actions.h"
#include "events/cutscene/Action.h"
#include "events/dialog/DialogBox.h"
#include "events/staging/Players.h"
#include "stage/session/GameState.h"

class ActionDialog : public Action {
    Ref<DialogBox> dialogObject;  // none: the scene's
    int _dialogId = 0;            // which scene of its file
    float lowered = 0;            // the box, by so many units, where it would hide whom or what one looks at
    Ref<SceneObject> speaker;     // whom the players turn to, unless a walk has led them before him

    DialogBox* Box() const {
        return dialogObject ? dialogObject.Get() : World::FindFirst<DialogBox>(/*alsoInactive=*/true);
    }
    Routine Run() override {
        if (speaker && GameState::currentCutsceneDialogsEnabled) LookAtSpeaker();
        if (Box()) co_await Box()->Talk(_dialogId, lowered);
        if (GameState::currentCutsceneDialogsEnabled && GameState::isOnline && !DialogBox::IsWanted())
            ShowThatOthersRead();
    }
    void LookAtSpeaker() const {
        for (NormalPlayerController* fighter : PlayersInGame())
            fighter->ForceOrientation(speaker->Position().x > fighter->v2_groundReference.x);
    }
    void ShowThatOthersRead() const {
        if (m_onlineSync != OnlineSyncOptions::WaitingInfo) return;
        for (NormalPlayerController* fighter : PlayersInGame())
            fighter->ShowHeadIcon(PLAYER_HEAD_ICON::WAITING, /*forceSet=*/false);
    }
    void Check(StepCheck& check) const override {
        const DialogBox* box = Box();
        if (box && (_dialogId < 0 || _dialogId >= int(box->Dialogs().Scenes.size())))
            check.Mistake(box->DialogFile + " has no scene " + std::to_string(_dialogId));
    }
    PauseEffect EffectOfPause() const override { return PauseEffect::Stalls; }
    DESCRIBED
};
DESCRIBE(ActionDialog, Action, FIELDS(dialogObject, _dialogId, lowered, speaker), METHODS())

void RegisterDialogActions() { RegisterActions<ActionDialog>(); }
