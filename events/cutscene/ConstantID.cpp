/*
 * Describes the component, with its number as a field.
 */
#include "events/cutscene/ConstantID.h"

#include "engine/object/Read.h"

DESCRIBE(ConstantID, Component, FIELDS(constantID), METHODS())
