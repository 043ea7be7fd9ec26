// The old truck that brings a new player to the estate. No item defines it, and the server never hears of it.
#pragma once

#include "objects/characters/mobile_object_base.h"

namespace wrenholt {

class PrivateCar final : public MobileObjectBase {
public:
    static constexpr int TYPE_ID = -150003;
    static constexpr std::string_view MODEL_NAME = "truck", MODEL_TYPE = TYPE_3D, ANIMATION_MOVE = "move";

    explicit PrivateCar(const ItemMeta& ignored = ItemMeta::none());

    bool canAnimateStand = false;

    int baseWidth() const override { return 3; }
    int baseHeight() const override { return 2; }
    bool animated() const override { return true; }
    bool hasShadow() const override { return true; }
    void executeSmartAction(const ParametersCollection&) override {}
    std::string model3dPath() const override { return "vehicles/truck/"; }
    void playCurrentStateAnimation() override {}

private:
    void animateStand() override;
    void animateMove() override;
};

}  // namespace wrenholt
