// The scene "LevelSelectScreen": a stage is chosen on the map. Online the host chooses and the guest follows.
#pragma once

#include "engine/service/NetView.h"
#include "frontend/map/StageMapGUI.h"
#include "gui/menu/Question.h"
#include "gui/menu/RestedKeys.h"
#include "gui/widgets/ButtonHints.h"

class LevelSelectController : public Component {
public:
    void LoadLevel(const std::string& aLevelName);
    DESCRIBED
};

class LevelSelectGUI : public StageMapGUI, public SharedState {
public:
    // Content.
    Ref<LevelSelectController> controller;
    Ref<ButtonHints> hints;
    Ref<SceneObject> mobileShopBtn, guestLabel;
    Ref<TextMesh> difficultyLabel;
    Ref<SceneObject> exitPanel;  // online, where one takes the other along
    Ref<GUIButtonDispatcher> exitConfirmBtn, exitCancelBtn;

    void OnStageBtn(int aStageIdx);
    void OnLevelSelected();
    void OnBackBtn();
    void OnShopBtn();

    // Fingers and the mouse.
    void OnStage1Btn() { OnStageTouched(0); }
    void OnStage2Btn() { OnStageTouched(1); }
    void OnStage3Btn() { OnStageTouched(2); }
    void OnStage4Btn() { OnStageTouched(3); }
    void OnStage5Btn() { OnStageTouched(4); }
    void OnStage6Btn() { OnStageTouched(5); }
    void OnBonusStage1Btn() { OnStageTouched(6); }
    void OnBonusStage2Btn() { OnStageTouched(7); }
    void OnBackBtnMobile();
    void OnConfirmExitBtn() { Ask(Action::Back); }
    void OnCancelExitBtn();
    void OnShopBtnMobile();

    void Started() override;
    void Frame() override;
    void WriteState(ValueStream& out) override;
    void ReadState(ValueStream& in) override;
    DESCRIBED

private:
    enum class Action { None, Start, Back, Shop };

    void RefreshHUD() override;
    void ShowDifficulty();
    void ShowHints();
    void ReadKeys(const IPlatformInput& device);
    void ReadAnswer();
    void FollowHost();
    void ChooseRedirection(const Ref<LevelDetail>& node);
    void OnStageTouched(int stage);
    void Ask(Action action);
    void Do(Action action);
    Routine WaitFirstSync();
    Routine SyncAction(Action action);
    Routine ChangeToScene(std::string scene);

    Question question_;
    RestedKeys keys_;
    Action action_ = Action::None;  // what the host has decided
    int m_receivedCurSelectedIdx = 0;
    bool syncProcessing = false;
};
