// Unions between the players of one server.

#include <gmock/gmock.h>

#include "../chat/talk.h"
#include "core/config/dynamic_config.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "server/players.h"
#include "server/social/unions.h"
#include "social/unions/union_manager.h"
#include "support/two_players.h"
#include "support/union_settings.h"

namespace wrenholt {
namespace {

using enum UnionUserStatus;

// Tests act in three ways: through the running game's UnionManager, by commands that a
// PlayerByHand sends without a game of his own, and by rows written or read through Players. own()
// and unions() belong to whoever is playing at the moment.
struct Membership : TwoPlayers {
    Membership() { grow(); }

    static UnionManager& unions() { return UnionManager::instance(); }
    // A chicken is taken as the sample of an animal whose limit the union's buff raises.
    static int limitOfAnimals() { return GameShopUtils::limitCountByObjectType(*itemNamed("chicken")); }
    static UnionPointer own() { return unions().playerUnion(); }
    // The code of the answer's message. It is empty when nothing had to be said, as when somebody
    // simply gets in.
    static std::string textIn(const XmlDocument& answer) { return answer.findElement("message").get("code"); }

    // Unions open at level 8.
    void grow() {
        // Done by the constructor for the first player. One who starts by playAs() has to call it
        // himself before he can join or found anything.
        CheatManager::instance().performCustomCommand("setUserLevel", {"10"});
        CheatManager::instance().performCustomCommand("addItem", {"coins", "5000"});
        settle();
    }
    // The same for a player without a running game: the cheats go to the server as commands, and
    // nothing has to be settled.
    static void grow(PlayerByHand& other) {
        other.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
        other.send(Command::DEVELOPER_CHEAT_ACTION,
                   {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", "coins"}, {"quantity", 5000}});
    }
    // The type decides what a later connect does: an open union takes the player in, a closed one
    // makes him a candidate. A failed assertion leaves only this helper, and the test that called
    // it goes on.
    void found(UnionType type = UnionType::CLOSE_UNION_TYPE) {
        GameActionProcessor::actionsQueue().enqueueAction(Command::CREATE_UNION,
                                                          unionSettings("The Larks", type));
        settle();
        ASSERT_TRUE(own());
    }
    std::string keyOf(const std::string& farmID) {
        // Opens the data anew on each call, so the key is the one the server has right now. It is
        // empty for somebody without a union.
        Players players(game.data());
        return Unions::keyOf(players, farmID);
    }
};

TEST_F(Membership, opensTheUnionsOfResidentsToWhoeverPlaysAlone) {
    const int limit = limitOfAnimals();
    unions().invokePreferredUnions();
    game.runUntil([] { return unions().preferredUnionsData().size() == 2; });
    for (const UnionPointer& offered : unions().preferredUnionsData()) {
        EXPECT_GT(offered->totalScore, 0);
        EXPECT_EQ(offered->unionActiveUsers().size(), offered->membersCount);
        EXPECT_TRUE(offered->unionActiveUsers().front()->profile().photoUrl().ends_with(".png"));
    }

    // Held over the joining, because the union that was offered has to become the player's own,
    // the same object and not a second one.
    const UnionPointer birds = unions().preferredUnionsData().front();
    unions().sendConnect(birds->unionCreatorId, birds->unionId, UnionManager::AsRequest::no);
    settle();
    ASSERT_EQ(own(), birds);
    EXPECT_TRUE(player().isUnionBeginner());
    EXPECT_EQ(own()->unionActiveUsers().size(), 4);
    EXPECT_EQ(own()->membersCount, 4);

    // Taken just before the investment, so that the checks below are differences and don't depend
    // on what joining or growing brought.
    const int64_t coins = player().game_coins, score = own()->totalScore;
    // One investment costs 40 coins and one improvement point. It raises the limit by 1 and gives
    // 3 points, to the player and to the union alike.
    unions().unionBuffInvest(unions().unionBuff(UnionManager::ANIMALS_LIMIT_UNION_BUFF), false, {});
    settle();
    EXPECT_EQ(limitOfAnimals(), limit + 1) << "that was the point that it lacked";
    EXPECT_EQ(player().game_coins, coins - 40);
    EXPECT_EQ(player().unionScore, 3);
    EXPECT_EQ(own()->totalScore, score + 3);
    EXPECT_EQ(player().unionSpendImprovePoint, 1);
    // So far the numbers were the client's own. The save brings the server's, and they mustn't
    // differ.
    game.save();
    EXPECT_EQ(own()->totalScore, score + 3) << "on the server, too";
    EXPECT_EQ(player().unionScore, 3);

    playAs("Ann");
    EXPECT_EQ(limitOfAnimals(), limit + 1);
    // Leaving takes the buff away at once, so the limit is back at its first value, but the point
    // stays spent.
    GameActionProcessor::actionsQueue().enqueueAction(Command::LEAVE_UNION);
    settle();
    EXPECT_FALSE(own());
    EXPECT_EQ(limitOfAnimals(), limit);
    EXPECT_EQ(player().unionSpendImprovePoint, 1) << "no new points for who comes and goes";
    found();
    EXPECT_TRUE(player().isUnionOwner());
    // Both indexes come from the settings sent with the command, so the emblem has to come back as
    // it was asked for.
    EXPECT_EQ(own()->emblem.borderIndex(), 3);
    EXPECT_EQ(own()->emblem.imageIndex(), 2);
}

TEST_F(Membership, isAgreedOnByTwoClients) {
    found();
    const std::string ann = player().farmID(), larks = own()->unionId;
    PlayerByHand cleo(game, "Cleo");
    grow(cleo);
    // The Larks are closed, so this only makes Cleo a candidate. The same command lets her in
    // further down, after an invitation.
    cleo.send(Command::CONNECT_UNION, {{"union_creator_user_id", ann}, {"union_id", larks}});

    const std::string ben = playAs("Ben");
    grow();
    // The name holds the same letters in another case, so the search mustn't mind that.
    unions().getUnionsByNamePart(" LARK");
    game.runUntil([] { return !unions().unionSearchInProcess; });
    ASSERT_EQ(unions().foundUnionsData.size(), 1);
    EXPECT_EQ(unions().foundUnionsData.front()->unionName(), "The Larks");
    // A request alone doesn't make him a member. He just has it among his own requests.
    unions().sendConnect(ann, larks, UnionManager::AsRequest::yes);
    settle();
    EXPECT_FALSE(player().hasUnion());
    EXPECT_EQ(unions().mailRequestsData.size(), 1);

    playAs("Ann");
    // Cleo asked by command and Ben from his game, and Ann sees both.
    ASSERT_EQ(own()->unionCandidatesUsers().size(), 2);
    unions().unionProcessUserLike(GameUser::get(ben), UnionManager::Vote::like);
    settle();
    EXPECT_EQ(player().unionScore, 2) << "for the vote";
    EXPECT_EQ(GameUser::get(ben).unionLike, 1);
    EXPECT_FALSE(unions().likeDislikeAvailable(ben));
    // Each decision is settled before the next, so that the list is checked after both have been
    // carried out.
    unions().unionProcessPendingUser(GameUser::get(ben), UnionManager::Decision::accept);
    settle();
    unions().unionProcessPendingUser(GameUser::get(cleo.farmID), UnionManager::Decision::reject);
    settle();
    EXPECT_TRUE(own()->unionCandidatesUsers().empty());
    ASSERT_EQ(own()->unionActiveUsers().size(), 2);
    EXPECT_EQ(keyOf(cleo.farmID), "");
    unions().changeUnionMemberRole(ben, UNION_USER_STATUS_CEO);
    settle();
    EXPECT_EQ(own()->getCeoId(), ben);

    playAs("Ben");
    // Ben's game has just been started, so the role comes from the server.
    ASSERT_TRUE(player().isUnionCeo());
    EXPECT_EQ(own()->unionActiveUsers().front()->farmID(), ann) << "who has scored";
    // Once he is accepted his request is used up.
    EXPECT_TRUE(unions().mailRequestsData.empty());
    unions().sendInviteToUnion(cleo.farmID, /*isShortId=*/true);
    settle();
    // Word for word the command that she sent at first. The invitation is the only reason why it
    // now makes her a member.
    cleo.send(Command::CONNECT_UNION, {{"union_creator_user_id", ann}, {"union_id", larks}});
    EXPECT_EQ(keyOf(cleo.farmID), own()->uniqUnionID()) << "whoever is invited needn't ask";

    playAs("Ann");
    unions().removeUserFromUnion(GameUser::get(ben));
    settle();
    // Ann and Cleo are left of three. As Cleo is still there, the owner's leaving below changes
    // nothing.
    EXPECT_EQ(own()->unionActiveUsers().size(), 2);
    GameActionProcessor::actionsQueue().enqueueAction(Command::LEAVE_UNION);
    settle();
    EXPECT_TRUE(own()) << "the owner is the last to go";

    playAs("Ben");
    EXPECT_FALSE(player().hasUnion());
    EXPECT_FALSE(own());
}

TEST_F(Membership, isDecidedByTheServerWhateverIsSent) {
    found();
    const std::string ann = player().farmID(), larks = own()->unionId;
    PlayerByHand eve(game, "Eve"), dan(game, "Dan"), fay(game, "Fay");
    for (PlayerByHand* other : {&eve, &dan, &fay})
        grow(*other);
    // Sets a player's standing straight in the data, so that a case can start from ranks that
    // would take many commands to reach. Both tables are emptied first, as he may have been in
    // either. A candidate gets a request, a member a row with his status, and anybody else
    // neither.
    const auto place = [&](const PlayerByHand& user, UnionUserStatus status) {
        Players players(game.data());
        players.run("DELETE FROM union_requests WHERE farm_id = ?", {user.farmID});
        players.run("DELETE FROM union_members WHERE farm_id = ?", {user.farmID});
        if (status == UNION_USER_STATUS_PENDING)
            players.run("INSERT INTO union_requests VALUES (?, ?, 9999999999)", {user.farmID, larks});
        else if (status < UNION_USER_STATUS_OUT)
            players.run("INSERT INTO union_members VALUES (?, ?, ?, 0)",
                        {user.farmID, larks, static_cast<int>(status)});
        // Without this the command that follows would still meet the old standing.
        players.commit();
    };
    // Looks at members only. A candidate therefore reads as NOBODY, just like a stranger.
    const auto statusOf = [&](const std::string& farmID) {
        Players players(game.data());
        const auto rows = players.run("SELECT status FROM union_members WHERE farm_id = ?", {farmID});
        return rows.empty() ? UNION_USER_STATUS_DEFAULT
                            : static_cast<UnionUserStatus>(rows.front()["status"].asInt());
    };

    const URLVariables removal{{"union_friend_id", dan.farmID}};
    const URLVariables acceptance{{"union_pending_user_id", dan.farmID}, {"is_accept_user", true}};
    const auto role = [&](UnionUserStatus status) {
        return URLVariables{{"union_friend_id", dan.farmID}, {"new_status", static_cast<int>(status)}};
    };
    constexpr auto OWNER = UNION_USER_STATUS_OWNER, CEO = UNION_USER_STATUS_CEO,
                   USER = UNION_USER_STATUS_USER, BEGINNER = UNION_USER_STATUS_BEGINNER,
                   PENDING = UNION_USER_STATUS_PENDING, NOBODY = UNION_USER_STATUS_DEFAULT;
    // Eve sends the command and the table says what becomes of Dan. A CEO may remove a beginner or
    // raise him to a user, but may not remove a user, name an owner or another CEO, or take in a
    // candidate. A plain user and a stranger change nothing.
    const struct {
        UnionUserStatus eve, dan;
        std::string_view command;
        URLVariables variables;
        UnionUserStatus after;  // Dan's
    } cases[] = {
        {CEO, BEGINNER, Command::REMOVE_USER_FROM_UNION, removal, NOBODY},
        {CEO, USER, Command::REMOVE_USER_FROM_UNION, removal, USER},
        {USER, BEGINNER, Command::REMOVE_USER_FROM_UNION, removal, BEGINNER},
        {NOBODY, BEGINNER, Command::REMOVE_USER_FROM_UNION, removal, BEGINNER},
        {CEO, BEGINNER, Command::CHANGE_UNION_MEMBER_ROLE, role(USER), USER},
        {CEO, BEGINNER, Command::CHANGE_UNION_MEMBER_ROLE, role(OWNER), BEGINNER},
        {CEO, USER, Command::CHANGE_UNION_MEMBER_ROLE, role(CEO), USER},
        {USER, BEGINNER, Command::CHANGE_UNION_MEMBER_ROLE, role(USER), BEGINNER},
        {CEO, PENDING, Command::UNION_PROCESS_PENDING_USER, acceptance, NOBODY},
        {NOBODY, PENDING, Command::UNION_PROCESS_PENDING_USER, acceptance, NOBODY},
        {CEO, USER, Command::UPDATE_UNION, unionSettings("Eve's"), USER},
    };
    // Both are placed anew for each case, so no case depends on what the one before has done.
    for (const auto& [eves, dans, command, variables, after] : cases) {
        place(eve, eves);
        place(dan, dans);
        const XmlDocument answer = eve.send(command, variables);
        // A refusal isn't reported as an error, so the data has to show whether the command did
        // something.
        EXPECT_FALSE(answer.hasElementWithTag("error")) << command;
        EXPECT_EQ(statusOf(dan.farmID), after) << command << " by " << static_cast<int>(eves);
    }
    // None of the cases may have cost Ann her place, not even the one in which Dan was to be made
    // owner.
    EXPECT_EQ(statusOf(ann), OWNER);
    // Eve has tried to rename the union in the last case, so the name is asked of the server and
    // not taken from what the client remembers.
    unions().updateUnionInfo();
    game.save();
    EXPECT_EQ(own()->unionName(), "The Larks");

    // A vote earns something once, however often he asks, and only on a candidate.
    place(eve, USER);
    place(dan, PENDING);
    // The first vote earns 2 points. The second is for the same candidate and the third for
    // somebody who isn't one, so the score stays at 2 through all three rounds.
    for (const std::string& id : {dan.farmID, dan.farmID, std::string("4711")}) {
        EXPECT_EQ(eve.send(Command::UNION_USER_LIKE, {{"union_liked_user_id", id}, {"is_like", true}})
                      .findElement("game_data")
                      .get("union_score", -1),
                  2);
        // Dan asks again after each vote, which mustn't make him worth another one.
        dan.send(Command::CONNECT_UNION, {{"union_creator_user_id", ann}, {"union_id", larks}});
    }
    // Fay has no union to invest in, so none of her points may be spent.
    const XmlDocument investment =
        fay.send(Command::UNION_BUFF_INVEST, {{"improve_key", UnionManager::ANIMALS_LIMIT_UNION_BUFF}});
    EXPECT_EQ(
        investment.findElement("user_union_data").get<tessel::Json>("value")["union_spend_improve_point"],
        tessel::Json(0))
        << "she has no union";
    // The name differs in case and in the space at its end, and still counts as taken.
    const XmlDocument answer = fay.send(Command::CREATE_UNION, unionSettings("the LARKS "));
    EXPECT_EQ(textIn(answer), "union_name_not_uniq");
    EXPECT_GE(answer.findElement("game_data").get("game_coins", 0), 5000) << "she has paid nothing";
}

TEST_F(Membership, paysForAPointThoughAnotherCommandWasCorrected) {
    PlayerByHand eve(game, "Eve");
    grow(eve);
    eve.send(Command::CREATE_UNION, unionSettings("The Owls"));
    // A second command travels in the same request, as data_cmd[0]. Whatever the server makes of
    // it, the investment has to earn its points.
    const XmlDocument answer =
        eve.send(Command::UNION_BUFF_INVEST, {{"improve_key", UnionManager::ANIMALS_LIMIT_UNION_BUFF},
                                              {"data_cmd[0][command]", Command::CHANGE_USER_FIELD},
                                              {"data_cmd[0][view_friend_id]", 4711}});
    EXPECT_GT(answer.findElement("game_data").get("union_score", 0), 0);
    EXPECT_FALSE(answer.findElement("user_union_data").get<tessel::Json>("value").has("has_improve_reward"))
        << "her counters tell of it already";
}

TEST_F(Membership, givesTheLastPlaceToWhoeverComesFirst) {
    found(UnionType::OPEN_UNION_TYPE);
    // Both players send the same variables, so only the order in which they come decides.
    const URLVariables larks{{"union_creator_user_id", player().farmID()}, {"union_id", own()->unionId}};
    PlayerByHand eve(game, "Eve"), dan(game, "Dan");
    grow(eve);
    grow(dan);
    {
        Players players(game.data());
        // Two places, of which Ann has one. The union stays open, so only the lack of room can
        // turn somebody away.
        players.run("UPDATE unions SET max_members = 2 WHERE union_id = ?", {own()->unionId});
        players.commit();
    }
    // An empty code means that Eve is in. Dan comes second and his connect is turned into a
    // request.
    EXPECT_EQ(textIn(eve.send(Command::CONNECT_UNION, larks)), "");
    EXPECT_EQ(textIn(dan.send(Command::CONNECT_UNION, larks)), "union_connect_as_request_processed");
    EXPECT_EQ(keyOf(eve.farmID), own()->uniqUnionID());
    EXPECT_EQ(keyOf(dan.farmID), "");
    // Ann's client knows nothing of what the two sent, and has to ask before it can see Dan among
    // the candidates.
    unions().updateUnionInfo();
    game.save();
    ASSERT_EQ(own()->unionCandidatesUsers().size(), 1);
    unions().unionProcessPendingUser(GameUser::get(dan.farmID), UnionManager::Decision::accept);
    settle();
    // The limit holds for an acceptance as well, and the request isn't lost by the attempt.
    EXPECT_EQ(keyOf(dan.farmID), "") << "still no room";
    EXPECT_EQ(own()->unionCandidatesUsers().size(), 1) << "he waits on";
}

TEST_F(Membership, hasOneLastPlaceForTwoWhoComeTogether) {
    PlayerByHand eve(game, "Eve"), dan(game, "Dan");
    grow(eve);
    grow(dan);
    eve.send(Command::CREATE_UNION, unionSettings());
    // The key has an underscore in it, and the part after the first one is the union's id, which
    // the commands want.
    const std::string larks = keyOf(eve.farmID), id = larks.substr(larks.find('_') + 1);
    {
        Players players(game.data());
        // Eve has one of the two places, so there is one for the player and Dan together.
        players.run("UPDATE unions SET max_members = 2 WHERE union_id = ?", {id});
        players.commit();
    }
    unions().sendConnect(eve.farmID, id, UnionManager::AsRequest::no);
    // Nothing is settled before Dan's command goes out. If the player's had been answered by now,
    // the two wouldn't meet and the test would show nothing.
    ASSERT_TRUE(GameActionProcessor::instance().actionInSync()) << "the command is under way";
    dan.send(Command::CONNECT_UNION, {{"union_creator_user_id", eve.farmID}, {"union_id", id}});
    settle();
    // Exactly one of them may be in. Which one isn't said, as either command can be first.
    EXPECT_NE(player().hasUnion(), keyOf(dan.farmID) == larks);
    // What the client believes must also be what the server has, for the one who lost as for the
    // one who won.
    EXPECT_EQ(keyOf(player().farmID()), player().hasUnion() ? larks : "");
}

TEST_F(Membership, bringsNewPointsWithTheDay) {
    // Farm 107 is one of the residents, and his union can be joined without asking.
    unions().sendConnect("107", "1", UnionManager::AsRequest::no);
    settle();
    unions().unionBuffInvest(unions().unionBuff(UnionManager::ANIMALS_LIMIT_UNION_BUFF), false, {});
    settle();
    constexpr int64_t day = 86'400'000;
    // The division drops what has passed of today, and one more day gives the next midnight in
    // UTC. From 90,000,000 it makes 1 + 1 days, which is 172,800,000.
    const int64_t midnight = (tessel::Clock::instance().utc() / day + 1) * day;
    // One second after midnight the point still counts as spent, and after four seconds it has
    // come back. The new day thus begins for the points a little later than on the clock.
    for (const auto& [later, spent] : {std::pair{1000, 1}, {4000, 0}}) {
        RunningGame::setClock(midnight + later);
        game.save();
        EXPECT_EQ(player().unionSpendImprovePoint, spent) << later;
    }
}

TEST_F(Membership, bringsPeopleTogetherInItsRoom) {
    // The return type is written out because the lambda would otherwise give back a copy of the
    // manager.
    const auto chat = []() -> ChatManager& { return ChatManager::instance(); };
    const auto hears = [&](const char* text) {
        return std::ranges::count(textsIn(chat().unionRoom()), text) > 0;
    };
    found(UnionType::OPEN_UNION_TYPE);
    const std::string ann = player().farmID(), larks = own()->unionId;

    const std::string ben = playAs("Ben");
    grow();
    unions().sendConnect(ann, larks, UnionManager::AsRequest::no);
    settle();
    chat().onChangeChatTab(ChatManager::UNION_CHAT);
    // A message can be sent once nothing stands in the way and the room counts somebody online.
    // Sending before that would make the result a matter of timing.
    game.runUntil([&] { return !chat().whyNoMessages() && chat().unionRoom().usersOnline() > 0; });
    EXPECT_TRUE(chat().sendMessage("Good evening", ChatMessageTypes::TEXT));
    game.runUntil([&] { return hears("Good evening"); });

    playAs("Ann");
    // Ann wasn't playing when it was said, so the room has to keep its messages for whoever comes
    // later.
    game.runUntil([&] { return hears("Good evening"); });
    // Blocked while he is still a member, since the block has to outlast his removal.
    chat().blockUser(ben);
    unions().removeUserFromUnion(GameUser::get(ben));
    settle();
    EXPECT_TRUE(chat().isUserBlocked(ben));

    playAs("Ben");
    EXPECT_EQ(chat().unionRoom().id, FakeUnionRoomData::ID);
}

TEST_F(Membership, paysOneVoteOnWhoeverAsksAgainAndAgain) {
    found();
    PlayerByHand eve(game, "Eve");
    grow(eve);
    const URLVariables larks{{"union_creator_user_id", player().farmID()}, {"union_id", own()->unionId}};
    // Eve asks, is voted on and takes her request back, three times over. The vote has to be
    // remembered beyond the request, or each round would earn the owner 2 points more.
    for (int round = 0; round < 3; round++) {
        eve.send(Command::CONNECT_UNION, larks);
        game.save();
        // Taking the request back and asking again must leave one candidate, not one for each
        // round.
        ASSERT_EQ(own()->unionCandidatesUsers().size(), 1u);
        EXPECT_EQ(unions().likeDislikeAvailable(eve.farmID), round == 0);
        // Put into the queue directly, because in the second and third round the client itself
        // says that no vote is open. So the server's refusal is tested, too.
        GameActionProcessor::actionsQueue().enqueueAction(
            Command::UNION_USER_LIKE, {{"union_liked_user_id", eve.farmID}, {"is_like", true}});
        settle();
        EXPECT_EQ(player().unionScore, 2);
        eve.send(Command::CANCEL_UNION_REQUEST, larks);
    }
}

TEST_F(Membership, outlastsTheOwnersAccount) {
    PlayerByHand eve(game, "Eve");
    grow(eve);
    eve.send(Command::CREATE_UNION, unionSettings());
    // Kept now, as the owner's account will be gone when the key is needed for comparison.
    const std::string larks = keyOf(eve.farmID);
    unions().sendConnect(eve.farmID, larks.substr(larks.find('_') + 1), UnionManager::AsRequest::no);
    settle();
    ASSERT_TRUE(player().isUnionBeginner());
    // The player is still a member, so Eve can't leave by this command. Only the end of her
    // account takes her out.
    eve.send(Command::LEAVE_UNION);
    EXPECT_EQ(keyOf(eve.farmID), larks) << "the owner is the last to go";
    eve.send(Command::DESTROY_USER);
    unions().updateUnionInfo();
    game.save();
    // The union goes on under the same key although Eve is gone, and the one member left becomes
    // its owner.
    EXPECT_EQ(own()->uniqUnionID(), larks);
    EXPECT_TRUE(player().isUnionOwner());
    EXPECT_EQ(own()->unionActiveUsers().size(), 1);
}

}  // namespace
}  // namespace wrenholt
