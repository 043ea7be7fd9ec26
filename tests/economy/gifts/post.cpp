// Gifts, parcels and wishes between the players of one server.

#include <csignal>
#include <gmock/gmock.h>
#include <random>

#include "../../server/servers.h"
#include "economy/gifts/gift_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"
#include "quests/help/task_helper.h"
#include "support/two_players.h"
#include "tessel/font/markup.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using namespace tessel;

// WOOD and SURPRISE can be given as free gifts. WHEAT, PURSE and HAMPER are refused as such, and
// WHEAT travels in parcels from the barn instead.
constexpr int WHEAT = 70000, WOOD = 70020, LEMONADE = 71900, PURSE = 71901, SURPRISE = 71902, HAMPER = 71903;

// Two kinds of players meet here. playAs runs the whole client under a name, while a PlayerByHand
// sends single commands and reads the server's XML, so it can also ask for what the client
// wouldn't.
struct Post : TwoPlayers {
    static GiftManager& gifts() { return GiftManager::instance(); }
    static int64_t wheat() { return StorageManager::instance().getItemQuantity(WHEAT); }
    void getWheat(int quantity) {
        CheatManager::instance().performCustomCommand("addItem", {"product_wheat", std::to_string(quantity)});
        settle();
    }
    // Who speaks by hand has it from a parcel of Ann's.
    void supply(PlayerByHand& other, int quantity) {
        getWheat(quantity);
        gifts().sendGiftFromBarn(*itemWithId(WHEAT), GameUser::get(other.farmID), quantity);
        game.save();
        // Takes the first entry of the mail, so the other player's mailbox should be empty before.
        // The save above brings the parcel to the server before the mail is read.
        EXPECT_TRUE(isTaken(other, Command::ACCEPT_USER_GIFT, {{"giftID", mailOf(other).at(0).get("id")}}));
    }
    // The server refuses by putting an error element into its answer; an answer without one counts
    // as accepted.
    static bool isTaken(PlayerByHand& other, std::string_view command, URLVariables variables) {
        return !other.send(command, std::move(variables)).findElement("error");
    }
    static bool gives(PlayerByHand& other, int item, const std::string& to) {
        return isTaken(other, Command::SEND_FREE_GIFT_TO_USER, {{"giftItemId", item}, {"friendIDs", to}});
    }
    static bool mails(PlayerByHand& other, int quantity, const std::string& to, int item = WHEAT) {
        return isTaken(other, Command::SEND_GIFT_FROM_BARN,
                       {{"itemID", item}, {"friendID", to}, {"quantity", quantity}});
    }
    static std::vector<XmlElement> mailOf(PlayerByHand& other) {
        // The answer to a save carries the mail, so no command of its own is needed.
        return other.send(Command::SAVE_GAME).findElement("gifts_data").childrens();
    }
    void sleep(int days) { game.restartAfter(days * int64_t{86400}); }
};

TEST_F(Post, carriesAWishAndItsParcelBetweenTwoClients) {
    const std::string ann = player().farmID();
    gifts().addWishItem(*itemWithId(WHEAT), 2);
    const std::string ben = playAs("Ben");
    befriend(ann);
    playAs("Ann");
    NeighborsManager::instance().acceptNeighbourhoodRequest(ben);
    settle();

    playAs("Ben");
    // The list has four places counted from zero, and -1 marks an empty one. The wish was put into
    // place 2.
    EXPECT_EQ(GameUser::get(ann).wishItems(), (GameUser::WishList{-1, -1, WHEAT, -1}));
    getWheat(10);
    gifts().sendGiftFromBarn(*itemWithId(WHEAT), GameUser::get(ann), 7);
    EXPECT_EQ(wheat(), 3);

    playAs("Ann");
    ASSERT_EQ(gifts().sortedPostGifts().size(), 1u);
    // This first attempt leaves the parcel closed, as Ann has given Ben nothing yet. Once the wood
    // is sent, the same call takes it.
    gifts().onAcceptPostAll();
    EXPECT_EQ(wheat(), 0) << "Ben gets his gift first";
    gifts().sendFreeGiftToUser(itemWithId(WOOD), {ben});
    gifts().onAcceptPostAll();
    playAs("Ann");
    EXPECT_EQ(wheat(), 7);
    EXPECT_EQ(gifts().giftCount(), 0);
    EXPECT_TRUE(gifts().itemIsOnWishList(*itemWithId(WHEAT))) << "she may need more";
    gifts().deleteWishItem(2);

    playAs("Ben");
    EXPECT_EQ(wheat(), 3);
    // One parcel of seven makes seven, so the count is of items sent and not of parcels.
    EXPECT_EQ(gifts().currentMailCount, 7);
    EXPECT_EQ(gifts().sortedFreeGifts().at(0).from_user_id, ann);
    EXPECT_TRUE(GameUser::get(ann).hasEmptyWishList());
}

TEST_F(Post, acceptsAllThatWasSeenAndKeepsWhatCameMeanwhile) {
    PlayerByHand eve(game, "Eve");
    befriend(eve);
    supply(eve, 5);
    // Sent first, because a parcel is not opened until its sender has been given something.
    gifts().sendFreeGiftToUser(itemWithId(WOOD), {eve.farmID});
    mails(eve, 2, player().farmID());
    game.save();
    // Sent after Ann's last save, so her client hasn't seen this parcel when it accepts all. Of
    // Eve's five, two arrive and three stay in the mail.
    mails(eve, 3, player().farmID());
    gifts().onAcceptPostAll();
    playAs("Ann");
    EXPECT_EQ(wheat(), 2);
    EXPECT_EQ(gifts().sortedPostGifts().at(0).quantity, 3);
}

TEST_F(Post, losesNoParcelWhenNeighboursPart) {
    PlayerByHand eve(game, "Eve");
    befriend(eve);
    supply(eve, 5);
    mails(eve, 5, player().farmID());
    getWheat(4);
    // Done by hand behind the back of Ann's client, which therefore still lets her send a parcel
    // to someone who is no longer a neighbour.
    eve.send(Command::REMOVE_NEIGHBOUR, {{"short_id", player().farmID()}});
    gifts().sendGiftFromBarn(*itemWithId(WHEAT), GameUser::get(eve.farmID), 4);
    game.save();
    EXPECT_THAT(mailOf(eve), testing::IsEmpty());
    eve.send(Command::DESTROY_USER);
    sleep(100);
    gifts().onAcceptPostAll();
    // Five from Eve's parcel, which outlives both the friendship and her account, and the four
    // that could not be delivered and came back.
    EXPECT_EQ(wheat(), 9);
}

TEST_F(Post, refusesWhatNoClientWouldSend) {
    PlayerByHand eve(game, "Eve"), max(game, "Max");
    const std::string ann = player().farmID();
    befriend(eve);
    for (const char* resident : {"101", "102", "103", "104"})
        eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", resident}});
    supply(eve, 500);
    // A new day is needed between the two supplies, as no more than 500 may be sent in a day and
    // the first one uses that up for Ann.
    sleep(1);
    supply(eve, 10);

    // Eve holds 510. So 511 is more than she has, while 501 is only over the day's limit of 500.
    // The refused attempts must not count, or the 500 below would fail.
    for (const int quantity : {511, 501, 0, -3})
        EXPECT_FALSE(mails(eve, quantity, ann)) << quantity;
    EXPECT_FALSE(mails(eve, 1, ann, WOOD)) << "she has none";
    EXPECT_FALSE(mails(eve, 1, ann, itemNamed("gold")->id));
    EXPECT_TRUE(mails(eve, 500, ann));
    EXPECT_FALSE(mails(eve, 1, ann));

    for (const int item : {WHEAT, itemNamed("gold")->id, PURSE, HAMPER})
        EXPECT_FALSE(gives(eve, item, ann)) << item;
    // The answer is left unchecked here; a gift to herself would show in the size of her mail
    // below.
    gives(eve, WOOD, eve.farmID);
    EXPECT_FALSE(gives(eve, SURPRISE, ann + ",101"));
    // Names Ann in several spellings: with an id of 7 the list begins 7,7,07,7.0. They must come
    // to one gift. Max is in the list too, and though the command is accepted, he gets nothing.
    EXPECT_TRUE(gives(eve, WOOD, fmt::format("{0},{0},0{0},{0}.0,{1}", ann, max.farmID)));
    EXPECT_FALSE(gives(eve, WOOD, ann));
    // Three surprises can be given in a day, so the fourth is refused. The refused attempt with
    // two receivers has used up none of them.
    for (const char* resident : {"101", "102", "103"})
        EXPECT_TRUE(gives(eve, SURPRISE, resident));
    EXPECT_FALSE(gives(eve, SURPRISE, "104"));
    EXPECT_THAT(mailOf(max), testing::IsEmpty()) << "he is no neighbour of hers";
    EXPECT_EQ(mailOf(eve).size(), 3) << "the residents have given something back";

    game.save();
    // The parcel of 500 and a single gift of wood.
    ASSERT_EQ(gifts().giftCount(), 2);
    const int parcel = gifts().sortedPostGifts().at(0).id;
    // Neither a stranger nor the sender may take a parcel addressed to Ann, and trying must not
    // remove it from her mail.
    EXPECT_FALSE(isTaken(max, Command::ACCEPT_USER_GIFT, {{"giftID", parcel}}));
    EXPECT_FALSE(isTaken(eve, Command::ACCEPT_USER_ALL_GIFT, {{"gifts_type", "post"}, {"gift_ids", parcel}}));
    game.save();
    EXPECT_EQ(gifts().giftCount(), 2);
}

TEST_F(Post, opensABoxOnceWhateverTheRequestSays) {
    PlayerByHand eve(game, "Eve");
    befriend(eve);
    gifts().sendFreeGiftToUser(itemWithId(SURPRISE), {eve.farmID});
    game.save();
    // Kept in a variable so that the second request repeats the first one exactly. The quantity of
    // 1000 must have no effect on what the box gives.
    const URLVariables accept = {{"giftID", mailOf(eve).at(0).get("id")}, {"quantity", 1000}};
    EXPECT_EQ(eve.send(Command::ACCEPT_USER_GIFT, accept).findElement("game_data").get("game_coins", 0),
              1020);
    EXPECT_FALSE(isTaken(eve, Command::ACCEPT_USER_GIFT, accept));
}

TEST_F(Post, beginsAnewEachDayAndKeepsFreeGiftsForTwoWeeks) {
    befriend(RESIDENT);
    getWheat(2);
    gifts().sendFreeGiftToUser(itemWithId(SURPRISE), {RESIDENT});
    // Two parcels are sent, but the resident answers the wish just once.
    for (int parcel = 0; parcel < 2; parcel++)
        gifts().sendGiftFromBarn(*itemWithId(WHEAT), GameUser::get(RESIDENT), 1);
    game.save();
    EXPECT_EQ(gifts().giftCount(), 2) << "one for the gift, and one for the wish";
    EXPECT_EQ(gifts().getAvailableGiftsCount(SURPRISE), 2);

    // The clock takes milliseconds, so this is one day. It moves while the game is running, and a
    // save must be enough to renew the daily counts, without a restart.
    RunningGame::setClock(Clock::instance().utc() + 86'400'000);
    game.save();
    EXPECT_FALSE(gifts().userHasFreeGift(&GameUser::get(RESIDENT)));
    EXPECT_EQ(gifts().getAvailableGiftsCount(SURPRISE), 3);
    EXPECT_EQ(gifts().currentMailCount, 0);
    EXPECT_EQ(gifts().giftCount(), 2);

    // With the day above this makes 14, after which the two gifts are gone.
    RunningGame::setClock(Clock::instance().utc() + 13 * 86'400'000);
    game.save();
    EXPECT_EQ(gifts().giftCount(), 0);
}

TEST_F(Post, takesNobodysWordForAGift) {
    // This gift exists in the client alone. Accepting it must send no request, and once the game
    // has settled it is no longer listed.
    gifts().addGiftInfoFromChat({.GiftName = "product_wheat", .id = 5, .quantity = 99, .itemID = WHEAT});
    EXPECT_EQ(gifts().giftCount(), 1);
    GameAction accept;
    accept.urlVars.set("giftID", 5);
    gifts().processLocalAcceptUserGift(accept);
    EXPECT_TRUE(accept.shouldSkipRequest());
    settle();
    EXPECT_EQ(gifts().giftCount(), 0);
}

// The client asks each neighbour once a day, and a changed one gets no more.
TEST_F(Post, bringsARoseFromEachNeighbourWhoIsAsked) {
    PlayerByHand eve(game, "Eve"), max(game, "Max");
    befriend(eve);
    TaskHelper::handleObject("rose_cutting", {});
    settle();
    ASSERT_EQ(gifts().sortedFreeGifts().size(), 1u);
    EXPECT_EQ(gifts().sortedFreeGifts().at(0).from_user_id, eve.farmID);

    const auto ask = [](PlayerByHand& other, const std::string& friendID) {
        other.send(Command::SEND_REQUEST, {{"requestName", "ask_rose_cutting"}, {"friendID", friendID}});
    };
    // Eve is a neighbour and asks three times, but gets one rose. Max is none, so he gets nothing
    // from Ann, nor from asking himself.
    for (int times = 0; times < 3; times++) {
        ask(eve, player().farmID());
        ask(max, player().farmID());
        ask(max, max.farmID);
    }
    EXPECT_EQ(mailOf(eve).size(), 1u);
    EXPECT_THAT(mailOf(max), testing::IsEmpty());
}

TEST_F(Post, skipsBrokenEntriesAndShowsMarkupAsText) {
    PlayerByHand eve(game, "<size=900>Eve");
    befriend(eve);
    game.run(2);  // until no more answers come
    gifts().loadMail(XmlDocument::fromText(fmt::format(R"(<gifts_data>
        <a id="1" item_id="70000"/> <b id="2" item_id="70000" quantity="-1"/> <c id="3" item_id="x" quantity="1"/>
        <d id="4" item_id="{}" quantity="1" from_user_id="{}" free_gift="true" life_time="1e30"/>
        <e id="5" item_id="70000" quantity="1" free_gift="true"/></gifts_data>)",
                                                       LEMONADE, eve.farmID))
                         .findElement("gifts_data"));
    // Two of the five entries remain. One of them is d, whose sender the window names below,
    // although its life_time of 1e30 is far beyond a 64-bit integer.
    EXPECT_EQ(gifts().giftCount(), 2);
    WindowProvider::showWindow(Windows::MailNewsWindow, {{"open_for_tab", "mail"}});
    game.runUntil([] { return WindowsManager::instance().getOpenedWindowInstance(Windows::MailNewsWindow); });
    game.run(0.5);
    std::vector<std::string> names;
    const UIWindow* mail = WindowsManager::instance().getOpenedWindowInstance(Windows::MailNewsWindow);
    for (const Ref<IJXObject>& name : mail->loadedView()->findAllChildsByName("UserNameText"))
        names.push_back(name.as<TesselTextFieldJXObject>()->text());
    // The name must appear with its markup escaped, or its size tag would act on the window.
    // Something may follow the name, so only the beginning is compared.
    EXPECT_THAT(names, testing::Contains(testing::StartsWith(escapeMarkup("<size=900>Eve"))));
}

// Each request meets a server that is killed meanwhile, and is then sent to the next one as it was.
TEST_F(Post, carriesEachParcelOnceThoughServersAreKilled) {
    constexpr int PARCELS = 6;
    PlayerByHand eve(game, "Eve"), max(game, "Max");
    befriend(eve);
    supply(eve, PARCELS);
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", max.farmID}});
    max.send(Command::ACCEPT_NEIGHBOURHOOD_REQUEST, {{"short_id", eve.farmID}});

    // The servers that were running before the crashes begin. The killer passes them over, since
    // game.host() must still answer.
    const std::vector<int> spared = serversOf(game.data());
    std::mt19937 random(std::random_device{}());
    const auto sendThroughCrash = [&](PlayerByHand& sender, std::string_view command,
                                      URLVariables variables) {
        // A second server on the same data, started anew for each request.
        const ServerProcess doomed(game.data(), clientProgram());
        PlayerByHand unheard = sender;
        unheard.moveTo(doomed.host());
        const auto start = std::chrono::steady_clock::now();
        unheard.send(Command::SAVE_GAME);
        // Between 0 and 19 hundredths of the time that a save has just taken. If that took 50 ms,
        // the server dies after at most 9.5 ms, so over the runs the kill meets the request at
        // different points.
        const auto lifetime = (std::chrono::steady_clock::now() - start) * (random() % 20) / 100;
        // Taken after the save but before the command, so the repeated request starts from the
        // same state as the one whose answer is lost.
        sender = unheard;
        sender.moveTo(game.host());
        // The list of servers is made before the thread starts, so it costs nothing of the short
        // time until the kill.
        std::jthread killer([&, servers = serversOf(game.data())] {
            std::this_thread::sleep_for(lifetime);
            for (const int server : servers)
                if (std::ranges::count(spared, server) == 0) kill(server, SIGKILL);
        });
        unheard.send(command, variables);
        killer.join();
        // Must be accepted whether or not the killed server had already carried it out.
        EXPECT_TRUE(isTaken(sender, command, variables));
    };
    for (int parcel = 1; parcel <= PARCELS / 2; parcel++) {
        sendThroughCrash(eve, Command::SEND_GIFT_FROM_BARN,
                         {{"itemID", WHEAT}, {"friendID", max.farmID}, {"quantity", 1}});
        const std::vector<XmlElement> mail = mailOf(max);
        // More than one would mean that the repeated request was carried out twice, and none that
        // it was lost.
        ASSERT_EQ(mail.size(), 1u);
        sendThroughCrash(max, Command::ACCEPT_USER_GIFT, {{"giftID", mail[0].get("id")}});
    }
    for (PlayerByHand* each : {&eve, &max}) {
        const XmlDocument state = each->send(Command::GET_USER_DATA);
        // Each round moves one of the six parcels' worth, so after three rounds both have three.
        // The wheat is read as the first entry of the storage.
        EXPECT_EQ(state.findElement("storage_data").childrens().at(0).get("quantity", 0), PARCELS / 2);
        EXPECT_THAT(state.findElement("gifts_data").childrens(), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace wrenholt
