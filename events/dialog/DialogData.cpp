/*
 * Reads conversations from a content file into scenes, conditions and lines, and changes them in
 * memory. Load reads each line through its own Reader, which turns speakers' names into numbers by
 * one shared table and text names into ids; then it brings every scene to four conditions.
 * Mistakes in a conversation are gathered for the caller, and what could be read is returned all
 * the same.
 */
#include "events/dialog/DialogData.h"

#include <map>

#include "engine/object/Content.h"
#include "localization/TextNames.h"

// ---- Speakers

static const std::map<std::string, Speaker>& Speakers() {
    // Built on the first call and kept to the end of the run, so pointers from Speaker::Find stay
    // valid.
    static const std::map<std::string, Speaker> speakers = [] {
        std::map<std::string, Speaker> all;
        Reading reading{"Dialogs/Speakers.json", "", nullptr, nullptr, {}};
        Node(Content::Data("Dialogs/Speakers"), reading)
            .EachEntry([&](const std::string& key, const Node& node) {
                Speaker& speaker = all[key];
                node.EachEntry([&](const std::string& field, const Node& value) {  // the rest is the baker's
                    if (field == "id") speaker.id = value.Integer();
                    if (field == "name") speaker.name = value.Text();
                    if (field == "namePortuguese") speaker.namePortuguese = value.Text();
                    if (field == "pitch") speaker.pitch = value.Number();
                });
            });
        reading.ThrowMistakes();
        return all;
    }();
    return speakers;
}

const Speaker* Speaker::Find(int id) {
    // The table is keyed by name, so an id needs a search; if two share one, the first key in
    // order wins.
    for (const auto& [key, speaker] : Speakers())
        if (speaker.id == id) return &speaker;
    return nullptr;
}

// ---- From a file

static int ReadSpeaker(const Node& node) {
    if (!node.IsText()) return node.Integer();
    const auto found = Speakers().find(node.Text());
    if (found != Speakers().end()) return found->second.id;
    node.Mistake("there is no speaker \"" + node.Text() + "\"");
    // As charId, 0 means the players in turn; ReadMask refuses it.
    return 0;
}

static int ReadMask(const Node& node) {
    constexpr int LAST_HERO = 11;
    int mask = 0;
    // Speakers 1 and 3 give 1 | 4, which is 5. An id outside 1 to 11 is reported and sets no bit.
    for (size_t i = 0, count = node.Count(); i < count; ++i) {
        const int id = ReadSpeaker(node[i]);
        if (id >= 1 && id <= LAST_HERO)
            mask |= 1 << (id - 1);
        else
            node[i].Mistake("is nobody who can be played");
    }
    return mask;
}

DESCRIBE_RECORD(DialogData::DialogInfo, id, referenceName, forceIfCharacterPresent, onlyIfAllPresent,
                skipIfNotAllInMask, description, type, playerId)

template<>
struct Reader<DialogData::DialogInfo> {
    static void Read(DialogData::DialogInfo& line, const Node& node) {
        using Line = DialogData::DialogInfo;
        // The two fields that hold speakers are missing from the description above because they
        // may be written as names; they get their own readers here.
        static const std::vector<Field> fields = [] {
            std::vector<Field> all = FieldsOf(static_cast<const Line*>(nullptr));
            all.push_back(
                {"charId", [](void* to, const Node& n) { static_cast<Line*>(to)->charId = ReadSpeaker(n); }});
            all.push_back(
                {"charIds", [](void* to, const Node& n) { static_cast<Line*>(to)->charIds = ReadMask(n); }});
            return all;
        }();
        node.ReadFields(&line, fields);
        // Has to follow the fields, since it looks up the name just read. A line that names no
        // text is no mistake.
        line.FixID();
        if (line.referenceID < 0 && !line.referenceName.empty())
            node.Mistake("there is no text \"" + line.referenceName + "\"");
    }
};

DESCRIBE_RECORD(DialogData::Condition, isEnabled, dialogs)
DESCRIBE_RECORD(DialogData::Scene, isEnabled, description, id, conditions)
DESCRIBE_RECORD(DialogData, Scenes)

DialogData DialogData::Load(const std::string& path, std::vector<std::string>& mistakes) {
    constexpr size_t CONDITIONS = 4;
    DialogData data;
    if (!Content::HasData(path)) {
        mistakes.push_back("there are no dialogs \"" + path + "\"");
        return data;
    }
    Reading reading{path + ".json", "dialogs", nullptr, nullptr, {}};
    Reader<DialogData>::Read(data, Node(Content::Data(path), reading));
    mistakes.insert(mistakes.end(), reading.mistakes.begin(), reading.mistakes.end());
    for (Scene& scene : data.Scenes) {
        // At least 1, so that i - 1 never falls below 0. With two conditions in the file, the
        // second is copied to the third and that to the fourth; any beyond four are cut off.
        const size_t given = std::max(scene.conditions.size(), size_t(1));
        scene.conditions.resize(CONDITIONS);
        for (size_t i = given; i < CONDITIONS; ++i) scene.CopyDown(i - 1);
    }
    return data;
}

// ---- Changing it

void DialogData::DialogInfo::FixID() {
    // Reset first, so that an unknown name doesn't keep the id of an earlier one.
    referenceID = -1;
    for (const NamedText& text : NAMED_TEXTS)
        if (text.name == referenceName) referenceID = text.id;
}

void DialogData::FixAllIds() {
    for (Scene& scene : Scenes)
        for (Condition& condition : scene.conditions)
            for (DialogInfo& line : condition.dialogs) line.FixID();
}

// Later scenes move up one place, so indices that cutscenes hold for them no longer fit. An index
// past the end is ignored.
void DialogData::RemoveScene(size_t index) {
    if (index < Scenes.size()) Scenes.erase(Scenes.begin() + long(index));
}

void DialogData::Scene::CopyDown(size_t copyTo) {
    if (copyTo + 1 < conditions.size()) conditions[copyTo + 1] = conditions[copyTo];
}

void DialogData::Condition::RemoveDialog(size_t index) {
    if (index < dialogs.size()) dialogs.erase(dialogs.begin() + long(index));
}

void DialogData::Condition::Sort() {
    // Stable, because order counts among equals: ChooseLines keeps the earlier of two equally good
    // ways.
    std::stable_sort(dialogs.begin(), dialogs.end(),
                     [](const auto& a, const auto& b) { return a.type < b.type; });
}
