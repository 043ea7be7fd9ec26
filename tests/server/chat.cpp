// What the chat's server lets pass. Its clients are sockets without a game.

#include <csignal>

#include "economy/gifts/gift_manager.h"
#include "objects/model/item_meta.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/social/chat/chat_records.h"
#include "servers.h"
#include "support/foreign_peer.h"
#include "support/two_players.h"
#include "support/union_settings.h"
#include "tessel/data/coding.h"
#include "tessel/net/socket_io.h"
#include "troublemaker.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* MEADOW = "EnglishMeadow";

Json identity(const PlayerByHand& player, const std::vector<std::string>& rooms) {
    return Json::object({{"userId", player.farmID},
                         {"userFirstName", tessel::toBase64("The King")},
                         {"rooms", Json::array(rooms).write()},
                         {"chatKey", player.chatKey()}});
}

Json contentOf(const Json& event) {
    return Json::parse(tessel::fromBase64(event["data"].asText()).value_or(""));
}

Json text(const std::string& room, const std::string& message, const char* type = "TEXT") {
    return Json::object({{"room", room}, {"message", message}, {"messageType", type}, {"lang", "en_US"}});
}

// One who is in the chat. He notes all that he hears, with the texts of messages.
class Visitor {
public:
    Visitor(RunningGame& game, const Json& identity) : game_(game) {
        socket.init(fmt::format("ws://{}/socket.io/?EIO=4&transport=websocket", game.host()));
        socket.on("open").add([this, identity] { socket.emit("joinServer", identity); });
        socket.on("close").add([this] { heard.push_back("close"); });
        for (const char* name : {"meJoinRoom", "youJoinRoom", "youLeftRoom", "sendTranslationToUsers"})
            socket.on(name).add([this, name](const Json& event) {
                last = event;
                heard.push_back(name);
            });
        for (const char* name : {"messageSendFromServer", "serviceMessageFromServer"})
            socket.on(name).add([this](const Json& event) {
                last = contentOf(event);
                heard.push_back(last["message"].orElse(last["serviceMessageType"]).asText());
            });
        socket.connect();
    }
    // What he has heard since the last time, once that is among it.
    std::vector<std::string> until(const std::string& event) {
        game_.runUntil([&] { return std::ranges::count(heard, event) > 0; });
        return std::exchange(heard, {});
    }

    tessel::SocketIO socket{{.reconnect = std::chrono::milliseconds(50)}};
    std::vector<std::string> heard;
    Json last;

private:
    RunningGame& game_;
};

struct Chat : TwoPlayers {
    PlayerByHand eve{game, "Eve"}, dan{game, "Dan"};

    // It opens at level 4.
    Chat() {
        for (PlayerByHand* player : {&eve, &dan})
            player->send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 4}});
    }
};

TEST_F(Chat, passesOnWhatIsSaidInARoom) {
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    EXPECT_EQ(here.last["usersOnline"].asInt(), 1);
    EXPECT_EQ(contentOf(here.last), Json::array());

    tessel::ForeignPeer there("socketio_client.py", {"http://" + game.host()});
    there.say("joinServer", identity(dan, {MEADOW}));
    EXPECT_EQ(there.hear("meJoinRoom")["usersInRoom"], Json::array({eve.farmID, dan.farmID}));
    here.until("youJoinRoom");
    EXPECT_EQ(here.last["userId"].asText(), dan.farmID);

    there.say("messageSendToServer", text(MEADOW, " Is it <b>raining</b>? \x01☂ "));
    here.until("Is it <b>raining</b>? ☂");
    const Json message = contentOf(there.hear("messageSendFromServer"));
    EXPECT_EQ(message, here.last) << "its author hears it, too";
    EXPECT_EQ(message["userId"].asText(), dan.farmID);
    EXPECT_EQ(message["userFirstName"].asText(), tessel::toBase64("Dan")) << "whatever he calls himself";

    // It stands under his name, so it is his to translate.
    const auto translation = [&](const char* language, const std::string& text) {
        return Json::object({{"messageId", message["messageId"]},
                             {"room", MEADOW},
                             {"lang", language},
                             {"translation", text}});
    };
    here.socket.emit("translationSendToServer", translation("de_DE", "Ich bin ein Esel."));
    there.say("translationSendToServer", translation("Klingon", "SIS'a'"));
    there.say("translationSendToServer", translation("de_DE", "Regnet es?"));
    here.until("sendTranslationToUsers");
    EXPECT_EQ(here.last, translation("de_DE", "Regnet es?"));

    there.kill();
    here.until("youLeftRoom");
    Visitor again(game, identity(dan, {MEADOW}));
    again.until("meJoinRoom");
    ASSERT_EQ(contentOf(again.last).size(), 1u);
    EXPECT_EQ(contentOf(again.last)[0]["translations"], Json::object({{"de_DE", "Regnet es?"}}));
}

TEST_F(Chat, keepsTheNewestOfARoomAndNobodyTalksTheOthersAway) {
    const auto fill = [&](const PlayerByHand& author, int count) {
        Players players(game.data());
        ChatRecords records(players, Json::object({{"room_types", Json::array({"Meadow"})},
                                                   {"languages", Json::object({{"en_US", "English"}})}}));
        for (int i = 0; i < count; i++)
            records.write(author.farmID, text(MEADOW, std::to_string(i)), 0);
        players.commit();
    };
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    const auto archive = [&] {
        here.socket.emit("joinRoom", Json::object({{"room", MEADOW}}));
        here.until("meJoinRoom");
        return contentOf(here.last);
    };
    fill(eve, 100);
    here.socket.emit("messageSendToServer", text(MEADOW, std::string(5000, 'x')));
    here.until(std::string(500, 'x'));
    ASSERT_EQ(archive().size(), 100u);
    EXPECT_EQ(archive()[0]["message"].asText(), "1");

    fill(dan, 300);
    ASSERT_EQ(archive().size(), 100u);
    EXPECT_EQ(archive()[49]["userId"].asText(), eve.farmID);
}

TEST_F(Chat, opensAtTheLowestLevelThatAnyPlatformHas) {
    Players players(game.data());
    const auto mayWrite = [&](const char* levels) {
        Json settings = Json::parse(levels);
        settings.set("languages", Json::object({{"en_US", "English"}}));
        settings.set("room_types", Json::array({"Meadow"}));
        return ChatRecords(players, settings).write(eve.farmID, text(MEADOW, "Hello"), 0).has_value();
    };
    EXPECT_TRUE(mayWrite(R"({"required_level": 20, "required_level_FB_": 4})"));
    EXPECT_FALSE(mayWrite(R"({"required_level": 20, "required_level_FB_": 5})"));
    EXPECT_TRUE(mayWrite(R"({"required_level_FB_": 5})")) << "elsewhere it is open to all";
}

// He would be heard for minutes, were it not for the pace.
TEST_F(Chat, letsNobodyTalkWithoutEnd) {
    Visitor here(game, identity(eve, {MEADOW})), there(game, identity(dan, {MEADOW}));
    here.until("meJoinRoom");
    there.until("meJoinRoom");
    for (int i = 0; i < 300; i++)
        here.socket.emit("messageSendToServer", text(MEADOW, std::to_string(i)));
    there.until("18");
    there.socket.emit("messageSendToServer", text(MEADOW, "Good evening"));
    EXPECT_LT(there.until("Good evening").size(), 100);
}

TEST_F(Chat, tellsOfAUnionNowAndThenHoweverOftenOthersComeAndGo) {
    for (PlayerByHand* player : {&eve, &dan})
        player->send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 20}});
    eve.send(Command::DEVELOPER_CHEAT_ACTION,
             {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", "coins"}, {"quantity", 5000}});
    const std::string larks =
        eve.send(Command::CREATE_UNION, unionSettings()).findElement("game_data").get("union_id");
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    constexpr const char* news = "UpdateUnionInfoMessage";
    for (int time = 0; time < 30; time++) {
        dan.send(Command::CONNECT_UNION, {{"union_creator_user_id", eve.farmID}, {"union_id", larks}});
        dan.send(Command::LEAVE_UNION);
    }
    here.socket.emit("messageSendToServer", text(MEADOW, "Who was that?"));
    const auto heard = here.until("Who was that?");
    EXPECT_THAT(heard, testing::Contains(news));
    EXPECT_LT(heard.size(), 20);
    here.until(news);  // of the last time, too
}

TEST_F(Chat, keepsWhoReadsThoughStrangersCrowdIn) {
    Visitor here(game, identity(eve, {MEADOW})), there(game, identity(dan, {MEADOW}));
    here.until("meJoinRoom");
    there.until("meJoinRoom");
    std::vector<tessel::HandMadeClient> strangers;
    for (size_t i = 0; i < limits::mostChatGuests + 50; i++) {
        strangers.emplace_back(game.host(), silentGuest);
        tessel::waitUntil([&] { return strangers.back().hasAnswer(); });
    }
    there.socket.emit("messageSendToServer", text(MEADOW, "It is getting full"));
    EXPECT_THAT(here.until("It is getting full"), testing::Not(testing::Contains("close")));
}

TEST_F(Chat, letsNobodySpeakForAnother) {
    Json stranger = identity(eve, {MEADOW});
    stranger.set("userId", dan.farmID);
    Visitor thief(game, stranger);
    EXPECT_THAT(thief.until("close"), Each("close"));

    Visitor here(game, identity(eve, {MEADOW, "107_1"}));
    here.until("meJoinRoom");
    for (const Json& message :
         {text("GermanMeadow", "where he isn't"), text("107_1", "in a union that isn't his"),
          text(MEADOW, " \n "), text(MEADOW, "no such type", "SONG"), text(MEADOW, "1,2,no union", "UNION"),
          text(MEADOW, dan.farmID, "ID"), text(MEADOW, "71200", "SMILE")})
        here.socket.emit("messageSendToServer", message);
    EXPECT_THAT(here.until("71200"), ElementsAre(eve.farmID, "71200")) << "his own id, whatever he sends";
}

TEST_F(Chat, comesBackWithANewServer) {
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    here.socket.emit("messageSendToServer", text(MEADOW, "Mind the step"));
    here.until("Mind the step");
    for (const int server : serversOf(game.data()))
        kill(server, SIGKILL);
    here.until("close");
    here.until("meJoinRoom");
    EXPECT_EQ(contentOf(here.last)[0]["message"].asText(), "Mind the step");
}

TEST_F(Chat, silencesWhomADeveloperSilences) {
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    const auto says = [&](const std::string& message) {
        here.socket.emit("messageSendToServer", text(MEADOW, message));
        here.socket.emit("joinRoom", Json::object({{"room", MEADOW}}));
        return here.until("meJoinRoom").size() == 2;
    };
    EXPECT_TRUE(says("one"));
    dan.send(Command::DEVELOPER_CHEAT_ACTION,
             {{"cheat_cmd", Command::GIVE_TIMEOUT}, {"userId", eve.farmID}, {"timeoutTime", 3600}});
    EXPECT_FALSE(says("two"));
    const XmlDocument answer = eve.send(Command::SAVE_GAME);
    EXPECT_NE(answer.findElement("game_data").get("chat_timeout_end_date"), "");
    EXPECT_EQ(answer.findElement("game_data").get("chat_blocked"), "false");

    dan.send(Command::DEVELOPER_CHEAT_ACTION,
             {{"cheat_cmd", Command::PERMANENT_BLOCK}, {"server_id", eve.farmID}});
    EXPECT_FALSE(says("three"));
    EXPECT_EQ(eve.send(Command::SAVE_GAME).findElement("game_data").get("chat_blocked"), "true");
}

// Union 1 is one of the residents'.
TEST_F(Chat, keepsTheRoomOfAUnionToItsMembers) {
    for (PlayerByHand* player : {&eve, &dan}) {
        player->send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
        player->send(Command::CONNECT_UNION, {{"union_creator_user_id", 107}, {"union_id", 1}});
    }
    Visitor here(game, identity(eve, {"107_1"})), there(game, identity(dan, {"107_1"}));
    here.until("meJoinRoom");
    there.until("meJoinRoom");
    dan.send(Command::LEAVE_UNION);
    here.until("UpdateUnionInfoMessage");
    here.socket.emit("messageSendToServer", text("107_1", "Now that he is gone"));
    here.until("Now that he is gone");
    there.socket.emit("messageSendToServer", text("107_1", "I am still here"));
    there.socket.emit("joinRoom", Json::object({{"room", MEADOW}}));
    there.until("meJoinRoom");
    EXPECT_THAT(here.heard, IsEmpty());
}

TEST_F(Chat, opensTheRoomOfAUnionHoweverMuchIsSaidOutside) {
    eve.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
    eve.send(Command::CONNECT_UNION, {{"union_creator_user_id", 107}, {"union_id", 1}});
    {
        Players players(game.data());
        for (int i = 0; i < 100; i++)
            players.run(
                "INSERT INTO chat_messages (room, farm_id, sent_at, type, text) VALUES (?, ?, 0, 'TEXT', ?)",
                {MEADOW, dan.farmID, std::string(5000, 'x')});
        players.commit();
    }
    Visitor here(game, identity(eve, {MEADOW, "107_1"}));
    here.until("meJoinRoom");
    here.socket.emit("messageSendToServer", text("107_1", "Good evening"));
    EXPECT_THAT(here.until("Good evening"), testing::Not(testing::Contains("close")));
}

TEST_F(Chat, announcesAGiftToWhoIsPlaying) {
    befriend(eve);
    Visitor here(game, identity(eve, {MEADOW}));
    here.until("meJoinRoom");
    constexpr int WOOD = 70020;
    GiftManager::instance().sendFreeGiftToUser(itemWithId(WOOD), {eve.farmID});
    game.save();
    here.until("UpdateUserGifts");
    EXPECT_EQ(here.last["serviceJson"]["fromUserId"].asText(), player().farmID());
}

}  // namespace
}  // namespace wrenholt
