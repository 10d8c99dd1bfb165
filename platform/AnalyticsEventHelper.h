// Tells the analytics that the game was started, and whatever else is worth a number.
#pragma once

#include "engine/object/Component.h"

class AnalyticsEventHelper : public Component {
public:
    static Ref<AnalyticsEventHelper> Instance;

    static void LogEvent(const std::string& category, const std::string& action, int value);

    void Created() override;
    DESCRIBED
};
