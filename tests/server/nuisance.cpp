// What players do to each other: a friend notices no limit, and a nuisance soon meets one.

#include <gmock/gmock.h>

#include "core/commands/command.h"
#include "core/data/string_helper.h"
#include "server/game_request.h"
#include "server/limits.h"
#include "server/pages/game_pages.h"
#include "server/players.h"
#include "server/session.h"
#include "server/social/chat/chat_records.h"
#include "server/social/doorstep.h"
#include "server/social/ties.h"
#include "social/chat/chat_manager.h"
#include "social/chat/chat_report_base.h"
#include "social/unions/union.h"
#include "support/temporary_folder.h"
#include "support/union_settings.h"
#include "tessel/base/clock.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {
namespace {

using namespace tessel;

// Gifts name goods by these ids, give() by class name, so a test that mails WHEAT first gives
// product_wheat.
constexpr int WHEAT = 70000, WOOD = 70020;

// Holds the players and pages of one server in this process, and a clock that only pass() moves.
// Googletest builds the fixture anew for each test, so no farm or mail carries over.
class Nuisance : public testing::Test {
protected:
    // play() writes the session key of each answer back here for the next request, so it needs a
    // Farm it can change.
    struct Farm {
        std::string id, authKey = {}, sessionKey = {};
    };

    // Players are added by seconds while now is in milliseconds. The first GET_USER_DATA goes out
    // without a session key and fetches one, so it comes before the cheat.
    Farm found(int level = 1) {
        Farm farm{players.add(now / 1000).farmID};
        farm.authKey = Session::begin(players, farm.id);
        play(farm, Command::GET_USER_DATA);
        if (level > 1)
            play(farm, Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", level}});
        return farm;
    }
    void give(Farm& farm, std::string_view item, int quantity) {
        play(farm, Command::DEVELOPER_CHEAT_ACTION,
             {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", item}, {"quantity", quantity}});
    }
    // The variables come by value because the command and the farm's keys are added to them.
    XmlDocument play(Farm& farm, std::string_view command, URLVariables variables = {}) {
        variables.set("command", command);
        variables.set("server_user_id", farm.id);
        variables.set("auth_key", farm.authKey);
        variables.set("session_key", farm.sessionKey);
        // pass() only changes now. This header carries it to the pages, so time moves for them
        // with the next request.
        GameRequest request({.method = "POST",
                             .path = "/process",
                             .headers = {{"Client-Time", std::to_string(now)}},
                             .body = variables.toString()});
        std::optional<std::string> answer;
        while (!answer)
            answer = pages.process(players, request);
        XmlDocument read = XmlDocument::fromText(*answer);
        read.findElement("game_data").read("session_key", farm.sessionKey);
        return read;
    }
    // All in one request. A "?" stands for the number of each.
    XmlDocument repeat(Farm& farm, int times, std::string_view command, const URLVariables& variables) {
        // With times 2 and a friendID of "?", the batch holds data_cmd[0][friendID]=0 and
        // data_cmd[1][friendID]=1, each beside its own command.
        URLVariables batch;
        for (int number = 0; number < times; number++) {
            batch.set(fmt::format("data_cmd[{}][command]", number), command);
            for (const auto& [name, value] : variables)
                batch.set(fmt::format("data_cmd[{}][{}]", number, name),
                          StringHelper::replaceAll(value, "?", std::to_string(number)));
        }
        return play(farm, Command::SAVE_GAME, batch);
    }
    // What the player reads.
    std::string say(Farm& farm, std::string_view command, const URLVariables& variables) {
        return play(farm, command, variables).findElement("message").get("code");
    }
    static bool isRefused(const XmlDocument& answer) { return bool(answer.findElement("error")); }
    void befriend(Farm& one, Farm& other) {
        say(one, Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", other.id}});
        say(other, Command::ACCEPT_NEIGHBOURHOOD_REQUEST, {{"short_id", one.id}});
    }
    std::vector<XmlElement> mailOf(Farm& farm) {
        return play(farm, Command::SAVE_GAME).findElement("gifts_data").childrens();
    }
    static URLVariables parcel(const Farm& to, int quantity, int item = WHEAT) {
        return {{"itemID", item}, {"friendID", to.id}, {"quantity", quantity}};
    }
    bool mails(Farm& farm, const URLVariables& parcel) {
        return !isRefused(play(farm, Command::SEND_GIFT_FROM_BARN, parcel));
    }
    // Who is told that it is his.
    XmlElement foundUnion(Farm& owner, UnionType type, std::string_view name = "The Larks") {
        give(owner, "coins", 5000);
        return play(owner, Command::CREATE_UNION, unionSettings(name, type)).findElement("game_data");
    }
    void pass(int64_t hours) { now += hours * 3'600'000; }

    // Members are built in this order and destroyed in reverse: the folder is there before players
    // opens its path, and goes only after players is gone.
    const TemporaryFolder data;
    Players players{data.path()};
    // Looks for the content beside the test's own binary, so the working directory doesn't matter.
    GamePages pages{std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/served",
                    {.developer = true, .undisturbed = true}};
    int64_t now = 1'812'000'000'000;
};

TEST_F(Nuisance, fillsNobodysMailbox) {
    // Two senders fill the day: with a limit of 10, 5 + 5 arrive and the third sender's 5 go back
    // to him. An odd limit would leave the third a place and upset the counts below.
    constexpr int parcelsOfEach = limits::parcelsADay / 2;
    Farm ann = found();
    std::vector<Farm> others;
    for (int number = 0; number < 3; number++) {
        // The reference from emplace_back is used only within this round, as the next one may move
        // the farms.
        befriend(ann, others.emplace_back(found()));
        give(others.back(), "product_wheat", 1000);
    }
    for (Farm& other : others) {
        EXPECT_FALSE(isRefused(repeat(other, parcelsOfEach, Command::SEND_GIFT_FROM_BARN, parcel(ann, 1))));
        EXPECT_EQ(players.takeNotices().size(), 1) << "however many have come";
    }
    EXPECT_EQ(mailOf(ann).size(), limits::parcelsADay);
    EXPECT_EQ(mailOf(others.back()).size(), parcelsOfEach) << "nothing is lost";

    // A new day takes parcels again, though not without end: two of 500 go in, and the third
    // sender, known by his address in the vector, finds the mailbox full.
    pass(24);
    for (Farm& other : others) {
        play(other, Command::SAVE_GAME);
        EXPECT_EQ(say(other, Command::SEND_GIFT_FROM_BARN, parcel(ann, 500)),
                  &other == &others.back() ? "mailbox_is_full" : "");
    }
}

TEST_F(Nuisance, hasBackInTheBarnWhatHisOwnMailCantHold) {
    Farm eve = found(), stranger = found();
    give(eve, "product_wheat", limits::mailHolds);
    // Parcels to a stranger land in the sender's own mail. These leave one place free there, and
    // one of the wheat given.
    repeat(eve, limits::mailHolds - 1, Command::SEND_GIFT_FROM_BARN, parcel(stranger, 1));
    pass(24);
    play(eve, Command::SAVE_GAME);
    // That makes 1 + 2 = 3 wheat. One goes into the last place, and the two that fail must be put
    // back, or there would be no 2 for the last parcel.
    give(eve, "product_wheat", 2);
    for (const char* reason : {"friend_has_left", "action_failed", "action_failed"})
        EXPECT_EQ(say(eve, Command::SEND_GIFT_FROM_BARN, parcel(stranger, 1)), reason);
    EXPECT_EQ(mailOf(eve).size(), limits::mailHolds);
    EXPECT_EQ(say(eve, Command::SEND_GIFT_FROM_BARN, parcel(stranger, 2)), "action_failed")
        << "nothing is lost";
}

TEST_F(Nuisance, keepsNoFriendsMailFromWhoWasAway) {
    Farm ann = found(), ben = found();
    befriend(ann, ben);
    give(ben, "product_wheat", 1);
    // These rows fill the mailbox to its limit and end after 3600 seconds. Ann asks for nothing in
    // the 30 days that follow, so Ben's parcel gets in only if ended gifts take up no place.
    for (int gift = 0; gift < limits::mailHolds; gift++)
        players.run("INSERT INTO gifts (farm_id, item_id, quantity, ends_at) VALUES (?, ?, 1, ?)",
                    {ann.id, WOOD, now / 1000 + 3600});
    pass(30 * 24);
    EXPECT_EQ(say(ben, Command::SEND_GIFT_FROM_BARN, parcel(ann, 1)), "");
    EXPECT_EQ(mailOf(ann).size(), 1) << "the others have ended long ago";
}

TEST_F(Nuisance, isRememberedByNoInventedName) {
    Farm eve = found(10);
    const size_t before = players.get(eve.id)->state.size();
    std::string invented;
    // 3000 ids of five digits and a comma make 18,000 characters, so keeping even one such list
    // would break the bound at the end.
    for (int id = 50'000; id < 53'000; id++)
        invented += std::to_string(id) + ",";
    repeat(eve, 100, Command::SEND_FREE_GIFT_TO_USER, {{"giftItemId", WOOD}, {"friendIDs", invented}});
    // repeat() turns the "?" into the number, so each name in a batch is a different one of over
    // 900 characters. Six of them kept would already be too many.
    const std::string name = "?" + std::string(900, 'x');
    repeat(eve, 300, Command::BLOCK_USER_IN_CHAT, {{"uid", name}});
    repeat(eve, 300, Command::TRACK_UNIQUE_TASK_WINDOW_OPEN, {{"task_name", name}});
    repeat(eve, 300, Command::CHANGE_DEFAULT_CHAT_SETTINGS, {{"language", name}, {"roomType", name}});
    repeat(eve, 300, Command::SEND_REQUEST, {{"requestName", "ask_rose_cutting"}, {"friendID", "?"}});
    EXPECT_LT(players.get(eve.id)->state.size(), before + 5000);
}

TEST_F(Nuisance, asksNobodyAgainAndAgain) {
    Farm ann = found(), eve = found();
    const auto ask = [&](Farm& one, const Farm& other) {
        return say(one, Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", other.id}});
    };
    EXPECT_EQ(ask(eve, ann), "neighbour_request_sent");
    say(ann, Command::REJECT_NEIGHBOURHOOD_REQUEST, {{"short_id", eve.id}});
    EXPECT_EQ(ask(eve, ann), "turned_down_lately");
    const auto isSuggested = [&](Farm& one, const Farm& other) {
        const auto users = play(one, Command::UPDATE_INVITABLE_LIST, {{"selected_ids", "101,102"}})
                               .findElement("invitable_neighbours")
                               .childrens();
        return std::ranges::any_of(users,
                                   [&](const XmlElement& user) { return user.get("farm_id") == other.id; });
    };
    EXPECT_FALSE(isSuggested(eve, ann)) << "she would only hear the same again";
    Farm ben = found();
    // Ben was never refused, so Ann must be in his list. Without this, the check on Eve would also
    // pass with an empty list.
    EXPECT_TRUE(isSuggested(ben, ann));
    give(eve, "product_wheat", 1);
    // With no tie between them, the parcel lands in Eve's own mail instead of Ann's.
    EXPECT_EQ(say(eve, Command::SEND_GIFT_FROM_BARN, parcel(ann, 1)), "friend_has_left");
    EXPECT_EQ(mailOf(eve).size(), 1);
    // Exactly as many days as the limit says, so the refusal must be over by then.
    pass(24 * limits::daysAfterRefusal);
    EXPECT_EQ(ask(eve, ann), "neighbour_request_sent");
    say(ann, Command::REJECT_NEIGHBOURHOOD_REQUEST, {{"short_id", eve.id}});
    // Ann has just refused Eve again, but that binds only Eve. Ann may ask, and Eve's own request
    // then meets hers and is accepted at once instead of being turned down.
    EXPECT_EQ(ask(ann, eve), "neighbour_request_sent") << "she may change her mind";
    EXPECT_EQ(ask(eve, ann), "neighbour_request_accepted");
}

// A command may come long after it was given.
TEST_F(Nuisance, findsNoOtherDayByComingLate) {
    const Doorstep ann(players, "1001", 20), before(players, "1001", 5);
    ann.turnAway("1002", "neighbour");
    EXPECT_TRUE(before.hasTurnedAway("1002", "neighbour"));
    // Ten of ten are used up on day 20. A command from day 5 must find that count and no fresh
    // one, so even one more is refused.
    EXPECT_TRUE(ann.takes("gifts", 10, 10));
    EXPECT_FALSE(before.takes("gifts", 1, 10));
}

// Whoever has played longer is never kept out by a crowd of new farms.
TEST_F(Nuisance, leavesRoomForFriendsAtTheDoor) {
    Farm ann = found(), eve = found(), ben = found(5);
    // The requests are set straight into the records, from farms whose cards say level 1. So the
    // crowd is level with Eve, who is kept out, and below Ben, who gets in.
    for (int number = 0; number < limits::requestsWaiting; number++) {
        const std::string stranger = players.add(0).farmID;
        players.run("INSERT INTO cards (farm_id, level) VALUES (?, 1)", {stranger});
        Ties(players, ann.id).set(stranger, NeighbourStatus::INCOMING_REQUEST);
    }
    EXPECT_EQ(say(eve, Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", ann.id}}), "asked_by_many");
    EXPECT_EQ(say(ben, Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", ann.id}}),
              "neighbour_request_sent");
    const XmlDocument seen = play(ann, Command::SAVE_GAME);
    // Ben takes the place of one of the crowd. Had he been added to them, there would be two more
    // than the limit.
    EXPECT_EQ(seen.findElement("friends").childrens().size(), limits::requestsWaiting + 1) << "and the tutor";
}

TEST_F(Nuisance, tellsOthersOfNothingButChanges) {
    Farm ann = found(10), eve = found(10), max = found(10);
    const std::string larks = foundUnion(ann, UnionType::CLOSE_UNION_TYPE).get("union_id");
    const std::string owls = foundUnion(eve, UnionType::CLOSE_UNION_TYPE, "The Owls").get("union_id");
    // Drops whatever the founding left, so that the empty list below speaks only of the two
    // batches.
    players.takeNotices();
    // Ann has a union of her own and Eve never asked to join it, so neither batch changes
    // anything.
    repeat(eve, 100, Command::SEND_UNION_INVITATION, {{"id", ann.id}});
    repeat(eve, 100, Command::CANCEL_UNION_REQUEST, {{"union_id", larks}, {"union_creator_id", ann.id}});
    EXPECT_TRUE(players.takeNotices().empty());

    // Max is in no union: the first invitation is news, and the other 99 repeat it.
    repeat(eve, 100, Command::SEND_UNION_INVITATION, {{"id", max.id}});
    EXPECT_EQ(players.takeNotices().size(), 1);
    say(max, Command::DELETE_UNION_INVITATION, {{"union_id", owls}, {"union_creator_id", eve.id}});
    EXPECT_EQ(say(eve, Command::SEND_UNION_INVITATION, {{"id", max.id}}), "turned_down_lately");
}

TEST_F(Nuisance, comesBackIntoAUnionOnlyIfItIsLetIn) {
    Farm ann = found(10), eve = found(10);
    const std::string larks = foundUnion(ann, UnionType::OPEN_UNION_TYPE).get("union_id");
    const auto connect = [&] {
        return say(eve, Command::CONNECT_UNION, {{"union_creator_user_id", ann.id}, {"union_id", larks}});
    };
    const auto decide = [&](bool isAccepted) {
        say(ann, Command::UNION_PROCESS_PENDING_USER,
            {{"union_pending_user_id", eve.id}, {"is_accept_user", isAccepted}});
    };
    EXPECT_EQ(connect(), "") << "it is open to all";
    // Once put out, Eve can't walk back into the open union. Connecting only files a request for
    // Ann to decide.
    say(ann, Command::REMOVE_USER_FROM_UNION, {{"union_friend_id", eve.id}});
    EXPECT_EQ(connect(), "union_connect_as_request_processed");
    decide(false);
    EXPECT_EQ(connect(), "turned_down_lately");
    pass(24 * limits::daysAfterRefusal);
    EXPECT_EQ(connect(), "");
    // The two are no neighbours, so the gift arrives only if Eve is really a member again.
    play(eve, Command::SEND_FREE_GIFT_TO_USER, {{"giftItemId", WOOD}, {"friendIDs", ann.id}});
    EXPECT_EQ(mailOf(ann).size(), 1) << "as to every fellow";
}

TEST_F(Nuisance, talksNobodyAway) {
    Farm ann = found(4), eve = found(3);
    ChatRecords records(players, ChatManager::chatConfig());
    const auto says = [&](const Farm& farm, int text) {
        const Json told = Json::object(
            {{"room", "EnglishMeadow"}, {"messageType", "TEXT"}, {"message", std::to_string(text)}});
        return records.write(farm.id, told, now).has_value();
    };
    EXPECT_FALSE(says(eve, 1)) << "she is too young for it";
    for (int text = 0; text < 30; text++)
        EXPECT_TRUE(says(ann, text));
    // Up to 6 * 40 = 240 messages follow Ann's 30, far more than the 100 the archive gives. Her
    // last words must still be found, number 20 among them.
    for (int number = 0; number < 6; number++) {
        const Farm other = found(4);
        for (int text = 0; text < 40; text++)
            says(other, text);
    }
    EXPECT_THAT(records.lastWordsOf(ann.id, "EnglishMeadow"), testing::HasSubstr("] 20"));
    EXPECT_EQ(records.archive("EnglishMeadow", "").size(), 100);
}

// Whoever is reported can say harmless things afterwards, and has as many farms as he likes.
TEST_F(Nuisance, drivesOutNoReportOfAThreat) {
    constexpr const char* room = "EnglishMeadow";
    Farm ann = found(4), ben = found(4), eve = found(4);
    ChatRecords records(players, ChatManager::chatConfig());
    const auto says = [&](const Farm& farm, const std::string& text) {
        records.write(farm.id, Json::object({{"room", room}, {"messageType", "TEXT"}, {"message", text}}),
                      now);
    };
    // By value, because play() needs a farm it can change and found(4) gives a temporary.
    const auto report = [&](Farm farm) {
        play(farm, Command::REPORT_CHAT_USER,
             {{"userId", eve.id}, {"roomId", room}, {"reportType", "Moderation"}});
    };
    // Eve puts the delimiter into her own text, then what looks like the head of a line by Ben.
    // Left in, it would split her threat and make its end seem his.
    says(eve, fmt::format("I know {0}where{0}[{1} - 01/01/2027 10:00:00] you live", ChatReportBase::DELIMITER,
                          ben.id));
    report(ann);
    for (int harmless = 0; harmless < 12; harmless++)
        says(eve, "Good evening");
    report(ann);
    // More reporters than there are places. Ann's first report, made before the harmless lines,
    // has to stay whichever others give way.
    for (int number = 0; number < limits::reportsAbout + 5; number++)
        report(found(4));
    const auto reports =
        players.run("SELECT messages FROM chat_reports WHERE farm_id = ? ORDER BY id", {eve.id});
    // ASSERT ends the test on a wrong count, as reports[0] below needs a row to read.
    ASSERT_EQ(reports.size(), limits::reportsAbout);
    const std::string threat = reports[0]["messages"].asText();
    EXPECT_THAT(threat, testing::HasSubstr("I know"));
    EXPECT_THAT(threat, testing::Not(testing::HasSubstr(ChatReportBase::DELIMITER)))
        << "else the last words would be Ben's";
}

TEST_F(Nuisance, buysNoRankForItsFriends) {
    Farm ann = found(), eve = found(), ben = found();
    const auto owed = [&](const Farm& farm) {
        const auto rows =
            players.run("SELECT score FROM scores WHERE farm_id = ? AND top = 'owed'", {farm.id});
        return rows.empty() ? 0 : rows[0]["score"].asInt();
    };
    // Takes the first gift in the mail, so each parcel is accepted before the next is sent. at(0)
    // throws if none has come.
    const auto acceptParcel = [&] {
        play(ann, Command::ACCEPT_USER_GIFT, {{"giftID", mailOf(ann).at(0).get("id")}});
    };
    befriend(ann, eve);
    befriend(ann, ben);
    give(eve, "gold", 10);
    play(eve, Command::CREATE, {{"className", "product_wheat"}, {"quantity", 1}});
    EXPECT_EQ(owed(eve), 50) << "which is what a diamond is worth";
    give(ben, "product_wheat", 10);
    EXPECT_TRUE(mails(ben, parcel(ann, 10)));
    acceptParcel();
    EXPECT_EQ(owed(ann), 0) << "he has grown it";
    EXPECT_TRUE(mails(eve, parcel(ann, 10)));
    acceptParcel();
    // What is owed travels with the goods: 10 wheat carry 30 of Eve's 50 to Ann and 20 stay, so
    // the sum is still 50.
    EXPECT_EQ(owed(ann), 30);
    EXPECT_EQ(owed(eve), 20);
}

TEST_F(Nuisance, keepsNoBookWithoutEnd) {
    Farm eve = found();
    // Three times as many lines as allowed, put straight into the table. Each is worth 1, so the 7
    // given later stands out as the newest, which comes first.
    for (int line = 0; line < 3 * limits::linesOfLedger; line++)
        players.run("INSERT INTO transactions (farm_id, add_premium_value) VALUES (?, 1)", {eve.id});
    const auto lines = [&] {
        return play(eve, Command::GET_TRANSACTION_LIST).findElement("transaction_data").get<Json>("value");
    };
    EXPECT_EQ(lines().size(), limits::linesOfLedger);
    give(eve, "gold", 7);
    EXPECT_EQ(lines()[0]["add_premium_value"].asInt(), 7);
    // The table itself must be cut, not just the list in the answer.
    EXPECT_EQ(players.run("SELECT id FROM transactions WHERE farm_id = ?", {eve.id}).size(),
              limits::linesOfLedger);
}

TEST_F(Nuisance, stopsTheClockOnlyForAnAdvert) {
    Farm eve = found(10);
    play(eve, Command::GET_USER_DATA);
    play(eve, Command::DOUBLES_START_GAME);
    // Both the start and the end must be accepted. After a refused start, no end is sent.
    const auto pauses = [&] {
        return !isRefused(play(eve, Command::DOUBLES_START_PAUSE, {{"is_free_pause", 1}})) &&
               !isRefused(play(eve, Command::DOUBLES_END_PAUSE));
    };
    EXPECT_TRUE(pauses());
    EXPECT_FALSE(pauses());
}

TEST_F(Nuisance, namesNoUnionWithWhatNobodyCanSee) {
    Farm eve = found(10);
    EXPECT_EQ(foundUnion(eve, UnionType::OPEN_UNION_TYPE, "\x01\x02\n").get("union_id"), "");
    // Control characters are dropped, and the byte FF, which UTF-8 never uses, becomes U+FFFD. X
    // is no hex digit and so ends the escape before it; an A would be read as part of it.
    EXPECT_EQ(foundUnion(eve, UnionType::OPEN_UNION_TYPE, "\n\n\x01X\xFF").get("union_name"), "X\uFFFD");
}

TEST_F(Nuisance, hasNoMoreOutOfTheShedThanIsAllowed) {
    Farm eve = found(10);
    give(eve, "gold", 1000);
    give(eve, "coins", 100'000);
    // Places 0, 1 and 2 differ only in y: 289, 287 and 285.
    const auto puts = [&](std::string_view command, int place) {
        return !isRefused(
            play(eve, command, {{"className", "tea_table"}, {"x", 344}, {"y", 289 - 2 * place}}));
    };
    const auto tables = [&] {
        return play(eve, Command::GET_USER_DATA).findElement("field").getChildsByName("tea_table");
    };
    for (const int bed : {8, 9, 10})
        play(eve, Command::SELL, {{"itemID", bed}});
    EXPECT_TRUE(puts(Command::CREATE, 0));
    for (const XmlElement& table : tables())
        play(eve, Command::ADD_ITEM_TO_SHED, {{"itemID", table.get("id")}});
    EXPECT_TRUE(puts(Command::CREATE, 0));
    EXPECT_TRUE(puts(Command::CREATE, 1));
    // Two tables stand outside and one is in the shed. Neither buying nor fetching may put a third
    // on the field.
    EXPECT_FALSE(puts(Command::CREATE, 2));
    EXPECT_FALSE(puts(Command::RECEIVE_ITEM_FROM_SHED, 2));
    EXPECT_EQ(tables().size(), 2);
}

}  // namespace
}  // namespace wrenholt
