#include "lobby/ServerStatus.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

#include "core/Utils.h"

static std::string Decoded(const std::string& base64) try {
    return Utils::FromBase64String(base64);
} catch (const std::invalid_argument&) {
    return "";
}

std::optional<OnlineScreen::Objection> OnlineScreen::ReadServerStatus(const std::string& body) {
    constexpr size_t LONGEST = 16'000;
    if (body.size() > LONGEST) return {};
    const auto status = nlohmann::json::parse(Decoded(body), nullptr, /*allow_exceptions=*/false);
    if (!status.is_object() || !status.contains("serverMaintenance")) return {};
    const auto text = [&](const char* key) {
        return status.contains(key) && status[key].is_string() ? status[key].get<std::string>() : "";
    };
    const auto isRaised = [&](const char* key) { return std::strtol(text(key).c_str(), nullptr, 10) != 0; };
    if (isRaised("serverMaintenance"))
        return Objection{Decoded(text("portugueseMessage")), Decoded(text("englishMessage"))};
    if (isRaised("gameVersionError"))
        return Objection{Decoded(text("gameVersionPortugueseMessage")),
                         Decoded(text("gameVersionEnglishMessage"))};
    return {};
}
