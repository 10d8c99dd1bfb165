/*
 * Turns a password and a room's name into a pair of signing keys: Argon2id makes a seed of them,
 * and the seed alone decides both keys. So two machines with the same password and name get the
 * same pair, and what one signs opens the other's lock.
 */
#include "engine/service/hall/RoomPassword.h"

#include <sodium.h>

#include <stdexcept>

static void StartSodium() {
    // Calling sodium_init again does no harm: it returns 1 when the library has already started.
    if (sodium_init() < 0) throw std::runtime_error("libsodium can't start");
}

RoomPassword::RoomPassword(const std::string& password, const std::string& room)
    : lock_(crypto_sign_PUBLICKEYBYTES), key_(crypto_sign_SECRETKEYBYTES) {
    StartSodium();
    uint8_t salt[crypto_pwhash_SALTBYTES], seed[crypto_sign_SEEDBYTES];
    // The name serves as salt, so a password gives different locks in differently named rooms.
    crypto_generichash(salt, sizeof salt, reinterpret_cast<const uint8_t*>(room.data()), room.size(), nullptr,
                       0);
    if (crypto_pwhash(seed, sizeof seed, password.data(), password.size(), salt,
                      crypto_pwhash_OPSLIMIT_INTERACTIVE, crypto_pwhash_MEMLIMIT_INTERACTIVE,
                      crypto_pwhash_ALG_ARGON2ID13) != 0)
        throw std::bad_alloc();
    crypto_sign_seed_keypair(lock_.data(), key_.data(), seed);
    sodium_memzero(seed, sizeof seed);
}

RoomPassword::~RoomPassword() { sodium_memzero(key_.data(), key_.size()); }

Bytes RoomPassword::Sign(const Bytes& challenge) const {
    Bytes signature(crypto_sign_BYTES);
    crypto_sign_detached(signature.data(), nullptr, challenge.data(), challenge.size(), key_.data());
    return signature;
}

bool RoomPassword::IsLock(const Bytes& bytes) { return bytes.size() == crypto_sign_PUBLICKEYBYTES; }

Bytes RoomPassword::NewChallenge() {
    StartSodium();
    Bytes challenge(32);
    randombytes_buf(challenge.data(), challenge.size());
    return challenge;
}

bool RoomPassword::Opens(const Bytes& lock, const Bytes& challenge, const Bytes& signature) {
    // The lengths come first, because libsodium gets bare pointers and reads fixed sizes from
    // them.
    return IsLock(lock) && signature.size() == crypto_sign_BYTES &&
           crypto_sign_verify_detached(signature.data(), challenge.data(), challenge.size(), lock.data()) ==
               0;
}
