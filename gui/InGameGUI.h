// The screen of a stage: brings the players' fighters in and follows how they do.
#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"

class AttackInfo;
class NormalPlayerController;
class PlayerController;
class PlayerSlot;

class InGameGUI : public Component {
public:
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
        GameOver = 11,
    };
    static Ref<InGameGUI> Instance;
    static bool IsStagePlayed() { return Instance && Instance->m_curViewState >= ViewState::Main; }

    ViewState m_curViewState = ViewState::InitSync;

    void OnTimeOver();

    void Created() override;
    void Enabled() override;
    void Started() override;
    DESCRIBED

private:
    using Attack = std::shared_ptr<AttackInfo>;

    void Seat(PlayerSlot& seat, NormalPlayerController& fighter);
    void OnPlayerFullScreenSpecialStart(PlayerController& fighter, const std::string& clip,
                                        const Attack& attack);
    void HitAllEnemies(PlayerController& attacker, const Attack& attack, bool special);
    void HitAllBosses(PlayerController& attacker, const Attack& attack, bool special);
};
