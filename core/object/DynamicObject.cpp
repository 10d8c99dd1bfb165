/*
 * Describes the base object, with its ground reference and facing, and a simple variant.
 */
#include "core/object/DynamicObject.h"

#include "engine/object/Read.h"

DESCRIBE(DynamicObject, Component, FIELDS(v2_groundReference, b_right), METHODS())
DESCRIBE(SimpleDynamicObject, DynamicObject, FIELDS(), METHODS())
