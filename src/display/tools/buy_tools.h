// The tools that put something from the shop or the shed on the estate. The player moves a ghost of the item
// about. Where he accepts, a copy of it falls, and a command makes that real once it has landed. Only then it
// is paid for and takes an id, so whatever is cancelled or refused leaves no trace.
#pragma once

#include <optional>

#include "core/commands/command.h"
#include "display/tools/placing_tool.h"

namespace wrenholt {

struct ItemMeta;

// What is bought many times over stays in the hand, and goes on along the row that the player has begun.
class WrenholtUserActionBuyTool : public CarryingTool {
public:
    explicit WrenholtUserActionBuyTool(const ItemMeta& item) : item_(item) {}

protected:
    // The command that pays for it.
    virtual std::string_view correctAction() const { return Command::CREATE; }

private:
    void init() override;
    void cleanUp() override;
    void showTooltip() override;
    void hideTooltip() override;

    void onAcceptAction();
    void onCancelAction();
    void placeFromShed();
    void placeFromShop();
    void doAfterBuyActions(bool again);

    void setNextToolPosition();
    void shiftCameraToTool();

    const ItemMeta& item_;
    tessel::Handle<ObjectBase> landing_;  // the last copy, until its command is queued
    std::optional<Point> lastPlace_;      // and where it fell
};

class WrenholtUserActionBuyToolByVideo final : public WrenholtUserActionBuyTool {
public:
    using WrenholtUserActionBuyTool::WrenholtUserActionBuyTool;

private:
    std::string_view correctAction() const override { return Command::CREATE_BY_VIDEO; }
};

// Without buttons: the ghost hangs at the pointer, and every tap buys one.
class WrenholtUserActionBuy final : public PlacingTool {
public:
    explicit WrenholtUserActionBuy(const ItemMeta& item) : item_(item) {}

    bool needShowCancelMovie() const override;

private:
    void init() override;
    void cleanUp() override;
    void onObjectOver(ObjectBase&) override {}
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;

    const ItemMeta& item_;
};

}  // namespace wrenholt
