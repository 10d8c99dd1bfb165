// Values written one after another and read in the same order and types.
#pragma once

#include <tuple>

#include "engine/object/Value.h"

class ValueStream {
public:
    ValueStream() = default;
    explicit ValueStream(Values values) : values_(std::move(values)) {}

    template<class... T>
    void Write(const T&... values) {
        (values_.push_back(Value(values)), ...);
    }

    // All or none: when the next values are not of these types, nothing is changed and nothing more is read.
    template<class... T>
    bool Read(T&... into) {
        if (failed_ || values_.size() - next_ < sizeof...(T)) return Fail();
        size_t at = next_;
        auto next = [&]<class Next>() { return values_[at++].template As<Next>(); };
        std::tuple<std::optional<T>...> read{next.template operator()<T>()...};
        return std::apply(
            [&](auto&... value) {
                if (!(value.has_value() && ...)) return Fail();
                ((into = std::move(*value)), ...);
                next_ = at;
                return true;
            },
            read);
    }

    bool HasFailed() const { return failed_; }
    const Values& All() const { return values_; }
    Values Rest() const { return Values(values_.begin() + long(next_), values_.end()); }

private:
    bool Fail() {
        failed_ = true;
        return false;
    }

    Values values_;
    size_t next_ = 0;
    bool failed_ = false;
};
