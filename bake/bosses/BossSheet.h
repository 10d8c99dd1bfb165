// Collects all that one boss shows into his sheet: his figure on the rig, what he wears and carries on top of
// it, things that are drawn freely, and the faces for his bar.
//
// A look is a file like those of content/characters, with his own poses in its "temper". What is drawn of it
// stands beside it, in NAME_clips.json. Besides what all clips have, a clip or a key there may name props
// ("with": ["hat"]), which its dresser draws, and a clip may give commands by drawing ("events": {"3":
// "ClipWalk"}).
#pragma once

#include <set>

#include "bake/Jobs.h"
#include "bake/rig/Animation.h"
#include "bake/sheet/PictureSheet.h"

namespace bosses {

struct Picture {
    // From back to front. Parts whose `box` begins with C_, P_ or EX_ make a box or a point of that name.
    // One that paints itself needs paths that show how far it reaches.
    std::vector<Part> parts;
    std::vector<SheetBox> boxes;
    std::function<void(Canvas&)> finish;  // works on the painted picture, and 40 pixels around it

    void AddBehind(const std::vector<Part>& more) { parts.insert(parts.begin(), more.begin(), more.end()); }
    void Add(const std::vector<Part>& more) { parts.insert(parts.end(), more.begin(), more.end()); }
    void AddPoint(const std::string& name, Point place);
    void AddBox(const std::string& name, const Extent& area);
    void RemoveBoxes(const std::string& name);
};

// Painted as it is, without lines and tones.
Part Painted(const Extent& reach, std::function<void(cairo_t*)> paint);
Picture PaintedPicture(const Extent& reach, std::function<void(cairo_t*)> paint);
// Parts as one, scaled, turned by degrees and moved.
Part Placed(const std::vector<Part>& parts, Point place, Point scale = {1, 1}, double turn = 0);

Point Tossed(Point from, Point to, double share, double height);  // on an arc whose middle rises so high

// The bobbing arrow above a boss who is open to blows.
Part HitMeSign(Point tip, int step);

// One drawing of a clip on the rig.
struct Moment {
    const rig::Character& character;
    std::string clip;
    int step;
    rig::Pose pose;
    rig::Skeleton bones;
    std::map<std::string, double>
        props;  // how far each is through the drawings in a row that have it, 0 to 1

    bool Has(const std::string& prop) const { return props.contains(prop); }
};
using Dresser = std::function<void(const Moment& moment, Picture& picture)>;

class Look {
public:
    Look(const std::filesystem::path& file, Dresser dresser = {});
    Look(rig::Character character, const std::filesystem::path& clips, Dresser dresser);

    // Standing still, outside any clip; "" for the pose's own face.
    Picture InPose(const std::string& pose, const std::string& face = "") const;
    rig::Skeleton BonesIn(const std::string& pose) const;

private:
    friend class BossSheet;
    struct Extras {
        std::vector<std::set<std::string>> propsByKey;
        std::set<std::string> props;
        std::map<std::string, std::string> events;
    };
    void TakeExtras();
    std::map<std::string, double> PropsAt(const rig::Clip& clip, int step, int steps) const;
    Picture Dressed(const rig::Drawing& drawing, const std::string& clip, int step,
                    std::map<std::string, double> props) const;

    rig::Character character_;
    rig::Moves moves_;
    std::map<std::string, Extras> extras_;  // by clip
    Dresser dresser_;
};

class BossSheet {
public:
    void AddClips(const Look& look);
    // `time` runs from 0 to 1.
    SheetClip& AddClip(const std::string& name, float speed, SheetClip::Wrap wrap, int drawings,
                       const std::function<Picture(double time)>& draw);
    int AddFrame(const std::string& name, const Picture& picture);
    int AddSame(const std::string& name, int frame, std::vector<SheetBox> boxes) {  // with other boxes
        return pictures_.AddSame(name, frame, std::move(boxes));
    }
    // Plays the steps of several clips one after the other, at the speed of the first.
    SheetClip& Join(const std::string& name, SheetClip::Wrap wrap, const std::vector<std::string>& clips);
    SheetClip& Clip(const std::string& name) { return pictures_.Clip(name); }

    // "portrait_NAME" and "portrait_NAME/0" to "/3". `head` gives a picture for the faces calm, ouch, grit
    // and ko; what lies within `radius` of `centre` fills the tile.
    void AddPortraits(const std::string& name, const Color& tile, Point centre, double radius,
                      const std::function<Picture(const std::string& face)>& head);
    void AddPortraits(const std::string& name, const Color& tile, const Look& look, const std::string& pose);

    // Other colours for all of it, made from its own.
    void AddPalette(const std::string& name, std::function<Palette(Palette)> make) { palettes_[name] = make; }

    // Four times the memory, but much cheaper to draw when turned or scaled.
    void DoWithoutPalette() { format_ = PictureSheet::Format::Rgba; }

    void Write(const std::filesystem::path& output);

private:
    PictureSheet pictures_;
    PictureSheet::Format format_ = PictureSheet::Format::Indexed;
    std::map<std::string, float> speeds_;
    std::map<std::string, std::function<Palette(Palette)>> palettes_;
};

// "sprites/NAME", baked again when bake/bosses/NAME or content/bosses/NAME change.
Job BossJob(const std::string& name, void (*draw)(BossSheet& sheet),
            std::vector<std::string> moreInputs = {});

}  // namespace bosses
