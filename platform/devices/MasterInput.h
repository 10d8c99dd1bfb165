// The menus' input: answers for whichever device was pressed, and names it.
//
//   master.UpdatePressingInputs();   // once a frame, before the questions
//   if (master.GUIActionPress(device)) Confirm(device);
//
// Who presses a button first has it until it lets go; meanwhile nobody else is asked about that button. Where
// the answer is no, the device stays as it was, but for releases.
#pragma once

#include <array>

#include "platform/PlatformTypes.h"
#include "platform/devices/IPlatformInput.h"

// Its own keys are a device of last resort, which never belongs to a player.
class MasterInput : public IPlatformInput, public std::enable_shared_from_this<MasterInput> {
public:
#define MASTER_QUERY(name, ...) \
    using IPlatformInput::name; \
    bool name(PlatformInput& aInput) { return Check(__VA_ARGS__, aInput); }
    MASTER_QUERY(RightPressed, INPUT_TYPE::RIGHT, ButtonEdge::Pressed)
    MASTER_QUERY(RightDown, INPUT_TYPE::RIGHT, ButtonEdge::Down)
    MASTER_QUERY(LeftPressed, INPUT_TYPE::LEFT, ButtonEdge::Pressed)
    MASTER_QUERY(LeftDown, INPUT_TYPE::LEFT, ButtonEdge::Down)
    MASTER_QUERY(UpPressed, INPUT_TYPE::UP, ButtonEdge::Pressed)
    MASTER_QUERY(UpDown, INPUT_TYPE::UP, ButtonEdge::Down)
    MASTER_QUERY(DownPressed, INPUT_TYPE::DOWN, ButtonEdge::Pressed)
    MASTER_QUERY(DownDown, INPUT_TYPE::DOWN, ButtonEdge::Down)
    MASTER_QUERY(GUIActionPress, INPUT_TYPE::GUIACTION, ButtonEdge::Pressed)
    MASTER_QUERY(GUIActionHeld, INPUT_TYPE::GUIACTION, ButtonEdge::Down)
    MASTER_QUERY(GUIActionRelease, INPUT_TYPE::GUIACTION, ButtonEdge::Release)
    MASTER_QUERY(GUIBackPress, INPUT_TYPE::GUIBACK, ButtonEdge::Pressed)
    MASTER_QUERY(GUIBackHeld, INPUT_TYPE::GUIBACK, ButtonEdge::Down)
    MASTER_QUERY(GUIBackRelease, INPUT_TYPE::GUIBACK, ButtonEdge::Release)
    MASTER_QUERY(StartPress, INPUT_TYPE::START, ButtonEdge::Pressed)
    // No menu hears of a fight's buttons: these are always false.
    MASTER_QUERY(PunchPressed, INPUT_TYPE::PUNCH, ButtonEdge::Pressed)
    MASTER_QUERY(PunchDown, INPUT_TYPE::PUNCH, ButtonEdge::Down)
    MASTER_QUERY(KickPressed, INPUT_TYPE::KICK, ButtonEdge::Pressed)
    MASTER_QUERY(KickDown, INPUT_TYPE::KICK, ButtonEdge::Down)
    MASTER_QUERY(JumpPressed, INPUT_TYPE::JUMP, ButtonEdge::Pressed)
    MASTER_QUERY(JumpDown, INPUT_TYPE::JUMP, ButtonEdge::Down)
    MASTER_QUERY(SpecialPressed, INPUT_TYPE::SPECIAL, ButtonEdge::Pressed)
    MASTER_QUERY(SpecialDown, INPUT_TYPE::SPECIAL, ButtonEdge::Down)
#undef MASTER_QUERY

    void UpdatePressingInputs();
    virtual void GenerateCommonKeyInputEvents(bool aEnabled) { m_generateCommonKeyEvents = aEnabled; }
    bool GeneratesCommonKeyInputEvents() const { return m_generateCommonKeyEvents; }

    bool Is(INPUT_TYPE button, ButtonEdge edge) const override;
    int GetKeyBinding(INPUT_TYPE button) const override;  // the first of its own keys
    void AssociateWithPlayer(int) override {}
    std::string DisplayName() const override { return "MASTER_INPUT"; }

protected:
    struct OwnKeys {
        std::array<int, 2> action, back;
    };
    MasterInput(OwnKeys keys, bool generates) : ownKeys_(keys), m_generateCommonKeyEvents(generates) {}

private:
    bool Check(INPUT_TYPE button, ButtonEdge edge, PlatformInput& aInput);
    PlatformInput WhoPressed(INPUT_TYPE button, ButtonEdge edge);

    const OwnKeys ownKeys_;
    bool m_generateCommonKeyEvents;
    std::array<std::weak_ptr<IPlatformInput>, 12> m_inputPressingDic;  // who has each INPUT_TYPE
};

class PCMasterInput : public MasterInput {
public:
    PCMasterInput();
};

// For players who have nothing but pads: its own keys never count.
class ConsolesMasterInput : public MasterInput {
public:
    ConsolesMasterInput();
    void GenerateCommonKeyInputEvents(bool) override {}
};
