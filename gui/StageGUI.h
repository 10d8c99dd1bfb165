// The screen of a stage: brings the players' fighters in, shows how they do, tells the stage that it may
// begin. The campaign, the endless waves and versus have one each; what this class does is common to them.
//
// Other components of the same object look after dialogs, supers and so on. They hear of each fighter that
// gets a place on the screen by FIGHTER_JOINED.
#pragma once

#include "audio/AudioPlayer.h"
#include "core/fighter/NormalPlayerController.h"
#include "engine/sprite/TextMesh.h"
#include "gui/hud/PlayerHUD.h"
#include "gui/menu/GUIInputHelper.h"
#include "stage/session/PlayerSlot.h"

class GameSession;
class StageController;
class StageDialogs;

class StageGUI : public Component {
public:
    // Others compare the numbers.
    enum class ViewState {
        InitSync,
        InitHUD,
        SyncPlayers,
        WaitingRPC,
        Main,
        PausePopup,
        PlayerFullScreenSpecial,
        ExitConfirmPopup,
        InputLostPopup,
        OptionsPopup,
        VersusGameOver,
        GameOver,
    };
    static Ref<StageGUI> Current;
    static bool IsStagePlayed() { return Current && Current->m_curViewState >= ViewState::Main; }

    // Content. The lists have an entry for each seat.
    Ref<AudioPlayer> audioPlayer;  // none: the scene's
    Ref<SceneObject> mainPanel;    // all but the dialogs
    std::string playerHUDTemplate;
    std::vector<Ref<SceneObject>> playerHUDReferencePointArr, playerHitCounterArr;
    std::vector<Ref<TextMesh>> playerHitCountTxtArr;
    Ref<TextMesh> stageTimerTxt, loadingTxt;
    Ref<TextMesh> animatedLoadingTxt;  // its parent covers the stage until all is ready
    Ref<SoundSource> btnMoveSfx, btnSelectSfx;
    Ref<GUIInputHelper> inputHelper;
    Ref<SceneObject> firstLevelEvent;                  // ends with LetPlay
    std::vector<Ref<SceneObject>> foregroundObjsList;  // hidden while something fills the screen

    ViewState m_curViewState = ViewState::InitSync;
    std::vector<Ref<PlayerSlot>> m_missingHUDInit;  // in play, but their fighters aren't here yet
    std::vector<Ref<PlayerHUD>> m_playerHUDArr;
    PlatformInput m_pausedPlayerInput;  // who pressed start last and steers the dialogs
    Ref<StageDialogs> dialogs;          // below it; none in tests

    Event<PlayerSlot&, NormalPlayerController&> FIGHTER_JOINED;
    Event<> FLASH_FINISH;

    virtual bool IsGameOver() const { return m_curViewState == ViewState::GameOver; }
    virtual bool IsFoughtOut() const { return false; }  // nobody is left to fight, so the game is over next
    virtual bool IsCalm() const;                        // one walks, or fights a common wave
    GameSession& Session() const;
    PlayerSlot& Seat(size_t seat) const;
    StageController* Stage() const;
    PlayerSlot* SeatOf(const IPlatformInput& device) const;  // null for nobody's

    // Asked for by the stage's first event, and by its last. Without a first one they may play at once.
    void LetPlay() { HoldPlay(false); }
    void StopPlay() { HoldPlay(true); }

    // For bosses and stage events.
    void MakeFlash(bool full = true);
    void RegisterSpecial(PlayerController* fighter);  // of one who has no seat
    void OnConfirmExitOnline();                       // leaves the stage without a question

    virtual void Remove(PlayerSlot& seat);  // by the other player

    // The way out, when the dialogs or the end of the game say so: before the screen turns dark, and after.
    virtual void PrepareToLeave() {}
    virtual void Leave() {}

    void Created() override;
    void Enabled() override;
    void Started() override;
    void Frame() override;
    void Disabled() override;
    void Destroyed() override;
    DESCRIBED

protected:
    virtual void CreateSession();
    virtual void Init();                                   // all seats get their place on the screen
    virtual void ShowSeatInGame(PlayerSlot& seat);         // with its fighter
    virtual void ShowSeatOutOfGame(PlayerSlot& seat) = 0;  // free, choosing, or out of the run
    virtual void StartGame() {}
    virtual void PlayFrame() = 0;
    virtual void OverFrame() {}  // once the game is over
    virtual void OnTimeOver() = 0;
    virtual void OnSeatLeft(int seat);  // its machine has gone

    void BringFighter(PlayerSlot& seat, const std::string& path);
    virtual void WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter);
    void OpenStage();
    void ShowClock();
    void ShowHitCounters();

private:
    Routine Start();
    Routine MeetOtherMachine();
    void FindRemoteFighters();
    void WelcomeRemoteFighter(PlayerSlot& seat);
    void TellBinding(size_t seat, const std::string& step);
    void FollowLevelOfRoom() const;
    void HoldPlay(bool hold);
    void LockFighters(bool lock);

    int m_stageTimerLastValue = 0;
    std::vector<int> shownHits_;
    std::array<int, 2> m_playersNetworkID{};  // the view of each remote seat's fighter
    std::array<std::string, 2> bindingSteps_;
};
NAMED_VALUES(StageGUI::ViewState, InitSync, InitHUD, SyncPlayers, WaitingRPC, Main, PausePopup,
             PlayerFullScreenSpecial, ExitConfirmPopup, InputLostPopup, OptionsPopup, VersusGameOver,
             GameOver)
