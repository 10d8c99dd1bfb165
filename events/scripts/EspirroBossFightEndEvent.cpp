#include "events/scripts/EspirroBossFightEndEvent.h"

#include "engine/object/Read.h"

DESCRIBE(EspirroBossFightEndEvent, ComplexEvent, FIELDS(StageClearEvent), METHODS())

Routine EspirroBossFightEndEvent::Run() {
    if (StageClearEvent) co_await Routines::WaitFor(StageClearEvent->StartRoutine(StageClearEvent->Run()));
}
