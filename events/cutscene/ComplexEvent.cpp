/*
 * Describes the component whose Run is overridden by stage scripts.
 */
#include "events/cutscene/ComplexEvent.h"

DESCRIBE(ComplexEvent, Component, FIELDS(), METHODS(Run))
