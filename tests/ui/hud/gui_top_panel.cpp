#include "core/data/number_helper.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "support/rewarding_game.h"

namespace wrenholt {
namespace {

class TopPanel : public RewardingGame {
protected:
    static std::string shown(std::string_view name) { return textOf(*ui().top, name); }
    static float widthOf(std::string_view name) { return ui().top->resourceView()->getChild(name)->width(); }
    static std::vector<std::string> differences() {
        std::vector<std::string> texts;
        for (const Ref<IJXObject>& view : ui().staticsGui->children())
            if (view->name() != "Drop") texts.push_back(view->name());
        return texts;
    }
    using Texts = std::vector<std::string>;
};

TEST_F(TopPanel, showsAGainWhenItsDropsLandAndAddsThemUp) {
    const int64_t coins = player().game_coins;
    EXPECT_EQ(shown("CoinsCountText"), std::to_string(coins));
    EXPECT_EQ(differences(), Texts{});

    give({reward("coins", 20), reward("coins", 30)});
    game.run(0.6);
    EXPECT_EQ(shown("CoinsCountText"), std::to_string(coins));
    landAll();
    game.run(0.6);
    EXPECT_EQ(shown("CoinsCountText"), std::to_string(coins + 50));
    EXPECT_EQ(differences(), Texts{"+ 50"});

    give({reward("coins", -7)});
    EXPECT_EQ(differences(), Texts{"- 7"});
}

TEST_F(TopPanel, staysAboveNothingWhenWhatStillFliesIsSpent) {
    give({reward("coins", 50, {.duration = 5})});
    give({reward("coins", static_cast<double>(10 - player().game_coins))});
    game.run(1);
    EXPECT_EQ(shown("CoinsCountText"), "0");
    landAll();
    game.run(0.6);
    EXPECT_EQ(shown("CoinsCountText"), "10");
}

TEST_F(TopPanel, writesMillionsShort) {
    player().game_coins = 1'000'000;
    player().premium = 999'999;
    ui().updateGuiPanelsOnAction();
    game.run(0.6);
    EXPECT_EQ(shown("CoinsCountText"), NumberHelper::formatToShortForm(1'000'000));
    EXPECT_EQ(shown("DiamondsCountText"), "999999");
}

TEST_F(TopPanel, fillsItsBarsAndNeverOverfillsThem) {
    const int64_t most = EnergyManager::instance().maxEnergy();
    give({reward("energy", static_cast<double>(12'000 - EnergyManager::instance().energy()))});
    landAll();
    game.run(0.6);
    EXPECT_EQ(shown("EnergyText"), fmt::format("{}/{}", NumberHelper::formatToShortForm(12'000), most));
    const float full = widthOf("EnergyProgressBar");

    give({reward("energy", 5 - 12'000)});
    EXPECT_EQ(shown("EnergyText"), fmt::format("5/{}", most));
    game.run(0.6);
    EXPECT_NEAR(widthOf("EnergyProgressBar"), full * 5 / static_cast<float>(most), 0.01);

    const int64_t next = LevelUpManager::instance().experienceToNextLevel();
    give({reward("exp", 1)});
    landAll();
    game.run(0.6);
    EXPECT_EQ(shown("ProgressLevelText"), fmt::format("1/{}", next));
    EXPECT_NEAR(widthOf("ExpProgressBar"), full / static_cast<float>(next), 0.01);
}

}  // namespace
}  // namespace wrenholt
