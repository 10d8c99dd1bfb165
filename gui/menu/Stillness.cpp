#include "gui/menu/Stillness.h"

#include "engine/loop/Clock.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"

bool Stillness::HasCome() const { return seconds_ >= 1.5f; }

void Stillness::Frame() {
    const bool isPressed =
        std::ranges::any_of(PlatformEnvironment::GetConnectedControllerList(),
                            [](const PlatformInput& device) { return MenuKeys::IsAnythingPressed(*device); });
    seconds_ = isPressed ? 0 : seconds_ + Clock::Delta();
}
