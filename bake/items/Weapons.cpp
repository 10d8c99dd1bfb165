// Weapons as they lie about, fly, and are left when they are spent.
#include "bake/draw/Weapons.h"

#include "bake/items/Items.h"

// Dents and splinters of a weapon that has hit before.
static void Wear(Parts& weapon, const std::string& name, const Bone& grip) {
    // The marks are placed through the same grip that built the weapon, so they follow its turn.
    // Each part gets them; a name without a case here stays unmarked.
    for (Part& part : weapon) {
        if (name == "knife")
            part.details.push_back({Blob({{26, -9, true}, {32, -9, true}, {29, -2, true}}, grip), INK, 0});
        if (name == "bat")
            for (double x : {30.0, 48.0, 62.0})
                part.details.push_back({Blob({{x, -12, true},
                                              {x + 5, -3, true},
                                              {x + 1, 0, true},
                                              {x + 6, 8, true},
                                              {x - 2, 1, true},
                                              {x + 1, -3, true}},
                                             grip),
                                        "#7a4030", 0});
        if (name == "pipe")
            for (double x : {4.0, 36.0, 48.0})
                part.details.push_back({Oval(grip.At(x, 4).x, grip.At(x, 4).y, 6, 5), "#5f7394", 1.2});
    }
}

static Parts Centred(Parts parts, bool standing) {
    // Measured before the parts are moved away. Standing puts the lowest edge at y 0; otherwise
    // the middle lies on 0, 0, so that a flying weapon turns about its centre.
    Extent reach = ExtentOfAll(parts);
    return Moved(std::move(parts), -(reach.left + reach.right) / 2,
                 standing ? -reach.bottom : -(reach.top + reach.bottom) / 2);
}

static void AddWeapon(ItemSheet& sheet, const std::string& name, bool worn) {
    auto turned = [&](double turn, bool standing) {
        Bone grip({0, 0}, turn);
        Parts parts = WeaponParts(name, grip);
        if (worn) Wear(parts, name, grip);
        return Centred(parts, standing);
    };
    const std::string full = worn ? name + "_worn" : name;
    sheet.AddLying(full, turned(-9, true));
    std::vector<int> flying;
    // Eight turns of 45 degrees make a full circle: the last is 315, and 360 would repeat the
    // first.
    for (int i = 0; i < 8; ++i)
        flying.push_back(sheet.AddItem(full + "_fly_" + std::to_string(i), turned(i * 45, false), "C_HIT"));
    sheet.AddClip(full + "_fly", 22, flying);

    // Spent: in two pieces, of no use to anybody.
    Parts whole = turned(-9, true);
    Extent reach = ExtentOfAll(whole);
    // The halves are shifted and tilted below, out of the whole weapon's extent, so the canvas
    // needs more room. Widening both sides alike keeps the middle where it was.
    reach.left -= 12;
    reach.right += 12;
    reach.top -= 16;
    const double middle = (reach.left + reach.right) / 2;
    int spent = sheet.AddDrawing(full + "_spent", reach, [&](cairo_t* c) {
        for (double side : {-1.0, 1.0}) {
            // A cairo clip can only shrink, so each half needs a state of its own; otherwise the
            // second would be cut by the first as well.
            Saved saved(c);
            // Set before the clip, so the cut moves with its half. Both halves draw the whole
            // weapon and share one zigzag, which makes the broken edges match.
            cairo_translate(c, side * 7, side > 0 ? -2 : 0);
            cairo_rotate(c, side * 0.16);
            std::vector<Point> half = {
                {middle + side * 90, -90}, {middle, -90},   {middle - 5, -16}, {middle + 5, -10},
                {middle - 5, -4},          {middle + 3, 2}, {middle, 40},      {middle + side * 90, 40}};
            Trace(c, Polygon(half));
            cairo_clip(c);
            DrawParts(c, whole);
        }
    });
    sheet.AddClip(full + "_spent", 12, {spent}, SheetClip::Wrap::Once);
}

void AddWeapons(ItemSheet& sheet) {
    for (const char* weapon : {"knife", "bat", "pipe", "bottle", "broken_bottle"})
        AddWeapon(sheet, weapon, false);
    // Just the three that Wear has marks for.
    for (const char* weapon : {"knife", "bat", "pipe"}) AddWeapon(sheet, weapon, true);
}
