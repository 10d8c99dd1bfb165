// Keeps rooms: who is in them, their properties, and one order for all that is said in them. A server has a
// hall, local play has one of its own, and tests have one that several machines enter.
//
// It believes nobody. Who sends what no game would send, or exceeds RoomLimits, is dropped.
#pragma once

#include <functional>
#include <list>
#include <memory>
#include <set>

#include "engine/service/Rooms.h"
#include "engine/service/ValueStream.h"
#include "engine/service/Wire.h"
#include "engine/service/hall/Allowance.h"
#include "engine/service/hall/RoomLimits.h"
#include "engine/service/hall/RoomProtocol.h"
#include "engine/service/rooms/RoomLink.h"

class RoomHall {
public:
    // Who is let in. An empty text admits any.
    std::string application, gameVersion;
    int maxUsers = 0;        // 0: any number
    double addressSize = 1;  // how much more an address may do than RoomLimits says
    std::function<bool(const Properties& authentication)> admits;

    RoomHall();
    ~RoomHall();
    RoomHall(const RoomHall&) = delete;

    // ---- For machines within this program: they are answered at once, and may go at any pace.

    int ping = 0;  // what their links report
    std::unique_ptr<RoomLink> Open();
    void CloseAll();  // as when the connection breaks

    // ---- For a server.

    class Line {
    public:
        virtual ~Line() = default;
        virtual bool Send(const Bytes& message) = 0;  // false when too much waits already
        virtual size_t Waiting() const { return 0; }  // bytes that haven't arrived yet
        virtual void Close() = 0;                     // the hall has forgotten its user
    };
    struct User;
    User& Come(Line& line, const std::string& address);
    void Hear(User& user, std::span<const uint8_t> message);
    void Go(User& user, const std::string& complaint = "");
    size_t BytesKeptFor(const User& user) const;
    void Tick(double seconds);  // tells the lobby what has changed, and looks after all that waits

    size_t RoomCount() const { return rooms_.size(); }
    size_t UserCount() const { return users_.size(); }

private:
    class Link;
    struct Address;
    struct Room;
    struct Place {
        Bytes entry;  // empty: there is no room
        size_t change = 0;
    };
    struct News {
        size_t upTo = 0;  // the last change in it
        Bytes message;
    };

    // The door: RoomHall.cpp.
    void Obey(User& user, std::span<const uint8_t> message);
    bool Answer(User& user, Ask ask, ValueStream& in);
    bool Admit(User& user, ValueStream& in);
    void TurnAway(User& user, RoomError error, const std::string& why);
    Address& AddressOf(const std::string& name);
    bool MayLog(const User& user);
    void Charge(User& user, double messages);
    bool IsFlooding(const User& user) const;
    void Misstep(User& user, const std::string& what);
    void Drop(User& user, const std::string& complaint);
    void RemoveDropped();
    void QueueUp(User& user, double headStart = 0);
    void Send(User& user, const Bytes& message);
    template<class... T>
    void Say(User& user, Told told, const T&... values);

    // The lobby and the way into a room: HallLobby.cpp.
    bool ReadPlayer(User& user, ValueStream& in);
    bool Create(User& user, ValueStream& in);
    bool Join(User& user, ValueStream& in);
    bool Prove(User& user, ValueStream& in);
    void CheckProof(User& user);
    Room* FindRoomToJoin(User& user, const std::string& name);
    User* WhoGivesWay(const Room& room) const;
    void Enter(User& user, Room& room, bool created);
    void Introduce(User& user);
    void Leave(User& user);
    void ShowOut(User& user, RoomError why = RoomError::None);
    void EnterLobby(User& user);
    void TellLobby();
    bool TellNews(User& user);
    const News& NewsSince(size_t change);
    void ListChanges();
    bool List(const std::string& name, const Bytes& entry);

    // Within a room: HallRoom.cpp.
    bool AnswerInRoom(User& user, Ask ask, ValueStream& in);
    bool AnswerMaster(User& user, Ask ask, ValueStream& in);
    bool Change(User& user, ValueStream& in);
    bool Pass(User& user, ValueStream& in);
    template<class... T>
    void SayToAll(Room& room, Told told, const T&... values);

    std::list<User> users_;
    std::vector<User*> dropped_;
    std::map<std::string, std::unique_ptr<Room>> rooms_;
    std::map<std::string, std::string> changedRooms_;  // since they were last listed, and by which address
    std::map<std::string, Address> addresses_;
    size_t admitted_ = 0, admittedAsListed_ = 0;
    int unnamed_ = 0;
    double now_ = 0;

    // The list that the lobby knows. Each room has the first place that was free. The changes have numbers,
    // and each user is told the places that have changed since the last one that he knows: so nothing has to
    // be remembered of rooms that are gone.
    std::vector<Place> list_;
    std::map<std::string, size_t> placeOf_;  // by the room's name
    size_t lastChange_ = 1;
    std::map<size_t, News> news_;  // by the change since which they tell; made once for all who need them
    Allowance newsLeft_{RoomLimits::NEWS_BYTES_A_SECOND, RoomLimits::NEWS_BYTES_SAVED};
};
