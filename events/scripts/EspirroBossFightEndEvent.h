// The fight against Tigro is over: the stage is cleared.
#pragma once

#include "events/scripts/StageClearEvent.h"

class EspirroBossFightEndEvent : public ComplexEvent {
public:
    Ref<::StageClearEvent> StageClearEvent;

    Routine Run() override;
    DESCRIBED
};
