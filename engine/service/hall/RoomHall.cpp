// The hall's door: who is let in, how fast they may talk, and who has to go.
#include <algorithm>
#include <deque>

#include "engine/log/Log.h"
#include "engine/service/Printable.h"
#include "engine/service/hall/HallRecords.h"

using namespace RoomLimits;

// Joins a machine in this program to the hall with no network between: Send runs the hall before
// it returns, and what the hall says waits in the inbox until Receive takes it.
class RoomHall::Link : public RoomLink {
public:
    // inbox_ is declared before user_, so it is already built when Come gets it.
    explicit Link(RoomHall& hall) : hall_(hall), user_(&hall.Come(inbox_, "")) {}
    ~Link() override { Link::Close(); }

    bool IsOpen() const override { return inbox_.isOpen; }
    int Ping() const override { return IsOpen() ? hall_.ping : 0; }
    void Send(Bytes message) override {
        if (!IsOpen()) return;
        hall_.Hear(*user_, message);
        hall_.TellLobby();
    }
    // Doesn't ask IsOpen: what was said before the line closed, such as why the user was turned
    // away, can still be read.
    std::optional<Bytes> Receive() override {
        if (inbox_.waiting.empty()) return {};
        Bytes message = std::move(inbox_.waiting.front());
        inbox_.waiting.pop_front();
        return message;
    }
    void Close() override {
        if (!IsOpen()) return;
        hall_.Go(*user_);
        hall_.TellLobby();
    }

private:
    struct Inbox : Line {
        std::deque<Bytes> waiting;
        bool isOpen = true;

        bool Send(const Bytes& message) override {
            waiting.push_back(message);
            return true;
        }
        void Close() override { isOpen = false; }
    } inbox_;
    RoomHall& hall_;
    // Dangles once the hall has erased the user. RemoveDropped closes the inbox just before that,
    // so IsOpen has to be asked before each use.
    User* user_;
};

RoomHall::RoomHall() = default;
// Closes the lines, so that a Link that outlives the hall finds its inbox closed and doesn't touch
// the hall any more.
RoomHall::~RoomHall() { CloseAll(); }

std::unique_ptr<RoomLink> RoomHall::Open() { return std::make_unique<Link>(*this); }

void RoomHall::CloseAll() {
    for (User& user : users_) Drop(user, "");
    RemoveDropped();
}

// ---- Coming and going

RoomHall::User& RoomHall::Come(Line& line, const std::string& address) {
    User& user = users_.emplace_back();
    // A list's iterator stays valid while others come and go and when QueueUp splices, so the user
    // can be moved or erased without a search.
    user.place = std::prev(users_.end());
    user.line = &line;
    user.address = address;
    user.came = user.waitsSince = now_;
    return user;
}

void RoomHall::Go(User& user, const std::string& complaint) {
    Drop(user, complaint);
    RemoveDropped();
}

// The user stays in all lists until nobody walks through them.
void RoomHall::Drop(User& user, const std::string& complaint) {
    // A second entry in dropped_ would make RemoveDropped erase the same user twice.
    if (user.isDropped) return;
    user.isDropped = true;
    dropped_.push_back(&user);
    if (!complaint.empty() && MayLog(user))
        Log::Warning("RoomHall: dropped " + (user.IsElsewhere() ? user.address : "a machine") + ": " +
                     complaint);
}

void RoomHall::RemoveDropped() {
    // Looks at dropped_ afresh each time, so should Leave drop further users, they are removed in
    // the same run.
    while (!dropped_.empty()) {
        User& user = *dropped_.back();
        dropped_.pop_back();
        Leave(user);
        if (user.isAdmitted) --admitted_;
        user.line->Close();
        users_.erase(user.place);
    }
}

void RoomHall::Tick(double seconds) {
    now_ = seconds;
    std::erase_if(addresses_, [&](const auto& entry) { return entry.second.IsForgotten(now_); });
    // The iterator moves on before the user is handled, as Obey can put him elsewhere in the list
    // or mark him dropped. The list is in the order of waitsSince, so of those behind one address
    // the longest waiting gets the next free move.
    for (auto next = users_.begin(); next != users_.end();) {
        User& user = *next++;
        // The exchange empties postponed before Obey runs; otherwise a move that has to wait once
        // more would count as a misstep.
        if (user.postponed && !AddressOf(user.address).moves.IsExceeded(now_))
            Obey(user, *std::exchange(user.postponed, {}));
        // Whose Enter is postponed isn't blamed for the delay, since it is the hall that lets him
        // wait.
        if (!user.isAdmitted && !user.postponed && now_ - user.came > SECONDS_TO_ENTER)
            Drop(user, "it never said who it is");
        if (user.knock && user.knock->proof) CheckProof(user);
    }
    RemoveDropped();
    TellLobby();
}

size_t RoomHall::BytesKeptFor(const User& user) const {
    // With keptBytes 1000, keptMessages 10 and propertyBytes 200 this gives 1000 + 10 * 144 + 200
    // = 2640.
    return user.keptBytes + user.keptMessages * BYTES_BESIDE_A_MESSAGE + user.propertyBytes;
}

// Who has waited longest is served first.
void RoomHall::QueueUp(User& user, double headStart) {
    // At now_ 100 a head start of 10 gives 90: the user goes before one who waits since 95, but
    // behind one who waits since 90.
    user.waitsSince = now_ - headStart;
    users_.splice(users_.end(), users_, user.place);
    auto next = user.place;
    while (next != users_.begin() && std::prev(next)->waitsSince > user.waitsSince) --next;
    users_.splice(next, users_, user.place);
}

// ---- Hearing and saying

void RoomHall::Send(User& user, const Bytes& message) {
    if (!user.isDropped && !user.line->Send(message)) Drop(user, "it doesn't take what it is sent");
}

RoomHall::Address& RoomHall::AddressOf(const std::string& name) {
    // A known name gets its old entry with all that it has used up; addressSize matters just when
    // the entry is made.
    return addresses_.try_emplace(name, addressSize).first->second;
}

bool RoomHall::MayLog(const User& user) {
    // Asking uses up one of the address's log lines, so ask only when there is something to write.
    return !user.IsElsewhere() || AddressOf(user.address).logged.Take(1, now_);
}

void RoomHall::Charge(User& user, double messages) {
    if (!user.IsElsewhere()) return;
    // May drop the user, which callers have to check before they go on with him.
    user.pace.Use(messages, now_);
    if (user.pace.IsExceeded(now_)) Drop(user, "too many messages");
}

// It has to go before the other's queue is full, which would cost that one its line.
bool RoomHall::IsFlooding(const User& user) const {
    return user.room && user.volume.IsExceeded(now_) && std::ranges::any_of(user.room->users, [](User* each) {
               return each->line->Waiting() > QUEUE_BYTES / 2;
           });
}

void RoomHall::Misstep(User& user, const std::string& what) {
    if (MayLog(user))
        Log::Warning("RoomHall: ignored " + (user.IsElsewhere() ? user.address : "a machine") + ": " + what);
    Charge(user, COST_OF_MISSTEP);
}

// The user may be erased when this returns, so a caller must not touch him before it knows that
// his line is still open.
void RoomHall::Hear(User& user, std::span<const uint8_t> message) {
    // Whole steps of 256 bytes are added to the one: 255 bytes count as 1 message, 1000 bytes as 1
    // + 3 = 4.
    Charge(user, double(1 + message.size() / BYTES_COUNTED_AS_A_MESSAGE));
    user.volume.Use(double(message.size() + BYTES_BESIDE_A_MESSAGE), now_);
    if (IsFlooding(user)) Drop(user, "it floods its room");
    if (!user.isDropped) Obey(user, message);
    RemoveDropped();
}

void RoomHall::Obey(User& user, std::span<const uint8_t> message) {
    // A message that is too long isn't even parsed. Like an unreadable one it becomes an empty
    // list, and reading ask from that fails.
    auto values = message.size() <= MESSAGE_BYTES ? Wire::Read(message) : std::nullopt;
    ValueStream in(values ? std::move(*values) : Values{});
    Ask ask{};
    if (!in.Read(ask)) return Drop(user, "a bad message");
    // Rests on the order in Ask: Enter, Create and Join come first, and a value put among them
    // would be counted as a move too.
    const bool isMove = ask <= Ask::Join;
    if (isMove && user.IsElsewhere() && !AddressOf(user.address).moves.Take(1, now_)) {
        // There is room for one postponed move; a second one meanwhile is ignored and costs 500
        // messages of the pace.
        if (user.postponed) return Misstep(user, "it can't wait");
        user.postponed = Bytes(message.begin(), message.end());
        QueueUp(user);
    } else if (!Answer(user, ask, in)) {
        Drop(user, "a bad message");
    }
}

bool RoomHall::Answer(User& user, Ask ask, ValueStream& in) {
    // False makes Obey drop the user, so a request that is merely refused has to return true.
    // Before admission, anything but Enter is false.
    if (!user.isAdmitted) return ask == Ask::Enter && Admit(user, in);
    if (user.room && !user.hasSpoken && ask != Ask::Leave) Introduce(user);
    switch (ask) {
        case Ask::Create:
            return Create(user, in);
        case Ask::Join:
            return Join(user, in);
        case Ask::Prove:
            return Prove(user, in);
        case Ask::Name:
            if (!in.Read(user.player.name) || user.player.name.size() > NAME_BYTES) return false;
            user.player.name = Printable(user.player.name);
            if (user.room) SayToAll(*user.room, Told::PlayerName, user.player.id, user.player.name);
            return true;
        default:
            // This also catches a second Enter, which lies below Here.
            if (ask < Ask::Here || ask > Ask::Forget) return false;
            return !user.room ||
                   AnswerInRoom(user, ask, in);  // or it was said before it heard that it is out
    }
}

bool RoomHall::Admit(User& user, ValueStream& in) {
    int protocol;
    // Read by itself, as another protocol may shape the rest differently: such a machine still
    // hears why it is turned away.
    if (!in.Read(protocol)) return false;
    if (protocol != ROOM_PROTOCOL) {
        TurnAway(user, RoomError::NotAdmitted, "the server speaks another protocol");
        return true;
    }
    std::string itsApplication, itsVersion;
    in.Read(itsApplication, itsVersion);
    const auto authentication = ReadProperties(in, PLAYER_PROPERTY_BYTES);
    if (!authentication) return false;

    if (!application.empty() && itsApplication != application)
        TurnAway(user, RoomError::NotAdmitted, "the server is for another game");
    else if (!gameVersion.empty() && itsVersion != gameVersion)
        TurnAway(user, RoomError::NotAdmitted, "the server is for version " + gameVersion);
    else if (admits && !admits(*authentication))
        TurnAway(user, RoomError::NotAdmitted, "not admitted");
    else if (maxUsers > 0 && admitted_ >= size_t(maxUsers))
        TurnAway(user, RoomError::TooManyUsers, "too many users");
    // TurnAway has marked the user if a test above failed. The message itself was well formed,
    // hence true.
    if (user.isDropped) return true;

    // The mark and the count go together: RemoveDropped lowers admitted_ for those who have the
    // mark.
    user.isAdmitted = true;
    ++admitted_;
    Say(user, Told::Welcome);
    EnterLobby(user);
    return true;
}

void RoomHall::TurnAway(User& user, RoomError error, const std::string& why) {
    // Has to come before Drop, since Send passes over a dropped user.
    Say(user, Told::TurnedAway, error, why);
    Drop(user, why);
}
