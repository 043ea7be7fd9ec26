// What the chat makes of what its server says. The player is too young to have a connection of his own.

#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "social/chat/chat_report_base.h"
#include "support/http_server.h"
#include "support/running_game.h"
#include "talk.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ElementsAre;

// Hands the chat's handlers what a server would send and looks at what the rooms make of it,
// without any chat connection. Data made by record() and wrapped by inRoom() go in through hear()
// as one new message, or through join() as a room's archive. Both work on the general room of the
// ChatManager singleton, whose history, counters and users the tests then read. An archive may be
// taken in later than it is handed over, so join() runs the game until the history has something
// in it. Later tests turn to single messages, gifts, reports and translation.
struct ChatRooms : testing::Test, tessel::Trackable {
    ChatRooms() { game.start(); }

    static ChatManager& chat() { return ChatManager::instance(); }
    static RoomData& room() { return chat().generalRoom(); }
    static void hear(const Json& record) { chat().onMessage(inRoom(room().id, record)); }
    void join(const Json& archive) {
        chat().onMeJoinRoom(inRoom(room().id, archive));
        // Ends for an empty archive as well, since the room then still gets the foreman's welcome.
        game.runUntil([] { return !room().historyMessageList().empty(); });
    }

    RunningGame game;
};

TEST_F(ChatRooms, takeFromAnArchiveWhatIsAMessage) {
    // Three of these ten entries stay: those with the ids 1, 3 and 4. The repeated id, the missing
    // author, the missing id and the four values that are no objects are dropped. An empty text is
    // no reason to drop a message, as the tutor's shows.
    Json archive = Json::array(
        {record("1", "501", "first"), record("1", "501", "again"), record("2", "", "nobody"),
         record("3", std::string(GameUser::TUTOR_USER_ID), ""), record("", "501", "no id"), 7, "text", Json(),
         Json::array(),
         record("4", "502", "last",
                Json::object({{"userFirstName", "no base64!"}, {"messageType", 20}, {"date", "86400000"}}))});
    join(archive);
    const auto& messages = room().historyMessageList();
    ASSERT_EQ(messages.size(), 4) << "with the foreman's welcome";
    EXPECT_EQ(messages[0]->messageText, "first");
    EXPECT_TRUE(messages[1]->user->isTutor());
    // The type may come as a number, here 20, or as a name like the "TEXT" that record() writes.
    // The date is likewise taken from a string.
    EXPECT_EQ(messages[2]->messageType, ChatMessageTypes::SMILE);
    EXPECT_EQ(messages[2]->messageDate, 86400000);
    // The name was not valid base64, so the profile falls back to this one, spelled as the game
    // spells it.
    EXPECT_EQ(messages[2]->user->profile().firstName(), "Unknow");
    // Its date lies on another day than that of the message before it. The first two were made
    // moments apart, so the second needs no new day.
    EXPECT_TRUE(messages[2]->needShowDay);
    EXPECT_FALSE(messages[1]->needShowDay);
    EXPECT_TRUE(messages[3]->user->isTutor());

    join(Json::array());
    EXPECT_EQ(room().historyMessageList().size(), 1) << "a new archive takes the place of the old one";
}

// Of 5000 old messages and a new one the last 100 stay, in the order in which they came. What has
// been dropped must not be found by its id either: 4999 is near the end and still there, 4000 is
// far out.
TEST_F(ChatRooms, keepOnlySoMany) {
    Json archive = Json::array();
    for (int i = 0; i < 5000; i++)
        archive.add(record(std::to_string(i), "501", std::to_string(i)));
    join(archive);
    hear(record("new", "501", "new"));
    EXPECT_EQ(room().historyMessageList().size(), 100);
    EXPECT_EQ(room().historyMessageList().back()->messageText, "new");
    EXPECT_FALSE(room().findMessage("4000"));
    EXPECT_TRUE(room().findMessage("4999"));
}

// Of all that is heard here one message counts. The second has an id already known, the third is
// for a union's room that is not his, "%%%" is no base64, "garbage" is no object, and the last
// comes while the player's chat is blocked. Listeners and both counters must agree on that.
TEST_F(ChatRooms, countWhatIsNewAndForThePlayer) {
    std::vector<std::string> told;
    chat().onNewMessage.add(this,
                            [&](const MessagePointer& message) { told.push_back(message->messageText); });
    hear(record("1", "501", "hello"));
    hear(record("1", "501", "twice"));
    chat().onMessage(inRoom("9_1", record("2", "501", "of a union that he has left")));
    chat().onMessage(Json::object({{"room", room().id}, {"data", "%%%"}}));
    chat().onMessage("garbage");
    player().chatBlocked = true;
    hear(record("3", "501", "while he is blocked"));
    player().chatBlocked = false;
    EXPECT_THAT(told, ElementsAre("hello"));
    EXPECT_EQ(chat().chatNewMessages(), 1);
    EXPECT_EQ(room().newMessages, 1);
}

// A large archive is read in the background, and what comes after it must not get lost in it.
TEST_F(ChatRooms, takeAllInTheOrderInWhichItCame) {
    Json archive = Json::array();
    for (int i = 0; i < 1000; i++)
        archive.add(record(std::to_string(i), "501", "old"));
    chat().onMeJoinRoom(inRoom(room().id, archive));
    // No frame runs between these calls, so the archive may still be being read when they come.
    // The translation is for message 999, which exists only once the archive is in, so it has to
    // wait its turn. The user who came must not be wiped out by the archive either.
    chat().onUserCame(Json::object({{"room", room().id}, {"userId", "502"}}));
    chat().onTranslation(
        Json::object({{"room", room().id}, {"messageId", "999"}, {"lang", "de_DE"}, {"translation", "alt"}}));
    hear(record("new", "501", "new"));
    // "new" was sent last, so once it is there, all that came before it must have been dealt with.
    game.runUntil([] { return room().findMessage("new") != nullptr; });
    EXPECT_EQ(room().historyMessageList().back()->messageText, "new");
    EXPECT_EQ(room().historyMessageList().size(), 100);
    EXPECT_THAT(room().usersInRoom, ElementsAre("502"));
    EXPECT_EQ(room().findMessage("999")->translations["de_DE"], "alt");
}

// The window shows 30 messages, or more if more are unread. The archive of 45 does not count as
// unread, so 30 appear. Then 35 come while the window is closed, and all 35 appear. Those have
// been seen by then, so one more brings it back to 30.
TEST_F(ChatRooms, showAllThatWaitedAndElseTheNewest) {
    Json archive = Json::array();
    for (int i = 0; i < 45; i++)
        archive.add(record(std::to_string(i), "501", "old"));
    join(archive);
    // Not a mere look: opening the window marks the messages as read, which changes what the next
    // call finds.
    const auto shown = [&] {
        ChatManager::openChatWindow(ChatManager::GENERAL_CHAT);
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::ChatWindow); });
        game.run(2);
        UIWindow& window = *WindowsManager::instance().getOpenedWindowInstance(Windows::ChatWindow);
        const size_t count = window.loadedView()->getChild("ChatContent")->children().size();
        window.closeWindow();
        game.run(1);
        return count;
    };
    EXPECT_EQ(shown(), 30);
    for (int i = 0; i < 35; i++)
        hear(record("new " + std::to_string(i), "501", "new"));
    EXPECT_EQ(shown(), 35);
    hear(record("newest", "501", "new"));
    EXPECT_EQ(shown(), 30);
}

TEST_F(ChatRooms, riseFromTheirButtonInAFewLetters) {
    // Five letters fit, and a sixth brings the dots. Letters are counted, not bytes: "Grüße" has
    // seven bytes in UTF-8 and still stays whole. Spaces around what is left are cut off, so " yes
    // no" gives "yes...". A smile has a fixed text, and help gives none.
    const std::tuple<ChatMessageTypes, std::string, std::string> cases[] = {
        {ChatMessageTypes::TEXT, "Hello", "Hello"},
        {ChatMessageTypes::TEXT, "Hello!", "Hello..."},
        {ChatMessageTypes::TEXT, "Grüße!", "Grüße..."},
        {ChatMessageTypes::TEXT, "Oh, my", "Oh, m..."},
        {ChatMessageTypes::TEXT, " yes   no", "yes..."},
        {ChatMessageTypes::SMILE, "71200", "SMILE :)"},
        {ChatMessageTypes::HELP, "help", ""}};
    for (const auto& [type, text, shown] : cases) {
        const MessagePointer message = MessageItemData::createVuzuvuMessageData(text, "");
        message->messageType = type;
        EXPECT_EQ(message->getMessageGuiPopupText(), shown);
    }
}

TEST_F(ChatRooms, announceGiftsThatOnlyTheGamesServerGives) {
    const Json gift =
        Json::object({{"giftId", 77}, {"giftItemId", 70000}, {"quantity", 99}, {"freeGift", true}});
    // The room is empty because such a message concerns the player and not a room.
    chat().onReceiveServiceMessage(
        inRoom("", Json::object({{"serviceMessageType", "UpdateUserGifts"}, {"serviceJson", gift}})));
    ASSERT_EQ(GiftManager::instance().giftCount(), 1);
    // The gift is displayed at once but stays unconfirmed. The server has the last word, and the
    // next save takes the gift away.
    EXPECT_FALSE(GiftManager::instance().sortedFreeGifts().front().isConfirmed);
    game.save();
    EXPECT_EQ(GiftManager::instance().giftCount(), 0) << "the server has no such gift";
}

TEST_F(ChatRooms, putAReportIntoWords) {
    const auto said = [](const char* text) {
        // The text serves as the id, too, so the messages differ. Date 0 gives the first second of
        // 1970, which makes the expected words the same on any day.
        return MessageItemData::createFromJson(record(text, "501", text, Json::object({{"date", 0}})), "");
    };
    EXPECT_EQ(ChatReportBase().messages(), "");
    // A fixed separator stands between two messages, but not after the last one.
    EXPECT_EQ((ChatReportBase{.messagesData = {said("one"), said("two")}}.messages()),
              "[501 - 01/01/1970 00:00:00] oneNimbrelWorks-Quorvane[501 - 01/01/1970 00:00:00] two");
}

// ---- Translation ----

TEST_F(ChatRooms, askNobodyWithoutATranslationService) {
    const MessagePointer message = MessageItemData::createFromJson(
        record("1", "501", "Guten Tag", Json::object({{"lang", "de_DE"}})), "");
    EXPECT_FALSE(message->canBeTranslated());
    std::string told;
    message->translateToMyLocale("Guten Tag", [&](const std::string& text) { told = text; });
    // The game has not run since the request, so the error must be told within the call itself.
    EXPECT_EQ(told, localized("translate_error_message"));
}

// Four requests for a translation lead to two calls of the service. The second asker takes the
// place of the first, whose callback must not run. The third gets the stored translation, and the
// broken text needs a call of its own, whose answer is no JSON and ends in the error message.
TEST(ChatTranslation, isAskedForOnceAndSharedWithTheLastWhoAsked) {
    tessel::HttpServer service([](const tessel::HttpRequest& request) -> tessel::HttpAnswer {
        if (request.query.find("Unsinn") != std::string::npos) return "nonsense";
        return R"({"responseData": {"translatedText": "Good day"}})";
    });
    RunningGame game;
    // Must be set before the start, which is why this test has a game of its own instead of the
    // fixture's.
    game.settings = Json::object({{"translationServer", service.address()}});
    game.start();
    const auto german = [](const char* text) {
        return MessageItemData::createFromJson(record(text, "501", text, Json::object({{"lang", "de_DE"}})),
                                               "");
    };
    std::vector<std::string> told;
    const auto tell = [&](const std::string& text) { told.push_back(text); };
    const MessagePointer message = german("Guten Tag"), broken = german("Unsinn");
    EXPECT_TRUE(message->canBeTranslated());
    message->translateToMyLocale(message->messageText, [&](const std::string&) { ADD_FAILURE(); });
    // Asked while the first request is still open, so it must join that one and not send another.
    message->translateToMyLocale(message->messageText, tell);
    game.runUntil([&] { return told.size() == 1; });
    message->translateToMyLocale(message->messageText, tell);
    broken->translateToMyLocale(broken->messageText, tell);
    game.runUntil([&] { return told.size() == 3; });
    EXPECT_THAT(told, ElementsAre("Good day", "Good day", localized("translate_error_message")));
    EXPECT_EQ(service.requests().size(), 2);
}

}  // namespace
}  // namespace wrenholt
