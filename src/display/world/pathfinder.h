// Finds the tiles that somebody steps through, the first of which is always the one that he stands on. A step
// goes to any of the eight tiles around. On the home estate the way leads around what blocks it, with as few
// steps as possible. Elsewhere, and where no way leads, he walks straight through everything.
#pragma once

#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class ObjectBase;
struct WorldMapTile;

class Pathfinder {
public:
    using Path = std::vector<Point>;
    enum class Way { around, straight };

    // Nobody can walk on a new map.
    void createMap(int width, int height);
    void setWalkable(const WorldMapTile& tile, bool walkable);

    // Into something that blocks the way, he goes as far as the tile itself.
    Path getPath(const Point& from, const Point& to, Way way = Way::around);
    // To a tile beside the object.
    Path getPathToObject(const Point& from, const ObjectBase& obj);

    // At least two tiles.
    static Path getStraightPath(Point from, const Point& to);

private:
    using Cells = std::vector<int>;  // one for each tile

    bool contains(const Point& point) const {
        return point.x >= 0 && point.y >= 0 && point.x < width_ && point.y < height_;
    }
    int& cell(const Point& point) { return cells_[point.y + point.x * height_]; }

    Path calculatePath(const Point& from, const Path& destinations);
    bool markDestinations(const Path& destinations);
    void openBlockedArea(const Path& destinations);
    bool spreadWave(const Point& start, Path frontier);
    Path traversePath(const Point& from);
    Path goStraightToWave(const Point& from, const Point& to);

    int width_ = 0, height_ = 0;
    Cells ground_;
    // While a path is sought: how many steps it is from here to the destination.
    Cells cells_;
};

}  // namespace wrenholt
