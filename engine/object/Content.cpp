/*
 * Loads the JSON of scenes and templates and works out, on demand, what each is with everything it
 * refers to merged in. Open parses the files as they stand; SceneData and TemplateData fill in a
 * copy at the first request and keep it. FillIn walks an object and its children, TakeOverRecords
 * replaces a "like" by a record from a data file, and Merge lays an object's own values over its
 * template's. Scenes and templates have to be opened or added before they are asked for, while
 * data files are read when first needed.
 */
#include "engine/object/Content.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/object/Node.h"

using Json = nlohmann::json;
namespace fs = std::filesystem;

namespace {
// json stays as it was read; filledIn is the merged copy, made at the first request. fillingIn is
// set while a template is being filled in, to notice one that contains itself.
struct File {
    Json json;
    std::optional<Json> filledIn = {};
    bool fillingIn = false;
};
std::string contentFolder;
// A map keeps its entries in place when others are added, so references handed out hold until Open
// clears it or the same name is added again.
std::map<std::string, File> scenes, templates, data;
}  // namespace

static Json Parse(const std::string& name, const std::string& text) {
    try {
        return Json::parse(text, nullptr, true, true);
    } catch (const Json::exception& error) {
        throw ContentError(name + ": " + error.what());
    }
}

static std::string ReadFile(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw ContentError(file + ": can't be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

void Content::Open(const std::string& folder) {
    struct {
        const char* name;
        std::map<std::string, File>& files;
    } kinds[] = {{"scenes", scenes}, {"templates", templates}};
    contentFolder = folder;
    data.clear();
    std::string mistakes;
    for (auto& [kind, files] : kinds) {
        files.clear();
        fs::path below = fs::path(folder) / kind;
        if (!fs::exists(below)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(below)) {
            if (entry.path().extension() != ".json") continue;
            try {
                // The name is the path below the folder without its extension, with forward
                // slashes: scenes/city/roof.json is "city/roof". The right side runs first, so a
                // file that fails gets no entry.
                files[entry.path().lexically_relative(below).replace_extension().generic_string()].json =
                    Parse(entry.path().string(), ReadFile(entry.path().string()));
            } catch (const ContentError& error) {
                mistakes += std::string(mistakes.empty() ? "" : "\n") + error.what();
            }
        }
    }
    if (!mistakes.empty()) throw ContentError(mistakes);
}

void Content::AddTemplate(const std::string& name, const std::string& json) {
    templates[name] = {Parse(name, json)};
}
void Content::AddScene(const std::string& name, const std::string& json) {
    scenes[name] = {Parse(name, json)};
}
void Content::AddData(const std::string& name, const std::string& json) { data[name] = {Parse(name, json)}; }
void Content::AddSceneFile(const std::string& file) { AddScene(file, ReadFile(file)); }

// ---- templates filled in

// `place` is the file that the changes are from.
static void Merge(Json& base, const Json& changes, const std::string& place);

static void MergeChildren(Json& base, const Json& changes, const std::string& place) {
    for (const Json& change : changes) {
        auto same = std::find_if(base.begin(), base.end(), [&](const Json& child) {
            // An unnamed change counts as "?" and an unnamed child as "", so the two don't match
            // and the change is added as a new child.
            return child.value("name", "") == change.value("name", "?");
        });
        if (same == base.end())
            base.push_back(change);
        else
            Merge(*same, change, place);
    }
}

// A list can be changed entry by entry: {"0": {...}} changes the first one, {"talk": {...}} the one
// whose "name" that is.
static void MergeEntries(Json& list, const Json& changes, const std::string& place) {
    for (auto& [key, change] : changes.items()) {
        bool isNumber = !key.empty() && key.find_first_not_of("0123456789") == key.npos;
        auto isNamed = [&](const Json& entry) { return entry.is_object() && entry.value("name", "") == key; };
        // A key of digits is a position, anything else a name. A name that isn't found gives
        // list.size(), which the check below rejects, as it does position 3 in a list of 3.
        size_t entry = isNumber ? std::stoul(key)
                                : size_t(std::find_if(list.begin(), list.end(), isNamed) - list.begin());
        if (entry >= list.size())
            throw ContentError(place + ": the template's list has no entry \"" + key + "\"");
        Merge(list[entry], change, place);
    }
}

// Objects are merged name by name, other values are replaced whole: {"a": 1, "b": [1, 2]} changed
// by {"b": [3]} becomes {"a": 1, "b": [3]}. A name that base lacks starts as null and so takes the
// change as it is.
static void Merge(Json& base, const Json& changes, const std::string& place) {
    if (base.is_array() && changes.is_object()) return MergeEntries(base, changes, place);
    if (!base.is_object() || !changes.is_object()) {
        base = changes;
        return;
    }
    for (auto& [name, change] : changes.items()) {
        if ((name == "children" || name == "objects") && base.contains(name))
            MergeChildren(base[name], change, place);
        else
            Merge(base[name], change, place);
    }
}

// "moves/heavy/punch_1" is an entry of content/moves/heavy.json.
static const Json& Record(const std::string& name, const std::string& place) {
    const size_t cut = name.rfind('/');
    const Json* file = cut == name.npos ? nullptr : &Content::Data(name.substr(0, cut));
    if (!file || !file->contains(name.substr(cut + 1)))
        throw ContentError(place + ": there is no record \"" + name + "\"");
    return (*file)[name.substr(cut + 1)];
}

// {"like": "moves/heavy/punch_1", ...} takes over a record, with what `changes` has under its name.
static void TakeOverRecords(Json& value, const std::string& place, const Json* changes = nullptr) {
    if (value.is_object() && value.contains("like")) {
        const std::string name = value["like"];
        // A copy, since Record returns the file's shared data. The layers go on in order: a record
        // {"damage": 5, "level": 1}, changes {"damage": 7} and an own "level" of 2 give damage 7
        // and level 2.
        Json record = Record(name, place);
        if (changes && changes->contains(name)) Merge(record, (*changes)[name], place);
        value.erase("like");
        TakeOverRecords(record, place, changes);
        Merge(record, value, place);
        value = std::move(record);
    }
    if (value.is_structured())
        for (Json& part : value) TakeOverRecords(part, place, changes);
}

static Json FilledIn(const std::string& templateName, const Json* changes);

static void FillIn(Json& object, const std::string& place, const Json* changes = nullptr) {
    if (!object.is_object()) throw ContentError(place + ": should be an object with named entries");
    if (object.contains("changes")) {
        // These replace any changes handed down from above, and go on to this object's records,
        // children and template.
        changes = &Content::Data(object["changes"].get_ref<const std::string&>());
        // Called just for its error, so that a misspelt record name among the changes is reported.
        for (const auto& [name, change] : changes->items()) Record(name, place);
        object.erase("changes");
    }
    // This comes first, since the record may bring the components, children or template that the
    // next steps look for.
    if (object.contains("like")) TakeOverRecords(object, place, changes);
    if (object.contains("components")) TakeOverRecords(object["components"], place, changes);
    if (object.contains("children"))
        for (Json& child : object["children"]) FillIn(child, place, changes);
    if (!object.contains("template")) return;
    std::string name = object["template"].is_string() ? object["template"].get<std::string>() : "";
    if (!templates.contains(name)) throw ContentError(place + ": there is no template \"" + name + "\"");
    // Changes make the result specific to this use, so it is worked out anew; without them the
    // kept copy serves.
    Json filled = changes ? FilledIn(name, changes) : Content::TemplateData(name);
    Merge(filled, object, place);
    object = std::move(filled);
}

static Json FilledIn(const std::string& templateName, const Json* changes) {
    File& file = templates.at(templateName);
    const std::string place = "templates/" + templateName + ".json";
    // Still set means that filling in this template has led back to it, as when a holds b and b
    // names a.
    if (file.fillingIn) throw ContentError(place + ": is made from itself");
    file.fillingIn = true;
    Json object = file.json;
    FillIn(object, place, changes);
    file.fillingIn = false;
    return object;
}

const Json& Content::TemplateData(const std::string& name) {
    auto found = templates.find(name);
    if (found == templates.end()) throw ContentError("there is no template \"" + name + "\"");
    std::optional<Json>& filledIn = found->second.filledIn;
    if (!filledIn) filledIn = FilledIn(name, nullptr);
    return *filledIn;
}

const Json& Content::SceneData(const std::string& name) {
    auto found = scenes.find(name);
    if (found == scenes.end()) throw ContentError("there is no scene \"" + name + "\"");
    File& file = found->second;
    if (file.filledIn) return *file.filledIn;
    const std::string place = "scenes/" + name + ".json";
    Json scene = file.json;
    if (scene.contains("like")) TakeOverRecords(scene, place);  // the objects of a kind of scene
    for (Json& object : scene["objects"]) FillIn(object, place);
    return file.filledIn.emplace(std::move(scene));
}

bool Content::HasData(const std::string& name) {
    return data.contains(name) || fs::exists(contentFolder + "/" + name + ".json");
}

const Json& Content::Data(std::string_view wanted) {
    const std::string name(wanted);
    auto found = data.find(name);
    if (found != data.end()) return found->second.json;
    std::string file = contentFolder + "/" + name + ".json";
    // Parse runs before data[name] makes the entry, so a file that fails isn't remembered as an
    // empty one and is tried again at the next request.
    return (data[name].json = Parse(file, ReadFile(file)));
}

static std::vector<std::string> Names(const std::map<std::string, File>& files) {
    std::vector<std::string> names;
    for (auto& [name, file] : files) names.push_back(name);
    return names;
}

bool Content::HasScene(const std::string& name) { return scenes.contains(name); }
bool Content::HasTemplate(const std::string& name) { return templates.contains(name); }
std::vector<std::string> Content::SceneNames() { return Names(scenes); }
std::vector<std::string> Content::TemplateNames() { return Names(templates); }
