// The picture that all models of a family share, and where each chart lies on it.
#pragma once

#include <string>

#include "models/solid.h"

namespace wrenholt::models {

struct Place {
    glm::ivec2 corner = {0, 0};
    glm::ivec2 size = {0, 0};  // 0: the chart is never seen and has no place
};

class Page {
public:
    // The smallest picture in which all charts fit with `detail` pixels for a unit; if the largest is still
    // too small, with fewer. A null chart belongs to another page.
    Page(const std::vector<const Chart*>& charts, float detail, int largest);

    int width() const { return size_.x; }
    int height() const { return size_.y; }
    const Place& place(size_t chart) const { return places_[chart]; }
    // From a place on a chart to one in the picture, both from 0 to 1 in the end.
    Vec2 uv(size_t chart, const Chart& of, const Vec2& place) const;

    Vec4& pixel(int x, int y) { return pixels_[static_cast<size_t>(y) * size_.x + x]; }
    Vec4 at(const Vec2& uv) const;  // between four pixels
    // Lets the colors of the charts run out over their borders, for when the picture is seen from afar.
    void bleed();
    std::string png() const;   // with see-through pixels
    std::string jpeg() const;  // without

private:
    bool lay(const std::vector<const Chart*>& charts, float detail);

    glm::ivec2 size_ = {64, 64};
    std::vector<Place> places_;
    std::vector<Vec4> pixels_;  // alpha below 0: nothing is painted there
};

}  // namespace wrenholt::models
