// A crate that one blow breaks.
#pragma once

#include "engine/object/Content.h"
#include "items/ItemContainer.h"

// Body is the child that collider_body names. Its box is centred 30 up and 60 high, so it reaches
// from the ground to 60, and 10 to either side.
inline void DescribeCrate() {
    RegisterTypes<ItemContainer, ItemColliderInfo>();
    Content::AddTemplate("Test/Crate",
                         R"({"components": {"ItemContainer": {"collider_body": "Body"}}, "children": [
      {"name": "Body", "components": {"ItemColliderInfo": {"enum_type": "CONTAINER"},
                                      "TriggerBox": {"centre": [0, 30], "size": [20, 60]}}}]})");
}
