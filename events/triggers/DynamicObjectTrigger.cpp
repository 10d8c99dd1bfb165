#include "events/triggers/DynamicObjectTrigger.h"

#include "engine/object/Read.h"

DESCRIBE(DynamicObjectTrigger, Component, FIELDS(Target, Message), METHODS())

void DynamicObjectTrigger::AfterFrame() {
    if (_once || !Target || Target->Position().x < Position().x) return;
    _once = true;
    Target->Host().Send(Message);
}
