// What the residents do of their own accord for somebody who plays alone.

#include "server/social/company.h"

#include "server/players.h"
#include "server/social/residents.h"
#include "server/social/unions.h"
#include "support/two_players.h"
#include "support/union_settings.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Drives a player by hand against the server, moves the clock on by days and reads in the answers
// what the residents have done meanwhile: asked to be neighbours, invited her to a union or
// applied to hers. Time passes only through sleep(), and their moves are looked for in the answer
// to GET_USER_DATA, so a test sleeps first and asks then. What no answer tells is read from the
// server's store through Players.
struct CompanyOfResidents : testing::Test {
    CompanyOfResidents() {
        // Has to be set before the start. The tests rely on developer commands, for levels and for
        // coins.
        game.serverOptions = {.developer = true};
        game.start();
    }

    static void grow(PlayerByHand& player, int level) {
        player.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", level}});
    }
    static void sleep(int days) { tessel::Clock::instance().jump(days * 86400); }
    // Those in the answer's list whose attribute says so.
    static std::vector<std::string> those(const XmlDocument& answer, std::string_view list,
                                          std::string_view attribute, int value) {
        std::vector<std::string> ids;
        // An element without the attribute counts as -1 and so is not taken for one of those
        // sought.
        for (const XmlElement& user : answer.findElement(list).childrens())
            if (user.get(attribute, -1) == value) ids.push_back(user.get("farm_id"));
        return ids;
    }
    static std::vector<std::string> asking(const XmlDocument& answer) {
        return those(answer, "friends", "neighbour_status",
                     static_cast<int>(NeighbourStatus::INCOMING_REQUEST));
    }
    static std::vector<std::string> candidates(const XmlDocument& answer) {
        return those(answer, "union_users_data", "union_status",
                     static_cast<int>(UnionUserStatus::UNION_USER_STATUS_PENDING));
    }
    static Json invitations(const XmlDocument& answer) {
        return answer.findElement("unions_invitations_data").get<Json>("value");
    }

    // It is open to everybody.
    static void found(PlayerByHand& owner) {
        owner.send(Command::DEVELOPER_CHEAT_ACTION,
                   {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", "coins"}, {"quantity", 5000}});
        owner.send(Command::CREATE_UNION, unionSettings());
    }
    // Gives an empty string for somebody who is in no union.
    std::string unionOf(const std::string& farmID) const {
        Players players(game.data());
        return Unions::keyOf(players, farmID);
    }

    RunningGame game;
};

TEST_F(CompanyOfResidents, asksOneByOneAndNobodyTwiceInTwoMonths) {
    PlayerByHand rosa(game, "Rosa");
    grow(rosa, 3);
    EXPECT_TRUE(asking(rosa.send(Command::GET_USER_DATA)).empty()) << "she hasn't heard of neighbours yet";
    grow(rosa, 4);

    std::map<std::string, int> dayOf;
    // Lets a request on day 0 pass the check of the gap below: 0 minus the negative gap is just
    // the gap.
    int lastDay = -Company::DAYS_BETWEEN_CALLS;
    // The night is part of the loop's step, so a day without a request, which takes the continue,
    // passes as well.
    for (int day = 0; day < Company::DAYS_AWAY; day++, sleep(1)) {
        SCOPED_TRACE(day);
        const std::vector<std::string> requests = asking(rosa.send(Command::GET_USER_DATA));
        if (requests.empty()) continue;
        ASSERT_EQ(requests.size(), 1u);
        // emplace() refuses a key it already has, so this fails if somebody asks a second time
        // within the period.
        EXPECT_TRUE(dayOf.emplace(requests.front(), day).second) << "declined already";
        // Puts today in lastDay and compares with the day that was there before.
        EXPECT_GE(day - std::exchange(lastDay, day), Company::DAYS_BETWEEN_CALLS);
        rosa.send(Command::REJECT_NEIGHBOURHOOD_REQUEST, {{"short_id", requests.front()}});
    }
    EXPECT_EQ(dayOf.size(), Residents::all().size());
    // The first who was declined may ask again now that DAYS_AWAY days are over.
    EXPECT_THAT(asking(rosa.send(Command::GET_USER_DATA)), testing::ElementsAre("101")) << "once more";

    // Whom she asks herself, and leaves again, counts as declined, too.
    rosa.send(Command::ACCEPT_NEIGHBOURHOOD_REQUEST, {{"short_id", 101}});
    sleep(Company::DAYS_AWAY);
    rosa.send(Command::REMOVE_NEIGHBOUR, {{"short_id", 101}});
    sleep(Company::DAYS_BETWEEN_CALLS);
    // 101 was left only DAYS_BETWEEN_CALLS days ago and has to stay away, so it is the next one's
    // turn.
    EXPECT_THAT(asking(rosa.send(Command::GET_USER_DATA)), testing::ElementsAre("104"));
}

TEST_F(CompanyOfResidents, joinsHerUnionButWinsNothingForIt) {
    PlayerByHand rosa(game, "Rosa");
    grow(rosa, 8);
    // At level 8 she is in no union yet, so a resident invites her to his. Once she has founded
    // her own, they apply to join that instead.
    const Json invitation = invitations(rosa.send(Command::GET_USER_DATA));
    ASSERT_EQ(invitation.size(), 1u);
    EXPECT_EQ(invitation[0]["user_info"]["server_user_id"].asText(), "107");
    found(rosa);

    sleep(Company::DAYS_BETWEEN_CALLS);
    ASSERT_THAT(candidates(rosa.send(Command::GET_USER_DATA)), testing::ElementsAre("101"));
    sleep(Company::DAYS_BETWEEN_CALLS);
    EXPECT_THAT(candidates(rosa.send(Command::GET_USER_DATA)), testing::ElementsAre("101"))
        << "the next one waits until she has decided";
    rosa.send(Command::UNION_PROCESS_PENDING_USER,
              {{"union_pending_user_id", 101}, {"is_accept_user", true}});
    rosa.send(Command::SEND_UNION_INVITATION, {{"id", 104}});
    sleep(1);
    // The answer is not needed, but asking for it gives the resident she has invited the occasion
    // to come.
    rosa.send(Command::GET_USER_DATA);
    for (const char* resident : {"101", "104"})
        EXPECT_EQ(unionOf(resident), unionOf(rosa.farmID));
    Players players(game.data());
    // Residents fill the union's ranks, but no score is ever noted for them.
    EXPECT_TRUE(players.run("SELECT 1 FROM union_scores WHERE farm_id IN (101, 104)").empty());
}

// Rosa founds the union, makes a resident her deputy and lets Ben in as a plain member. When she
// goes, the union must pass to Ben, since he is a player, although the resident has the higher
// role. When Ben leaves too, no player is left, and the residents go out of it as well.
TEST_F(CompanyOfResidents, leavesAUnionToItsPlayersAndGoesWithTheLast) {
    PlayerByHand rosa(game, "Rosa"), ben(game, "Ben");
    grow(rosa, 8);
    grow(ben, 8);
    found(rosa);
    const std::string larks = unionOf(rosa.farmID);
    rosa.send(Command::SEND_UNION_INVITATION, {{"id", 101}});
    rosa.send(Command::CHANGE_UNION_MEMBER_ROLE, {{"union_friend_id", 101}, {"new_status", 1}});
    // The key is the founder's id and the union's, joined by an underscore: of "1002_1" the
    // command needs the "1".
    ben.send(Command::CONNECT_UNION,
             {{"union_creator_user_id", rosa.farmID}, {"union_id", larks.substr(larks.find('_') + 1)}});
    rosa.send(Command::DESTROY_USER);
    {
        Players players(game.data());
        EXPECT_TRUE(Unions::isOwner(Unions(players, ben.farmID, 0).own())) << "not the deputy";
    }

    ben.send(Command::CHANGE_UNION_MEMBER_ROLE, {{"union_friend_id", 101}, {"new_status", 0}});
    ben.send(Command::LEAVE_UNION);
    EXPECT_EQ(unionOf("101"), "");
    EXPECT_NE(unionOf("107"), "") << "the residents' own unions stay";
}

}  // namespace
}  // namespace wrenholt
