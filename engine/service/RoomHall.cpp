#include "engine/service/RoomHall.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/service/Wire.h"

class RoomHall::Link : public RoomLink {
public:
    Link(RoomHall& hall, User& user) : hall_(&hall), user_(user) { hall.links_.push_back(this); }
    ~Link() override {
        if (hall_) hall_->Close(user_);
    }
    bool IsOpen() const override { return hall_; }
    int Ping() const override { return hall_ ? hall_->ping : 0; }
    void Send(Bytes message) override {
        if (hall_) hall_->Hear(user_, message);
    }
    std::optional<Bytes> Receive() override {
        if (!hall_ || user_.waiting.empty()) return {};
        Bytes message = std::move(user_.waiting.front());
        user_.waiting.pop_front();
        return message;
    }

private:
    friend class RoomHall;
    RoomHall* hall_;
    User& user_;
};

RoomHall::~RoomHall() { CloseAll(); }

std::unique_ptr<RoomLink> RoomHall::Open() {
    users_.push_back(std::make_unique<User>());
    return std::make_unique<Link>(*this, *users_.back());
}

void RoomHall::CloseAll() {
    while (!links_.empty()) Close(links_.back()->user_);
}

void RoomHall::Close(User& user) {
    auto link =
        std::find_if(links_.begin(), links_.end(), [&](Link* other) { return &other->user_ == &user; });
    (*link)->hall_ = nullptr;
    links_.erase(link);
    Leave(user);
    std::erase_if(users_, [&](auto& other) { return other.get() == &user; });
    SendList();
}

// ---- saying

template<class... T>
void RoomHall::Say(User& user, Told told, const T&... values) {
    if (auto bytes = Wire::Write({Value(told), Value(values)...})) user.waiting.push_back(std::move(*bytes));
}

template<class... T>
void RoomHall::SayToAll(Room& room, Told told, const T&... values) {
    for (User* user : room.users) Say(*user, told, values...);
}

void RoomHall::SendList() {
    Values list;
    for (auto& room : rooms_) {
        Properties listed;
        for (const std::string& name : room->listed)
            if (auto found = room->info.properties.find(name); found != room->info.properties.end())
                listed.insert(*found);
        list.push_back(Values{room->info.name, room->info.isVisible, room->info.isOpen, room->info.maxPlayers,
                              room->users.size(), listed.AsValue()});
    }
    for (auto& user : users_)
        if (!user->room) Say(*user, Told::Lobby, users_.size(), list);
}

// ---- hearing

void RoomHall::Hear(User& user, const Bytes& message) {
    auto values = Wire::Read(message);
    ValueStream in(values ? std::move(*values) : Values{});
    Ask ask{};
    if (!in.Read(ask) || !Answer(user, ask, in)) Log::Warning("RoomHall: dropped a bad message");
}

bool RoomHall::Answer(User& user, Ask ask, ValueStream& in) {
    switch (ask) {
        case Ask::Enter: {
            std::string version;
            Value authentication;
            if (!in.Read(version, authentication)) return false;
            if (maxUsers > 0 && int(users_.size()) > maxUsers)
                return Say(user, Told::TurnedAway, RoomError::TooManyUsers, std::string("too many users")),
                       true;
            if (admits && !admits(Properties::From(authentication)))
                return Say(user, Told::TurnedAway, RoomError::NotAdmitted, std::string("not admitted")), true;
            Say(user, Told::Welcome);
            SendList();
            return true;
        }
        case Ask::Create:
            return Create(user, in);
        case Ask::Join:
            return Join(user, in);
        case Ask::Name:
            if (!in.Read(user.player.name)) return false;
            if (user.room) SayToAll(*user.room, Told::PlayerName, user.player.id, user.player.name);
            return true;
        default:
            break;
    }
    if (!user.room) return true;  // was said before it heard that it is out
    switch (ask) {
        case Ask::Leave:
            Leave(user);
            Say(user, Told::Left);
            SendList();
            return true;
        case Ask::Properties:
            return Change(user, in);
        case Ask::Master: {
            int player;
            if (!in.Read(player)) return false;
            for (User* other : user.room->users)
                if (other->player.id == player) user.room->master = player;
            SayToAll(*user.room, Told::Master, user.room->master);
            return true;
        }
        case Ask::Tell:
            return Pass(user, in);
        case Ask::Forget: {
            int number;
            if (!in.Read(number)) return false;
            Forget(*user.room, number);
            Forget(*user.room, -number);
            return true;
        }
        default:
            return false;
    }
}

bool RoomHall::Create(User& user, ValueStream& in) {
    auto room = std::make_unique<Room>();
    Value properties, own;
    RoomInfo& info = room->info;
    if (user.room || !in.Read(info.name, info.isVisible, info.isOpen, info.maxPlayers, properties,
                              room->listed, user.player.name, own))
        return false;
    if (info.name.empty()) info.name = "#" + std::to_string(++unnamed_);
    if (std::any_of(rooms_.begin(), rooms_.end(), [&](auto& other) { return other->info.name == info.name; }))
        return Say(user, Told::Refused, true, RoomError::NameTaken), true;
    info.properties.Change(Properties::From(properties));
    user.player.properties = Properties::From(own);
    rooms_.push_back(std::move(room));
    Enter(user, *rooms_.back(), true);
    return true;
}

bool RoomHall::Join(User& user, ValueStream& in) {
    std::string name;
    Value own;
    if (user.room || !in.Read(name, user.player.name, own)) return false;
    auto found =
        std::find_if(rooms_.begin(), rooms_.end(), [&](auto& room) { return room->info.name == name; });
    RoomError error =
        found == rooms_.end()    ? RoomError::NotFound
        : !(*found)->info.isOpen ? RoomError::Closed
        : (*found)->info.maxPlayers > 0 && int((*found)->users.size()) >= (*found)->info.maxPlayers
            ? RoomError::Full
            : RoomError::None;
    if (error != RoomError::None) return Say(user, Told::Refused, false, error), true;
    user.player.properties = Properties::From(own);
    Enter(user, **found, false);
    return true;
}

void RoomHall::Enter(User& user, Room& room, bool created) {
    user.player.id = ++room.lastId;
    if (created) room.master = user.player.id;
    SayToAll(room, Told::PlayerCame, user.player.id, user.player.name, user.player.properties.AsValue());
    user.room = &room;
    room.users.push_back(&user);
    Values players;
    for (User* other : room.users)
        players.push_back(Values{other->player.id, other->player.name, other->player.properties.AsValue()});
    Say(user, Told::Joined, created, user.player.id, room.master, room.info.name, room.info.maxPlayers,
        room.info.properties.AsValue(), players);
    for (const Kept& kept : room.kept) Say(user, Told::Message, kept.from, kept.message);
    SendList();
}

void RoomHall::Leave(User& user) {
    if (!user.room) return;
    Room& room = *std::exchange(user.room, nullptr);
    std::erase(room.users, &user);
    if (room.users.empty()) {
        std::erase_if(rooms_, [&](auto& other) { return other.get() == &room; });
        return;
    }
    if (room.master == user.player.id) {  // first, so that somebody is in charge when the others hear of it
        room.master = room.users.front()->player.id;
        SayToAll(room, Told::Master, room.master);
    }
    SayToAll(room, Told::PlayerLeft, user.player.id);
}

bool RoomHall::Change(User& user, ValueStream& in) {
    int player;
    Value list, expected;
    if (!in.Read(player, list, expected)) return false;
    Room& room = *user.room;
    Properties changes = Properties::From(list), onlyIf = Properties::From(expected);
    Properties* owner = player == 0 ? &room.info.properties : nullptr;
    for (User* other : room.users)
        if (other->player.id == player) owner = &other->player.properties;
    if (!owner || !owner->Holds(onlyIf)) return true;
    owner->Change(changes);
    SayToAll(room, Told::Properties, onlyIf.empty() ? user.player.id : 0, player, changes.AsValue());
    if (player == 0) SendList();
    return true;
}

void RoomHall::Forget(Room& room, int number) {
    std::erase_if(room.kept, [&](const Kept& kept) { return kept.number == number; });
}

bool RoomHall::Pass(User& user, ValueStream& in) {
    int whom, number;
    Bytes message;
    if (!in.Read(whom, number, message)) return false;
    if (whom == ToMaster) whom = user.room->master;
    for (User* other : user.room->users)
        if (whom == ToAll || whom == other->player.id || (whom == ToOthers && other != &user))
            Say(*other, Told::Message, user.player.id, message);
    if (number < 0) Forget(*user.room, number);
    if (number != 0) user.room->kept.push_back({number, user.player.id, std::move(message)});
    return true;
}
