// Asks web addresses, without holding up the game.
//
//   Http::Get(url, *this, [this](const Http::Answer& answer) { if (answer.arrived) Show(answer.body); });
#pragma once

#include <functional>
#include <string>

#include "engine/object/Object.h"

namespace Http {
struct Answer {
    bool arrived = false;  // whatever its status is
    int status = 0;
    std::string body;
    std::string error;  // why none arrived
};
// Answered in a later frame, unless the asker is gone by then. Gives up after 15 seconds.
void Get(const std::string& url, const Object& asker, std::function<void(const Answer&)> done);

// For tests: answers in place of the web. Null brings the web back.
void AnswerWith(std::function<Answer(const std::string& url)> stand);

void Step();  // the loop's
}  // namespace Http
