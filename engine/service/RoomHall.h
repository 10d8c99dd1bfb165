// Keeps rooms: who is in them, their properties, and one order for all that is said in them. Local play has a
// hall of its own; tests have one that several machines enter.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/service/RoomLink.h"
#include "engine/service/RoomProtocol.h"
#include "engine/service/Rooms.h"
#include "engine/service/ValueStream.h"

class RoomHall {
public:
    int maxUsers = 0;  // 0: any number
    int ping = 0;      // what the links report
    std::function<bool(const Properties& authentication)> admits;

    RoomHall() = default;
    ~RoomHall();
    RoomHall(const RoomHall&) = delete;

    std::unique_ptr<RoomLink> Open();  // a way in from within this program
    void CloseAll();                   // as when the connection breaks

private:
    class Link;
    struct Room;
    struct User {
        std::deque<Bytes> waiting;
        Room* room = nullptr;
        RoomPlayer player;
    };
    struct Kept {
        int number;
        int from;
        Bytes message;
    };
    struct Room {
        RoomInfo info;
        std::vector<std::string> listed;
        std::vector<User*> users;  // by id
        int lastId = 0;
        int master = 0;
        std::vector<Kept> kept;  // for those who come later
    };

    void Hear(User& user, const Bytes& message);
    bool Answer(User& user, Ask ask, ValueStream& in);
    bool Create(User& user, ValueStream& in);
    bool Join(User& user, ValueStream& in);
    bool Change(User& user, ValueStream& in);
    bool Pass(User& user, ValueStream& in);
    static void Forget(Room& room, int number);
    void Enter(User& user, Room& room, bool created);
    void Leave(User& user);
    void Close(User& user);
    void SendList();
    template<class... T>
    static void Say(User& user, Told told, const T&... values);
    template<class... T>
    static void SayToAll(Room& room, Told told, const T&... values);

    std::vector<std::unique_ptr<User>> users_;
    std::vector<std::unique_ptr<Room>> rooms_;
    std::vector<Link*> links_;
    int unnamed_ = 0;
};
