#include "bake/bosses/BossSheet.h"

#include <algorithm>
#include <cmath>
#include "bake/draw/Motion.h"
#include "bake/rig/Portraits.h"

namespace bosses {

// ---- Pictures

void Picture::AddBox(const std::string& name, const Extent& area) { boxes.push_back(BoxOf(name, area)); }

void Picture::AddPoint(const std::string& name, Point place) {
    AddBox(name, {place.x, place.y, place.x, place.y});
}

void Picture::RemoveBoxes(const std::string& name) {
    std::erase_if(boxes, [&](const SheetBox& box) { return box.name == name; });
}

Part Painted(const Extent& reach, std::function<void(cairo_t*)> paint) {
    Part part{{Box(reach.left, reach.top, reach.Width(), reach.Height())}, {}};
    part.solid = false;
    part.paint = std::move(paint);
    return part;
}

Picture PaintedPicture(const Extent& reach, std::function<void(cairo_t*)> paint) {
    return {{Painted(reach, std::move(paint))}, {}, {}};
}

Part Placed(const std::vector<Part>& parts, Point place, Point scale, double turn) {
    const Extent own = ExtentOfAll(parts);
    Extent reach;
    const Bone bone(place, turn, scale.x, scale.y);
    for (double x : {own.left, own.right})
        for (double y : {own.top, own.bottom}) {
            const Point corner = bone.At(x, y);
            reach.Add({corner.x, corner.y, corner.x, corner.y});
        }
    return Painted(reach, [=](cairo_t* c) {
        Saved saved(c);
        cairo_translate(c, place.x, place.y);
        cairo_rotate(c, Radians(turn));
        cairo_scale(c, scale.x, scale.y);
        DrawParts(c, parts);
    });
}

Point Tossed(Point from, Point to, double share, double height) {
    const Point below = Between(from, to, share);
    return {below.x, below.y - height * std::sin(share * PI)};
}

Part HitMeSign(Point tip, int step) {
    const bool isUp = step / 2 % 2;
    const Bone arrow({tip.x, tip.y - isUp * 8});
    Part sign{{Polygon({arrow.At(0, 0), arrow.At(-26, -28), arrow.At(-11, -28), arrow.At(-11, -50),
                        arrow.At(11, -50), arrow.At(11, -28), arrow.At(26, -28)})},
              isUp ? "#ffffff" : "#ffe24a"};
    sign.depth = 0;
    return sign;
}

// ---- Looks

Look::Look(const std::filesystem::path& file, Dresser dresser)
    : Look(rig::LoadCharacter(file), file.parent_path() / (file.stem().string() + "_clips.json"),
           std::move(dresser)) {}

Look::Look(rig::Character character, const std::filesystem::path& clips, Dresser dresser)
    : character_(std::move(character)), dresser_(std::move(dresser)) {
    if (std::filesystem::exists(clips)) character_.temper["clips"] = ReadJson(clips);
    TakeExtras();
    moves_ = rig::LoadMoves(character_);
    std::erase_if(moves_.clips, [&](const rig::Clip& clip) { return !extras_.contains(clip.name); });
}

template<class T>
static T TakeOut(rig::Json& record, const char* field) {
    const T value = record.value(field, T{});
    record.erase(field);
    return value;
}

void Look::TakeExtras() {
    if (!character_.temper.contains("clips")) return;
    for (auto& [name, clip] : character_.temper["clips"].items()) {
        Extras& extras = extras_[name];
        extras.props = TakeOut<std::set<std::string>>(clip, "with");
        extras.events = TakeOut<std::map<std::string, std::string>>(clip, "events");
        if (!clip.contains("keys")) continue;
        for (rig::Json& key : clip["keys"])
            extras.propsByKey.push_back(TakeOut<std::set<std::string>>(key, "with"));
    }
}

std::map<std::string, double> Look::PropsAt(const rig::Clip& clip, int step, int steps) const {
    const Extras& extras = extras_.at(clip.name);
    std::vector<std::set<std::string>> byStep;
    for (size_t key = 0; key < clip.keys.size(); ++key)
        byStep.insert(byStep.end(), size_t(clip.keys[key].ticks + clip.keys[key].hold),
                      extras.propsByKey[key]);
    byStep.resize(size_t(steps));
    for (auto& props : byStep) props.insert(extras.props.begin(), extras.props.end());

    std::map<std::string, double> shares;
    for (const std::string& prop : byStep[size_t(step)]) {
        int first = step, last = step;
        while (first > 0 && byStep[size_t(first - 1)].contains(prop)) --first;
        while (last + 1 < steps && byStep[size_t(last + 1)].contains(prop)) ++last;
        shares[prop] = double(step - first) / std::max(1, last - first);
    }
    return shares;
}

Picture Look::Dressed(const rig::Drawing& drawing, const std::string& clip, int step,
                      std::map<std::string, double> props) const {
    Picture picture{drawing.Parts(character_), drawing.boxes, {}};
    if (dresser_)
        dresser_({character_, clip, step, drawing.stance.pose, rig::MakeSkeleton(character_, drawing.stance),
                  std::move(props)},
                 picture);
    return picture;
}

Picture Look::InPose(const std::string& pose, const std::string& face) const {
    rig::Drawing drawing;
    drawing.stance = rig::Stand(character_, moves_.PoseNamed(pose));
    if (!face.empty()) drawing.stance.pose.face = face;
    drawing.face = moves_.faces.at(drawing.stance.pose.face);
    return Dressed(drawing, "", 0, {});
}

rig::Skeleton Look::BonesIn(const std::string& pose) const {
    return rig::MakeSkeleton(character_, rig::Stand(character_, moves_.PoseNamed(pose)));
}

// ---- The sheet

int BossSheet::AddFrame(const std::string& name, const Picture& picture) {
    Extent all{0, 0, 1, 1};
    std::map<std::string, Extent> named;
    for (const Part& part : picture.parts) {
        all.Add(ExtentOf(part.paths));
        if (part.box.starts_with("C_") || part.box.starts_with("P_") || part.box.starts_with("EX_"))
            named[part.box].Add(ExtentOf(part.paths));
    }
    Picture marked{{}, picture.boxes, {}};
    for (const auto& [box, area] : named) marked.AddBox(box, area);

    const double margin = 40, left = std::floor(all.left - margin), top = std::floor(all.top - margin);
    Canvas canvas(int(all.right - left + margin), int(all.bottom - top + margin), -left, -top);
    DrawParts(canvas, picture.parts);
    if (picture.finish) picture.finish(canvas);
    return pictures_.Add(name, canvas, marked.boxes);
}

void BossSheet::AddClips(const Look& look) {
    for (const rig::Clip& clip : look.moves_.clips) {
        const std::vector<rig::Drawing> drawings = rig::Animate(look.character_, look.moves_, clip);
        const auto& events = look.extras_.at(clip.name).events;
        SheetClip made{clip.name, clip.fps, rig::WrapOf(clip), clip.loopStart, {}};
        for (int i = 0, count = int(drawings.size()); i < count; ++i) {
            const rig::Drawing& drawing = drawings[size_t(i)];
            const Picture picture = look.Dressed(drawing, clip.name, i, look.PropsAt(clip, i, count));
            std::string event = drawing.event;
            if (auto more = events.find(std::to_string(i)); more != events.end())
                rig::AddCommand(event, more->second);
            made.steps.push_back({AddFrame(clip.name + "/" + std::to_string(i), picture), event,
                                  drawing.eventInt, drawing.eventFloat});
        }
        pictures_.AddClip(std::move(made));
        if (clip.walks) speeds_[clip.name] = float(rig::GaitSpeed(look.character_, clip.gait) * clip.fps);
    }
}

SheetClip& BossSheet::AddClip(const std::string& name, float speed, SheetClip::Wrap wrap, int drawings,
                              const std::function<Picture(double)>& draw) {
    SheetClip clip{name, speed, wrap, 0, {}};
    const int end = wrap == SheetClip::Wrap::Loop ? drawings : std::max(1, drawings - 1);
    for (int i = 0; i < drawings; ++i)
        clip.steps.push_back({AddFrame(name + "/" + std::to_string(i), draw(double(i) / end)), {}, 0, 0});
    return pictures_.AddClip(std::move(clip));
}

SheetClip& BossSheet::Join(const std::string& name, SheetClip::Wrap wrap,
                           const std::vector<std::string>& clips) {
    SheetClip joined{name, Clip(clips.front()).framesPerSecond, wrap, 0, {}};
    for (const std::string& clip : clips)
        joined.steps.insert(joined.steps.end(), Clip(clip).steps.begin(), Clip(clip).steps.end());
    return pictures_.AddClip(std::move(joined));
}

void BossSheet::AddPortraits(const std::string& name, const Color& color, Point centre, double radius,
                             const std::function<Picture(const std::string&)>& head) {
    const Path tile = Polygon({{-28, -32}, {48, -32}, {30, 44}, {-46, 44}});  // as the fighters' in the bars
    int number = 0;
    for (const char* face : {"calm", "ouch", "grit", "ko"}) {
        Canvas canvas(220, 190, 110, 95);
        DrawPortraitTile(canvas, tile, color);
        Trace(canvas, {tile, Box(-40, -90, 100, 80)});  // hats may rise above it
        cairo_clip(canvas);
        cairo_translate(canvas, 0, 9);
        cairo_scale(canvas, 29 / radius, 29 / radius);
        cairo_translate(canvas, -centre.x, -centre.y);
        DrawParts(canvas, head(face).parts);
        const int frame = pictures_.Add("portrait_" + name + "/" + std::to_string(number), canvas);
        if (number++ == 0) pictures_.AddSame("portrait_" + name, frame);
    }
}

void BossSheet::AddPortraits(const std::string& name, const Color& tile, const Look& look,
                             const std::string& pose) {
    const Bone head = look.BonesIn(pose).head;
    AddPortraits(name, tile, {head.x, head.y}, head.unitX,
                 [&](const std::string& face) { return look.InPose(pose, face); });
}

void BossSheet::Write(const std::filesystem::path& output) {
    Sheet sheet = pictures_.Pack(format_);
    sheet.advances = speeds_;
    for (const auto& [name, make] : palettes_) sheet.palettes[name] = make(sheet.palettes.at("default"));
    WriteSheet(output, sheet);
}

Job BossJob(const std::string& name, void (*draw)(BossSheet&), std::vector<std::string> inputs) {
    inputs.insert(inputs.end(), {"bake/bosses/" + name, "content/bosses/" + name, "content/poses"});
    return {"sprites/" + name + ".sheet", inputs, [draw](const std::filesystem::path& output) {
                BossSheet sheet;
                draw(sheet);
                sheet.Write(output);
            }};
}

}  // namespace bosses
