#include "core/startup/game_event_manager.h"
#include "platform/users/social_profile.h"
#include "support/rewarding_game.h"
#include "tessel/font/markup.h"
#include "ui/hud/bottom/friends_strip.h"
#include "ui/windows/message_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

class BottomPanels : public RewardingGame {
protected:
    BottomPanels() {
        WindowProvider::instance().add<MessageWindow>(Windows::RateWindow);
        game.runUntil([] { return ui().friendPanel->isInitialized() && ui().location->isInitialized(); });
        ui().updateGuiPanelsOnAction();
        game.run(0.5);
    }

    static Ref<IJXObject> part(std::string_view name, const HUDPanel& bar = *ui().home) {
        return bar.resourceView()->getChild(name);
    }
    static void tap(std::string_view name, const HUDPanel& bar = *ui().home) {
        const Ref<IJXObject> button = part(name, bar);
        button->onMouseClick.raise(*button.get(), 0, 0);
    }
    static GameUser& meet(const std::string& id, NeighbourStatus status, int level = 1) {
        GameUser& user = *NeighborsManager::instance().neighbours.emplace_back(&GameUser::get(id, id));
        user.neighbourStatus = status;
        user.level = level;
        return user;
    }
    static bool hasArrow() { return bool(ui().staticsGui->findChildByName("GuiBottomHelpPointArrowRoot")); }
};

TEST_F(BottomPanels, foldTheStripUnderAWindowEvenWhileItUnfoldsAndComeBack) {
    const float rest = part("friendsContracted")->x();
    tap("expandFriendsButton");
    game.run(0.1);
    ui().home->animateGuiOnWindowsChanges(true);
    game.run(0.6);
    EXPECT_FALSE(part("friendsExpanded")->active());
    EXPECT_FLOAT_EQ(part("friendsContracted")->x(), rest + 900);

    ui().home->animateGuiOnWindowsChanges(false);
    game.run(0.4);
    EXPECT_NEAR(part("friendsContracted")->x(), rest, 0.01);
    EXPECT_TRUE(part("friendsContracted")->active() && part("expandFriendsButton")->active());
}

TEST_F(BottomPanels, showAVisitorsStripThatIsUnfoldedWhileItFolds) {
    for (const char* button :
         {"ExpandFriendsPanelButton", "CollapseFriendsPanelButton", "ExpandFriendsPanelButton"}) {
        tap(button, *ui().friendPanel);
        game.run(0.1);
    }
    game.run(0.5);
    EXPECT_TRUE(part("FriendsPanel", *ui().friendPanel)->active());
    EXPECT_NEAR(part("FriendsPanel", *ui().friendPanel)->alpha(), 1, 0.01);
}

TEST_F(BottomPanels, countRequestsAndNews) {
    EXPECT_FALSE(part("FriendsNotificationPanel")->active() || part("MailNotificationPanel")->active());
    meet("a", NeighbourStatus::INCOMING_REQUEST);
    meet("b", NeighbourStatus::INCOMING_REQUEST);
    meet("c", NeighbourStatus::ACTIVE);
    ui().home->updateGiftNewsCounter(3, true);
    ui().home->updateGiftNewsCounter(9, false);
    ui().updateGuiPanelsOnAction();
    EXPECT_TRUE(part("FriendsNotificationPanel")->active());
    EXPECT_EQ(textOf(*ui().home, "FriendsNotificationText"), "2");
    EXPECT_EQ(textOf(*ui().home, "IncomingFriendRequestsCountText"), "2");
    EXPECT_EQ(textOf(*ui().home, "MailNotificationText"), "3");
    EXPECT_TRUE(part("dp_fp_menu_icon")->getChild("MailNotificationPanel")->active());
}

TEST_F(BottomPanels, pointAtAButtonOnceTheyAreBackAndNeverAtAHiddenOne) {
    ui().home->accentOnVideoButton();
    EXPECT_FALSE(hasArrow());

    ui().home->animateGuiOnWindowsChanges(true);
    game.run(0.5);
    ui().home->accentOnRatesButton();
    EXPECT_FALSE(hasArrow() || part("GameMenuPanel")->active());
    ui().home->animateGuiOnWindowsChanges(false);
    game.run(0.4);
    EXPECT_TRUE(hasArrow() && part("GameMenuPanel")->active());
    game.run(30);
    EXPECT_TRUE(hasArrow());  // until he has used it
}

TEST_F(BottomPanels, nameTheOwnerOfAnEstateWithoutReadingMarks) {
    GameUser& owner = meet("a", NeighbourStatus::ACTIVE, GameUser::UNINITIALIZED);
    owner.profile().setLastName("<b>Bold");
    UserManager::instance().setupSceneOwnerInfo("a");
    ui().friendPanel->updateGuiOnChangeLocation();
    EXPECT_EQ(textOf(*ui().friendPanel, "UserNameText"), "Your friend\n" + tessel::escapeMarkup("<b>Bold"));
    EXPECT_FALSE(part("LevelPanel", *ui().friendPanel)->active());
    UserManager::instance().setupSceneOwnerInfo(player().farmID());
}

TEST_F(BottomPanels, sendAComboOnlyWhenItIsAnotherOne) {
    int commands = 0;
    tessel::Trackable here;
    GameContext::eventManager->onCommandAddedToQueue.add(&here, [&] { commands++; });
    tap("FirstComboButton", *ui().location);
    EXPECT_EQ(commands, 0);
    tap("ThirdComboButton", *ui().location);
    tap("ThirdComboButton", *ui().location);
    EXPECT_EQ(commands, 1);
    EXPECT_TRUE(ui().location->comboButtonx5View()->getChild("Pressed")->active());
    EXPECT_FALSE(part("FirstComboButton", *ui().location)->getChild("Pressed")->active());
}

}  // namespace
}  // namespace wrenholt
