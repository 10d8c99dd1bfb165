#pragma once

#include <functional>
#include <string>
#include <vector>

#include "bake/draw/AtlasPacker.h"

constexpr auto ONCE = SheetClip::Wrap::Once, LOOP = SheetClip::Wrap::Loop;

// Collects clips whose frames are drawn at their place in time, from 0 to 1.
class EffectShelf {
public:
    using Draw = std::function<void(Canvas& canvas, double time)>;

    // room: how far the drawing reaches from its anchor to all sides, in pixels.
    SheetClip& Add(const std::string& name, float speed, SheetClip::Wrap wrap, int frames, int room,
                   const Draw& draw, const std::vector<SheetBox>& boxes = {}) {
        SheetClip clip{name, speed, wrap, 0, {}};
        for (int i = 0; i < frames; ++i) {
            Canvas canvas(room * 2, room * 2, room, room);
            draw(canvas, double(i) / (wrap == SheetClip::Wrap::Loop ? frames : std::max(1, frames - 1)));
            clip.steps.push_back({packer.Add(name + "_" + std::to_string(i), canvas, boxes), {}, 0, 0});
        }
        clips.push_back(clip);
        return clips.back();
    }

    AtlasPacker packer;
    std::vector<SheetClip> clips;
};

void AddShots(EffectShelf& shelf);  // what the elements throw, and their rings on the road
void AddMarks(EffectShelf& shelf);  // icons above heads, blows out of the dark, a blocked blow
void AddBlowsOutOfTheDark(EffectShelf& shelf);
