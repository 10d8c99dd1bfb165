/*
 * Settles how a Value is made, copied, moved and destroyed: memberwise, through its variant.
 */
#include "engine/object/Value.h"

Value::Value() = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;
