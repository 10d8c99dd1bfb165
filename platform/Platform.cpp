#include "platform/Platform.h"

#include "platform/DummyJoysitck.h"
#include "platform/TouchControls.h"

void RegisterPlatform() { RegisterTypes<DummyJoysitck, TouchControls>(); }
