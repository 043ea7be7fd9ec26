// What clients by hand may send while others play on, and what they can't get at.

#include <gmock/gmock.h>

#include "platform/login/login_proof.h"
#include "server/estate_server.h"
#include "server/limits.h"
#include "server/newcomers.h"
#include "support/hand_made_client.h"
#include "support/speed.h"
#include "support/two_players.h"
#include "troublemaker.h"

namespace wrenholt {
namespace {

using namespace tessel;
using testing::HasSubstr;

struct Strangers : TwoPlayers {
    static std::string ask(const std::string& host, std::string_view path, const URLVariables& form) {
        const std::string answer = HandMadeClient(host, formByHand(path, form.toString())).answer();
        // Without a blank line find gives npos, for which substr would throw. The smaller of the
        // two makes it an empty text instead.
        return answer.substr(std::min(answer.find("\r\n\r\n"), answer.size()));
    }
    // Logs in as a device and gives the farm's number. An empty text means that the login was
    // refused, and a name that the server doesn't know yet gets a new farm.
    static std::string farmOf(const std::string& host, const std::string& id, const std::string& secret) {
        const std::string answer =
            ask(host, "/auth/login", {{"method", "device_id"}, {"uid", id}, {"secret", secret}});
        return Json::parse(answer)["farm_id"].asText();
    }
};

TEST_F(Strangers, keepNobodyWaiting) {
    std::string manyNames;
    for (int i = 0; i < 200'000; i++)
        manyNames += fmt::format("{}=&", i);
    const std::string aMegabyte(1 << 20, 'x');
    // What each stranger sends as soon as he is connected, and how many of them there are. An
    // unfinished form promises 4,000,000 bytes and brings 1,048,576, so the server is left waiting
    // for the rest.
    const struct {
        const char* name;
        std::string bytes;
        int count;
    } cases[] = {
        {"silent connections", "", 400},
        {"half a head", "POST /auth/login HT", 400},
        {"unfinished forms", "POST /auth/login HTTP/1.1\r\nContent-Length: 4000000\r\n\r\n" + aMegabyte, 40},
        {"forms of many names", formByHand("/process", manyNames), 10},
        {"a login of many names", formByHand("/auth/login", manyNames), 10},
        {"a form beyond all measure", "POST /process HTTP/1.1\r\nContent-Length: 60000000\r\n\r\n", 10},
        {"guests of the chat who say nothing", silentGuest, 400},
        {"all who want to know who is the best",
         "GET /assets/tilvane/top_data/top_exp.xml HTTP/1.1\r\nConnection: close\r\n\r\n", 800},
    };
    PlayerByHand eve(game, "Eve");
    Speed waiting = Speed::ofWaiting();
    for (const auto& [name, bytes, count] : cases) {
        SCOPED_TRACE(name);
        // The strangers live until the end of the round, so their connections are still open while
        // Eve saves and while somebody new logs in below.
        std::vector<HandMadeClient> strangers;
        for (int i = 0; i < count; i++)
            strangers.emplace_back(game.host(), bytes);
        waiting.measure([&] {
            EXPECT_TRUE(eve.send(Command::SAVE_GAME).findElement("game_data").hasAttribute("server_time"));
        });
        EXPECT_NE(PlayerByHand(game, name).farmID, "");
    }
    waiting.print();
}

// Each of them has more to play than he gets done meanwhile.
TEST_F(Strangers, keepNobodyWaitingWithTheirOwnGames) {
    PlayerByHand eve(game, "Eve");
    const Troublemaker mallory(game.host(), "Mallory"), trudy(game.host(), "Trudy");
    const HandMadeClient storms[] = {mallory.send(Command::GET_USER_DATA, 90'000),
                                     trudy.send(Command::GET_USER_DATA, 90'000)};
    for (int time = 0; time < 5; time++)
        EXPECT_TRUE(eve.send(Command::SAVE_GAME).findElement("game_data").hasAttribute("server_time"));
    // If a storm were already answered, Eve's five saves would not have been made beside it and
    // would prove nothing.
    for (const HandMadeClient& storm : storms)
        EXPECT_FALSE(storm.hasAnswer());
}

// While one founds farms as fast as he can, another comes for the first time.
TEST_F(Strangers, foundFarmsAndKeepNobodyOut) {
    const std::string eve = farmOf(game.host(), "Eve", "Eve");
    PlayerByHand ann(game, "Ann");
    const auto found = [&](int count) {
        for (int number = 0; number < count; number++)
            EXPECT_NE(farmOf(game.host(), fmt::format("Mallory {}", number), "m"), "");
    };
    {
        // Writes to the server's database directly, as so many farms would take long to found by
        // request. The block ends the connection before the server is asked again.
        Players players(game.data());
        // Ann is given the minutes that let a newcomer stay, so the crowd that follows may not
        // push her out.
        players.run("UPDATE newcomers SET minutes = ? WHERE farm_id = ?",
                    {limits::minutesToStay, ann.farmID});
        for (int number = 0; number < limits::mostNewcomers; number++)
            Newcomers::add(players, players.add(0).farmID);
        // Filling the list up to its limit has cost Eve her farm, which had no minutes at all.
        EXPECT_FALSE(players.get(eve)) << "as nobody has played there";
        // From here on every newcomer on the list has at least one minute, so a farm without any
        // is no longer the obvious one to go. Ann's higher number stays as it is.
        players.run("UPDATE newcomers SET minutes = max(minutes, 1)");  // he plays them all a little
        players.commit();
    }
    ann.send(Command::SAVE_GAME);
    found(5);
    const std::string dan = farmOf(game.host(), "Dan", "Dan");
    found(10);
    // Had Dan's farm been given up, this login would have founded another with a different number.
    EXPECT_EQ(farmOf(game.host(), "Dan", "Dan"), dan);
    EXPECT_EQ(farmOf(game.host(), "Ann", "Ann"), ann.farmID);
    Players players(game.data());
    EXPECT_LE(players.run("SELECT farm_id FROM players").size(), limits::mostNewcomers + 20u);
}

TEST_F(Strangers, keepNothingWithoutEnd) {
    PlayerByHand eve(game, "Eve");
    std::string friends;
    // These are 90,000 numbers of seven digits, each with a comma, so 720,000 bytes in one
    // request.
    for (int id = 1'000'000; id < 1'090'000; id++)
        friends += fmt::format("{},", id);
    for (int time = 0; time < 8; time++) {
        eve.send(Command::SEND_FREE_GIFT_TO_USER, {{"giftItemId", 70020}, {"friendIDs", friends}});
        // Raises the leading digit, from 1 to 2 after the first request, from 2 to 3 after the
        // second and so on. The eight requests therefore begin their numbers with 1 to 8 and have
        // no friend in common.
        std::ranges::replace(friends, static_cast<char>('0' + time + 1), static_cast<char>('1' + time + 1));
    }
    // What somebody sends under a former login is kept for him, too.
    URLVariables batch;
    // A hundred names of 30,000 letters make about 3 megabytes. Twelve logins send 36 in all, more
    // than the 32 that the file may have at the end.
    for (int number = 0; number < 100; number++) {
        batch.set(fmt::format("data_cmd[{}][command]", number), Command::SAVE_GAME);
        batch.set(fmt::format("data_cmd[{}][user_first_name]", number), std::string(30'000, 'x'));
    }
    // The new login is made first and takes Eve's place, and exchange hands back the former one,
    // which then sends the batch.
    for (int login = 0; login < 12; login++)
        std::exchange(eve, PlayerByHand(game, "Eve")).send(Command::SAVE_GAME, batch);
    EXPECT_LT(std::filesystem::file_size(game.data() / Players::fileName), 32'000'000);
    EXPECT_TRUE(eve.send(Command::SAVE_GAME).findElement("game_data").hasAttribute("server_time"));
}

TEST_F(Strangers, payForNobody) {
    const std::string farm = player().farmID(), order = farm + "-1";
    // Neither a receipt, nor the player's own key with an unknown order, nor a made-up purchase
    // may be answered with OK.
    const std::pair<const char*, URLVariables> cases[] = {
        {"/api/stand_in/paid", {{"user_id", farm}, {"payment_id", order}, {"receipt", "1"}}},
        {"/api/stand_in/paid",
         {{"user_id", farm},
          {"payment_id", "an order that he never made"},
          {"auth_key", GameContext::apiManager->loginInfo->authKey}}},
        {"/api/iphone/confirm_purchase", {{"user_id", farm}, {"purchase_payload", "stand-in:rose:1"}}},
    };
    for (const auto& [path, form] : cases)
        EXPECT_THAT(ask(game.host(), path, form), testing::Not(HasSubstr("OK"))) << path;
}

// Ann's client plays on the server of the game. The other one is run by somebody who would like to be her.
TEST_F(Strangers, cannotPlayAsTheirGuests) {
    const std::string here = game.host(), farm = player().farmID();
    const TemporaryFolder folder;
    const EstateServer thief(folder.path(), folder / "players");
    const Credentials ann = *GameContext::apiManager->currentCredentials;
    // Both proofs come from the same credentials and differ in the server that they are meant for.
    // Each is accepted at its own.
    const LoginProof toldThere(ann, thief.host()), toldHere(ann, here);
    EXPECT_NE(farmOf(thief.host(), toldThere.keyName(), toldThere.text()), "");
    EXPECT_EQ(farmOf(here, toldHere.keyName(), toldHere.text()), farm);

    EXPECT_EQ(farmOf(here, toldThere.keyName(), toldThere.text()), "");
    std::string forged = toldThere.text();
    // Putting the other server's name into the text must not help, so the proof has to depend on
    // the name and not merely mention it.
    forged.replace(forged.find(thief.host()), thief.host().size(), here);
    EXPECT_EQ(farmOf(here, toldThere.keyName(), forged), "");
    // A plain secret under the same name may lead to some farm, but never to Ann's.
    EXPECT_NE(farmOf(here, toldThere.keyName(), "a secret"), farm);
    EXPECT_THAT(ask(here, "/auth/login", {{"method", "gpg_id"}, {"uid", "g7"}, {"secret", "g7"}}),
                HasSubstr("error"))
        << "his friends know it";
}

TEST_F(Strangers, knowNoLoginOfAnOlderClientAnyMore) {
    const std::string here = game.host();
    const Credentials former{"old device", "old device", AuthMethod::device_id, SocialPlatform::NONE};
    const std::string farm = farmOf(here, former.userID, former.token);
    // The first proof must find the farm that the plain secret founded, and the second shows that
    // proofs go on working. After that the plain secret no longer leads there.
    for (int time = 0; time < 2; time++) {
        const LoginProof proof(former, here);
        EXPECT_EQ(farmOf(here, proof.keyName(), proof.text()), farm);
    }
    EXPECT_NE(farmOf(here, former.userID, former.token), farm);
}

}  // namespace
}  // namespace wrenholt
