// A scene that content names. Loading reports one that doesn't exist.
#pragma once

#include "engine/object/Content.h"
#include "engine/object/Read.h"

struct SceneLink : std::string {
    using std::string::string;
    using std::string::operator=;
};

template<>
struct Reader<SceneLink> {
    static void Read(SceneLink& scene, const Node& node) {
        scene.assign(node.Text());
        if (!scene.empty() && !Content::HasScene(scene)) node.Mistake("there is no scene \"" + scene + "\"");
    }
};
