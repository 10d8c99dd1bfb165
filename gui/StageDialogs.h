// What opens over a stage: pause, options, the question whether to leave, and the news that a player's device
// is gone. Who pressed pause steers them, and anybody while that device is gone; a finger may press
// everything. Online nothing stands still, and a pause only asks whether to leave.
//
// A player whose device is gone goes on as Seating says. Only who fights as well can remove the missing one,
// who may join again.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIMenuItem.h"
#include "gui/menu/Question.h"
#include "gui/widgets/ButtonHints.h"

class NormalPlayerController;
class PlayerSlot;
class StageGUI;

class StageDialogs : public Component {
public:
    // Content.
    Ref<SceneObject> pausePopupPanel, optionsPanel, exitConfirmPopupPanel, inputLostPanel;
    Ref<GUIButtonDispatcher> pausePopupResumeBtn, pausePopupOptionsBtn, pausePopupExitBtn;
    Ref<GUIButtonDispatcher> exitPopupConfirmBtn, exitPopupCancelBtn;
    Ref<GUIButtonDispatcher> inputLostPopupDropBtn, inputLostPopupWaitBtn;
    Ref<TextMesh> pauseTitleTxt, inputLostTitleTxt, inputLostAdviceTxt;
    Ref<GUIMenuItem> optionsItemVolumeBGM, optionsItemVolumeSFX, optionsFriendlyFire, optionsItemBack;
    Ref<TextMesh> volumeBGMOption, volumeSFXOption, friendlyFireOption;  // their values
    Ref<Sprite> exitFadeObj;                                             // covers the screen
    Ref<ButtonHints> hints;

    // Its buttons, and those of the touch controls.
    void OnPauseBtn();
    void OnResumeBtn();
    void OnOptionsBtn();
    void OnOptionsBackBtn();
    void OnVolumeBGMDec() { ChangeVolume(/*isSFX=*/false, -1); }
    void OnVolumeBGMInc() { ChangeVolume(/*isSFX=*/false, 1); }
    void OnVolumeSFXDec() { ChangeVolume(/*isSFX=*/true, -1); }
    void OnVolumeSFXInc() { ChangeVolume(/*isSFX=*/true, 1); }
    void OnChangeFriendlyFireOption();
    void OnExitBtn();
    void OnCancelExitBtn();
    void OnConfirmExitBtn();
    void OnConfirmExitOnline();  // without a sound
    void OnDropPlayerBtn();
    void OnWaitForPlayerBtn();

    void Pause(PlayerSlot& seat);
    void CloseAll();     // at the end of a match
    void UpdateState();  // once a frame, while one is open
    bool IsLeaving() const { return isLeaving_; }

    void Created() override;
    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    StageGUI& Screen() const { return *screen_; }
    void SelectRow(GUIMenuItem* row);
    void Show(SceneObject* panel);  // alone; null: none of them
    void ShowHints(const SceneObject* panel);
    void FollowMouse();
    void MoveAlong(const std::vector<Ref<GUIButtonDispatcher>>& buttons);
    int Direction() const;  // 1 down, -1 up, as pressed or held
    bool StartSelects() const;
    bool IsSelectedByStart() const;
    PlatformInput WhoPressedStart() const;  // null for nobody who steers

    void UpdatePause();
    void UpdateOptions();
    void UpdateExit();
    void UpdateInputLost();

    void PauseForLocalSeat();
    void HoldStage(bool hold);
    void HoldPlayer(bool hold);
    NormalPlayerController* PausingFighter() const;
    Routine ResumeLater();
    void Resume();
    void ChangeVolume(bool isSFX, int steps);
    void ShowOptionValues();
    Routine FadeExit();

    void OnAppConstrainedEvent(bool isRestricted);
    bool IsPaused() const;
    void LetTakeOver();
    bool IsSteered();
    void LetSteer(const PlatformInput& device);  // null: anybody
    void AskForLostInput();
    void AskFor(PlayerSlot& seat);
    bool LetRemove(const PlatformInput& fighting);

    Ref<StageGUI> screen_;
    Ref<GUIMenuItem> curOptionsItem;
    Ref<PlayerSlot> pausing_, m_lostInputPlayer;  // the last who did; who is asked for
    Question question_;                           // whether to leave, or to remove a player
    float m_inputLostTimeToTurnOn = 0;            // until then, a press only woke the device
    bool isLeaving_ = false;
};
