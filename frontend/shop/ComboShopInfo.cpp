/*
 * Turns one shop side into a text of eleven numbers parted by semicolons, and back. FieldsOf,
 * GREATEST_FIELDS and the end of Parse must keep the same field order, or values land in the wrong
 * place.
 */
#include "frontend/shop/ComboShopInfo.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <climits>

using Fields = std::array<int, 11>;
// The place of local in Fields.
constexpr size_t LOCAL = 3;
constexpr Fields GREATEST_FIELDS = {
    1, INT_MAX, int(ShopView::Continue), 1, 4, int(ComboItem::ExtraLife), 1, 3, 3, 3, 3};

static Fields FieldsOf(const ComboShopInfo& info) {
    return {info.slot,        info.totalScore,     int(info.state),     info.local,
            info.shopItemIdx, int(info.toBuyItem), info.confirmBuyItem, info.blitzPunch,
            info.blitzKick,   info.comboPunch,     info.comboKick};
}

int ComboShopInfo::LevelOf(ComboItem move) const {
    const std::array levels{blitzPunch, blitzKick, comboPunch, comboKick};
    return size_t(move) < levels.size() ? std::clamp(levels[size_t(move)], 0, 3) : 0;
}

bool ComboShopInfo::Equals(const ComboShopInfo& other) const {
    Fields theirs = FieldsOf(other);
    // local differs between the machines by design, so it takes no part in the comparison.
    theirs[LOCAL] = local;
    return theirs == FieldsOf(*this);
}

std::string ComboShopInfo::ToString() const {
    std::string text;
    for (int field : FieldsOf(*this)) text += (text.empty() ? "" : ";") + std::to_string(field);
    return text;
}

std::optional<ComboShopInfo> ComboShopInfo::Parse(const std::string& text) {
    Fields read{};
    size_t from = 0;
    for (size_t i = 0; i < read.size(); ++i) {
        // With "0;500", from goes 0, 2, 6; 6 is past the text's five characters, so the missing
        // third field gives none.
        if (from > text.size()) return {};
        const size_t to = std::min(text.find(';', from), text.size());
        const auto [end, error] = std::from_chars(text.data() + from, text.data() + to, read[i]);
        // The number must fill its whole field, so an empty one, an overflowing one or "3x" is
        // refused, as are values out of range.
        if (error != std::errc() || end != text.data() + to || read[i] < 0 || read[i] > GREATEST_FIELDS[i])
            return {};
        from = to + 1;
    }
    return ComboShopInfo{read[0], read[1], ShopView(read[2]), read[3], read[4], ComboItem(read[5]),
                         read[6], read[7], read[8],           read[9], read[10]};
}
