// The tools that sow: each empty bed that the pointer sweeps over gets the crop, for as long as the player
// can pay for it.
#pragma once

#include "display/tools/sweeping_tool.h"

namespace wrenholt {

struct ItemMeta;

// With a crop from the tooltip of a bed, until the player lets go.
class WrenholtUserActionCropBuyTool final : public SweepingTool {
public:
    WrenholtUserActionCropBuyTool(ObjectBase& bed, const ItemMeta& crop);

    bool isAllowedForAction(const ObjectBase& obj) const override;

private:
    void init() override;
    bool confirm(ObjectBase& obj) override;
    void treat(ObjectBase& obj) override;

    const ItemMeta& cropMeta_;
};

// With seeds from the shop, until he taps something else.
class WrenholtUserActionSeedBuy final : public UserActionBase {
public:
    explicit WrenholtUserActionSeedBuy(const ItemMeta& seed) : UserActionBase(Mark::frame), seed_(seed) {}

    bool needShowCancelMovie() const override { return true; }
    bool isAllowedForAction(const ObjectBase& obj) const override;

private:
    void init() override;
    void onObjectOver(ObjectBase& obj) override;
    void onMouseDown(ObjectBase* obj) override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;
    void processSeedObject();

    const ItemMeta& seed_;
    bool multyToolEnabled_ = false;  // the last press was on a bed, and sweeps
    std::set<int> processObjects_;   // the ids of the beds that it has come to
};

}  // namespace wrenholt
