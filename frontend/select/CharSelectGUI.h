// The scene "CharacterSelect": devices take the free columns, and play starts when all who sit there are
// ready.
#pragma once

#include "frontend/select/CharSelectController.h"
#include "frontend/select/CharSelectSlot.h"
#include "gui/menu/Question.h"

class NetworkCharSelectOnRoom;

class CharSelectGUI : public Component, public Seating {
public:
    // Content.
    Ref<CharSelectController> controller;
    std::vector<Ref<CharSelectSlot>> charSlotArr;   // by seat
    Ref<NetworkCharSelectOnRoom> networkSelection;  // gone offline
    Ref<SceneObject> remotePlayerPane, backHint;
    Ref<SceneObject> go_p1Stats, go_p2Stats, go_p1Back, go_p2Back;
    std::vector<Ref<ButtonHints>> joinHints;  // by seat
    Ref<SceneObject> keypadNote;              // not every keyboard has the second seat's keys
    Ref<SceneObject> exitPanel;               // online, while somebody else is in the room
    Ref<GUIButtonDispatcher> exitConfirmBtn, exitCancelBtn;

    bool IsTaken(int characterID) const;
    void CharacterConfirmed(CharSelectSlot& aSlot);
    Routine CanConfirmCharacter(CharSelectSlot& aIgnoreSlot);
    bool IsWithOthers() const;                        // from another machine
    std::vector<CharSelectSlot*> SeatedHere() const;  // at this one
    PlatformInput WhoIsReady() const;         // and waits for nobody but a player whose device is gone
    void FreeColumn(CharSelectSlot& column);  // offline
    bool MayLeave(const PlatformInput& device) const;  // null for anybody's
    void Leave();                                      // to the title, or out of the room
    void OnConfirmExitBtn();
    void OnCancelExitBtn();
    void ChangeToScene(const std::string& aScene);

    void OnTouchSlot1() { OnTouchSlot(0); }
    void OnTouchSlot2() { OnTouchSlot(1); }
    void OnTouchSlot(int aSlotIdx);
    void JoinByTouch();

    void Started() override;
    void Frame() override;
    DESCRIBED

private:
    PlayersDevices DevicesOfSeats() const override { return {charSlotArr[0].Get(), charSlotArr[1].Get()}; }
    void ReadKeys(MasterInput& master);
    void ReadAnswer();
    CharSelectSlot* Missed() const;
    void HelpMissed();
    void SeatWhoCameAlong();
    CharSelectSlot* NextFreeColumn() const;
    CharSelectSlot* FreeColumnOf(const PlatformInput& device) const;
    PlatformInput DeviceToJoin(const PlatformInput& besides = nullptr) const;
    void ShowWhoCanJoin();
    void Join(const PlatformInput& device);
    void Admit(const PlatformInput& device);
    void JoinOnline(const PlatformInput& device);
    bool WouldFillTheRoom() const;
    void Escape();
    bool AreAllReady() const;
    Routine ShowRemoteWarn();
    Routine FadeToScene(std::string scene);
    Routine InitGameplay();

    Question question_;
    Stillness stillness_;  // since somebody was missed
};
