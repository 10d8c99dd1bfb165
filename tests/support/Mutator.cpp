/*
 * Collects real messages with their numbers, and makes broken ones from that stock. Next copies a
 * known message and either changes its values or damages its bytes. Something must have been
 * learnt before Next is called, since it picks from messages_.
 */
#include "tests/support/Mutator.h"

#include <algorithm>

void Mutator::Learn(const Bytes& message) {
    constexpr size_t OF_A_KIND = 8, NUMBERS = 100;
    std::string kind;
    for (const Value& value : Wire::Read(message).value_or(Values{})) {
        const auto number = value.As<int>();
        // The values 7, "Hit", 3 give the kind "7Hit": the first number, then the texts. A message
        // that can't be read has the empty kind.
        if (number && kind.empty()) kind = std::to_string(*number);
        kind += value.As<std::string>().value_or("");
        if (!number || std::ranges::count(numbers_, *number)) continue;
        if (numbers_.size() < NUMBERS)
            numbers_.push_back(*number);
        else
            numbers_[NUMBERS / 2 + Below(NUMBERS / 2)] = *number;
    }
    auto known = std::ranges::find(messages_, kind, [](auto& each) { return each.first; });
    if (known == messages_.end())
        messages_.push_back({kind, {message}});
    else if (known->second.size() < OF_A_KIND)
        known->second.push_back(message);
    else
        AnyOf(known->second) = message;
}

Bytes Mutator::Next() {
    Bytes message = AnyOf(AnyOf(messages_).second);
    if (auto values = Wire::Read(message); values && Below(3) > 0) {
        Change(*values);
        return Wire::Write(*values).value_or(message);
    }
    Damage(message);
    return message;
}

void Mutator::Change(Values& values) {
    // Three values become none to five.
    if (values.empty() || Below(20) == 0)
        values.resize(Below(values.size() + 3));
    else
        Change(Below(2) ? values.back() : AnyOf(values));
}

void Mutator::Change(Value& value) {
    static constexpr float FLOATS[] = {0, -1, 1e-30f, 500, -500, 1e6f, -1e6f, 1e12f, 3e38f, -3e38f};
    Value::Data& data = value.data;
    // One value in twenty changes its type; the rest mostly keep it, to pass checks of type.
    if (Below(20) == 0)
        value = Below(2) ? Value(Values{value}) : Value(AnyOf(numbers_));
    else if (auto* list = std::get_if<Values>(&data))
        Change(*list);
    else if (auto* bytes = std::get_if<Bytes>(&data))
        Damage(*bytes);
    else if (auto* flag = std::get_if<bool>(&data))
        *flag = !*flag;
    else if (std::holds_alternative<int>(data))
        value = AnyOf(numbers_);
    else if (std::holds_alternative<std::string>(data))
        value = AnyOf(texts_);
    else if (std::holds_alternative<float>(data))
        value = AnyOf(FLOATS);
    else if (value.As<Vector2>())
        value = Vector2{AnyOf(FLOATS), AnyOf(FLOATS)};
    else if (Bytes record = Wire::Write({value}).value_or(Bytes{}); !record.empty()) {
        // Other types change by one byte of their written form, and stay as they were if that
        // can't be read back.
        AnyOf(record) = uint8_t(luck_());
        if (const auto read = Wire::Read(record)) value = read->front();
    }
}

void Mutator::Damage(Bytes& bytes) {
    // Ten bytes become 0 to 21, with 0xff in the new places.
    if (bytes.empty() || Below(8) == 0) return bytes.resize(Below(2 * bytes.size() + 2), 0xff);
    for (size_t count = 1 + Below(3); count > 0; --count) AnyOf(bytes) = uint8_t(luck_());
}
