#include "events/triggers/BecameVisibleDispatcher.h"

#include "engine/object/Read.h"

DESCRIBE(BecameVisibleDispatcher, Component, FIELDS(Target), METHODS())

void BecameVisibleDispatcher::Tell(void (Component::*notice)()) {
    if (!Target || !Target->IsActiveSelf()) return;
    for (const auto& component : Target->Components()) ((*component).*notice)();
}
