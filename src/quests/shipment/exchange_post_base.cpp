/*
 * Lists what a post offers, judges whether each offer can be taken, and carries exchanges out in
 * two steps. onBuyComplete queues a command, and processLocalExchangeProduct later applies its
 * price and rewards and counts it in historyData_. Both ask canExchange, which builds a fresh
 * ExchangeItem, so levels and counts are read anew each time. The counts are saved with the
 * object, passed on to its next stage and emptied by doTick, which also sets the tick for the
 * following day.
 */
#include "quests/shipment/exchange_post_base.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/vip/vip_manager.h"
#include "platform/users/game_user.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json exchangeDropOf(const ItemMeta& product) {
    return product.objectStates[0]["drop"];
}

}  // namespace

// ---- An offer ----

ExchangeItem::ExchangeItem(const ItemMeta& product, ExchangePostBase& post, int factoryLevel)
    : GameItemIconBaseDataEntity(product),
      factory(post),
      userLevel(GameShopUtils::correctActiveEventLevel(product)),
      factoryLevel(factoryLevel),
      currentLevel(post.meta().currentBuildStep()),
      exchangesMax(post.getExchangesPerDay(product)),
      exchangesCompleted(post.getCompletedExchangesToday(product.id)),
      isUnlimited(post.isUnlimitedExchange(product)),
      rewards(post.getRewardsByCraftItem(product)),
      ingredients(post.getIngredientByCraftItem(product)) {}

bool ExchangeItem::lacksUserLevel() const {
    return player().level < userLevel;
}

bool ExchangeItem::isObjectLimitReached() const {
    return GameShopUtils::limitIsReached(*itemMeta);
}

// Errors among the ingredients refuse the offer, while those among the rewards are not looked at
// here.
bool ExchangeItem::canBeTaken() const {
    return !lacksUserLevel() && !lacksFactoryLevel() && !isObjectLimitReached() && !isUsedUpForToday() &&
           ingredients.errors.empty();
}

// ---- What it offers ----

std::vector<std::pair<const ItemMeta*, int>> ExchangePostBase::products() const {
    std::vector<std::pair<const ItemMeta*, int>> listed;
    // Each key is a level written as text, so "2": ["old_anchor"] becomes the pair of that product
    // and 2. A key that is no number counts as level 0.
    for (const auto& [level, names] : meta().exchangeItems().members())
        for (const Json& name : names) {
            // An unknown name is logged and left out, so callers may use the pointers in the list
            // without a check.
            const ItemMeta* product = itemNamed(name.asText());
            if (!product)
                Log::e("null " + name.asText());
            else if (!GameShopUtils::isDisabledForCurrentNetwork(*product) &&
                     GameShopUtils::getShowIfResult(*product))
                listed.emplace_back(product, tessel::readNumber<int>(level).value_or(0));
        }
    return listed;
}

// Offers that are locked or used up for today are listed as well; whether one can be taken is
// asked of the offer itself.
std::vector<ExchangeItem> ExchangePostBase::factoryCraftItemsData() {
    std::vector<ExchangeItem> offers;
    for (const auto& [product, level] : products())
        offers.emplace_back(*product, *this, level);
    return offers;
}

// Levels and counts play no part here: a product listed for level 2 counts while the post is still
// at step 1.
bool ExchangePostBase::canProduce(int typeID) const {
    return std::ranges::any_of(products(), [&](const auto& listed) { return listed.first->id == typeID; });
}

ResourceRequirements ExchangePostBase::getRewardsByCraftItem(const ItemMeta& product) const {
    return RewardManager::instance().collectAllRequirements(exchangeDropOf(product), get_collect_name());
}

ResourceRequirements ExchangePostBase::getIngredientByCraftItem(const ItemMeta& product) const {
    return RewardManager::instance().collectAllRequirements(exchangeDropOf(product), get_craft_name());
}

// Only the first entry of the price is read. The VIP extra is added to each product's own limit: 3
// a day with 2 extra allows 5 of this product and leaves the others' limits alone.
int ExchangePostBase::getExchangesPerDay(const ItemMeta& product) const {
    return exchangeDropOf(product)[get_craft_name()][0]["exchanges_per_day"].asInt() +
           VipManager::instance().additionalExchanges();
}

bool ExchangePostBase::isUnlimitedExchange(const ItemMeta& product) const {
    return exchangeDropOf(product)[get_craft_name()][0]["unlimited_exchange"].asBool();
}

int ExchangePostBase::getCompletedExchangesToday(int productID) const {
    return historyData_.contains(productID) ? historyData_.at(productID) : 0;
}

// ---- An exchange ----

// The server asks this too, so nobody gets what is locked or not on offer.
bool ExchangePostBase::canExchange(int productID) {
    // A product listed under two levels is judged by the first entry met, even if a later one
    // would let it through.
    for (const auto& [product, level] : products())
        if (product->id == productID) return ExchangeItem(*product, *this, level).canBeTaken();
    return false;
}

void ExchangePostBase::onBuyComplete(int itemId, const DropParams& dropNegativeParams,
                                     const DropParams& dropPositiveParams) {
    if (!canExchange(itemId)) return;
    // "productID" is what is being taken, while "itemID" is the post's own id. The drop settings
    // travel apart from these, as client parameters, and are picked up again when the command is
    // processed.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::EXCHANGE_PRODUCT, this, {{"productID", itemId}, {"itemID", objectDBID()}},
        {{"negatives", dropNegativeParams}, {"positives", dropPositiveParams}});
}

void ExchangePostBase::processLocalExchangeProduct(GameAction& action) {
    const ItemMeta* product = itemWithId(action.urlVars.get("productID", 0));
    // The check is repeated because the day's count or the levels may have changed while the
    // command was queued.
    if (!product || !canExchange(product->id)) return action.skip();
    const RewardManager& rewards = RewardManager::instance();
    rewards.processActionRewards(&meta(), exchangeDropOf(*product), get_craft_name(), action);
    rewards.processActionRewards(&meta(), exchangeDropOf(*product), get_collect_name(), action);
    // This has to follow both calls above, so that price and rewards alike are in the list. The
    // sign picks the settings: -5 takes "negatives", while 2 or 0 takes "positives". Without
    // client parameters the rewards stay as they are.
    for (RewardItem& reward : action.rewards)
        if (const char* flight = reward.requiredQuantity < 0 ? "negatives" : "positives";
            action.clientParams.contains(flight))
            reward.dropParams = action.clientParams.get<DropParams>(flight);
    action.events.push_back({"exchange_create", product->itemName});
    // Counted last, as canExchange above must still see the count without this exchange. The first
    // of the day starts from 0, and unlimited products are counted too.
    historyData_[product->id]++;
}

// A command of the same name still queued for this post blocks the action, and so does its
// removal.
bool ExchangePostBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return !inProcessRemoving && queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- Its day ----

void ExchangePostBase::loadObjectInfo(const XmlElement& element) {
    // Emptied first because emplace doesn't overwrite: old counts would otherwise win over the
    // loaded ones. For the same reason the first of two entries with one id is kept.
    historyData_.clear();
    for (const Json& entry : element.get<Json>("history_data"))
        historyData_.emplace(entry[INFO_HISTORY_ITEM_ID_ATTR].asInt(),
                             entry[INFO_HISTORY_QUANTITY_ATTR].asInt());
    BuildingBase::loadObjectInfo(element);
    if (timerForNextTick.isUndefined()) awaitMidnight();
}

void ExchangePostBase::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    // Two exchanges of product 5 are written as [{"i": 5, "q": 2}], the form that loadObjectInfo
    // reads.
    Json history = Json::array();
    for (const auto& [productID, quantity] : historyData_) {
        Json entry;
        entry.set(INFO_HISTORY_ITEM_ID_ATTR, productID);
        entry.set(INFO_HISTORY_QUANTITY_ATTR, quantity);
        history.add(entry);
    }
    element.setAttribute("history_data", history);
}

// Of the server, which may be at home in another zone.
void ExchangePostBase::awaitMidnight() {
    updateTick(TimeManager::instance().toClientTime(Period::runningNow(1).end) -
               tessel::Clock::instance().utc());
}

void ExchangePostBase::onObjectCreated() {
    BuildingBase::onObjectCreated();
    // The inherited time is a moment, not a delay, and is used up here so that it counts only
    // once. If it has passed already, say 5000 at a clock of 7000, the delay of -2000 becomes 1
    // and the tick still comes, clearing the old counts.
    if (const int64_t inherited = std::exchange(inheritedTickMs_, -1); inherited > 0)
        updateTick(std::max<int64_t>(inherited - tessel::Clock::instance().utc(), 1));
    else if (timerForNextTick.isUndefined())
        awaitMidnight();
}

// Carries the day over to the next stage, so that improving the post doesn't give fresh exchanges.
// The end of the day is only noted here; the replacement starts its tick in onObjectCreated.
void ExchangePostBase::inheritObjectInfo(ObjectBase& replacement) {
    auto* next = dynamic_cast<ExchangePostBase*>(&replacement);
    if (!next) return;
    next->historyData_ = historyData_;
    next->inheritedTickMs_ = timerForNextTick.milliseconds();
}

// An open window shows the new counts, as it is refreshed after every command.
bool ExchangePostBase::doTick(GameAction&) {
    // The next tick must be set here, or the counts would be emptied this once and never again by
    // the clock.
    historyData_.clear();
    awaitMidnight();
    return true;
}

// ---- Its windows ----

void ExchangePostBase::executeSmartActionInner(const ParametersCollection&) {
    WindowProvider::showWindow(openingWindowName(), {{"target", this}});
}

void ExchangePostBase::completeBuild() {
    BuildingBase::completeBuild();
    // Closed by its name alone, whichever post it was opened for.
    WindowProvider::closeWindow(openingWindowName());
}

}  // namespace wrenholt
