// What a step points at. It is looked for anew whenever it is asked for:
//
//     960 540              a pixel, from the upper left as in a picture
//     @340,289             a tile of the estate
//     arrow                what the game's arrow points at; of several, the one that came last
//     BuyButton            what has this name in a layout, the topmost first; BuyButton#2 is the second one
//     "Buy now"            what shows this text, or else one that contains it
//     wheat.png            what shows this picture
//     ShopWindow/Title     the one inside the other
//     "Bench"/BuyButton    the one that is nearest to a text, a picture or the arrow, as on the same card
//     garden_bed           the nearest object of this item; garden_bed:2 in that state, garden_bed#6 by id
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tessel/math/vector.h"
#include "ui/controls/point_arrow.h"

namespace tessel {
class Object;
}

namespace wrenholt {

class ObjectBase;
class Words;

class Place {
public:
    explicit Place(std::string text) : text_(std::move(text)) {}
    static Place read(Words& words);

    const std::string& text() const { return text_; }
    // An arrow may go before the hand is there: this one stays with what it points at, until another comes.
    void pin();

    // What is in sight under this name, or null.
    tessel::Object* shown() const;
    // What stands on the estate under it, or null.
    ObjectBase* object() const;
    bool isThere() const { return arrow() || shown() || object(); }
    // Where a tap reaches it now, if anywhere.
    std::optional<tessel::Vec2> tapPixel() const;
    // Where it is, whatever lies over it.
    std::optional<tessel::Vec2> pixel() const;

private:
    std::optional<PointArrow::Target> arrow() const;
    std::vector<tessel::Object*> allShown() const;
    std::optional<tessel::Vec2> fixedPixel() const;

    std::string text_;
    std::optional<PointArrow::Target> pinnedArrow_;
};

}  // namespace wrenholt
