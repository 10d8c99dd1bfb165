/*
 * Describes the component and its one field to the type system.
 */
#include "events/props/OnScreen.h"

#include "engine/object/Read.h"

DESCRIBE(OnScreen, Component, FIELDS(place), METHODS())
