/*
 * Plays a hunt for decor on neighbours' estates against the real server, with requests written by
 * hand so that they can also lie. A login fetches the hunt as JSON, a visit to an estate shows
 * which objects stand there, and from both a test builds its claims. Where a situation would take
 * long to reach, the saved state is edited directly and read again by another login. The clock is
 * moved by whole days to see what a new day or week keeps.
 */
#include <gmock/gmock.h>

#include "economy/gifts/gift_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "server/players.h"
#include "server/social/ties.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Eve plays by hand, at the hunt's level, and is the neighbour of all residents but the last.
struct HuntByHand : TwoPlayers {
    PlayerByHand eve{game, "Eve"};
    // The hunt as of the last login. Commands don't refresh it, so a test must log in again before
    // it reads progress here.
    Json hunt;

    HuntByHand() { editState("game_data", "level", 11); }
    // Writes straight into the stored player, past all the commands. The row is a copy, so it has
    // to be put back after the change, and a login must follow for the hunt to show it.
    void editState(std::string_view element, const char* attribute, const Json& value) {
        Players players(game.data());
        Player row = *players.get(eve.farmID);
        const XmlDocument state = XmlDocument::fromText(row.state);
        state.findElement(element).setAttribute(attribute, value);
        row.state = state.toString();
        players.put(row);
        players.commit();
    }
    void makeNeighbour(const std::string& farmID) {
        Players players(game.data());
        Ties(players, eve.farmID).set(farmID, NeighbourStatus::ACTIVE);
        players.commit();
    }
    void SetUp() override {
        // Resident 108 is left out and serves as the stranger whose estate doesn't count.
        for (int resident = 101; resident < 108; resident++)
            makeNeighbour(std::to_string(resident));
        logIn();
    }
    XmlElement logIn() {
        const XmlDocument answer = eve.send(Command::GET_USER_DATA);
        hunt = answer.findElement("hidden_data").get<Json>("value");
        return answer.findElement("game_data");
    }
    bool isTaken(std::string_view command, URLVariables variables = {}) {
        // An answer without an error element counts as taken.
        return !eve.send(command, std::move(variables)).findElement("error");
    }
    XmlElement fieldOf(const std::string& host) {
        // The visit matters beyond its answer: a find that she has been shown stays good even if
        // the host stops being a neighbour.
        return eve.send(Command::CHANGE_USER_FIELD, {{"view_friend_id", host}}).findElement("field");
    }
    // The claims of all true finds for a task, on these residents' estates.
    std::vector<URLVariables> findsFor(int task, int firstHost = 101, int lastHost = 107) {
        // The hunt names the item by id, while the objects on an estate go by its name.
        const ItemMeta& decor = *itemWithId(hunt["tda"][task]["item"].asInt());
        std::vector<URLVariables> finds;
        // The limit of 3 is checked only between hosts, so an estate with many of them can bring
        // the list above 3.
        for (int host = firstHost; host <= lastHost && finds.size() < 3; host++)
            for (const XmlElement& object : fieldOf(std::to_string(host)).getChildsByName(decor.itemName))
                finds.push_back({{"taskId", task},
                                 {"currentCountProgress", 0},
                                 {"decorTir", 3},
                                 {"objectDBID", object.get("id", 0)},
                                 {"decorID", decor.id},
                                 {"userFarmID", host},
                                 {"view_friend_id", host},
                                 {"quantity", 100}});
        return finds;
    }
};

TEST_F(HuntByHand, onlyATrueFindAtANeighboursCountsAndOnlyOnce) {
    ASSERT_EQ(hunt["tda"].size(), 6u);
    const std::vector<URLVariables> finds = findsFor(0);
    ASSERT_GE(finds.size(), 3u);
    // Each lie changes one value of a find that is otherwise true, so a refusal can only come from
    // that value. The true one is sent afterwards and is taken.
    for (const auto& [name, value] : {std::pair<std::string, std::string>{"objectDBID", "1"},
                                      {"taskId", "1"},
                                      {"taskId", "99"},
                                      {"decorID", "20000"},
                                      {"view_friend_id", "108"}}) {
        URLVariables lie = finds[0];
        lie.set(name, value);
        EXPECT_FALSE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, lie)) << name;
    }
    // The card is refused until there is a find at this host, and then goes through once.
    const URLVariables gift{{"giftItemId", itemNamed("calling_card")->id},
                            {"friendID", finds[0]["userFarmID"]}};
    EXPECT_FALSE(isTaken(Command::SEND_HIDDEN_GIFT_TO_USER, gift));
    EXPECT_TRUE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, finds[0]));
    EXPECT_TRUE(isTaken(Command::SEND_HIDDEN_GIFT_TO_USER, gift));
    EXPECT_FALSE(isTaken(Command::SEND_HIDDEN_GIFT_TO_USER, gift));
    EXPECT_FALSE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, finds[0]));
    // "0101" is the same number as "101" but another text. It must not let the same find count
    // again.
    URLVariables alias = finds[0];
    for (const char* name : {"userFarmID", "view_friend_id"})
        alias.set(name, "0" + finds[0][name]);
    EXPECT_FALSE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, alias));
    EXPECT_TRUE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, finds[1]));

    // Two finds are too few for the task's reward, and the common one isn't ready either.
    EXPECT_FALSE(isTaken(Command::HIDDEN_COMPLETE_TASK, {{"taskId", 0}}));
    EXPECT_FALSE(isTaken(Command::HIDDEN_COMPLETE_COMMON_TASK));
    EXPECT_FALSE(isTaken(Command::HIDDEN_RESET_TASKS));
    // The points come to 3, although each claim spoke of a quantity of 100. This login also
    // refreshes the hunt for the next line.
    EXPECT_EQ(logIn().get("hidden_decor_points", 0), 2 + 1);  // of the task's own tier
    EXPECT_EQ(hunt["udca"].asInt(), 1);
    eve.send(Command::REMOVE_NEIGHBOUR, {{"short_id", finds[2]["userFarmID"]}});
    EXPECT_TRUE(isTaken(Command::HIDDEN_CLICK_ON_DECOR, finds[2])) << "she has been shown it";
}

TEST_F(HuntByHand, theFindersCardReachesHisHost) {
    makeNeighbour(player().farmID());
    // Stands in for a find on the other player's estate, in the form of farm id, colon and object
    // id, so that Eve may send him a card.
    hunt.child("tda").child("0").set("found", Json::array(std::vector{player().farmID() + ":1"}));
    editState("hidden_data", "value", hunt);
    logIn();
    EXPECT_TRUE(isTaken(Command::SEND_HIDDEN_GIFT_TO_USER,
                        {{"giftItemId", itemNamed("calling_card")->id}, {"friendID", player().farmID()}}));
    // His side has the card only after this save. The second save, after he accepts it, leaves no
    // gift behind.
    game.save();
    GiftManager& gifts = GiftManager::instance();
    ASSERT_EQ(gifts.giftCount(), 1);
    EXPECT_EQ(gifts.sortedFreeGifts().at(0).from_user_id, eve.farmID);
    gifts.onAcceptGift(gifts.sortedFreeGifts().at(0).id);
    game.save();
    EXPECT_EQ(gifts.giftCount(), 0);
}

TEST_F(HuntByHand, aNewDayBringsNewTasksButKeepsARewardThatWaits) {
    // Three finds finish the first task and leave its reward waiting, while the second task gets a
    // single find.
    const std::vector<URLVariables> finds = findsFor(0);
    for (int i = 0; i < 3; i++)
        eve.send(Command::HIDDEN_CLICK_ON_DECOR, finds.at(i));
    eve.send(Command::HIDDEN_CLICK_ON_DECOR, findsFor(1).at(0));
    eve.send(Command::HIDDEN_DAY_TICK);  // too early
    logIn();
    // Still 1, so the early tick has changed nothing.
    EXPECT_EQ(hunt["tda"][1]["ga"]["ccpa"].asInt(), 1);

    tessel::Clock::instance().jump(86400);
    logIn();
    // The unfinished task starts again from 0, but the finished one can still be paid, once.
    EXPECT_EQ(hunt["tda"][1]["ga"]["ccpa"].asInt(), 0);
    EXPECT_TRUE(isTaken(Command::HIDDEN_COMPLETE_TASK, {{"taskId", 0}}));
    EXPECT_FALSE(isTaken(Command::HIDDEN_COMPLETE_TASK, {{"taskId", 0}}));
    logIn();
    // Taking a task's reward is what moves the common task on by one.
    EXPECT_EQ(hunt["cta"]["ga"]["ccpa"].asInt(), 1);
}

TEST_F(HuntByHand, aCommonRewardThatWaitsDoesntCostTheNextWeekItsTask) {
    // The waiting reward belongs to the old week. Once it is taken, the new week's task must be
    // active and not already used up.
    hunt.child("cta").set("tsa", HiddenDecorTask::STATE_WAITING);
    editState("hidden_data", "value", hunt);
    tessel::Clock::instance().jump(7 * 86400);
    logIn();
    EXPECT_TRUE(isTaken(Command::HIDDEN_COMPLETE_COMMON_TASK));
    logIn();
    EXPECT_EQ(hunt["cta"]["tsa"].asInt(), HiddenDecorTask::STATE_ACTIVE);

    // Now the reward is of the current week, so taking it closes the common task.
    hunt.child("cta").set("tsa", HiddenDecorTask::STATE_WAITING);
    editState("hidden_data", "value", hunt);
    logIn();
    EXPECT_TRUE(isTaken(Command::HIDDEN_COMPLETE_COMMON_TASK));
    logIn();
    EXPECT_EQ(hunt["cta"]["tsa"].asInt(), HiddenDecorTask::STATE_COMPLETE);  // one a week
}

TEST_F(HuntByHand, theResidentsHaveEnoughOfAllThatMayBeAskedFor) {
    std::map<std::string, int> standing;
    // Counts the objects on all eight estates by item name. A name that is nowhere reads as 0 in
    // the map and fails the comparison.
    for (int host = 101; host <= 108; host++)
        for (const XmlElement& object : fieldOf(std::to_string(host)).childrens())
            standing[object.name()]++;
    for (const Json& tier : HiddenDecorGameManager::config()["tiers"])
        for (const Json& name : tier["decor"])
            EXPECT_GE(standing[name.asText()], tier["count"].asInt()) << name.asText();
}

}  // namespace
}  // namespace wrenholt
