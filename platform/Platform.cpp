/*
 * Hands the platform layer's types to RegisterTypes, so that one call registers them all.
 */
#include "platform/Platform.h"

#include "platform/AnalyticsEventHelper.h"
#include "platform/touch/DummyJoysitck.h"
#include "platform/touch/MobileAnalogic.h"
#include "platform/touch/TouchControls.h"

void RegisterPlatform() {
    RegisterTypes<AnalyticsEventHelper, DummyJoysitck, MobileAnalogic, TouchControls>();
}
