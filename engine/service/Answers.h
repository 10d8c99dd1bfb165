// Answers that come later: from the game services, from the web. Each is given on the main thread, once a
// frame, and is dropped when the object that asked is gone.
#pragma once

#include <functional>

#include "engine/object/Object.h"

namespace Answers {
// `answer` is called at the next delivery.
void Give(const Object& asker, std::function<void()> answer);
void Deliver();  // the loop's
}  // namespace Answers
