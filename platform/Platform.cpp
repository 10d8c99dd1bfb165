#include "platform/Platform.h"

#include "platform/DummyJoysitck.h"
#include "platform/MobileAnalogic.h"
#include "platform/TouchControls.h"

void RegisterPlatform() { RegisterTypes<DummyJoysitck, MobileAnalogic, TouchControls>(); }
