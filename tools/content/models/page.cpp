/*
 * Packs charts into one picture, holds its pixels and encodes them. The constructor calls lay()
 * until everything fits and then tries for more detail; the places of its last call are what uv()
 * maps to. Pixels start with alpha -1 for unpainted, and bleed() goes by that mark, so it belongs
 * after the painting.
 */
#include "models/page.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "models/image_file.h"

namespace wrenholt::models {

namespace {

constexpr int gap = 2;  // pixels around each chart that take its colors

}  // namespace

Page::Page(const std::vector<const Chart*>& charts, float detail, int largest) {
    // A little coarser is better than a picture of twice the size that stays half empty.
    constexpr float coarser = 0.85f;
    // The shorter side doubles first: 64 by 64, 128 by 64, 128 by 128. Once both sides have
    // reached the largest, each failed try takes 6 percent off the detail instead.
    while (!lay(charts, detail * coarser)) {
        if (size_.x < largest || size_.y < largest)
            (size_.x <= size_.y ? size_.x : size_.y) *= 2;
        else
            detail *= 0.94f;
    }
    float best = coarser;
    for (float finer = best; finer < 1.3f && lay(charts, detail * finer); finer += 0.03f)
        best = finer;
    // The last try may have failed and left places half set, so the best detail is laid out once
    // more.
    lay(charts, detail * best);
    pixels_.assign(static_cast<size_t>(size_.x) * size_.y, Vec4(0, 0, 0, -1));
}

bool Page::lay(const std::vector<const Chart*>& charts, float detail) {
    // Charts that are null or have no detail keep this empty place of size 0.
    places_.assign(charts.size(), {});
    for (size_t i = 0; i < charts.size(); i++) {
        if (!charts[i]) continue;
        const Chart& chart = *charts[i];
        if (chart.detail <= 0) continue;
        // One pixel more than there are steps: 1.5 units at 10 pixels each make 16 pixels, whose
        // centers lie 15 steps apart. uv() counts on this.
        places_[i].size = glm::max(glm::ivec2(glm::ceil(chart.size * detail * chart.detail)) + 1, 3);
        if (places_[i].size.x + gap * 2 > size_.x || places_[i].size.y + gap * 2 > size_.y) return false;
    }
    std::vector<size_t> order(charts.size());
    std::iota(order.begin(), order.end(), 0);
    // The tallest go first, and equal ones keep their order, so the same charts give the same
    // picture.
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return places_[i].size.y; });

    // Each chart goes where the heap below it is lowest.
    std::vector<int> heap(size_.x, 0);
    for (size_t i : order) {
        const glm::ivec2 size = places_[i].size + gap * 2;
        if (places_[i].size.x == 0) continue;
        // The full height stands for no place found; adding the chart's size to it then fails the
        // check below.
        int best = size_.y, bestX = 0;
        for (int x = 0; x + size.x <= size_.x; x++) {
            int top = 0, tallest = x;
            for (int column = x; column < x + size.x && top < best; column++)
                if (heap[column] >= top) {
                    top = heap[column];
                    tallest = column;
                }
            if (top < best) {
                best = top;
                bestX = x;
            } else {
                // With heaps of 5, 9, 4, 4 and a chart 2 wide, x 0 gives 9, x 1 meets the 9 again
                // and leads straight on to x 2, which gives 4.
                x = tallest;  // nothing is lower before this column is passed
            }
        }
        if (best + size.y > size_.y) return false;
        std::fill_n(heap.begin() + bestX, size.x, best + size.y);
        places_[i].corner = {bestX + gap, best + gap};
    }
    return true;
}

Vec2 Page::uv(size_t chart, const Chart& of, const Vec2& place) const {
    const Place& at = places_[chart];
    const Vec2 share = place / glm::max(of.size, Vec2(1e-6f));
    // The edges of a chart fall on the centers of its outermost pixels, so mixing there takes in
    // nothing from beyond. With corner 2 and size 16, they lie at 2.5 and 17.5 pixels.
    return (Vec2(at.corner) + 0.5f + share * Vec2(at.size - 1)) / Vec2(size_);
}

Vec4 Page::at(const Vec2& uv) const {
    const Vec2 place = uv * Vec2(size_) - 0.5f, corner = glm::floor(place), share = place - corner;
    auto pixel = [&](int x, int y) {
        const glm::ivec2 at = glm::clamp(glm::ivec2(corner) + glm::ivec2(x, y), glm::ivec2(0), size_ - 1);
        return pixels_[static_cast<size_t>(at.y) * size_.x + at.x];
    };
    return glm::mix(glm::mix(pixel(0, 0), pixel(1, 0), share.x), glm::mix(pixel(0, 1), pixel(1, 1), share.x),
                    share.y);
}

void Page::bleed() {
    for (int round = 0; round < gap + 1; round++) {
        // Read from a copy, so that colors spread by one pixel a round. In place, they would run
        // on along the direction of the loops.
        const std::vector<Vec4> before = pixels_;
        for (int y = 0; y < size_.y; y++)
            for (int x = 0; x < size_.x; x++) {
                if (before[static_cast<size_t>(y) * size_.x + x].a >= 0) continue;
                Vec4 sum(0);
                float count = 0;
                for (int j = std::max(y - 1, 0); j <= std::min(y + 1, size_.y - 1); j++)
                    for (int i = std::max(x - 1, 0); i <= std::min(x + 1, size_.x - 1); i++) {
                        const Vec4& near = before[static_cast<size_t>(j) * size_.x + i];
                        if (near.a < 0) continue;
                        sum += near;
                        count++;
                    }
                if (count > 0) pixel(x, y) = sum / count;
            }
    }
}

std::string Page::png() const {
    return pngFrom(size_.x, size_.y, pixels_);
}

std::string Page::jpeg() const {
    return jpegFrom(size_.x, size_.y, pixels_);
}

}  // namespace wrenholt::models
