/*
 * Keeps the player's gift state and the rules on what may be given to whom. loadState takes in the
 * day's limits, the wish list and the mail; saveState writes all but the mail, and beginDay starts
 * the limits again. Who has been served today is held twice, in a list of farm ids and as a mark
 * on the users, and setUsersReceivedGift brings the two into step when the list is replaced. The
 * same checks serve the windows and the command handlers, so a change to a rule reaches both.
 */
#include "economy/gifts/gift_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/vip/vip_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/social_users_manager.h"
#include "quests/locations/location_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/base/log.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr int64_t USUAL_MAIL_VALUE = 500;
constexpr std::string_view GIFTS_DAY_ATTR = "day";

// Goes through ItemMeta::orNone, so callers get a reference even for an unknown id and need no
// test for null.
const ItemMeta& giftItemWithId(int id) {
    return ItemMeta::orNone(itemWithId(id));
}

// isConfirmed isn't set and so stays true: what is read from the server's element can be accepted.
// Missing numbers become 0, and loadMail then leaves out a gift with no quantity.
giftStoredData readGift(const XmlElement& element) {
    return {.GiftName = element.name(),
            .id = element.get("id", 0),
            .quantity = element.get("quantity", 0),
            .itemID = element.get("item_id", 0),
            .comment = element.get("comment"),
            .from_user_id = element.get("from_user_id"),
            .is_new_gift = element.get("newGift") == "true",
            .life_time = element.get("life_time", 0.0f),
            .free_gift = element.get("free_gift") == "true"};
}

std::vector<int> giftsOfThisPlace(const Json& pool) {
    std::vector<int> ids;
    for (const Json& id : pool)
        if (const ItemMeta* item = itemWithId(id.asInt());
            item && GiftManager::isGiftAvailableOnCurrentLocation(*item))
            ids.push_back(item->id);
    // Stable, so items with the same sort order stay as the pool lists them.
    std::ranges::stable_sort(ids,
                             [](int one, int other) { return GiftManager::giftSortHelper(one, other) < 0; });
    return ids;
}

}  // namespace

const ItemMeta& giftStoredData::item() const {
    return giftItemWithId(itemID);
}

GameUser& giftStoredData::sender() const {
    if (from_user_id == GameUser::TUTOR_USER_ID) return SocialUsersManager::instance().getTutorUser();
    return GameUser::getOrReturnEmpty(from_user_id.empty() ? std::string(GameUser::EMPTY_USER_ID)
                                                           : from_user_id);
}

// ---- The state ----

void GiftManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("gifts_data");
    // An answer without gift data leaves everything as it was.
    if (!element) return;
    if (const Json data = element.get<Json>("value"); data.isObject()) {
        // With a list in the data, this empties the old one and the loop fills it. Without one,
        // the player gets WISH_LIST_SIZE empty slots, and the loop finds nothing to add.
        wishItems_.assign(data.has(INFO_WISH_LIST_ATTR) ? 0 : GameUser::WISH_LIST_SIZE, GameUser::NO_ITEM);
        for (const Json& id : data[INFO_WISH_LIST_ATTR])
            wishItems_.push_back(id.asInt());
        loadDay(data);
    }
    loadMail(element);
    showGiftCount();
}

void GiftManager::loadDay(const Json& data) {
    currentMailCount = data[INFO_CUR_MAIL_VALUE_ATTR].asLong();
    day_ = data[GIFTS_DAY_ATTR].asLong();
    const Json gifts = data[INFO_GIFTS_ATTR];
    // The specials, the random gift and the served friends are each replaced only if the data has
    // them; otherwise the former ones stay.
    if (gifts.has(INFO_SPECIAL_GIFTS_ATTR)) specialGiftsTable_.clear();
    for (const auto& [id, count] : gifts[INFO_SPECIAL_GIFTS_ATTR].members())
        specialGiftsTable_.set(tessel::readNumber<int>(id).value_or(0), count.asInt());
    if (gifts.has(INFO_RANDOM_GIFT_ID_ATTR)) randomGiftToday_ = gifts[INFO_RANDOM_GIFT_ID_ATTR].asInt();
    if (!gifts.has(INFO_USERS_RECEIVED_GIFTS_ATTR)) return;
    std::vector<std::string> farmIDs;
    for (const Json& farmID : gifts[INFO_USERS_RECEIVED_GIFTS_ATTR])
        farmIDs.push_back(farmID.asText());
    // Not assigned directly, as the marks on the users must follow the list.
    setUsersReceivedGift(std::move(farmIDs));
}

void GiftManager::loadMail(const XmlElement& element) {
    const std::vector<XmlElement> entries = element.childrens();
    // Entries replace the whole mail and are not added to it, so a gift known only from the chat
    // vanishes here unless the server lists it too.
    if (!entries.empty() || element.get("all") == "true") giftStored_.clear();
    for (const XmlElement& entry : entries) {
        const giftStoredData gift = readGift(entry);
        // The item is checked before gift.item() is asked for its location. A gift that belongs to
        // another location is left out without a message, so the counter shows only what can be
        // accepted here.
        if (gift.quantity < 1 || !itemWithId(gift.itemID))
            tessel::logInfo("The gift {} is left out: it has no item or no quantity", gift.id);
        else if (isGiftAvailableOnCurrentLocation(gift.item()))
            giftStored_.set(gift.id, gift);
    }
}

void GiftManager::saveState(XmlElement& element) const {
    Json specials = Json::object();
    for (const auto& [id, count] : specialGiftsTable_)
        specials.set(std::to_string(id), count);
    Json gifts = Json::object(), data = Json::object();
    gifts.set(INFO_SPECIAL_GIFTS_ATTR, specials);
    gifts.set(INFO_RANDOM_GIFT_ID_ATTR, randomGiftToday_);
    gifts.set(INFO_USERS_RECEIVED_GIFTS_ATTR, Json::array(usersReceivedGift_));
    data.set(INFO_CUR_MAIL_VALUE_ATTR, currentMailCount);
    data.set(INFO_GIFTS_ATTR, gifts);
    // Left out when empty, which makes loadState fill in empty slots.
    if (!wishItems_.empty()) data.set(INFO_WISH_LIST_ATTR, Json::array(wishItems_));
    data.set(GIFTS_DAY_ATTR, day_);
    element.setAttribute("value", data);
}

void GiftManager::beginDay(int64_t day) {
    // Being told the same day again must not give the player his limits back.
    if (day == day_) return;
    day_ = day;
    currentMailCount = 0;
    specialGiftsTable_.clear();
    setUsersReceivedGift({});
    // Only a list without any slots is filled; wishes outlast the day.
    if (wishItems_.empty()) wishItems_.assign(GameUser::WISH_LIST_SIZE, GameUser::NO_ITEM);
}

// Not only neighbours have a mark to lose.
void GiftManager::setUsersReceivedGift(std::vector<std::string> farmIDs) {
    // The new list is put in place first, while the loop runs over the old one and clears its
    // marks. updateUsersGiftInfo then marks the neighbours on the new list. Friends who aren't
    // neighbours get no mark there, which is why userHasFreeGift looks into the list as well.
    for (const std::string& farmID : std::exchange(usersReceivedGift_, std::move(farmIDs)))
        if (GameUser* user = GameUser::getByFarmIdOrReturnNull(farmID)) user->hasFreeGift = false;
    updateUsersGiftInfo();
}

// Sets the mark both ways, so a neighbour who is no longer on the list loses his.
void GiftManager::updateUsersGiftInfo() {
    for (GameUser* neighbour : NeighborsManager::instance().realNeighbours())
        neighbour->hasFreeGift = std::ranges::count(usersReceivedGift_, neighbour->farmID()) > 0;
}

// ---- The mail ----

void GiftManager::showGiftCount() const {
    if (UIContext::exists())
        UIContext::instance().currentBottomHUD->updateGiftNewsCounter(giftCount(), false);
}

// Returns copies, so a caller may accept gifts while walking through them.
GiftManager::Gifts GiftManager::sortedFreeGifts() const {
    Gifts gifts;
    for (const auto& [id, gift] : giftStored_)
        if (gift.free_gift) gifts.push_back(gift);
    return gifts;
}

GiftManager::Gifts GiftManager::sortedPostGifts() const {
    Gifts parcels;
    for (const auto& [id, gift] : giftStored_)
        if (!gift.free_gift) parcels.push_back(gift);
    return parcels;
}

// Both must have a union before the ids are compared, or two players without one could pass as
// fellows.
bool GiftManager::isFromOneUnion(const GameUser& user) {
    return user.hasUnion() && player().hasUnion() && user.uniqUnionID() == player().uniqUnionID();
}

// Holds back a gift only if the player can do something about it. For a neighbour not yet served
// it is true, and it turns false as soon as a free gift to him is processed. For a stranger it is
// false, since his gift would otherwise wait for ever.
bool GiftManager::doesUserNeedGift(const GameUser& sender) const {
    if (sender.isTutor() || sender.isPlayer() || userHasFreeGift(&sender)) return false;
    return sender.isGameNeighbour() || sender.isSocialFriend() || isFromOneUnion(sender);
}

void GiftManager::addGiftInfoFromChat(giftStoredData gift) {
    // A gift that the server has confirmed isn't turned back into an unconfirmed one by a message
    // in the chat. An unconfirmed one is simply replaced.
    if (findAcceptable(gift.id)) return;
    gift.isConfirmed = false;
    giftStored_.set(gift.id, gift);
    showGiftCount();
    if (UIWindow* mail = WindowsManager::instance().getOpenedWindowInstance(Windows::MailNewsWindow))
        mail->refreshWindow();
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);  // its answer tells the mail
}

// ---- Free gifts ----

std::vector<int> GiftManager::giftsData() {
    return giftsOfThisPlace(GameContext::dynamicConfig->giftsConfig()["common_free_gifts_pool"]);
}

std::vector<int> GiftManager::unionGiftsData() {
    return giftsOfThisPlace(GameContext::dynamicConfig->unionFreeGiftItems);
}

int GiftManager::giftSortHelper(int one, int other) {
    const int first = giftItemWithId(one).sortOrder(), second = giftItemWithId(other).sortOrder();
    // Gives the sign of the comparison: orders 5 and 9 give 0 - 1 = -1, equal ones give 0. Unlike
    // a subtraction, it can't overflow.
    return (first > second) - (first < second);
}

bool GiftManager::isGiftAvailableOnCurrentLocation(const ItemMeta& item) {
    const LocationManager& locations = LocationManager::instance();
    // An item's location of 0 means home. One with 3 is offered at location 3 and not at home.
    return item.giftOnLocation() == (locations.inHomeLocation() ? 0 : locations.currentLocation().id);
}

bool GiftManager::isSpecial(const ItemMeta& item) {
    return item.freeGiftType() == "special";
}

int GiftManager::getMaxQuantity(int giftID) {
    return giftItemWithId(giftID).count()[0].asInt();
}

int GiftManager::getSentQuantity(int giftID) const {
    const int* sent = specialGiftsTable_.find(giftID);
    return sent ? *sent : 0;
}

bool GiftManager::userHasFreeGift(const GameUser* user) const {
    // Null counts as served, so nothing is sent to nobody. The list is searched too, because the
    // mark may be missing on a friend who isn't a neighbour.
    return !user || user->hasFreeGift || std::ranges::count(usersReceivedGift_, user->farmID()) > 0;
}

std::string GiftManager::playDaysText(const ItemMeta& item) {
    const int days = item.freeGiftPlayedDays();
    const std::string word =
        LanguageHelper::getPluralForm(days, GameContext::text->getSequence("day_plural", 3));
    return tessel::formatText(localized("play_days"), fmt::format("{} {}", days, word));
}

// Only special gifts have a number for the day: with a maximum of 3 and 3 sent, 0 are left and the
// answer is no. Others depend on level and days played alone.
bool GiftManager::canSendFreeGift(const ItemMeta& item) const {
    return player().level >= item.freeGiftLevel() && player().playedDays >= item.freeGiftPlayedDays() &&
           (!isSpecial(item) || getAvailableGiftsCount(item.id) >= 1);
}

// Tests level and days in turn, and names only the first that fails. The last line is reached only
// by a special gift that is used up, so a new condition in canSendFreeGift needs a message of its
// own here.
std::optional<std::string> GiftManager::canSendFreeGiftErrorMessage(const ItemMeta& item) const {
    if (canSendFreeGift(item)) return {};
    if (player().level < item.freeGiftLevel())
        return localized("uiSendFreeGiftError") + "\n" +
               tessel::formatText(localized("UIlevelAccessTitle"), fmt::format(" {}", item.freeGiftLevel()));
    if (player().playedDays < item.freeGiftPlayedDays())
        return localized("uiSendFreeGiftError") + "\n" + playDaysText(item);
    return localized("haveSentAllGiftsThisType");
}

// ---- Parcels ----

int64_t GiftManager::maxMailsCount() {
    return USUAL_MAIL_VALUE + VipManager::instance().additionalPostLimit();
}

int64_t GiftManager::itemMailCost(const ItemMeta& item, int quantity) {
    return GameShopUtils::getPremiumCurrencyCost(item) * quantity;
}

bool GiftManager::isEnoughMailValue(const ItemMeta& item, int quantity) const {
    // The limit itself may be reached: with 480 of 500 used, a parcel worth 20 still goes and one
    // worth 21 doesn't.
    return currentMailCount + itemMailCost(item, quantity) <= maxMailsCount();
}

bool GiftManager::isGifted(const ItemMeta& item) {
    return item.giftFromBarn();
}

bool GiftManager::isGiftedItemOnCurrentLocation(const ItemMeta& item) {
    return LocationManager::instance().inHomeLocation() && isGifted(item);
}

// Wider than isGifted: the union's free gifts can be mailed as well, even if they aren't marked as
// gifts from the barn.
bool GiftManager::canBeMailed(const ItemMeta& item) {
    return item.giftFromBarn() || item.unionFreeGift();
}

// ---- Windows ----

static void openWithGift(Windows::Name window, const ItemMeta* item, GameUser* user, bool isOpenFromUnion) {
    // The item and the user are handed on as pointers, not as copies.
    WindowProvider::showWindow(window,
                               {{"giftedItem", item}, {"user", user}, {"isOpenFromUnion", isOpenFromUnion}});
}

void GiftManager::openSendGiftFreeWindow(const ItemMeta* item, GameUser* user, bool isOpenFromUnion) {
    openWithGift(Windows::GiftFreeSendWindow, item, user, isOpenFromUnion);
}

void GiftManager::openSendGiftWindow(const ItemMeta* item, GameUser* user, bool isOpenFromUnion) {
    openWithGift(Windows::GiftSendWindow, item, user, isOpenFromUnion);
}

void GiftManager::openGiftsHelpWindow() {
    WindowProvider::showWindow(Windows::GiftsHelpWindow);
}

}  // namespace wrenholt
