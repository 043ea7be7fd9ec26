#include "core/config/dynamic_config.h"
#include "economy/drops/drop_params.h"
#include "support/running_game.h"
#include "ui/icons/reward_item_icon.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

TEST(RewardIcon, growsWithItsNumberAndLetsItsRewardFlyWhileItIsSeen) {
    RunningGame game;
    game.start();
    const ItemMeta& coins = *GameContext::dynamicConfig->getItemMetaByName("coins");
    RewardItemIcon icon;
    icon.attachIcon(UIContext::instance().gameUIScene);
    icon.loadIcon();
    icon.setup({coins, -5});
    game.runUntil([&] { return icon.initialized(); });

    const auto number = icon.loadedView()->getChild<TesselTextFieldJXObject>("TextQuantity");
    const auto leftEdge = [&] { return number->x() - number->width() / 2; };
    const float width = icon.realWidth(), left = leftEdge();
    EXPECT_EQ(number->text(), "+5");
    icon.setup({coins, 1500});
    EXPECT_EQ(number->text(), "+1.5K");
    EXPECT_GT(icon.realWidth(), width);
    EXPECT_NEAR(leftEdge(), left, 0.01);

    EXPECT_TRUE(icon.getVisualParams().empty());
    icon.setVisible(true);
    EXPECT_EQ(icon.getVisualParams().get<DropParams>(std::to_string(coins.id)).startPoint,
              icon.imageGlobalPos());
}

}  // namespace
}  // namespace wrenholt
