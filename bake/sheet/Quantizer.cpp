/*
 * Reduces the colours of many pictures to a palette of at most 256 entries. CountColors adds to
 * the counts it is given, so they can grow picture by picture. Quantize merges near colours into
 * swatches, splits these into groups for a first palette and moves its entries towards the
 * swatches nearest to them. At the end it returns to the counted colours and maps each to an
 * entry.
 */
#include "bake/sheet/Quantizer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <queue>

using Channels = std::array<float, 4>;

namespace {

struct Swatch {
    Channels color{};
    float weight = 0;
};

}  // namespace

static Channels Split(uint32_t c) {
    return {float(c >> 24), float(c >> 16 & 255), float(c >> 8 & 255), float(c & 255)};
}

static uint32_t Join(const Channels& c) {
    uint32_t color = 0;
    for (float channel : c) color = color << 8 | uint32_t(std::clamp(std::lround(channel), 0l, 255l));
    return color;
}

static float Distance(const Channels& a, const Channels& b) {
    float sum = 0;
    for (size_t i = 0; i < 4; ++i) sum += (a[i] - b[i]) * (a[i] - b[i]);
    return sum;
}

void CountColors(const std::vector<uint32_t>& pixels, ColorCounts& counts) {
    for (size_t i = 0; i < pixels.size();) {
        // Equal neighbours are counted as one run, so a flat area costs one lookup per run instead
        // of one per pixel.
        size_t end = i + 1;
        while (end < pixels.size() && pixels[end] == pixels[i]) ++end;
        counts[pixels[i]] += uint32_t(end - i);
        i = end;
    }
}

// Neighbouring colours taken together: thousands of them in place of hundreds of thousands.
static std::vector<Swatch> Swatches(const ColorCounts& counts) {
    std::unordered_map<uint32_t, Swatch> cells;
    for (auto [color, count] : counts) {
        // The empty pixel has index 0 to itself and must not pull a mean towards it.
        if (color == 0) continue;
        // Keeps the upper five bits of each channel: 0x40 and 0x47 both give 8 and share a cell,
        // 0x48 gives 9.
        Swatch& cell = cells[color >> 3 & 0x1f1f1f1f];
        Channels c = Split(color);
        for (size_t i = 0; i < 4; ++i) cell.color[i] += c[i] * float(count);
        cell.weight += float(count);
    }
    std::vector<std::pair<uint32_t, Swatch>> sorted(cells.begin(), cells.end());
    // A hash map has no fixed order, and FirstGuess works on positions, so the cells are sorted by
    // key.
    std::sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.first < b.first; });
    std::vector<Swatch> swatches;
    for (auto& [key, cell] : sorted) {
        // Must come before the weight changes, as the sums were built with plain pixel counts.
        for (float& channel : cell.color) channel /= cell.weight;
        // Small details count for more than their few pixels: an eye matters as much as a coat.
        cell.weight = std::pow(cell.weight, 0.6f);
        // A cell of 10000 pixels now weighs about 251, one of 10 pixels about 4.
        swatches.push_back(cell);
    }
    return swatches;
}

namespace {

// A group of swatches, split where it differs most.
struct Group {
    size_t begin, end, axis = 0;
    float error = 0, middle = 0;

    // The range must not be empty, as the sums are divided by its weight. A channel's spread is
    // the weighted squared deviation from its mean: values 10 and 30, each of weight 1, give 1000
    // - 40 * 40 / 2 = 200 and a middle of 20. The error adds up all four channels; the axis is the
    // one with the widest spread.
    Group(const std::vector<Swatch>& swatches, size_t from, size_t to) : begin(from), end(to) {
        Channels sum{}, squares{};
        float weight = 0, widest = -1;
        for (size_t i = begin; i < end; ++i) {
            weight += swatches[i].weight;
            for (size_t k = 0; k < 4; ++k) {
                sum[k] += swatches[i].color[k] * swatches[i].weight;
                squares[k] += swatches[i].color[k] * swatches[i].color[k] * swatches[i].weight;
            }
        }
        for (size_t k = 0; k < 4; ++k) {
            float spread = squares[k] - sum[k] * sum[k] / weight;
            error += spread;
            if (spread > widest) {
                widest = spread;
                axis = k;
                middle = sum[k] / weight;
            }
        }
    }
    bool operator<(const Group& other) const { return error < other.error; }
};

}  // namespace

static std::vector<Channels> FirstGuess(std::vector<Swatch>& swatches, size_t most) {
    std::priority_queue<Group> groups;
    if (!swatches.empty()) groups.emplace(swatches, 0, swatches.size());
    std::vector<Group> done;
    while (!groups.empty() && groups.size() + done.size() < most) {
        Group group = groups.top();
        groups.pop();
        auto first = swatches.begin();
        // Reorders swatches inside this group's range only, so the ranges of the other groups
        // still hold.
        auto cut = std::partition(first + long(group.begin), first + long(group.end),
                                  [&](const Swatch& s) { return s.color[group.axis] < group.middle; });
        size_t at = size_t(cut - first);
        if (at == group.begin || at == group.end) {
            // One side is empty, for instance when all swatches are equal. The group stays whole
            // and still yields a colour; put back in the queue, it would come up again without
            // end.
            done.push_back(group);
            continue;
        }
        groups.emplace(swatches, group.begin, at);
        groups.emplace(swatches, at, group.end);
    }
    for (; !groups.empty(); groups.pop()) done.push_back(groups.top());
    std::vector<Channels> colors;
    for (const Group& group : done) {
        Channels mean{};
        float weight = 0;
        for (size_t i = group.begin; i < group.end; ++i) {
            weight += swatches[i].weight;
            for (size_t k = 0; k < 4; ++k) mean[k] += swatches[i].color[k] * swatches[i].weight;
        }
        for (float& channel : mean) channel /= weight;
        colors.push_back(mean);
    }
    return colors;
}

static size_t Nearest(const std::vector<Channels>& colors, const Channels& color) {
    size_t best = 0;
    // More than the largest possible distance, 4 * 255 * 255 = 260100.
    float least = 1e9f;
    for (size_t i = 0; i < colors.size(); ++i)
        if (float distance = Distance(colors[i], color); distance < least) {
            least = distance;
            best = i;
        }
    return best;
}

Quantized Quantize(const ColorCounts& counts) {
    std::vector<Swatch> swatches = Swatches(counts);
    // At most 255, since index 0 is taken and indexOf holds a single byte.
    std::vector<Channels> colors = FirstGuess(swatches, 255);
    for (int round = 0; round < 6; ++round) {
        std::vector<Swatch> sums(colors.size());
        for (const Swatch& s : swatches) {
            Swatch& sum = sums[Nearest(colors, s.color)];
            sum.weight += s.weight;
            for (size_t k = 0; k < 4; ++k) sum.color[k] += s.color[k] * s.weight;
        }
        // An entry that drew no swatch keeps its colour, which also avoids dividing by zero.
        for (size_t i = 0; i < colors.size(); ++i)
            if (sums[i].weight > 0)
                for (size_t k = 0; k < 4; ++k) colors[i][k] = sums[i].color[k] / sums[i].weight;
    }

    Quantized result;
    result.colors.assign(colors.size() + 1, 0);
    result.indexOf.reserve(counts.size());
    // A flat area gets its exact colour: the most frequent one of those that share an index.
    std::vector<std::pair<uint32_t, uint32_t>> most(colors.size() + 1);
    std::vector<uint64_t> total(colors.size() + 1);
    for (auto [color, count] : counts) {
        size_t index = color == 0 ? 0 : Nearest(colors, Split(color)) + 1;
        result.indexOf[color] = uint8_t(index);
        total[index] += count;
        // Pairs compare by count, then by colour, so a tie doesn't depend on the map's order.
        most[index] = std::max(most[index], {count, color});
    }
    // The exact colour must hold more than a third of its index's pixels: 40 of 100 give 120 > 100
    // and win, 30 give way to the mean.
    for (size_t i = 1; i < result.colors.size(); ++i)
        result.colors[i] = most[i].first * 3ull > total[i] ? most[i].second : Join(colors[i - 1]);
    return result;
}
