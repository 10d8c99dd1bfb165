// The screen of a match: two players, one life each, and a clock from 99. The match ends once; then its last
// event tells who has won and leads out.
#pragma once

#include "gui/StageGUI.h"

class InGameGUI_Versus : public StageGUI {
public:
    // Content.
    Ref<SceneObject> finishEvent;
    std::vector<Ref<SceneObject>> startPlaces;  // for each seat; a turned one looks to the left

    bool IsGameOver() const override { return m_curViewState == ViewState::VersusGameOver; }
    bool IsFoughtOut() const override;
    bool IsCalm() const override { return false; }
    void Leave() override;
    DESCRIBED

protected:
    void CreateSession() override;
    void Init() override;
    void ShowSeatInGame(PlayerSlot& seat) override;
    void ShowSeatOutOfGame(PlayerSlot& seat) override;
    void WelcomeFighter(PlayerSlot& seat, NormalPlayerController& fighter) override;
    void PlayFrame() override;
    void OverFrame() override { CallOffSupers(); }
    void OnTimeOver() override;

private:
    std::vector<NormalPlayerController*> Standing() const;
    void ReadStart();
    Routine EndAfterSuper();
    void EndMatch();
    static void CallOffSupers();
    Routine AnnounceResult();
};
