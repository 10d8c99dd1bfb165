// A room's password never leaves the machine where it was typed. It gives a pair of signing keys: the hall
// gets the public one as the room's lock, and who wants in signs the hall's fresh challenge with the other.
#pragma once

#include "engine/service/Bytes.h"

class RoomPassword {
public:
    RoomPassword(const std::string& password, const std::string& room);  // slow on purpose: some 0.1 s
    ~RoomPassword();

    const Bytes& Lock() const { return lock_; }
    Bytes Sign(const Bytes& challenge) const;

    static bool IsLock(const Bytes& bytes);
    static Bytes NewChallenge();
    static bool Opens(const Bytes& lock, const Bytes& challenge, const Bytes& signature);

private:
    Bytes lock_, key_;
};
