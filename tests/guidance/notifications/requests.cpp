/*
 * Exercises the requests that players send one another and the wall posts that go with them. A
 * test either calls NotifyManager and listens to what enters the command queue, or plays a single
 * command through play() and looks at whether it counted. The fixture starts a game and adds two
 * requests to the settings, one of them in a group, which must be there before they are sent.
 * Limits that depend on time are tested by jumping the clock, which counts in seconds.
 */
#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world_objects_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "guidance/notifications/wall_post.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct Requests : testing::Test {
    Requests() {
        game.start();
        game.run(1);
        Json& requests = GameContext::dynamicConfig->gameSettingsData.child("requests");
        requests.set("help", Json::object({{"request_group", "daily"}}));
        requests.set("invite_user_to_neighbors", Json::object());
    }

    static NotifyManager& notify() { return NotifyManager::instance(); }
    static GameUser& player() { return *UserManager::instance().player(); }
    // Plays a command at once, without the queue. The variables pass through heard() before the
    // action gets them, and shouldSkipRequest is asked only after play() has succeeded, so true
    // means that the action was both carried out and worth sending.
    static bool play(std::string_view command, URLVariables variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        return action->play() && !action->shouldSkipRequest();
    }

    RunningGame game;
};

TEST_F(Requests, reachTheServerAndAnswerTheCallerWhereThereIsNoWall) {
    std::vector<std::string> queued;
    tessel::Trackable here;
    // Runs whenever a command is added and notes which of the two are then waiting. The list is
    // declared before the tracker and so outlives it.
    GameContext::eventManager->onCommandAddedToQueue.add(&here, [&](ActionsQueue& queue) {
        for (const std::string_view name : {Command::SEND_REQUEST, Command::SAVE_GAME})
            if (!queue.getCommandsWithObject(nullptr, name).empty()) queued.emplace_back(name);
    });
    player().profile().appInstalled = true;
    notify().sendGameRequest("nonsense");
    notify().sendGameRequest("ask_product_wheat", {.onCancel = [&] { queued.push_back("cancel"); }});
    // Two calls leave only one send_request, as the unknown name is dropped. The cancel callback
    // comes after the request is queued, and before the save.
    EXPECT_EQ(queued, (std::vector<std::string>{"send_request", "cancel", "save_game"}));
}

TEST_F(Requests, announceOnlyTheFirstBuildingOfAKind) {
    Json& post = GameContext::dynamicConfig->gameSettingsData.child("requests").child("building_post");
    post.set("with_server", true);
    player().profile().appInstalled = true;
    int announced = 0;
    tessel::Trackable here;
    GameContext::eventManager->onCommandAddedToQueue.add(&here, [&](ActionsQueue& queue) {
        announced += !queue.getCommandsWithObject(nullptr, Command::SEND_REQUEST).empty();
    });
    for (const char* built : {"lamp_1", "mill_factory", "mill_factory", "bakery_factory"}) {
        // Announced before it is placed, or the building would count as its own forerunner. The
        // lamp isn't announced and the second mill isn't the first, which leaves one mill and the
        // bakery: 2.
        notify().announceFirst(*itemNamed(built));
        WorldObjectsManager::instance().onPlaceItemOnField(*itemNamed(built));
    }
    EXPECT_EQ(announced, 2);
}

TEST_F(Requests, ofAGroupGoToEachFriendOnceADay) {
    const auto send = [](const char* to) {
        return play(Command::SEND_REQUEST, {{"requestName", "help"}, {"friendID", to}});
    };
    EXPECT_TRUE(send("7"));
    EXPECT_TRUE(send("8"));
    // Who was asked and when must survive being saved and loaded, so the limit is tested on state
    // that went through XML text.
    XmlElement groups("rgIDS");
    notify().saveState(groups);
    GameAction answer;
    answer.xml = XmlDocument::fromText(groups.toString());
    notify().loadState(answer);
    // Two seconds short of the 86400 in a day the friend is still closed. The refused attempt
    // doesn't begin the day anew, so the two seconds after it are enough.
    tessel::Clock::instance().jump(86398);
    EXPECT_FALSE(send("7"));
    tessel::Clock::instance().jump(2);
    EXPECT_TRUE(send("7"));
}

TEST_F(Requests, ofFriendsAreHeldWhileTheyAreOpenEachWithItsOwnId) {
    const int64_t later = TimeManager::instance().gameTime() + 100;
    const auto open = Json::object({{"time", later}});
    XmlElement element("friend");
    // Of these, "nonsense" is no known request, the wish ended 100 seconds ago (100 ahead less
    // 200), and the news has a count of 0.
    element.setAttribute("requests",
                         Json::object({{"invite_user_to_neighbors", open},
                                       {"nonsense", open},
                                       {"wish_post", Json::object({{"time", later - 200}})},
                                       {"news_post", Json::object({{"time", later}, {"count", 0}})},
                                       {"help", open},
                                       {"level_up", open}}));
    const GameUser& sender = GameUser::get("7");
    EXPECT_EQ(notify().loadFriendRequestsAndReturnCount(element, sender), 2);
    EXPECT_TRUE(play(Command::ACCEPT_REQUEST, {{"requestName", "help"}, {"requestID", 0}}));
    EXPECT_EQ(notify().loadFriendRequestsAndReturnCount(element, sender), 3);
    // The open requests end 100 seconds after the start, so one second later they can't be
    // accepted even by the right id.
    tessel::Clock::instance().jump(101);
    EXPECT_FALSE(play(Command::ACCEPT_REQUEST, {{"requestName", "level_up"}, {"requestID", 1}}));
    EXPECT_EQ(notify().friendsRequests().size(), 2u);
}

TEST_F(Requests, haveTheirOwnWordsAndPictures) {
    GameContext::text->addItemToText("post", "[sex:She|He]: {0}");
    player().profile().sex = SocialProfile::SEX_MALE;
    const Json plain = Json::object({{"receive_post", "post"}, {"image", "{0}.png"}});
    const Json localized = Json::object({{"localized", true}, {"image", "{0}/{1}.png"}});
    const Json wheat = Json::object({{"itemName", "product_wheat"}});
    player().level = 98;
    // The extra parentheses keep the commas within the braces from splitting the macro's
    // arguments. At level 98 the placeholder becomes 99, the level being reached.
    EXPECT_EQ((WallPost{"level_up", plain}.getReceivePostMessage(player())), "He: 99");
    EXPECT_EQ((WallPost{"wish_post", plain, wheat}.getReceivePostMessage(player())), "He: Wheat");
    EXPECT_EQ((WallPost{"level_up", plain}.wallImageUrl()), "99.png");
    // A localized picture has the locale as {0} and the item as {1}. It takes the item's name from
    // the data, where the message above takes the translated word.
    EXPECT_EQ((WallPost{"wish_post", localized, wheat}.wallImageUrl()),
              GameContext::text->getUserLocale() + "/product_wheat.png");
    player().level = 99;
    // From level 99 on there is no number to fill in.
    EXPECT_EQ((WallPost{"level_up", plain}.wallImageUrl()), ".png");
}

}  // namespace
}  // namespace wrenholt
