// What the status server says: Base64 of a JSON object, whose flags are texts and whose messages are Base64
// again.
#pragma once

#include <optional>
#include <string>

namespace OnlineScreen {
struct Objection {
    std::string portugueseMessage, englishMessage;
};

// None when one may play, and for an answer that can't be read.
std::optional<Objection> ReadServerStatus(const std::string& body);
}  // namespace OnlineScreen
