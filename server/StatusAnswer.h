// Answers the question that a game asks before it connects: GET /status?service=6&gameVersion=1.0.0
#pragma once

#include <memory>
#include <string>

class StatusAnswer {
public:
    struct Settings {
        std::string maintenance{}, maintenancePortuguese{};  // with a text, games are told to stay away
        std::string acceptedVersion{};                       // empty: any
    };
    static std::string Body(const Settings& settings, const std::string& gameVersion);

    // Answers from a thread of its own.
    StatusAnswer(Settings settings, const std::string& address, int port);
    ~StatusAnswer();
    bool IsOpen() const;  // no when the port can't be had

private:
    class Desk;
    std::unique_ptr<Desk> desk_;
};
