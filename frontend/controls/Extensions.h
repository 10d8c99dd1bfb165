// Steps through the named values of an enumeration, round and round.
#pragma once

#include <algorithm>

#include "engine/object/Describe.h"

namespace Extensions {
template<class M>
requires std::is_enum_v<M> M Next(M value) {
    const std::vector<NamedValue>& all = NamesOf(value);
    const auto at = std::ranges::find(all, int(value), &NamedValue::value);
    return M(at == all.end() || at + 1 == all.end() ? all.front().value : at[1].value);
}

template<class M>
requires std::is_enum_v<M> M Prev(M value) {
    const std::vector<NamedValue>& all = NamesOf(value);
    const auto at = std::ranges::find(all, int(value), &NamedValue::value);
    return M(at == all.end() || at == all.begin() ? all.back().value : at[-1].value);
}
}  // namespace Extensions
