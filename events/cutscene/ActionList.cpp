#include "events/cutscene/ActionList.h"

#include "engine/object/Read.h"
#include "stage/StageController.h"

DESCRIBE(ComplexEvent, Component, FIELDS(), METHODS(Run))
DESCRIBE_RECORD(StageAction, m_amountTime, m_complexEventScript, linkedObject, customMessage)
DESCRIBE(ActionList, Component, FIELDS(actions), METHODS(Interact))

void ActionList::Interact() {
    if (!IsRunning()) run_ = StartRoutine(Run());
}

Routine ActionList::Run() {
    for (const StageAction& action : actions) {
        if (action.m_amountTime > 0) co_await StageController::WaitInPlay(action.m_amountTime);
        if (action.m_complexEventScript) co_await action.m_complexEventScript->Run();
        if (action.linkedObject) action.linkedObject->Send(action.customMessage);
    }
}
