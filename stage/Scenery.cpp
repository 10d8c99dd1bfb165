#include "stage/Scenery.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"

DESCRIBE(Scenery, Component, FIELDS(street), METHODS())

static const std::map<std::string, std::string> SORTING_LAYERS{{"sky", "Sky"},
                                                               {"far", "Far"},
                                                               {"near", "Near"},
                                                               {"fronts", "Fronts"},
                                                               {"ground", "Ground"},
                                                               {"props", "Ground"},
                                                               {"foreground", "Foreground"}};

// Units to the left of the screen and in all that a drifting piece passes through.
static const float DRIFT_START = -150, DRIFT_WAY = 720;

SceneObject& Scenery::LayerFor(const std::string& name, float parallax) {
    for (Layer& layer : layers_)
        if (layer.name == name && layer.parallax == parallax) return *layer.object;
    SceneObject& object = World::Create(name, &Host());
    layers_.push_back({&object, name, parallax});
    return object;
}

void Scenery::Created() {
    auto collection = SpriteCollection::Load("scenery/" + street);
    int order = 0;
    for (const nlohmann::json& entry : Content::Data("scenery/" + street).at("layout")) {
        std::string layer = entry.at("layer"), clip = entry.value("clip", "");
        SceneObject& piece =
            World::Create(entry.value("frame", clip), &LayerFor(layer, entry.at("parallax")));
        piece.SetLocalPosition({entry.at("x").get<float>(), entry.at("y").get<float>()});
        if (entry.contains("drift")) drifters_.push_back({&piece, entry.at("x"), entry.at("drift")});
        Sprite& sprite = piece.Add<Sprite>();
        sprite.collection = collection;
        sprite.sortingLayer = SORTING_LAYERS.at(layer);
        sprite.order = order++;
        if (clip.empty())
            sprite.SetFrame(piece.Name());
        else
            piece.Add<SpriteAnimator>().Play(clip);
    }
}

void Scenery::AfterFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    float left = camera->ScreenRect().left;
    for (Layer& layer : layers_) layer.object->SetLocalPosition({left * (1 - layer.parallax), 0});
    for (Drifter& cloud : drifters_) {
        float way = cloud.start - DRIFT_START + cloud.speed * Clock::SceneTime();
        cloud.object->SetLocalPosition(
            {DRIFT_START + std::fmod(way, DRIFT_WAY), cloud.object->LocalPosition().y});
    }
}
