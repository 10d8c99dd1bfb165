#include "gui/menu/Stillness.h"

#include "engine/loop/Clock.h"
#include "gui/menu/MenuKeys.h"
#include "platform/PlatformEnvironment.h"

bool Stillness::HasCome(float seconds) const { return seconds_ >= seconds; }

void Stillness::Frame() {
    Count(std::ranges::any_of(PlatformEnvironment::GetConnectedControllerList(), [](const auto& device) {
        return device->PlayerID() >= 0 && MenuKeys::IsAnythingPressed(*device);
    }));
}
void Stillness::Frame(const IPlatformInput& device) { Count(MenuKeys::IsAnythingPressed(device)); }

void Stillness::Count(bool isPressed) { seconds_ = isPressed ? 0 : seconds_ + Clock::Delta(); }
