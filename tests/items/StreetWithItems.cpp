#include "tests/items/StreetWithItems.h"

#include "engine/object/Content.h"
#include "engine/sprite/SpriteAnimator.h"
#include "items/Items.h"

static const char* THING = R"({
  "components": {"NetView": {}},
  "children": [{"name": "Body", "components": {"Sprite": {}, "SpriteAnimator": {}}},
               {"name": "Box", "components": {"ItemColliderInfo": {"enum_type": "BODY"}}},
               {"name": "Edge", "components": {"ItemColliderInfo": {"enum_type": "HIT"}}},
               {"name": "Shadow", "components": {"Sprite": {}, "Shadow": {"spr_shadow": "."}}}]
})";
static const std::string LOOK = R"("sprAnim_animator": "Body", "shadow_shadow": "Shadow",
                                   "str_inGroundAnimation": "floor", "str_dropAnimation": "fly",
                                   "f_gravity": 500, "f_ySpeed": 100)";
static const std::string FOOD =
    R"("ItemResources": {"f_life": 30, "f_special": 20, "i_points": 300, )" + LOOK;
static const std::string TICKET = R"("ItemNewStage": {"enum_type": "TRON", "f_timeToDestroyEasy": 4,
    "f_timeToDestroyNormal": 3, "f_timeToDestroyHard": 1, "f_timeToDestroyElite": 0.5, "f_timeToDestroyAfterBlink": 1, )" +
                                  LOOK;
static const std::string WEAPON = R"("ItemWeapon": {"f_weaponLife": 2, "i_dropQtd": 3, "f_hitDamage": 1,
    "f_destroyBlink": 1, "b_authorizeThrow": true, "str_destroyAnimation": "floor",
    "str_inGroundBrokenAnimation": "floor", "str_dropBrokenAnimation": "fly", "str_destroyBrokenAnimation": "floor",
    "attackInfo_throwItem": {"list_configurations": [{"f_damage": 15, "b_blinkDamage": true, "b_forceStun": true,
        "f_attackDisplacementInX": 200, "f_attackMinDisplacementInX": 200}]}, )" +
                                  LOOK;
static const char* CRATE = R"({
  "components": {"NetView": {}, "ItemContainer": {
    "sprAnim_animator": "Body", "list_brokenStates": ["floor", "worn", "torn"], "str_brokenAnimation": "end",
    "v2_dropSpeed": [50, 100], "collider_body": "Box", "wall_wall": "Wall", "go_lowerLeft": "Left",
    "go_upperRight": "Right", "item_dropItem": "Inside"}},
  "children": [{"name": "Body", "components": {"Sprite": {}, "SpriteAnimator": {}}},
               {"name": "Box", "components": {"ItemColliderInfo": {"enum_type": "CONTAINER"},
                                              "TriggerBox": {"centre": [0, 30], "size": [20, 60]}}},
               {"name": "Wall", "components": {"Wall": {}, "TriggerBox": {"size": [20, 10]}}},
               {"name": "Left", "position": [-10, 0]}, {"name": "Right", "position": [10, 0]},
               {"name": "Inside", "components": {"NetView": {}, "ItemResources": {"f_gravity": 500}}}]
})";

static void AddBoth(const std::string& name, const std::string& component) {
    auto json = [&](const char* end) {
        return R"({"template": "Test/Thing", "components": {)" + component + end + "}}}";
    };
    Content::AddTemplate("Test/" + name, json(R"(, "b_startInScene": true)"));
    Content::AddTemplate("Test/" + name + "Hidden", json(""));
}

static std::shared_ptr<SpriteCollection> Looks() {
    Sheet sheet;
    sheet.frames.push_back({"floor", 0, 0, 0, 0, 0, 0, 0, {{"C_BODY", 0, 5, 10, 10, 0}}});
    sheet.frames.push_back({"fly", 0, 0, 0, 0, 0, 0, 0, {{"C_HIT", 0, 0, 10, 10, 0}}});
    for (auto [name, frame] : {std::pair{"floor", 0}, {"fly", 1}, {"worn", 0}, {"torn", 0}, {"end", 0}})
        sheet.clips.push_back({name, 10, SheetClip::Wrap::Once, 0, {{frame, "", 0, 0}}});
    sheet.clips.back().steps[0].event = "SendToBack";
    return std::make_shared<SpriteCollection>("things", std::move(sheet));
}

void StreetWithItems::AddTemplates() {
    RegisterItems();
    Content::AddTemplate("Test/Thing", THING);
    AddBoth("Food", FOOD);
    AddBoth("Ticket", TICKET);
    AddBoth("Knife", WEAPON + R"(, "enum_weaponType": "KNIFE")");
    AddBoth("Bottle", WEAPON + R"(, "enum_weaponType": "BOTTLE")");
    Content::AddTemplate("Test/Crate", CRATE);
}

void StreetWithItems::Dress(SceneObject& thing) {
    static const auto looks = Looks();
    thing.GetBelow<SpriteAnimator>()->collection = looks;
}

SceneObject& StreetWithItems::Lay(const std::string& name, Vector2 place) {
    SceneObject& thing = World::Spawn("Test/" + name, place);
    Dress(thing);
    Step(3);
    return thing;
}
