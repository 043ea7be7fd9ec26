// Sending and accepting. Who may get a gift, and that he gets it, is the server's part: gifts_share.cpp.

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "economy/gifts/group_link_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/storage/storage_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/format.h"
#include "ui/hud/bottom/gui_bottom_panel_friend.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

namespace {

// A type of its own, unlike the commands registered by a member function, because it overrides the
// refresh timeout. The work itself is done in GiftManager.
struct GiftFreeSendToUser : GameAction {
    float refreshWindowTimeout() const override { return 0.65f; }
    void processLocal() override { GiftManager::instance().processLocalSendFreeGiftToUser(*this); }
};

// Does nothing without a UI, so the command handlers can call it anywhere. A reason goes on a
// second line, and the notice then gets an explicit time of 4 seconds.
void tellGiftCount(std::string_view key, size_t count, std::string_view reasonKey = {}) {
    if (!UIContext::exists()) return;
    const std::string text = tessel::formatText(localized(key), static_cast<int>(count));
    if (reasonKey.empty()) return UIContext::instance().showNotification(text);
    constexpr float secondsToRead = 4;
    UIContext::instance().showNotification(text + "\n" + localized(reasonKey), 0, secondsToRead);
}

void aimAtHost() {
    if (!UIContext::exists()) return;
    if (const auto* bar = dynamic_cast<GuiBottomPanelFriend*>(UIContext::instance().currentBottomHUD))
        bar->getFriendIconPos();
}

// The pools are built anew at each call and hold only what the current location offers, so an item
// can pass in one place and fail in another. The union pool counts only while the player has a
// union.
bool isInPool(const ItemMeta& item, GiftManager::Circle circle) {
    if (circle == GiftManager::Circle::friends) return std::ranges::count(GiftManager::giftsData(), item.id);
    return player().hasUnion() && std::ranges::count(GiftManager::unionGiftsData(), item.id);
}

bool isFellow(const std::string& farmID) {
    const GameUser* user = GameUser::getByFarmIdOrReturnNull(farmID);
    return user && GiftManager::isFromOneUnion(*user);
}

// Nobody else gets anything, or is remembered.
bool isInCircle(const std::string& farmID) {
    // An unknown farm id fails here, and so does the player's own, whatever else is true of him.
    const GameUser* user = GameUser::getByFarmIdOrReturnNull(farmID);
    return user && !user->isPlayer() &&
           (user->isGameNeighbour() || user->isSocialFriend() || GiftManager::isFromOneUnion(*user));
}

// There the last of them may have left the circle a moment ago, which is no fault of this player.
bool haveLeft(const std::vector<std::string>& farmIDs) {
    // True only where there are no windows and not one of the ids is in the circle; a single one
    // who still is sends the command down the usual path. As none_of holds for an empty list, an
    // empty list counts as having left too.
    return !WindowsManager::exists() && std::ranges::none_of(farmIDs, isInCircle);
}

// The event is recorded in any case; the score is added only if the settings name an item that is
// known.
void rewardUnionGift(GameAction& action) {
    action.events.push_back({"give_union_gift", "event", 0, 1});
    const tessel::Json settings = GameContext::dynamicConfig->UnionsSettings();
    if (const ItemMeta* score = itemNamed(settings["union_score_item"].asText()))
        action.rewards.push_back(
            {.meta = score, .requiredQuantity = settings["give_union_present_reward"].asDouble()});
}

// A gift of 3 boxes runs the item's "open" rewards three times, while any other item becomes one
// reward with a quantity of 3. Only the action is changed: taking the gift out of the mail is left
// to the caller.
void unpack(const giftStoredData& gift, GameAction& action) {
    const ItemMeta& item = gift.item();
    if (item.isForOpenOnly())
        for (int box = 0; box < gift.quantity; box++)
            RewardManager::instance().processActionRewardsWithDefaultRoot(item, "open", action);
    else
        action.rewards.push_back({.meta = &item, .requiredQuantity = static_cast<double>(gift.quantity)});
    // Counts gifts and not pieces: it is 1 even for a quantity of 3.
    action.events.push_back({"apply_gift", item.itemName, 0, 1});
}

// Where it lay, as its counters are out of sight while the mail is open.
void tellWhatCame(GameAction& action, DropParams flight) {
    // Replaces the flight of every reward that the action holds by now, so it has to run after the
    // last unpack.
    flight.notificationAtStart = true;
    for (RewardItem& reward : action.rewards)
        reward.dropParams = flight;
}

}  // namespace

// The names under takes are those that the handlers read from urlVars and that the sending methods
// fill in. A name changed in one place must change in all three.
void addGiftCommands(GameActions& commands) {
    // One neighbour after the other gets his while the first gift still flies. Nobody gets two.
    commands.add<GiftFreeSendToUser>(
        Command::SEND_FREE_GIFT_TO_USER,
        {.takes = {Variable::id("giftItemId"), Variable::list("friendIDs"), Variable::flag("is_union_gift")},
         .canBeFrozen = false});
    commands.add(
        Command::SEND_GIFT_FROM_BARN, &GiftManager::processLocalSendGiftFromBarn,
        {.takes = {Variable::id("itemID"), Variable::text("friendID"), Variable::count("quantity")}});
    commands.add(Command::ACCEPT_USER_GIFT, &GiftManager::processLocalAcceptUserGift,
                 {.takes = {Variable::id("giftID")}});
    commands.add(Command::ACCEPT_USER_ALL_GIFT, &GiftManager::processLocalAcceptUserAllGift,
                 {.takes = {Variable::text("gifts_type"), Variable::list("gift_ids")}});
    commands.add(Command::ADD_TO_WISH_LIST, &GiftManager::processLocalAddToWishList,
                 {.takes = {Variable::id("itemID"), Variable::id("wishPos")}});
    commands.add(Command::REMOVE_FROM_WISH_LIST, &GiftManager::processLocalRemoveFromWishList,
                 {.takes = {Variable::id("wishPos")}});
    commands.add(Command::GROUP_GIVE_PRESENT, &GroupLinkManager::processLocalGiveGroupPresent);
}

// Accepting everything is refused while such a command of this manager is still queued, so it
// can't be queued twice over. The four names in the list may be repeated freely. Other names
// throw, and that includes the sending of free gifts, which is queued without an object.
bool GiftManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    if (actionName == Command::ACCEPT_USER_ALL_GIFT)
        return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
    for (const std::string_view known : {Command::ADD_TO_WISH_LIST, Command::REMOVE_FROM_WISH_LIST,
                                         Command::SEND_GIFT_FROM_BARN, Command::ACCEPT_USER_GIFT})
        if (actionName == known) return true;
    throw tessel::ArgumentError(fmt::format("Unknown command: '{}'", actionName));
}

// Takes the points and sizes as they are at this moment; a later change to them doesn't reach a
// flight already built. Without a UI the text stays empty, as nothing is localized then, but
// needDropNotification still follows the key alone.
DropParams GiftManager::flight(float duration, std::string_view noticeKey) const {
    return {.startPoint = startPoint,
            .endPoint = endPoint,
            .startSize = startSize,
            .endSize = endSize,
            .screenDrop = true,
            .visualizeNegative = true,
            .duration = duration,
            .notificationString = noticeKey.empty() || !UIContext::exists() ? "" : localized(noticeKey),
            .needDropNotification = !noticeKey.empty(),
            .needSplitDrop = false};
}

// ---- Sending ----

void GiftManager::sendFreeGiftToUser(const ItemMeta* item, const std::vector<std::string>& friendIds,
                                     Circle circle) const {
    if (!item || friendIds.empty()) return;
    // The ids travel as one text, such as "12,15", and are split again when the command is
    // processed.
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::SEND_FREE_GIFT_TO_USER, {{"giftItemId", item->id},
                                          {"friendIDs", fmt::format("{}", fmt::join(friendIds, ","))},
                                          {"is_union_gift", circle == Circle::ownUnion}});
}

// Keeps the order of the ids and drops strangers, friends already served and repetitions. From
// "12,15,12" with 15 already served, only 12 remains. isInCircle has to come first, as it makes
// sure that the id belongs to a known user before GameUser::get is asked for him.
std::vector<std::string> GiftManager::recipientsAmong(const std::vector<std::string>& farmIDs) const {
    std::vector<std::string> recipients;
    for (const std::string& farmID : farmIDs)
        if (isInCircle(farmID) && !userHasFreeGift(&GameUser::get(farmID)) &&
            std::ranges::count(recipients, farmID) == 0)
            recipients.push_back(farmID);
    return recipients;
}

// First narrows the named ids down to those who may receive, then checks the item, and only then
// changes anything. All the skips come before the first change to the counters and marks, so a
// refused command leaves no trace in them; a new check belongs above that point too.
void GiftManager::processLocalSendFreeGiftToUser(GameAction& action) {
    const std::vector<std::string> named = StringHelper::splitList(action.urlVars["friendIDs"]);
    // The action is not skipped here. It goes on without its list of friends, and without a reward
    // or an event.
    if (haveLeft(named)) return action.urlVars.remove("friendIDs");
    std::vector<std::string> recipients = recipientsAmong(named);
    const ItemMeta* item = itemWithId(action.urlVars.get("giftItemId", 0));
    const Circle circle =
        NumberHelper::BoolParse(action.urlVars["is_union_gift"]) ? Circle::ownUnion : Circle::friends;
    // What only members give is for members.
    if (item && !isInPool(*item, Circle::friends)) std::erase_if(recipients, std::not_fn(isFellow));
    // The flag decides which pool must hold the item. One found only in the union's pool is
    // refused if the flag says friends, even when all recipients are fellows. An item in both
    // pools passes with either flag, as long as a player who sets the union flag has a union.
    if (recipients.empty() || !item || !isInPool(*item, circle) || !canSendFreeGift(*item))
        return action.skip();
    if (isSpecial(*item)) {
        // A special gift goes to one friend at a time: the counter rises by 1 for a command, and
        // canSendFreeGift only made sure that at least 1 was left. The named ids are counted, not
        // the recipients, so a list of two is refused even if one of them has dropped out.
        if (named.size() > 1) return action.skip();
        specialGiftsTable_[item->id]++;
    }
    // Both records are needed: the list is what saveState writes, and the mark is what is read
    // from the user himself. Once they are set, a second command for the same friend finds him
    // served and leaves him out.
    for (const std::string& farmID : recipients) {
        usersReceivedGift_.push_back(farmID);
        GameUser::get(farmID).hasFreeGift = true;
    }

    const int count = static_cast<int>(recipients.size());
    // For one friend the item flies and brings its own notice. For several there is no flight,
    // just a notice with their number.
    if (count == 1)
        action.rewards.push_back({.meta = item, .dropParams = flight(0.5f, "msgSendingPresent")});
    else
        tellGiftCount("uiMessageGiftReceivedCount", count);
    // Given once for the command and not for each recipient: five fellows bring the same as one.
    // The flag alone is not enough, as at least one of the recipients must be a fellow.
    if (circle == Circle::ownUnion && std::ranges::any_of(recipients, isFellow)) rewardUnionGift(action);
    Analytics::trackFreeGift(item->itemName, "gift", "send", count);
    action.events.push_back({"send_free_gift", item->itemName, 0, count});
    // From here on the command names only those who passed, not all whom the player picked.
    action.urlVars.set("friendIDs", fmt::format("{}", fmt::join(recipients, ",")));
}

// Only what can't change is checked before queuing. The stock and the mail value are checked when
// the command is processed, since commands ahead of it in the queue may use them up.
void GiftManager::sendGiftFromBarn(const ItemMeta& item, const GameUser& user, int quantity) {
    if (quantity < 1 || !canBeMailed(item)) return;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::SEND_GIFT_FROM_BARN, this,
        {{"itemID", item.id}, {"friendID", user.farmID()}, {"quantity", quantity}});
}

void GiftManager::processLocalSendGiftFromBarn(GameAction& action) {
    const ItemMeta* item = itemWithId(action.urlVars.get("itemID", 0));
    const int quantity = action.urlVars.get("quantity", 0);
    // All checks stand before the reward and the mail value, so a refused parcel costs nothing.
    // The player can't send one to himself.
    if (!item || quantity < 1 || !canBeMailed(*item) || action.urlVars["friendID"] == player().farmID() ||
        !StorageManager::instance().isEnoughItem(item->id, quantity) || !isEnoughMailValue(*item, quantity))
        return action.skip();
    // A negative reward takes the items out of the barn: a quantity of 3 becomes -3. The flight is
    // built with visualizeNegative on, so it can be shown all the same.
    action.rewards.push_back({.meta = item,
                              .requiredQuantity = -static_cast<double>(quantity),
                              .dropParams = flight(-1, "mailsSent")});
    const int64_t value = itemMailCost(*item, quantity);
    action.events.push_back({"gift_from_barn", item->itemName, 0, quantity});
    action.events.push_back({"gift_from_barn_weight", item->itemName, 0, value});
    // Adds the same cost that isEnoughMailValue has just tested; the two must stay alike or the
    // limit would drift. At a cost of 7 apiece, 3 pieces use up 21 of the day's value.
    currentMailCount += value;
    Analytics::trackFreeGift(item->itemName, "mail", "send", quantity);
}

void GiftManager::sendHiddenGiftToUser(const ItemMeta* item, const std::string& friendId) const {
    if (!item || friendId.empty()) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::SEND_HIDDEN_GIFT_TO_USER,
                                                      {{"giftItemId", item->id}, {"friendID", friendId}});
}

void GiftManager::processLocalSendHiddenGiftToUser(GameAction& action) {
    const ItemMeta* item = itemWithId(action.urlVars.get("giftItemId", 0));
    if (!item || !item->giftForHidden() || action.urlVars["friendID"].empty()) return action.skip();
    HiddenDecorGameManager::instance().processLocalGiveGiftToUser(action);
    // The call above may have refused the gift by skipping the action. The flight, the tracking
    // and the event must not follow then.
    if (action.shouldSkipRequest()) return;
    aimAtHost();
    action.rewards.push_back({.meta = item, .dropParams = flight(0.5f, "msgSendingPresent")});
    Analytics::trackFreeGift(item->itemName, "hidden_gift", "send", 1);
    action.events.push_back({"send_hidden_gift", item->itemName, 0, 1});
}

// ---- Accepting ----

void GiftManager::onAcceptGift(int giftID) {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::ACCEPT_USER_GIFT, this,
                                                                {{"giftID", giftID}});
}

// Gives no gift_ids, so the handler chooses the gifts itself and writes their ids into the
// command.
void GiftManager::onAcceptGiftAll() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::ACCEPT_USER_ALL_GIFT, this,
                                                                {{"gifts_type", "gift"}});
}

void GiftManager::onAcceptPostAll() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::ACCEPT_USER_ALL_GIFT, this,
                                                                {{"gifts_type", "post"}});
}

// Null both for an unknown id and for a gift that the chat has announced but the server hasn't
// listed. The pointer leads into giftStored_, so it is good only until that entry is removed.
const giftStoredData* GiftManager::findAcceptable(int giftID) const {
    const giftStoredData* gift = giftStored_.find(giftID);
    return gift && gift->isConfirmed ? gift : nullptr;
}

void GiftManager::processLocalAcceptUserGift(GameAction& action) {
    const giftStoredData* gift = findAcceptable(action.urlVars.get("giftID", 0));
    if (!gift) return action.skip();
    unpack(*gift, action);
    // Comes after unpack, which fills in the rewards that are looked at here.
    RewardManager::instance().checkCosts(action);
    tellWhatCame(action,
                 {.startPoint = startPoint, .startSize = startSize, .endSize = endSize, .screenDrop = true});
    // The id is copied first because gift points into the very entry that goes away; a reference
    // to it could dangle in the middle of the removal. Don't use gift below this line.
    giftStored_.remove(int{gift->id});
    showGiftCount();
}

// The server may have more in the mail than the player has seen, so it takes just those that he names.
void GiftManager::processLocalAcceptUserAllGift(GameAction& action) {
    const bool areNamed = action.urlVars.hasItem("gift_ids");
    const std::vector<std::string> named = StringHelper::splitList(action.urlVars["gift_ids"]);
    // These are copies, so they outlive the removal from giftStored_ further down. Any type other
    // than "gift" means parcels.
    Gifts gifts = action.urlVars["gifts_type"] == "gift" ? sortedFreeGifts() : sortedPostGifts();
    const auto waits = [this](const giftStoredData& gift) { return doesUserNeedGift(gift.sender()); };
    // Has to be found out before the filter below, which throws out the very gifts that are the
    // reason.
    const std::string_view whyNotAll =
        std::ranges::any_of(gifts, waits) ? "uiWeShouldSendGiftBeforeReceiveMail" : "";
    // With named ids, exactly those are kept. Without them, a gift must be confirmed and its
    // sender must not be waiting for one: of 4 (unconfirmed), 5 and 6 (sender waits), only 5 is
    // left.
    std::erase_if(gifts, [&](const giftStoredData& gift) {
        return areNamed ? std::ranges::count(named, std::to_string(gift.id)) == 0
                        : !gift.isConfirmed || waits(gift);
    });
    // Stands before the skip, so the player learns the reason even when the count is 0.
    tellGiftCount("uiMessageReceivedMailsCount", gifts.size(), whyNotAll);
    // Named ids are taken all together or not at all. If "5,6" is named and only 5 is in the mail,
    // the sizes are 1 and 2 and the command is skipped; "5,5" fails in the same way.
    if (gifts.empty() || (areNamed && gifts.size() != named.size())) return action.skip();

    // Highest id first, so the order of the rewards doesn't depend on the order in which the mail
    // came.
    std::ranges::sort(gifts, std::greater(), &giftStoredData::id);
    for (const giftStoredData& gift : gifts)
        unpack(gift, action);
    RewardManager::instance().checkCosts(action);
    tellWhatCame(action, {});
    std::vector<int> taken;
    for (const giftStoredData& gift : gifts)
        giftStored_.remove(taken.emplace_back(gift.id));
    // The command now carries the ids in the order of unpacking, such as "6,5". Whoever processes
    // it with them goes by names instead of choosing anew.
    action.urlVars.set("gift_ids", fmt::format("{}", fmt::join(taken, ",")));
    showGiftCount();
}

}  // namespace wrenholt
