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

    StatusAnswer(Settings settings, const std::string& address,
                 int port);  // answers from a thread of its own
    ~StatusAnswer();
    int Port() const { return port_; }  // -1 when the port can't be had

private:
    class Desk;
    std::unique_ptr<Desk> desk_;
    int port_ = -1;
};
