/*
 * Checks which news the player gets to see and that reading them pays once. The first test feeds
 * settings and a state straight into the manager and looks at the resulting list. The second
 * writes a state into the server's stored player while the game is down, then starts it again and
 * sends requests as that player.
 */
#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "guidance/news/news_manager.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct News : TwoPlayers {
    static NewsManager& news() { return NewsManager::instance(); }
};

TEST_F(News, leaveOutWhatIsBrokenAndListTheNewestFirst) {
    // One fault for each entry that must go: 2 has a date that can't be read, 3 has none, and 5
    // names a reward that doesn't exist.
    GameContext::dynamicConfig->gameSettingsData.set("news_manager_config", Json::parse(R"({
        "reward_items": {"r": [{"drop": {}}]},
        "update_news": [
            {"id": 1, "is_update_news": true, "reward_key": "r", "date": {"all": "2020-01-05 10:00", "_FB_": "2020-03-07 10:00"}},
            {"id": 2, "is_update_news": true, "reward_key": "r", "date": {"all": "soon"}},
            {"id": 3, "is_update_news": true, "reward_key": "r"}],
        "daily_news": [{"id": 4, "reward_key": "r"}, {"id": 5, "reward_key": "none"}]})"));
    Json items = Json::object();
    // The state also has a 6, which the settings don't know, so just 4 and 1 are left.
    for (int id = 1; id <= 6; id++)
        items.set(std::to_string(id), Json::object({{"id", id}, {"s", "n"}}));
    GameAction answer;
    answer.xml = XmlDocument::fromText("<answer><news_manager_data/></answer>");
    answer.xml.findElement("news_manager_data").setAttribute("value", Json::object({{"items", items}}));
    news().loadState(answer);

    const std::vector<NewsData> list = news().getNewsData();
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].newsItem.id, 4);
    // The date for the platform wins over the one for all, which would have given 5 January.
    EXPECT_EQ(list[1].newsItem.dayStart + list[1].newsItem.monthStart(), "7 March");
    EXPECT_EQ(news().firstDailyNews()->id, 4);
}

TEST_F(News, payOnceWhateverTheRequestSays) {
    const std::string ann = player().farmID();
    // The game must be down while its data is changed. The block closes the players again before
    // the next start.
    game.end();
    {
        Players players(game.data());
        Player stored = *players.get(ann);
        const XmlDocument state = XmlDocument::fromText(stored.state);
        state.findElement("news_manager_data")
            .setAttribute("value", R"({"items": {"1": {"id": 1, "s": "n"}}})");
        stored.state = state.toString();
        players.put(stored);
        players.commit();
    }
    game.start();
    game.save();
    const int64_t coins = player().game_coins;
    news().deleteNews(1);
    // Asks twice more for the same news and claims a share; the gain must still be 70 in all.
    for (int time = 0; time < 2; time++)
        GameActionProcessor::actionsQueue().enqueueAction(Command::NEWS_READ,
                                                          {{"news_id", 1}, {"with_share", "tRUE"}});
    playAs("Ann");
    EXPECT_EQ(player().game_coins, coins + 70);
    EXPECT_EQ(news().getHistoryData().size(), 1u);
}

}  // namespace
}  // namespace wrenholt
