// What opens over a stage: pause, options, the question whether to leave, and the news that a player's device
// is gone. Who pressed pause steers them, and anybody while that device is gone; a finger may press
// everything. Online nothing stands still, and a pause only asks whether to leave.
#pragma once

#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextMesh.h"
#include "gui/menu/GUIMenuItem.h"
#include "gui/widgets/ButtonHints.h"

class NormalPlayerController;
class PlayerSlot;
class StageGUI;

class StageDialogs : public Component {
public:
    // Content.
    Ref<SceneObject> pausePopupPanel, optionsPanel, exitConfirmPopupPanel, inputLostPanel;
    Ref<GUIButtonDispatcher> pausePopupResumeBtn, pausePopupOptionsBtn, pausePopupExitBtn;
    Ref<GUIButtonDispatcher> exitPopupConfirmBtn, exitPopupCancelBtn, inputLostPopupDropBtn;
    Ref<TextMesh> pauseTitleTxt, inputLostTitleTxt;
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

    void Pause(PlayerSlot& seat);
    void CloseAll();     // at the end of a match
    void UpdateState();  // once a frame, while one is open
    // Between two stages nobody asks what becomes of a player whose device is pulled.
    void FindLostInputs();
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

    void OnInputDisconnectedEvent(const PlatformInput& device);
    void OnInputReconnectEvent(const PlatformInput& device);
    void OnAppConstrainedEvent(bool isRestricted);
    bool IsPaused() const;
    void LetSteer(const PlatformInput& device);  // null: anybody
    void PlayOnWith(const PlatformInput& device);
    void ShowHintsForLostInput();
    void ForgetLostSeat();
    void NameLostSeat();
    void ShowNextLostSeat();
    void AskAboutLostInput(bool ask);

    Ref<StageGUI> screen_;
    Ref<GUIMenuItem> curOptionsItem;
    Ref<PlayerSlot> pausing_;                        // the last who did
    std::vector<Ref<PlayerSlot>> m_lostInputPlayer;  // the longest without a device first
    float m_inputLostTimeToTurnOn = 0;
    float timeToWake_ = 0;  // the press that switches a pad on answers nothing
    bool isLeaving_ = false;
};
