// Players who talk to each other by the chat's server, and servers that are no help.

#include <fstream>
#include <future>

#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "server/players.h"
#include "social/chat/chat_report_base.h"
#include "social/unions/union_manager.h"
#include "support/http_server.h"
#include "support/two_players.h"
#include "talk.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;
using tessel::Json;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

// Lets the chat run over the game's real server and checks what a player sees of it. The helpers
// raise him to the level the chat needs, wait for the connection, and write as a user does,
// through the window's input and send button. The other side is a second client in its own
// process, following a script, or messages handed straight to ChatManager::onMessage. The managers
// are singletons, so the helpers share their state without passing it on. Answers come while the
// game runs, so steps that depend on one wait with runUntil() or settle() first.
struct Conversation : TwoPlayers, tessel::Trackable {
    static ChatManager& chat() { return ChatManager::instance(); }

    void growUp() {
        if (player().level < 4) CheatManager::instance().performCustomCommand("setUserLevel", {"4"});
        // The level may be there before the server has heard of it, so this also waits until no
        // action is being sent.
        game.runUntil([] { return player().level >= 4 && !GameActionProcessor::instance().actionInSync(); });
    }
    void awaitConnection() {
        growUp();
        // Being connected is not enough: once the general room counts somebody online, the player
        // has really come into it.
        game.runUntil([] { return chat().isUserConnected() && chat().generalRoom().usersOnline() > 0; });
    }
    // One of the residents'.
    UnionPointer joinUnion() {
        // Sets level 8 whatever the level was, while growUp() leaves a player of level 4 or more
        // alone.
        CheatManager::instance().performCustomCommand("setUserLevel", {"8"});
        settle();
        UnionManager& unions = UnionManager::instance();
        unions.invokePreferredUnions();
        // The list comes later, and front() on an empty one would be undefined.
        game.runUntil([&] { return !unions.preferredUnionsData().empty(); });
        const UnionPointer chosen = unions.preferredUnionsData().front();
        // Joins outright instead of asking to be let in, so the player can be a member as soon as
        // this has settled.
        unions.sendConnect(chosen->unionCreatorId, chosen->unionId, UnionManager::AsRequest::no);
        settle();
        return chosen;
    }
    void awaitUnionRoom() {
        game.runUntil([] { return chat().isUserConnected() && chat().unionRoom().usersOnline() > 0; });
    }
    UIWindow& openChat(std::string_view tab = ChatManager::GENERAL_CHAT) {
        ChatManager::openChatWindow(tab);
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::ChatWindow); });
        // Gives the window time to build its view, which input() and write() search for children
        // by name.
        game.run(1);
        return *WindowsManager::instance().getOpenedWindowInstance(Windows::ChatWindow);
    }
    static Ref<TesselTextFieldJXObject> input(UIWindow& window) {
        return window.loadedView()->getChild<TesselTextFieldJXObject>("InputText");
    }
    void write(UIWindow& window, std::string_view text) {
        input(window)->setText(text);
        const Ref<IJXObject> send = window.loadedView()->getChild("SendMessageButton");
        // Raises the button's own event instead of calling sendMessage(), so that the window's
        // handler decides whether the input is emptied or keeps its text.
        send->onMouseClick.raise(*send, 0, 0);
        game.run(0.5);
    }
};

// Another player's client, in a process of its own, which does what the steps say.
class OtherClient {
public:
    OtherClient(const RunningGame& game, const std::string& steps) {
        // The unnamed stream is closed at the end of this statement, so the steps are on disk
        // before the process that reads them starts.
        std::ofstream(folder_ / "steps.play") << steps;
        const std::string command = clientCommand(
            fmt::format("--server {} --offscreen --data {} --steps {} > {} 2>&1", game.host(),
                        (folder_ / "data").string(), (folder_ / "steps.play").string(), log().string()));
        // std::system() blocks until the client has ended, hence the thread. The policy must be
        // async: a deferred call would not start before get(), and isPlaying() would take its
        // status for a client still at play.
        ending_ = std::async(std::launch::async, [command] { return std::system(command.c_str()); });
    }
    // Fails if he could not do it all.
    void end() {
        // Blocks until the process is over. A future gives its result once, so neither end() nor
        // isPlaying() may be called afterwards.
        const int result = ending_.get();
        EXPECT_EQ(result, 0) << std::ifstream(log()).rdbuf();
    }
    // Waiting for zero seconds only asks for the state, so it can be called in every frame.
    bool isPlaying() const { return ending_.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }

private:
    std::filesystem::path log() const { return folder_ / "log.txt"; }

    // Must stay declared before ending_. Members are destroyed in reverse order, and the
    // destructor of a future from std::async waits for its thread, so the folder outlives the
    // client that writes into it.
    tessel::TemporaryFolder folder_;
    std::future<int> ending_;
};

// They meet in their union.
TEST_F(Conversation, passesBetweenTwoClientsInBothRooms) {
    awaitConnection();
    // Added before the union is joined, so that the change made by joining is heard already.
    UnionManager::instance().onPlayerUnionChanged.add(this, [] { chat().unionRoom(); });  // as windows do
    const UnionPointer larks = joinUnion();
    ASSERT_TRUE(player().hasUnion());
    UIWindow& window = openChat();
    write(window, "Good morning, Ben");
    game.runUntil([&] { return input(window)->text().empty(); });  // it has come back from the server
    game.run(6);                                                   // nobody may write much faster
    openChat(ChatManager::UNION_CHAT);
    EXPECT_TRUE(chat().sendMessage("Who sings here?", ChatMessageTypes::TEXT));

    // Her greeting has come back before this client starts, so he can see it only if the server
    // has kept it. From then on the two wait for each other's words: she waits for "Just between
    // us", he for "It stays here".
    OtherClient ben(game, fmt::format(R"(
send developer_cheat cheat_cmd=set_user_level level=8
send connect_union union_creator_user_id={} union_id={}
tap ChatButton
expect GeneralChatContainer "Good morning, Ben"
fill GeneralChatContainer/InputText "Good morning, Ann"
tap GeneralChatContainer/SendMessageButton
tap GeneralChatContainer/StickersButton
tap sticker_hello.png
tap "My union"
expect UnionChatContainer "Who sings here?"
wait 6
fill UnionChatContainer/InputText "Just between us"
tap UnionChatContainer/SendMessageButton
expect UnionChatContainer "It stays here"
tap UnionChatContainer/FriendAvatarContainer
tap ChatUserActionsWindow/BlockInChatButton
wait "You have blocked this player outside the union."
tap "In English"
expect GeneralChatContainer "You have blocked this player"
)",
                                      larks->unionCreatorId, larks->unionId));
    // Also stops when the other client has ended, as a script that failed early would never send
    // the awaited text.
    game.runUntil(
        [&] { return textsIn(chat().unionRoom()).back() == "Just between us" || !ben.isPlaying(); });
    EXPECT_THAT(textsIn(chat().generalRoom()), Contains("Good morning, Ann"));
    EXPECT_THAT(textsIn(chat().generalRoom()), Contains("71200")) << "a sticker";
    EXPECT_THAT(textsIn(chat().generalRoom()), Not(Contains("Just between us")));
    UIWindow& unionPage = openChat(ChatManager::UNION_CHAT);
    // Must come before ben.end(): his script still expects this text, and end() blocks the thread
    // that runs this game.
    chat().sendMessage("It stays here", ChatMessageTypes::TEXT);
    ben.end();
    EXPECT_TRUE(unionPage.isOpened());
}

// The message goes to the union's room, but openChat() without a tab shows the general one.
// Opening and closing that must leave the count at 1, and only a look at the union's tab brings it
// to 0.
TEST_F(Conversation, leavesUnreadWhatThePlayerHasNotSeen) {
    joinUnion();
    awaitUnionRoom();
    chat().onMessage(inRoom(player().uniqUnionID(), record("a", "501", "It has snowed")));
    openChat().closeWindow();
    game.run(1);
    EXPECT_EQ(chat().unionRoom().newMessages, 1) << "he was in the other room";
    openChat(ChatManager::UNION_CHAT);
    EXPECT_EQ(chat().unionRoom().newMessages, 0);
}

TEST_F(Conversation, goesOnInAnotherLanguage) {
    awaitConnection();
    chat().changeDefaultChatSettings("German", "Meadow");
    // The id of a general room is the language followed by the second name, here "German" and
    // "Meadow".
    game.runUntil([] { return chat().generalRoomId() == "GermanMeadow"; });
    // The id can change before the new room has been joined, so the message waits until somebody
    // is online there.
    game.runUntil([] { return chat().generalRoom().usersOnline() > 0; });
    EXPECT_TRUE(chat().sendMessage("Guten Tag", ChatMessageTypes::TEXT));
    game.runUntil([] { return textsIn(chat().generalRoom()).back() == "Guten Tag"; });
}

TEST_F(Conversation, isQuietFromWhomThePlayerBlocks) {
    PlayerByHand eve(game, "Eve");
    awaitConnection();
    const auto shows = [](std::string_view text) {
        const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(Windows::ChatWindow);
        const auto texts = window->loadedView()->findAllChildsByName("MessageText");
        return std::ranges::any_of(texts, [&](const Ref<IJXObject>& view) {
            // Hidden views do not count, so a text that is still in the tree but inactive is not
            // shown.
            return view->active() && view.as<TesselTextFieldJXObject>()->text() == text;
        });
    };
    chat().onMessage(inRoom(chat().generalRoomId(), record("a", eve.farmID, "Buy my eggs!")));
    chat().onMessage(inRoom(chat().generalRoomId(), record("b", eve.farmID, "She never said that")));
    openChat();
    ASSERT_TRUE(shows("Buy my eggs!"));
    Players players(game.data());
    // The two messages above went to the client alone. The server's table gets just the first, so
    // the report has to end with "Buy my eggs!" although the client has also seen "She never said
    // that".
    players.run("INSERT INTO chat_messages (room, farm_id, sent_at, text) VALUES (?, ?, 0, 'Buy my eggs!')",
                {chat().generalRoomId(), eve.farmID});
    players.commit();

    chat().reportUser(GameUser::get(eve.farmID));
    chat().blockUser(eve.farmID);
    game.run(1);
    EXPECT_FALSE(shows("Buy my eggs!"));
    EXPECT_TRUE(shows(localized("chat_blocked_user_message")));
    // Brings the report to the server, whose table is read next.
    game.save();
    const auto reports =
        Players(game.data()).run("SELECT * FROM chat_reports WHERE farm_id = ?", {eve.farmID});
    ASSERT_EQ(reports.size(), 1);
    EXPECT_THAT(reports[0]["messages"].asText(), EndsWith("] Buy my eggs!"));

    // Starts the player's game anew, so the block has to come from what was saved.
    playAs("Ann");
    EXPECT_TRUE(chat().isUserBlocked(eve.farmID));
    chat().unblockUsers(eve.farmID);
    EXPECT_FALSE(chat().isUserBlocked(eve.farmID));
}

TEST_F(Conversation, waitsForWhoeverHasATimeOut) {
    awaitConnection();
    CheatManager::giveTimeoutInChat({.userId = player().farmID()}, 60);
    game.save();
    UIWindow& window = openChat();
    write(window, "Let me in!");
    // A message that went out leaves the input empty, so text that is still there shows that it
    // was held back and not lost.
    EXPECT_EQ(input(window)->text(), "Let me in!");
    EXPECT_TRUE(chat().generalRoom().chatInTimeout());

    // One second more than the 60 of the time-out.
    tessel::Clock::instance().jump(61);
    game.run(1);
    EXPECT_FALSE(chat().whyNoMessages());
    // The time-out has to stay over after an exchange with the server, too.
    game.save();
    EXPECT_FALSE(chat().generalRoom().chatInTimeout());
}

TEST_F(Conversation, goesOnWithoutAServer) {
    tessel::HttpServer server([](const tessel::HttpRequest& request) -> HttpAnswer {
        if (request.path == "/silent") return HttpAnswer::silence();
        if (request.path == "/garbage") return HttpAnswer::bytes(std::string(100'000, '\x7F'));
        return "This is a web server";
    });
    std::string address = server.address();
    address.replace(0, 4, "ws");
    game.end();
    // A port where nobody is expected to listen, a text that is no address, a server that accepts
    // and says nothing, and one that answers with 100,000 bytes of rubbish.
    for (const std::string& chatServer : {std::string("ws://127.0.0.1:1/"), std::string("no address"),
                                          address + "silent", address + "garbage"}) {
        // Makes each round a new player's. The lengths tell the addresses apart: 17 and 10 for the
        // first two, and "garbage" has one letter more than "silent".
        game.device = "Newcomer to " + std::to_string(chatServer.size());
        game.start();
        // Has to happen before growUp(), as a player below level 4 does not connect yet.
        StaticConfig::instance().LOADER_PARAMS.chatServers.update({chatServer});
        growUp();
        UIWindow& window = openChat();
        write(window, "Is anybody there?");
        EXPECT_EQ(input(window)->text(), "Is anybody there?") << chatServer;
        EXPECT_THAT(textsIn(chat().generalRoom()), ElementsAre(localized("chat_can_not_connect_message")));
        double slowest = 0;
        for (int frame = 0; frame < 100; frame++) {
            // Measured by the steady clock because the game's own can be moved by jump() and says
            // nothing about real delays.
            const auto start = std::chrono::steady_clock::now();
            game.run(0.01);
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            slowest = std::max(slowest, time.count());
        }
        // The socket itself waits for more than a minute; other programs may hold a frame up, too.
        EXPECT_LT(slowest, 20) << chatServer;
        // Closing must not hang on a connection attempt that is still under way.
        const auto start = std::chrono::steady_clock::now();
        game.end();
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(30)) << chatServer;
    }
}

}  // namespace
}  // namespace wrenholt
