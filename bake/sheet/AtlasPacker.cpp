/*
 * Collects the frames of a sheet, packs their pictures onto pages and writes these as RGBA or as
 * indexes into palettes. Adding a frame cuts the painted area out of its canvas and stores it,
 * unless an equal picture is there already. Frames, their cuts and their picture numbers lie in
 * parallel lists, so a frame's number indexes all three. Repeated and recoloured frames refer to
 * such a number and come after the frame itself. Pack comes last and once, since placing adds to
 * the positions that the frames hold.
 */
#include "bake/sheet/AtlasPacker.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

#include "bake/sheet/Quantizer.h"

// Every OpenGL ES 3.0 takes pages of 2048 pixels a side. Blocks of pixels stay whole on a page.
static const int PAGE = 2048 / SHEET_BLOCK * SHEET_BLOCK, PADDING = SHEET_BLOCK;

// Where two shapes meet between two pixels, they cover one by three quarters: what lies behind would show.
static void CloseSeam(uint32_t& pixel, uint32_t before, uint32_t after) {
    constexpr uint32_t LEAST = 170, OPAQUE = 255;
    const uint32_t alpha = pixel >> 24;
    // Faint edges, below 170, stay as they are. The AND of the neighbours' alphas is 255 only if
    // both are opaque. Whatever gets past here has an alpha above 0, which the division below
    // needs.
    if (alpha < LEAST || alpha == OPAQUE || (before & after) >> 24 != OPAQUE) return;
    uint32_t closed = OPAQUE << 24;
    // The colours are premultiplied, so they grow along with the alpha: 96 at alpha 191 becomes 96
    // * 255 / 191 = 128. The limit keeps a channel from spilling into the next one's bits.
    for (int shift : {0, 8, 16}) closed |= std::min((pixel >> shift & 255) * OPAQUE / alpha, OPAQUE) << shift;
    pixel = closed;
}

static void CloseSeams(std::vector<uint32_t>& pixels, size_t width) {
    // Works in place: a pixel closed here counts as opaque for the next one and for the second
    // pass. The conditions add to i, because size() - 1 would wrap around on an empty picture.
    for (size_t i = 1; i + 1 < pixels.size(); ++i) CloseSeam(pixels[i], pixels[i - 1], pixels[i + 1]);
    for (size_t i = width; i + width < pixels.size(); ++i)
        CloseSeam(pixels[i], pixels[i - width], pixels[i + width]);
}

static std::vector<uint32_t> Copy(const Canvas& canvas, int left, int top, int width, int height) {
    std::vector<uint32_t> pixels;
    pixels.reserve(size_t(width) * size_t(height));
    for (int y = top; y < top + height; ++y) {
        const uint32_t* row = canvas.Pixels() + size_t(y) * size_t(canvas.Columns()) + left;
        pixels.insert(pixels.end(), row, row + width);
    }
    CloseSeams(pixels, size_t(width));
    return pixels;
}

static int WholeBlocks(int pixels) { return (pixels + SHEET_BLOCK - 1) / SHEET_BLOCK * SHEET_BLOCK; }

// Between two of the canvas's columns.
AtlasPacker::Cut AtlasPacker::PaintedArea(const Canvas& canvas, int from, int to) {
    // The area starts inside out, so that the first painted row sets both sides. If right is still
    // at from in the end, nothing was painted.
    int left = to, top = canvas.Rows(), right = from, bottom = 0;
    const uint32_t* row = canvas.Pixels();
    for (int y = 0; y < canvas.Rows(); ++y, row += canvas.Columns()) {
        int first = from, end = to;
        while (first < to && !row[first]) ++first;
        if (first == to) continue;
        while (!row[end - 1]) --end;
        left = std::min(left, first);
        right = std::max(right, end);
        top = std::min(top, y);
        bottom = y + 1;
    }
    // An empty frame keeps one clear block: it still has a place and boxes.
    if (right == from) return {from, 0, SHEET_BLOCK, SHEET_BLOCK};
    // Left and top go back to a block's border first, and the size is measured from there: with
    // blocks of 4, columns 6 up to 13 would become 4 up to 16.
    left -= left % SHEET_BLOCK;
    top -= top % SHEET_BLOCK;
    return {left, top, WholeBlocks(right - left), WholeBlocks(bottom - top)};
}

int AtlasPacker::Add(const std::string& name, const Canvas& canvas, std::vector<SheetBox> boxes) {
    return Add(name, canvas, PaintedArea(canvas, 0, canvas.Columns()), /*around=*/0, std::move(boxes));
}

void AtlasPacker::AddWide(const std::string& name, const Canvas& canvas) {
    // Half a page leaves room for the block of columns added on either side and for the padding.
    const int TILE = PAGE / 2 / SHEET_BLOCK * SHEET_BLOCK;
    for (int left = 0, number = 0; left < canvas.Columns(); left += TILE, ++number)
        Add(name + "/" + std::to_string(number), canvas,
            PaintedArea(canvas, left, std::min(left + TILE, canvas.Columns())), SHEET_BLOCK, {});
}

// So many columns around a tile lie beside it on the page: filtered, it goes on into its neighbour without a
// seam.
int AtlasPacker::Add(const std::string& name, const Canvas& canvas, const Cut& shown, int around,
                     std::vector<SheetBox> boxes) {
    // The frame displays shown, but the picture holds cut, which is wider by around on both sides
    // except at the canvas's edges. Their difference, shown.left - left, is the frame's place
    // within its picture.
    const int left = std::max(shown.left - around, 0),
              right = std::min(shown.left + shown.width + around, canvas.Columns());
    const Cut cut{left, shown.top, right - left, shown.height};
    if (cut.width + 2 * PADDING > PAGE || cut.height + 2 * PADDING > PAGE)
        throw std::runtime_error("frame " + name + ": " + std::to_string(cut.width) + "x" +
                                 std::to_string(cut.height) + " pixels don't fit on a page");

    std::vector<uint32_t> pixels = Copy(canvas, cut.left, cut.top, cut.width, cut.height);
    // The width goes in because the pixels alone don't tell 2 x 8 from 4 x 4. Different pictures
    // can still have equal hashes, so the pixels are compared before one is shared.
    uint64_t hash = uint64_t(cut.width);
    for (uint32_t p : pixels) hash = (hash ^ p) * 1099511628211ull;
    int picture = -1;
    for (auto [at, end] = byHash_.equal_range(hash); at != end; ++at)
        if (pictures_[size_t(at->second)].pixels == pixels) picture = at->second;
    if (picture < 0) {
        picture = int(pictures_.size());
        pictures_.push_back({cut.width, cut.height, std::move(pixels)});
        byHash_.emplace(hash, picture);
    }

    // Page 0 and y 0 only hold the place until Place sets them. The anchor counts from the shown
    // area and may lie outside it.
    frames_.push_back({name, 0, shown.left - left, 0, shown.width, shown.height,
                       float(canvas.AnchorColumn() - shown.left), float(canvas.AnchorRow() - shown.top),
                       std::move(boxes)});
    pictureOf_.push_back(picture);
    cuts_.push_back(cut);
    return int(frames_.size()) - 1;
}

int AtlasPacker::AddSame(const std::string& name, int frame, std::vector<SheetBox> boxes) {
    // Before any list grows, at() throws for a number that no frame has; a negative one becomes
    // huge as a size_t and throws too.
    size_t from = size_t(frame);
    frames_.push_back(SheetFrame(frames_.at(from)));
    frames_.back().name = name;
    frames_.back().boxes = std::move(boxes);
    pictureOf_.push_back(int(pictureOf_[from]));
    cuts_.push_back(Cut(cuts_[from]));
    return int(frames_.size()) - 1;
}

void AtlasPacker::AddRecolored(const std::string& palette, int frame, const Canvas& canvas) {
    // Cut by the original frame's rectangle and not by its own paint, so that pixel i here belongs
    // to pixel i of the frame's picture. WriteIndexed relies on that.
    const Cut& cut = cuts_.at(size_t(frame));
    if (canvas.Columns() < cut.left + cut.width || canvas.Rows() < cut.top + cut.height)
        throw std::logic_error("frame " + frames_[size_t(frame)].name + ": its recoloured canvas is smaller");
    recolored_[palette].push_back({frame, Copy(canvas, cut.left, cut.top, cut.width, cut.height)});
}

namespace {

// The upper rim of what lies on a page so far, as steps from left to right.
class Skyline {
public:
    // Lowest free place for a rectangle, or false when the page is full.
    bool Fit(int width, int height, int& x, int& y) {
        int lowest = PAGE + 1;
        size_t best = 0;
        // Tries the left side at the start of each step. The rectangle has to lie below the
        // deepest step it spans; the smallest lower edge wins, and the leftmost of equals. With
        // steps (4, 4) and (104, 54), one of 100 x 40 would end at 44 or at 94, so it goes to the
        // first.
        for (size_t i = 0; i < steps_.size(); ++i) {
            if (steps_[i].x + width > PAGE) break;
            int top = 0;
            for (size_t k = i; k < steps_.size() && steps_[k].x < steps_[i].x + width; ++k)
                top = std::max(top, steps_[k].y);
            if (top + height < lowest) {
                lowest = top + height;
                best = i;
            }
        }
        if (lowest > PAGE) return false;
        x = steps_[best].x;
        y = lowest - height;
        Cover(best, x + width, lowest);
        return true;
    }

private:
    // From x up to the next step, or to the page's edge, all is taken down to y. The steps stay
    // sorted by x.
    struct Step {
        int x, y;
    };

    void Cover(size_t first, int right, int y) {
        // Steps that start under the rectangle go. What the last of them had further right comes
        // back with its old y: covering (4, 4) up to x 104 and down to 44 gives (4, 44) and (104,
        // 4). The rest is inserted before the new step, at the same index, which leaves them in
        // order.
        size_t end = first;
        int under = 0;
        while (end < steps_.size() && steps_[end].x < right) under = steps_[end++].y;
        int next = end < steps_.size() ? steps_[end].x : PAGE;
        Step start{steps_[first].x, y};
        steps_.erase(steps_.begin() + long(first), steps_.begin() + long(end));
        if (right < next) steps_.insert(steps_.begin() + long(first), {right, under});
        steps_.insert(steps_.begin() + long(first), start);
    }

    std::vector<Step> steps_{{PADDING, PADDING}};
};

}  // namespace

void AtlasPacker::PlaceOnNewPages(std::vector<size_t> batch) {
    // Tall ones first, so that neighbours have similar heights and waste little. The stable sort
    // keeps equal heights in the order they were added.
    std::stable_sort(batch.begin(), batch.end(),
                     [&](size_t a, size_t b) { return pictures_[a].height > pictures_[b].height; });
    std::optional<Skyline> page;
    for (size_t index : batch) {
        Picture& picture = pictures_[index];
        // Padding goes to the right and below; the skyline's first step keeps the same distance at
        // the left and top.
        const int width = picture.width + PADDING, height = picture.height + PADDING;
        if (!page || !page->Fit(width, height, picture.x, picture.y)) {
            // The batch doesn't return to a page that turned a picture away. This Fit can't fail:
            // Add has refused whatever is too large for an empty page.
            page.emplace().Fit(width, height, picture.x, picture.y);
            pageSizes_.emplace_back(0, 0);
        }
        picture.page = int(pageSizes_.size()) - 1;
        auto& [pageWidth, pageHeight] = pageSizes_.back();
        pageWidth = std::max(pageWidth, picture.x + width);
        pageHeight = std::max(pageHeight, picture.y + height);
    }
}

// What is added together is shown together. It shares a small page, so that the game needs only the pages of
// the clips and places that it shows.
void AtlasPacker::Place() {
    const int PIXELS_OF_A_PAGE = PAGE * 360;
    pageSizes_.clear();
    std::vector<size_t> batch;
    int pixels = 0;
    for (size_t i = 0; i < pictures_.size(); ++i) {
        const int size = pictures_[i].width * pictures_[i].height;
        // A picture above the limit still gets placed, since the first of a batch is taken
        // whatever its size.
        if (pixels > 0 && pixels + size > PIXELS_OF_A_PAGE) {
            PlaceOnNewPages(std::exchange(batch, {}));
            pixels = 0;
        }
        batch.push_back(i);
        pixels += size;
    }
    PlaceOnNewPages(batch);
    for (size_t i = 0; i < frames_.size(); ++i) {
        const Picture& picture = pictures_[size_t(pictureOf_[i])];
        frames_[i].page = picture.page;
        frames_[i].x += picture.x;  // from where it lies in the picture
        frames_[i].y += picture.y;
    }
}

static std::array<uint8_t, 4> Rgba(uint32_t argb) {
    return {uint8_t(argb >> 16), uint8_t(argb >> 8), uint8_t(argb), uint8_t(argb >> 24)};
}

void AtlasPacker::WriteRgba(Sheet& sheet) const {
    for (auto [width, height] : pageSizes_)
        sheet.pages.push_back(
            {width, height, false, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)});
    for (const Picture& picture : pictures_) {
        SheetPage& page = sheet.pages[size_t(picture.page)];
        const uint32_t* pixel = picture.pixels.data();
        for (int y = picture.y; y < picture.y + picture.height; ++y) {
            uint8_t* to = &page.pixels[(size_t(y) * size_t(page.width) + size_t(picture.x)) * 4];
            for (int x = 0; x < picture.width; ++x)
                for (uint8_t channel : Rgba(*pixel++)) *to++ = channel;
        }
    }
}

using ColorSums = std::array<std::array<uint64_t, 5>, 256>;  // red, green, blue, alpha, pixels

static size_t NearestShown(const Palette& palette, size_t index, const ColorSums& sums) {
    size_t nearest = index;
    // Above the greatest possible distance, 4 * 255 * 255 = 260100.
    int least = 1 << 20;
    for (size_t i = 1; i < palette.size(); ++i) {
        int distance = 0;
        for (size_t k = 0; k < 4; ++k)
            distance += (palette[i][k] - palette[index][k]) * (palette[i][k] - palette[index][k]);
        if (sums[i][4] && distance < least) {
            least = distance;
            nearest = i;
        }
    }
    return nearest;
}

void AtlasPacker::WriteIndexed(Sheet& sheet) const {
    ColorCounts counts;
    // All pages share one palette, so the colours of all pictures are counted before they are
    // reduced.
    for (const Picture& picture : pictures_) CountColors(picture.pixels, counts);
    Quantized quantized = Quantize(counts);

    Palette& standard = sheet.palettes["default"];
    standard = {};
    for (size_t i = 0; i < quantized.colors.size(); ++i) standard[i] = Rgba(quantized.colors[i]);

    std::vector<std::vector<uint8_t>> indexed;
    for (const Picture& picture : pictures_) {
        std::vector<uint8_t>& indexes = indexed.emplace_back();
        indexes.reserve(picture.pixels.size());
        // Pairs the clear pixel 0 with index 0 from the start; the zeroed pages and the palette
        // loops that begin at 1 count on that index too. A run of equal pixels takes a single
        // lookup.
        uint32_t last = 0;
        uint8_t index = 0;
        for (uint32_t pixel : picture.pixels) {
            if (pixel != last) index = quantized.indexOf.at(last = pixel);
            indexes.push_back(index);
        }
    }

    // Another palette gives each index the mean of what its pixels became.
    for (const auto& [name, frames] : recolored_) {
        ColorSums sums{};
        for (const Recolored& frame : frames) {
            const std::vector<uint8_t>& indexes = indexed[size_t(pictureOf_[size_t(frame.frame)])];
            for (size_t i = 0; i < indexes.size(); ++i) {
                auto& sum = sums[indexes[i]];
                std::array<uint8_t, 4> color = Rgba(frame.pixels[i]);
                for (size_t k = 0; k < 4; ++k) sum[k] += color[k];
                ++sum[4];
            }
        }
        Palette palette = standard;
        for (size_t i = 1; i < quantized.colors.size(); ++i) {
            // A colour that no recoloured frame shows becomes what the colour next to it became.
            const auto& sum = sums[sums[i][4] ? i : NearestShown(standard, i, sums)];
            // Half of the count is added to round to the nearest: 11 over 4 pixels gives 13 / 4 =
            // 3. A count of 0 means that no colour was shown at all; the standard one then stays,
            // and nothing is divided by 0.
            for (size_t k = 0; k < 4 && sum[4]; ++k) palette[i][k] = uint8_t((sum[k] + sum[4] / 2) / sum[4]);
        }
        sheet.palettes[name] = palette;
    }

    for (auto [width, height] : pageSizes_)
        sheet.pages.push_back({width, height, true, std::vector<uint8_t>(size_t(width) * size_t(height))});
    for (size_t i = 0; i < pictures_.size(); ++i) {
        const Picture& picture = pictures_[i];
        SheetPage& page = sheet.pages[size_t(picture.page)];
        for (int y = 0; y < picture.height; ++y)
            std::copy_n(indexed[i].begin() + long(y) * picture.width, picture.width,
                        page.pixels.begin() + long(picture.y + y) * page.width + picture.x);
    }
}

Sheet AtlasPacker::Pack(Format format) {
    // Comes before the frames are copied, as it gives them their page and position.
    Place();
    Sheet sheet;
    sheet.pixelsPerUnit = PIXELS_PER_UNIT * FINENESS;
    sheet.frames = frames_;
    if (format == Format::Indexed)
        WriteIndexed(sheet);
    else
        WriteRgba(sheet);
    return sheet;
}
