// One seat's column of the character select: whom it shows, and how far its player is with the choice. The
// column of a seat that is played elsewhere only shows what it is told.
#pragma once

#include "core/fighter/PlayableCharacter.h"
#include "engine/sound/SoundSource.h"
#include "engine/sprite/SpriteAnimator.h"
#include "gui/menu/GUIInputHelper.h"
#include "gui/menu/RestedKeys.h"
#include "gui/widgets/ButtonHints.h"
#include "network/SeatText.h"
#include "stage/session/Seating.h"

class CharSelectGUI;

struct PlayerSelectionAudio {
    std::vector<std::shared_ptr<SoundClip>> audios;  // the first in any language, the others in Portuguese
};
DESCRIBED_RECORD(PlayerSelectionAudio)

class PlayerSelectionAudioList : public Component {
public:
    std::vector<PlayerSelectionAudio> audioList;  // by character id

    std::shared_ptr<SoundClip> VoiceOf(int characterID) const;  // null for none
    DESCRIBED
};

class CharSelectSlot : public Component, public PlayersDevice {
public:
    using ViewState = SeatText::State;  // other machines and the lobby see them too
    using enum SeatText::State;
    using Upgrades = std::array<int, 4>;  // punch combo, kick combo, blitz punch, blitz kick
    struct Change {
        int slot, playerId;  // the seat, and its character
        ViewState state;
        PlatformInput input;
        std::optional<Upgrades> upgrades = {};
    };
    static inline Event<const Change&> OnChangeCharacterEvent;  // of the columns that are played here

    // Content.
    int slotIdx = 1;  // from 1
    Ref<CharSelectGUI> m_sceneGUI;
    Ref<SceneObject> characterDetailsPane, waitInputPane, actionPane, takenPane, statsPane;
    Ref<SceneObject> setaPrev, setaNext, pressStartItem, awaitedItem, statButton, selectButton, lockIcon;
    Ref<TextMesh> unlockTxt;  // what is missing
    Ref<TextMesh> playerNameTxt, powerOrbTxt, controlActionTxt, statsPlayerNameTxt, onlineNickName;
    Ref<SpriteAnimator> playerSprite;
    Ref<Sprite> strBar, spdBar, powerOrb;
    Ref<TextMesh> statsComboPunchTxt, statsComboKickTxt, statsBlitzPunchTxt, statsBlitzKickTxt;
    Ref<Sprite> statsComboPunchBar, statsComboKickBar, statsBlitzPunchBar, statsBlitzKickBar;
    Ref<PlayerSelectionAudioList> audioList;
    Ref<SoundSource> selectedAudioSource;
    Ref<GUIInputHelper> inputHelper;
    Ref<ButtonHints> hints, changeHints;

    int Seat() const { return slotIdx - 1; }
    ViewState State() const { return m_curState; }
    bool IsIn(auto... states) const { return ((m_curState == states) || ...); }
    PlayableCharacter& Character() const { return *PlayableCharacterList::Get()[size_t(m_curListIdx)]; }
    int SelectedCharacterID() const { return Character().characterID; }
    const PlatformInput& AssignedInput() const { return m_playerInput; }
    bool IsLocal() const { return m_playerInput && !IsRemote(); }
    bool IsOut() const override { return false; }
    bool IsWaiting() const { return IsIn(WaitingInputAction) || IsInputMissed(); }  // for somebody to press
    bool Shows(auto... states) const { return !IsWaiting() && IsIn(states...); }

    void InitAsNotAvailable(int playerId) { Init(playerId, ViewState::NotAvailable); }
    void InitAsWaitInputAction(int playerId) { Init(playerId, ViewState::WaitingInputAction); }
    void EnableCharSelection(const PlatformInput& aInput);
    void UpdateState();  // once a frame

    void SetCharacterByPlayerId(int playerId);
    void SetCharacterAsSelecting() { Enter(ViewState::SelectingCharacter); }
    void SetCharacterAsCheckingAvailable() { Enter(ViewState::CheckingCharacterAvailable); }
    void SetCharacterAsSelected();
    void ConfirmSelectedCharacter();
    void SetAsShowingStats();
    void SetStats(const Upgrades& levels);
    void SetOnlineNickname(const std::string& nickname);
    void ShowAsAwaited(bool awaited);  // the seat is for somebody on another machine
    void CharacterBackPress();         // gives up the seat
    void GoBack();                     // by one step
    void ListenOnceRested() { keys_.Begin(); }

    // Fingers and the mouse.
    bool TakesTouch() const;
    void OnTouchCharacter();
    void OnTouchPortrait(int playerId);
    void Browse(int playerId);
    void OnNextCharacterBtn();
    void OnPrevCharacterBtn();
    void OnShowStatsMobileBtn();
    void OnMobileBackBtn();

    void Frame() override;
    DESCRIBED

private:
    void Init(int playerId, ViewState state);
    void UseInput(const PlatformInput& device) override;
    void Enter(ViewState state);
    void Step(int by);
    void GoOn();
    void Report(std::optional<Upgrades> upgrades = {});
    bool IsRevealed() const;
    bool IsTaken() const;  // by the other player
    bool IsFree() const { return IsRevealed() && !IsTaken(); }
    void RefreshSlotHUD();
    void ShowCharacter();
    void ShowFigure();
    void ShowWhatUnlocks();
    void ShowAction();
    void ShowHints();

    ViewState m_curState = ViewState::Available;
    int m_curListIdx = 0;
    RestedKeys keys_;
};
NAMED_VALUES(CharSelectSlot::ViewState, Available, WaitingInputAction, SelectingCharacter,
             CheckingCharacterAvailable, CharacterSelected, CharacterConfirmed, NotAvailable, ShowingStats)
