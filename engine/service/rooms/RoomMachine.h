// All that one machine knows of its service, its room and the objects in it. Only for this folder: the game
// sees Rooms and NetView.
#pragma once

#include <map>

#include "engine/log/LogSwitch.h"
#include "engine/service/NetView.h"
#include "engine/service/Wire.h"
#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomHall.h"
#include "engine/service/hall/RoomPassword.h"

struct RoomMachine {
    bool isFirst = false;
    bool isOffline = false, isPaused = false, isDistrustful = false;
    Rooms::State state = Rooms::State::Disconnected;
    Rooms::Settings settings;
    std::unique_ptr<RoomHall> ownHall;
    std::unique_ptr<RoomLink> link;
    std::vector<std::unique_ptr<RoomLink>> closing;  // still saying goodbye
    double connectingSince = 0;
    std::optional<RoomPassword> password;     // of the room that it wants to join
    std::vector<std::function<void()>> news;  // of this machine itself, told at the next delivery

    std::map<std::string, RoomInfo> list;
    std::map<int, std::string> listedAt;         // the rooms' names by their places in the list
    std::vector<std::pair<int, RoomInfo>> told;  // places that are shown when all is told; no name: no room
    int userCount = 0;

    // Into a room. The answers don't say which question they are for, so only one is asked at a time, and the
    // last wish waits for its turn.
    std::function<void()> wish;
    bool isAsking = false, isGivenUp = false;  // the answer no longer counts

    bool isInRoom = false, isLeaving = false;
    RoomInfo room;
    int master = 0, formerMaster = 0;
    double masterSince = 0;
    RoomPlayer outside;  // this player while in no room
    int myId = 0;
    int sender = 0;  // of what is being handled; 0: this machine
    std::vector<RoomPlayer> players;
    // Own changes that the hall has not sent back yet, by player (0: the room). Until then no other's count.
    std::map<std::pair<int, std::string>, int> underWay;
    size_t unmeasuredBytes = 0;  // of properties that have changed since all were measured

    std::map<int, Allowance> answers;  // by the player who caused them
    static constexpr int SERVICE = 0;
    std::map<int, Allowance> logLines;  // by the player who caused them, or the service

    std::map<int, NetView*> views;
    std::map<int, int> formerOwners;  // by view
    struct Hearing {
        double lastAt, lateUntil;
    };
    std::map<int, Hearing> heard;  // by player
    struct Savings {
        double left, at;
    };
    std::map<int, Savings> savings;  // by view: of what others may do to it
    std::set<int> keptViews;         // of which the hall keeps something that this machine has told
    int sceneViews = 0, spawnedViews = 0;
    bool isSpawning = false;
    double lastStates = 0;

    static std::shared_ptr<RoomMachine>& Current();
    static std::vector<std::weak_ptr<RoomMachine>>& All();
    struct Acting {  // while it lives, calls of Rooms are this machine's
        std::shared_ptr<RoomMachine> before;
        explicit Acting(const std::shared_ptr<RoomMachine>& machine)
            : before(std::exchange(Current(), machine)) {}
        ~Acting() { Current() = before; }
    };

    struct Sending {  // while it lives, what happens comes from that player
        int& sender;
        const int before;
        std::optional<Log::Detour> lines;  // of the log that another one causes
        Sending(RoomMachine& machine, int player) : sender(machine.sender), before(sender) {
            sender = player;
            if (player == machine.myId) return;
            lines.emplace([&machine, player](auto type, auto& text) { machine.LogFor(player, type, text); });
        }
        ~Sending() { sender = before; }
    };

    template<class... A, class... B>
    void Raise(Event<A...>& event, const B&... arguments) {
        if (isFirst) event(arguments...);
    }
    template<class... T>
    void Say(Ask ask, const T&... values) {
        if (!link) return;
        CountAnswer();
        if (auto bytes = Wire::Write({Value(ask), Value(values)...})) link->Send(std::move(*bytes));
        if (isOffline) Hear();
    }

    // The service and the room.
    void Open(std::unique_ptr<RoomLink> way);
    void Close();
    void Serve();
    void Deliver();
    void EndFrame();
    void Distrust(const std::string& why);
    void CountAnswer();
    bool AsksTooMuch(int player) const;
    void Hear();
    void Hear(const Bytes& message);
    bool Take(ValueStream& in);
    bool EnterRoom(ValueStream& in);
    bool ReadList(ValueStream& in);
    void ShowPlace(int place, RoomInfo room);
    void ForgetRoom();
    void Wish(std::function<void()> ask);
    void AskForWish();
    void Leave();
    RoomPlayer* Find(int player);
    RoomPlayer& Me() { return isInRoom ? *Find(myId) : outside; }
    void Change(int whose, const Properties& changes, const Properties& expected);
    bool Apply(int whose, const Properties& changes);
    void Announce(int whose, const Properties& changes);
    bool HasGrownTooLong(const Properties& changes);
    void Heard(int by, bool isTakenForGranted, int whose, Properties changes);

    // What other players want.
    void SetMaster(int player);
    bool HasBeenMaster(int player) const;
    bool HasDecided(const NetView& view, int player) const;
    void NoteHearing(int player);
    double LatenessOf(int player) const;
    bool MayCall(const NetView& view, const std::string& method, const Values& arguments);
    bool MayTell(const NetView& view, const Component& component, const Values& state);
    bool MayMake(const std::string& templateName, Vector3 position);
    bool MayGive(const NetView& view);
    bool MayEnd(const NetView& view);
    void DropForbidden(int by, int whose, Properties& changes);
    bool Ignore(const std::string& what);  // always false
    void LogFor(int player, Log::Type type, const std::string& text);

    // Objects.
    int NumberSceneView();
    void Number(NetView& view, int id);
    NetView* FindView(int id);
    void Tell(int whom, int keepAs, Note note, const Values& values);
    void Do(int from, const Bytes& message);
    bool Do(int from, ValueStream& in);
    bool DoSpawn(int from, int id, ValueStream& in);
    bool DoHandOver(int from, NetView* view, ValueStream& in);
    bool MayHandOver(const NetView& view, int player) const;
    bool MayRemove(const NetView& view, int player) const;
    void SetOwner(NetView& view, int player);
    void Forget(const NetView& view);
    SceneObject* Make(const std::string& templateName, Vector3 position, int owner, int firstId);
    void Remove(SceneObject& object);
    void SendStates();
    bool ReadState(NetView& view, int wanted, Values values);
};
