// Players who talk to each other by the chat's server, and servers that are no help.

#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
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
using testing::HasSubstr;
using testing::Not;

struct Conversation : TwoPlayers, tessel::Trackable {
    static ChatManager& chat() { return ChatManager::instance(); }

    void growUp() {
        if (player().level < 4) CheatManager::instance().performCustomCommand("setUserLevel", {"4"});
        game.runUntil([] { return player().level >= 4 && !GameActionProcessor::instance().actionInSync(); });
    }
    void awaitConnection() {
        growUp();
        game.runUntil([] { return chat().isUserConnected() && chat().generalRoom().usersOnline() > 0; });
    }
    UIWindow& openChat(std::string_view tab = ChatManager::GENERAL_CHAT) {
        ChatManager::openChatWindow(tab);
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::ChatWindow); });
        game.run(1);
        return *WindowsManager::instance().getOpenedWindowInstance(Windows::ChatWindow);
    }
    static Ref<TesselTextFieldJXObject> input(UIWindow& window) {
        return window.loadedView()->getChild<TesselTextFieldJXObject>("InputText");
    }
    void write(UIWindow& window, std::string_view text) {
        input(window)->setText(text);
        const Ref<IJXObject> send = window.loadedView()->getChild("SendMessageButton");
        send->onMouseClick.raise(*send, 0, 0);
        game.run(0.5);
    }
};

TEST_F(Conversation, goesOnWithoutAServer) {
    tessel::HttpServer server([](const tessel::HttpRequest& request) -> HttpAnswer {
        if (request.path == "/silent") return HttpAnswer::silence();
        if (request.path == "/garbage") return HttpAnswer::bytes(std::string(100'000, '\x7F'));
        return "This is a web server";
    });
    std::string address = server.address();
    address.replace(0, 4, "ws");
    game.end();
    for (const std::string& chatServer :
         {std::string("ws://127.0.0.1:1/"), std::string("no address"), address + "silent",
          address + "garbage"}) {
        game.device = "Newcomer to " + std::to_string(chatServer.size());
        game.start();
        StaticConfig::instance().LOADER_PARAMS.chatServers.update({chatServer});
        growUp();
        UIWindow& window = openChat();
        write(window, "Is anybody there?");
        EXPECT_EQ(input(window)->text(), "Is anybody there?") << chatServer;
        EXPECT_THAT(textsIn(chat().generalRoom()), ElementsAre(localized("chat_can_not_connect_message")));
        double slowest = 0;
        for (int frame = 0; frame < 100; frame++) {
            const auto start = std::chrono::steady_clock::now();
            game.run(0.01);
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            slowest = std::max(slowest, time.count());
        }
        EXPECT_LT(slowest, 0.5) << chatServer;
        const auto start = std::chrono::steady_clock::now();
        game.end();
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5)) << chatServer;
    }
}

}  // namespace
}  // namespace wrenholt
