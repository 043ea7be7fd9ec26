#include <fmt/ranges.h>

#include "core/startup/game_update_controller.h"
#include "core/startup/resolution_provider.h"
#include "display/objects/tessel_context.h"
#include "economy/buffs/buff_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/rewarding_game.h"
#include "tessel/platform/screen.h"
#include "ui/hud/gui_top_panel.h"
#include "ui/hud/task_help_hud_panel.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

class AroundTheEstate : public RewardingGame {
protected:
    AroundTheEstate() {
        game.runUntil([] { return ui().right->isInitialized() && ui().taskHelpHudPanel->isInitialized(); });
        game.run(0.5);
    }

    static GuiTopPanel& top() { return static_cast<GuiTopPanel&>(*ui().top); }
    static Ref<IJXObject> part(std::string_view name) { return top().resourceView()->getChild(name); }
    static Ref<IJXObject> rightOffers() { return ui().right->resourceView()->getChild("offer_panel"); }

    // Those whose middle is on the screen.
    static std::string inSight() {
        std::vector<std::string> names;
        for (const Ref<IJXObject>& view :
             {part("StarImage"), part("VipButton"), part("BuffButton"), part("EnergyImage"),
              part("offer_anchor"), part("CoinsImage"), rightOffers()})
            if (GameContext::resolutionProvider->isObjectOnScreen(*view.get(),
                                                                  ResolutionProvider::Seen::center))
                names.push_back(view->name());
        return fmt::format("{}", fmt::join(names, " "));
    }
    static std::string switchedOn() {
        std::vector<std::string> names;
        for (const char* name : {"ExpPanel", "MiddlePanel", "CoinsPanel", "DiamondsPanel"})
            if (part(name)->active()) names.push_back(name);
        return fmt::format("{}", fmt::join(names, " "));
    }
};

TEST_F(AroundTheEstate, thePanelsLeaveUnderAWindowAndComeBackWhateverHappensMeanwhile) {
    const std::string all = "StarImage VipButton BuffButton EnergyImage offer_anchor CoinsImage offer_panel";
    const float vipHome = part("VipButton")->x();
    for (const auto& [width, height] : {std::pair{1024, 768}, {2340, 1080}}) {
        EXPECT_EQ(inSight(), all);
        WindowProvider::showWindow(Windows::GameShopWnd);
        game.runUntil([] { return inSight().empty(); });
        tessel::Screen::instance().resize(width, height);
        game.run(0.5);
        EXPECT_EQ(inSight(), "");

        WindowProvider::closeWindow(Windows::GameShopWnd);
        game.runUntil([] { return !inSight().empty(); });
        player().setVipExp(player().vipExp() + 1);  // its button bounces on the way
        ui().updateGuiPanelsOnAction();
        game.run(0.5);
        EXPECT_EQ(inSight(), all);
        EXPECT_EQ(part("VipButton")->x(), vipHome);
        EXPECT_NEAR(rightOffers()->x() + rightOffers()->width() / 2, TesselContext::canvasRoot()->width() / 2,
                    1);
    }
}

TEST_F(AroundTheEstate, aVisitAndTheTutorialLeaveOnlyTheExperience) {
    const std::string all = "ExpPanel MiddlePanel CoinsPanel DiamondsPanel";
    const auto goTo = [](const GameUser& owner) {
        UserManager::instance().setupSceneOwnerInfo(owner.farmID());
        ui().updateGuiOnChangeLocation(owner);
    };
    goTo(GameUser::get("4711"));
    EXPECT_EQ(switchedOn(), "ExpPanel");
    EXPECT_FALSE(rightOffers()->active());
    goTo(player());
    EXPECT_EQ(switchedOn(), all);
    EXPECT_TRUE(rightOffers()->active());

    top().hideAllPanels();
    top().showExpPanel();
    top().setNonWindowIconsVisibility(true);
    EXPECT_EQ(switchedOn(), "ExpPanel");
    top().showAllPanels();
    EXPECT_EQ(switchedOn(), all);
}

TEST_F(AroundTheEstate, theBookCountsTheTasksThatWantAttentionAndWobblesForThem) {
    const int64_t count = TaskManager::instance().getTasksCountRequiredAttention();
    ASSERT_GT(count, 0);
    EXPECT_TRUE(part("QuestNotificationPanel")->active());
    EXPECT_EQ(textOf(top(), "QuestNotificationText"), std::to_string(count));
    for (int round = 0; round < 2; round++) {
        tessel::Clock::instance().jump(GuiTopPanel::MAX_TASKS_SHAKE_DELAY_SEC);
        game.runUntil([] { return part("QuestButton")->rotationZ() != 0; });
        game.run(1.1);
        EXPECT_EQ(part("QuestButton")->rotationZ(), 0);
    }
}

TEST_F(AroundTheEstate, aBuffIsListedWhileItIsActive) {
    const auto listed = [] {
        return std::ranges::count_if(top().buffMovie()->findAllChildsByName("IconAnchor"),
                                     [](const auto& anchor) { return anchor->parent()->parent()->active(); });
    };
    const auto change = [](std::string_view state) {
        URLVariables unsent;
        BuffManager::instance()
            .findBuff("coins_buff")
            ->change({std::string(state), 600, "coins_buff_1"}, unsent);
        ui().updateGuiPanelsOnAction();
    };
    EXPECT_EQ(listed(), 0);
    change(BuffItemBase::BUFF_STATE_ACTIVE);
    game.runUntil([&] { return listed() == 1; });
    EXPECT_TRUE(part("BuffNotificationPanel")->active());
    change(BuffItemBase::BUFF_STATE_INACTIVE);
    EXPECT_EQ(listed(), 0);
}

TEST_F(AroundTheEstate, anUpdateIsAnnouncedUntilItIsCalledOff) {
    EXPECT_FALSE(part("UpdateWarningContainer")->active());
    GameUpdateController::instance().onEnableUpdateMessageFromDoc(50);
    const std::string atFirst = textOf(top(), "UpdateTimeText");
    game.run(2.1);
    EXPECT_TRUE(part("UpdateWarningContainer")->active());
    EXPECT_NE(textOf(top(), "UpdateTimeText"), atFirst);
    GameUpdateController::instance().onDisableUpdateMessage();
    EXPECT_FALSE(part("UpdateWarningContainer")->active());
}

TEST_F(AroundTheEstate, onlyARiseOfTheVipLevelOrItsExperienceIsProgress) {
    int progress = 0;
    VipControl control(part("ExpImageTarget"), {.imageSize = {50, 50}, .onProgress = [&] { progress++; }});
    const struct {
        int exp, level, progress;
    } steps[] = {{50, 1, 0}, {50, 1, 0}, {60, 1, 1}, {60, 2, 2}, {10, 0, 2}};
    for (const auto& step : steps) {
        control.update(step.exp, step.level);
        EXPECT_EQ(progress, step.progress) << step.exp << " " << step.level;
    }
}

TEST_F(AroundTheEstate, theHelpCardStandsUnderTheEnergyUntilTheNextAction) {
    auto& card = static_cast<TaskHelpHudPanel&>(*ui().taskHelpHudPanel);
    TaskHelpHudPanelData& data = TaskHelpHudPanelData::instance();
    data.setTask(TaskManager::instance().heroActiveTasks().at(0));
    data.align = TaskHelpHudPanelAlign::ALIGN_TOP_CENTER;
    card.setupData(&data);
    card.setToggledState();
    card.rearrangeGuiPanel();
    EXPECT_EQ(textOf(card, "TextFieldPart_2"), fmt::format("/{}", data.requiredQuantity()));
    const float energy = part("MiddlePanel")->y() + top().energyMovie()->y();
    EXPECT_NEAR(card.view()->y(),
                energy - top().energyMovie()->height() - card.resourceView()->height() / 2 - 15, 1);
    EXPECT_TRUE(card.isActive());
    ui().updateGuiPanelsOnAction();
    EXPECT_FALSE(card.isActive());
}

}  // namespace
}  // namespace wrenholt
