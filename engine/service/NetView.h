// Makes its object one that all machines of a room share. Every machine has a copy; one of them owns it and
// decides for it. It keeps its number while it is hidden, but isn't called before it has first been shown.
//
//   class Door : public Component, public SharedState {
//       void Open() { Get<NetView>()->Send(To::All, "RPCOpen", speed); }
//       void RPCOpen(float speed);                                  // named in METHODS
//       void WriteState(ValueStream& out) override { out.Write(angle, isOpen); }
//       void ReadState(ValueStream& in) override { in.Read(angle, isOpen); }
//   };
#pragma once

#include "engine/object/Component.h"
#include "engine/service/ValueStream.h"

struct RoomMachine;

enum class To {
    All,          // here at once, in the call; then the others
    AllInOrder,   // here too only when it comes back, so that every machine sees the same order
    AllAndLater,  // as All, and players who come later get it as well
    Others,
    Master,
};

// A component whose state its owner sends to the copies some 15 times a second, unless it writes nothing.
class SharedState {
public:
    virtual ~SharedState() = default;
    virtual void WriteState(ValueStream& out) = 0;
    virtual void ReadState(ValueStream& in) = 0;
};

class NetView : public Component {
public:
    bool fixedOwner = false;  // only its owner and the master can hand it over or remove it

    NetView();
    ~NetView() override;

    int Id() const { return id_; }  // above 0, the same on every machine
    // For an object that belongs to no scene, and that each machine makes for itself. Numbers from 0.
    void UseOwnNumber(int number);
    // The player whose machine decides: the master for objects of the scene, and where the owner has left.
    int Owner() const;
    bool IsMine() const;  // always, outside a room
    void RequestOwnership();
    void HandTo(int player);

    // Calls a method by name on the object's copies. Its name begins with RPC, or Rooms allows it.
    template<class... T>
    void Send(To to, const std::string& method, const T&... arguments) {
        if (InRoom()) SendCall(int(to), /*isPlayer=*/false, method, {Value(arguments)...});
    }
    template<class... T>
    void SendTo(int player, const std::string& method, const T&... arguments) {
        if (InRoom()) SendCall(player, /*isPlayer=*/true, method, {Value(arguments)...});
    }
    void Enabled() override { hasBegun_ = true; }
    DESCRIBED

private:
    friend struct RoomMachine;
    bool InRoom() const;
    void SendCall(int to, bool isPlayer, const std::string& method, Values arguments);

    std::shared_ptr<RoomMachine> machine_;
    int id_ = 0;
    int owner_ = 0;              // 0: the room's
    int handOversUnderWay_ = 0;  // own ones; what arrives before them is older
    bool hasBegun_ = false;      // it has been switched on once
};
