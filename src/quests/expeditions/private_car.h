// The player's truck, which brings everybody to the estate in the first tutorial. It is neither bought nor
// stored, and the server never hears of it.
#pragma once

#include "objects/characters/mobile_object_base.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

// A base of the truck, so that it is there before the object and outlives it.
struct PrivateCarDefinition {
    PrivateCarDefinition();

    ItemMeta definition;
};

class PrivateCar final : private PrivateCarDefinition, public MobileObjectBase {
public:
    static constexpr int TYPE_ID = -150003;
    static constexpr std::string_view MODEL_NAME = "truck", MODEL_TYPE = TYPE_3D, ANIMATION_MOVE = "move";

    // It has a definition of its own, whichever item names the class.
    explicit PrivateCar(const ItemMeta& = ItemMeta::none());

    int baseWidth() const override { return 3; }
    int baseHeight() const override { return 2; }
    bool animated() const override { return true; }
    std::string model3dPath() const override { return "objects/" + model3dName() + "/"; }
    void playCurrentStateAnimation() override {}

    bool canAnimateStand = false;

private:
    void animateStand() override;
    void animateMove() override;
};

}  // namespace wrenholt
