/*
 * Turns one scene into the list of lines that the characters in play will speak. ChooseLines takes
 * the condition for their number, groups its dialogs by id and hands each group to a Cast, which
 * picks the fitting way and settles who says it. The Cast remembers whose turn it is from one
 * group to the next, so the groups have to pass through it in order.
 */
#include "events/dialog/Conversation.h"

#include <map>

using Line = DialogData::DialogInfo;
using Characters = std::vector<int>;

// Ids count from 1: a mask of 6 gives 2 and 3.
std::vector<int> GetPlayersOnMask(int mask) {
    using enum DialogData::Players;
    Characters characters;
    int id = 1;
    for (int bits :
         {Talms, Okko, Velmo, Gaspor, Lorvat66, Yrselh, Tulka, Lysmar, Vyx, Keskar, Orvino, Null}) {
        if ((mask & bits) == bits) characters.push_back(id);
        ++id;
    }
    return characters;
}

static bool Has(const Characters& characters, int id) {
    return std::find(characters.begin(), characters.end(), id) != characters.end();
}

static bool HasAll(const Characters& characters, const Characters& wanted) {
    return std::all_of(wanted.begin(), wanted.end(), [&](int id) { return Has(characters, id); });
}

namespace {
// The players speak in turn.
class Cast {
public:
    // Alone, the show-off keeps the turn, since (0 + 1) % 1 is 0 again.
    explicit Cast(const Characters& inPlay) : inPlay_(inPlay) {
        if (WhoseTurn() == SHOW_OFF) IncrementLastCharacter();
    }

    std::optional<SpokenLine> Say(const std::vector<const Line*>& ways) {
        const Line& line = Choose(ways);
        if (line.referenceID < 0) return {};
        if (line.charId > 0) return SpokenLine{line.charId, line.referenceID};
        if (WhoseTurn() == SHOW_OFF && !Has(GetPlayersOnMask(line.charIds), SHOW_OFF))
            IncrementLastCharacter();
        const int speaker = WhoseTurn();
        IncrementLastCharacter();
        return SpokenLine{speaker, line.referenceID};
    }

private:
    static constexpr int SHOW_OFF = 5;  // leaves plain lines to a partner

    int WhoseTurn() const { return inPlay_[_lastCharacter]; }
    void IncrementLastCharacter() { _lastCharacter = (_lastCharacter + 1) % inPlay_.size(); }
    int GetNumberOfPlayersInMask(const Characters& mask) const {
        return int(std::count_if(inPlay_.begin(), inPlay_.end(), [&](int id) { return Has(mask, id); }));
    }

    const Line& Choose(const std::vector<const Line*>& ways) {
        const Line* chosen = nullptr;
        int best = 0;
        auto take = [&](const Line* line, int count) {
            chosen = line;
            best = count;
        };
        for (const Line* line : ways) {
            const Characters mask = GetPlayersOnMask(line->charIds);
            const int matches = GetNumberOfPlayersInMask(mask);
            if (line->skipIfNotAllInMask && !HasAll(mask, inPlay_)) continue;
            // A forced line is taken whatever was best so far, but a later one may still replace
            // it. If its speaker was next in turn, the turn passes to a partner.
            if (line->forceIfCharacterPresent && matches > 0) {
                take(line, matches);
                if (WhoseTurn() == line->charId) IncrementLastCharacter();
            }
            // An exact fit beats any earlier choice, such as a mask of 3 for players 1 and 2.
            if (mask.size() == inPlay_.size()) {
                if (HasAll(inPlay_, mask))
                    take(line, int(mask.size()));
                else if (line->onlyIfAllPresent)
                    continue;
            }
            // Otherwise the one whose turn it is must be in the mask; on equal matches the earlier
            // line stays.
            if ((!chosen || best < matches) && Has(mask, WhoseTurn())) take(line, matches);
        }
        if (chosen) return *chosen;
        const auto plain =
            std::find_if(ways.begin(), ways.end(), [](auto* line) { return line->charIds == 0; });
        return plain != ways.end() ? **plain : *ways.front();
    }

    Characters inPlay_;
    size_t _lastCharacter = 0;
};
}  // namespace

std::vector<SpokenLine> ChooseLines(const DialogData::Scene& scene, const Characters& characters) {
    std::vector<SpokenLine> spoken;
    // The number of players picks the condition, two of them the one at index 1; with none the
    // index would wrap.
    if (characters.empty() || characters.size() > scene.conditions.size()) return spoken;
    // The map runs by rising id, which makes the id the order of speech.
    std::map<int, std::vector<const Line*>> dialogsByID;
    for (const Line& line : scene.conditions[characters.size() - 1].dialogs)
        dialogsByID[line.id].push_back(&line);
    Cast cast(characters);
    for (const auto& [id, ways] : dialogsByID)
        if (const auto line = cast.Say(ways)) spoken.push_back(*line);
    return spoken;
}
