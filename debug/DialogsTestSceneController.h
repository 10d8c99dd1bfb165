// For a scene in which writers read the conversations of any stage, with any team, in two languages.
#pragma once

#include <array>

#include "core/fighter/NormalPlayerController.h"
#include "events/dialog/DialogBox.h"
#include "stage/session/GameState.h"

class PlayerSlot;

class DialogsTestSceneController : public Component {
public:
    // Content. The players may be changed while it runs.
    std::vector<Ref<NormalPlayerController>> Players;  // by seat
    ::Level Level = ::Level::Level1;
    std::vector<Ref<SceneObject>> EventTargets;  // by stage: what plays its conversations
    Ref<DialogBox> Dialog;
    Ref<TextMesh> LanguageLabel;
    Ref<SceneObject> camera;

    void StartTest(int level);
    void ChangeLanguage();

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    void FollowPlayer(PlayerSlot& seat);
    void ShowLanguage();

    std::array<Ref<NormalPlayerController>, GameState::kMaxPlayerSlots> _currentPlayers;
};
