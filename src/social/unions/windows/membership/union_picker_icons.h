// The parts of an emblem to pick from, each by its number.
#pragma once

#include "social/unions/union_emblem.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

// The item is just a number. An emblem is built from it for the sake of its URL, with zeros for
// the parts that this URL isn't asked for.
class UnionEmblemBorderIcon : public GameItemIcon<int> {
public:
    UnionEmblemBorderIcon() : GameItemIcon("windows/UnionEmblemBorderIcon.json", "UnionEmblemBorderIcon") {}

private:
    // The holder is set here, before a refresh loads an image into it.
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override { loadImage(UnionEmblem(data(), 0, 0).borderUrl()); }
};

class UnionEmblemBackgroundIcon : public GameItemIcon<int> {
public:
    UnionEmblemBackgroundIcon()
        : GameItemIcon("windows/UnionEmblemBackgroundIcon.json", "UnionEmblemBackgroundIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    // The background is the second number of an emblem, after the border.
    void onRefresh() override { loadImage(UnionEmblem(0, data(), 0).backgroundUrl()); }
};

class UnionEmblemImageIcon : public GameItemIcon<int> {
public:
    UnionEmblemImageIcon() : GameItemIcon("windows/UnionEmblemImageIcon.json", "UnionEmblemImageIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    // The image is the third number, and the picker shows its bottom picture alone.
    void onRefresh() override { loadImage(UnionEmblem(0, 0, data()).bottomImageUrl()); }
};

}  // namespace wrenholt
