#include "stage/scenery/Scenery.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/loop/Clock.h"
#include "engine/object/Content.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpriteAnimator.h"
#include "stage/scenery/ParallaxLayer.h"
#include "stage/scenery/StaticSpriteBatcher.h"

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

Scenery::Layer& Scenery::LayerFor(const std::string& name, float parallax) {
    for (Layer& layer : layers_)
        if (layer.name == name && layer.parallax == parallax) return layer;
    SceneObject& object = World::Create(name, &Host());
    ParallaxLayer& pace = object.Add<ParallaxLayer>();
    pace.speedX = 1 - parallax;
    pace.AlwaysActive = true;
    return layers_.emplace_back(Layer{&object, name, parallax});
}

void Scenery::Created() {
    auto collection = SpriteCollection::Load("scenery/" + street);
    StaticSpriteBatcher* still = nullptr;  // neighbours of one layer that don't move
    std::string layerOfStill;
    int order = 0;
    for (const nlohmann::json& entry : Content::Data("scenery/" + street).at("layout")) {
        std::string name = entry.at("layer"), clip = entry.value("clip", "");
        SceneObject& layer = *LayerFor(name, entry.at("parallax")).object;
        Vector3 place{entry.at("x").get<float>(), entry.at("y").get<float>()};
        if (!clip.empty() || entry.contains("drift")) {
            still = nullptr;
            SceneObject& piece = World::Create(entry.value("frame", clip), &layer);
            piece.SetLocalPosition(place);
            Sprite& sprite = piece.Add<Sprite>();
            sprite.collection = collection;
            sprite.sortingLayer = SORTING_LAYERS.at(name);
            sprite.order = order++;
            sprite.SetFrame(piece.Name());
            if (!clip.empty()) piece.Add<SpriteAnimator>().Play(clip);
            if (entry.contains("drift")) drifters_.push_back({&piece, place.x, entry.at("drift")});
            continue;
        }
        if (!still || layerOfStill != name) {
            still = &World::Create("still", &layer).Add<StaticSpriteBatcher>();
            still->spriteCollection = collection;
            still->SortingLayer = SORTING_LAYERS.at(name);
            still->SortingOrder = order++;
            layerOfStill = name;
        }
        BatchedSprite& piece = still->batchedSprites.emplace_back();
        piece.spriteId = entry.at("frame");
        piece.position = place;
    }
    for (StaticSpriteBatcher* batcher : Host().GetAllBelow<StaticSpriteBatcher>()) batcher->Build();
}

// The layers are laid out as they meet at the start of the street.
void Scenery::Started() {
    const Camera* camera = Camera::Main();
    float left = camera ? camera->ScreenRect().left : 0;
    for (Layer& layer : layers_) layer.object->SetLocalPosition({left * (1 - layer.parallax), 0});
}

void Scenery::Frame() {
    for (Drifter& cloud : drifters_) {
        float way = cloud.start - DRIFT_START + cloud.speed * Clock::SceneTime();
        cloud.object->SetLocalPosition(
            {DRIFT_START + std::fmod(way, DRIFT_WAY), cloud.object->LocalPosition().y});
    }
}
