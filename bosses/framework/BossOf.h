// Gives a boss his own states, actions, setups and sounds:
//
//   class Tiger : public BossOf<WalkingBoss, TigerState, TigerAction, TigerSetup, TigerAudioBank>
//
// Both enumerations have NAMED_VALUES; 0 is standing idle, and no action.
#pragma once

#include "bosses/framework/StageBoss.h"
#include "bosses/framework/StageBossAnimation.h"
#include "stage/session/GameState.h"
#include "stage/waves/WaveConfig.h"

template<class Base, class State, class Action, class Setup, class Bank>
class BossOf : public Base {
public:
    using PLAYER_STATE = State;
    using ACTION_TYPE = Action;
    using BOSS_SFX = typename Bank::BOSS_SFX;

    BossSetups<Setup> setups;  // content

    const Setup* GetCurrentSetup() const { return SetupOf(this->GetPhase()); }
    State GetPlayerState() const { return enum_playerState; }
    Action GetCurrentAction() const { return enum_currentAction; }
    bool IsIn(auto... states) const { return IsOneOf(enum_playerState, states...); }
    bool Does(auto... actions) const { return IsOneOf(enum_currentAction, actions...); }
    std::string StateName() const override { return NameOf(enum_playerState); }
    std::string ActionName() const override { return NameOf(enum_currentAction); }

    void Reset() override {
        Base::Reset();
        Enter(State{});
    }

    void PlayAudio(BOSS_SFX sfx, int channel = Base::EFFECTS, bool loop = false) {
        const auto* bank = dynamic_cast<const Bank*>(this->sounds.GetAudioBank());
        if (!bank) return;
        if (loop)
            this->sounds.PlayLoop(bank->GetAudioClip(sfx), channel);
        else
            this->sounds.PlayAudio(bank->GetAudioClip(sfx), channel);
    }

protected:
    // Nothing of him runs without one.
    const Setup& Tuning() const { return *GetCurrentSetup(); }

    // The only way into a state. Once he is dying it leads to those of his death alone, whatever asks.
    bool Enter(State state, Action action = Action{}) {
        if (this->IsDying() && !BelongsToDeath(state)) return false;
        if (state == enum_playerState && action == enum_currentAction) return true;
        enum_playerState = state;
        enum_currentAction = action;
        if (StageBossAnimation* animation = this->GetAnimation()) animation->StateChanged();
        return true;
    }
    virtual bool BelongsToDeath(State state) const = 0;

    // Plays the sound that a frame's command names, if it is one of these.
    void PlayClipCommand(std::string_view command,
                         std::initializer_list<std::pair<std::string_view, BOSS_SFX>> table) {
        for (const auto& [name, sfx] : table)
            if (name == command) PlayAudio(sfx);
    }

    bool HasSetup() const override { return GetCurrentSetup(); }
    const WaveConfig& GetEscort(BossPhase phase) const override { return SetupOf(phase)->waveConfig_Config; }

private:
    const Setup* SetupOf(BossPhase phase) const {
        const size_t difficulty = size_t(Game_Difficulty(GameState::currentDifficulty));
        return difficulty < setups.byDifficulty.size() ? &setups.byDifficulty[difficulty][size_t(phase)]
                                                       : nullptr;
    }

    State enum_playerState{};
    Action enum_currentAction{};
};
