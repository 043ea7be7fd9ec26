// What the rows of the history say.

#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "quests/campaigns/task_event_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Kind = TransactionManager;

// Kinds whose words need nothing from the parameters. A kind that is neither here nor in
// transactionName's switch gets msgTransDefault, so a new one needs an entry to have words of its
// own.
constexpr std::pair<int, std::string_view> transactionNames[] = {
    {Kind::GIFT_FOR_ACCEPT_INVITE, "msgTransGiftForAcceptInvite"},
    {Kind::GIFT_FROM_ADMIN, "msgTransGiftFromAdmin"},
    {Kind::BUY_GOLD_FOR_MONEY, "msgTransBuyGoldForMoney"},
    {Kind::BUY_COINS_FOR_MONEY, "msgTransBuyCoinsForMoney"},
    {Kind::GIFT_FROM_DEVS, "msgTransGiftFromDevs"},
    {Kind::LEVEL_UP, "msgTransLevelUp"},
    {Kind::SPEED_UP_ORDER, "msgTransSpeedUpOrder"},
    {Kind::WHEEL_OF_FORTUNE, "msgTransWheelOfFortune"},
    {Kind::FOR_APP_PROMO, "msgTransForAppPromo"},
    {Kind::CHEAT, "msgTransCheat"},
    {Kind::CUSTOMER, "msgTransCustomer"},
    {Kind::COINS_CHEAT, "msgTransCoinsCheat"},
    {Kind::BUY_BUFF_ITEM, "msgTransBuyBuffItem"},
    {Kind::CREATE_PAYMENT_TRANSACTION, "msgTransCreatePaymentTransaction"},
    {Kind::USE_PAYMENT_TRANSACTION, "msgTransUsePaymentTransaction"},
    {Kind::USE_PAYMENT_CURRENCY, "msgTransUsePaymentCurrency"},
    {Kind::BUY_PREMIUM_BUFF, "msgTransBuyPremiumBuff"},
    {Kind::FB_PROMO_REWARD, "msgTransFbPromoReward"},
    {Kind::START_ATTRS, "msgTransStartAttrs"},
    {Kind::NEWS_READ, "msgNewsRead"},
    {Kind::CONTEST, "msgTransContestComplete"},
    {Kind::RELIC_INSTANT_REWARD, "msgRelicInstantReward"},
    {Kind::REWARDED_VIDEO_REWARD, "msgRewardedVideoReward"},
    {Kind::SPEEDRUN_TASK_COMPLETE, "msgSpeedrunTaskComplete"},
    {Kind::COMPENSATION_REWARD, "msgCompensationReward"},
    {Kind::EXPEDITION_REWARD, "msgTravellerExpeditionComplete"},
};

// The number keeps its sign, but the plural form goes by its size: -1 takes the same form as 1.
std::string diamondsText(int64_t amount) {
    const ItemMeta& gold = ItemMeta::orNone(itemNamed(ResourceNames::PREMIUM_CURRENCY));
    return fmt::format("{} {}", amount, LanguageHelper::getObjectsPluralForm(gold, std::abs(amount)));
}

// An empty title would leave a gap in the sentence, so the general text stands in for it. The
// title is escaped so that characters in it are not read as markup.
std::string withTitle(std::string_view key, const std::string& title) {
    return title.empty() ? localized("msgTransDefault") : formatText(localized(key), escapeMarkup(title));
}

// By its definition, as a task that is done is no longer among the player's.
std::string taskComment(const TransactionItem& transaction) {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    const int id = TransactionManager::getTaskId(transaction);
    // The config is asked first whether it has the task. If not, the empty title makes withTitle
    // choose the default text.
    const std::string title = config.hasTaskWithId(id) ? config.getTaskById(id).name : "";
    if (transaction.mentions("task_reward") || transaction.mentions("goal_reward"))
        return withTitle("msgTransQuestComplete", title);
    // Empty and not the default text: setTransactionFormat takes an empty name here as the sign to
    // drop the price as well.
    return transaction.mentions("goal_unlock") ? withTitle("msgTransQuestGoalUnlock", title) : "";
}

// An event that the manager doesn't find has no title, which also ends in the default text.
std::string eventComment(std::string_view key, std::string_view eventName) {
    const TaskEventBase* event = TaskEventManager::instance().getEventByName(eventName);
    return withTitle(key, event ? event->eventTitle() : "");
}

std::string taskEventComment(const TransactionItem& transaction) {
    // The order counts: parameters with both words are read as a completed event. The word is then
    // the key for the event's name, so "start harvest." looks up "harvest".
    for (const auto& [word, key] : {std::pair{Kind::COMPLETE_TASK_EVENT_PREFIX, "msgTransTaskEventComplete"},
                                    {Kind::START_TASK_EVENT_PREFIX, "msgTransTaskEventStart"}})
        if (transaction.mentions(word)) return eventComment(key, transaction.parameter(word));
    return {};
}

// Kinds that need the parameters are handled first. Their result is final even when it is empty;
// the table is not asked after them.
std::string transactionName(const TransactionItem& transaction) {
    switch (transaction.transactionTypeId) {
        case Kind::ITEM_ACTION:
            return TransactionManager::getItemActionComment(transaction);
        case Kind::TASK_ACTION:
            return taskComment(transaction);
        case Kind::TASK_EVENT_ACTION:
            return taskEventComment(transaction);
        case Kind::SPEEDRUN_TASK_REWARD:
            return TransactionManager::getSpeedrunComment(transaction);
        case Kind::ADD_TASK_EVENT_TIME:
            return eventComment("msgTransAddTaskEventTime",
                                TransactionManager::getTaskEventName(transaction));
    }
    for (const auto& [kind, key] : transactionNames)
        if (kind == transaction.transactionTypeId) return localized(key);
    return localized("msgTransDefault");
}

std::string dayOf(const TransactionItem& transaction) {
    // createdAt is kept as JSON, so its quotes have to go before it can be parsed. If that fails,
    // the row has no date.
    const auto time = Date::parse(StringHelper::replaceAll(transaction.createdAt, "\"", ""));
    return time ? Date::dayAndMonth(tessel::toLocalDate(*time)) : "";
}

}  // namespace

// The balance is the one after the transaction: 120 before and -20 added give 100.
TransactionTexts TransactionManager::setTransactionFormat(const TransactionItem& transaction) {
    TransactionTexts texts{
        .name = transactionName(transaction),
        .date = dayOf(transaction),
        .price = getGameMoneyPrice(transaction),
        .balance = diamondsText(transaction.beforeTransactionPremium + transaction.addPremiumValue)};
    const int kind = transaction.transactionTypeId;
    // Replaces the premium amount set above with the money that was paid.
    if (kind == CREATE_PAYMENT_TRANSACTION) texts.price = getRealMoneyPrice(transaction);
    // Task transactions without words show no price either. Other kinds keep theirs even if the
    // name is empty.
    if (texts.name.empty() && (kind == TASK_ACTION || kind == TASK_EVENT_ACTION)) texts.price.clear();
    return texts;
}

std::string TransactionManager::getGameMoneyPrice(const TransactionItem& transaction) {
    return diamondsText(transaction.addPremiumValue);
}

// The amount is rounded just to choose the plural form: 1.99 takes the form for 2, but is
// formatted as 1.99. Without a store the currency word stays empty.
std::string TransactionManager::getRealMoneyPrice(const TransactionItem& transaction) {
    const float amount = getCashPriceBasedOnExchangeRate(transaction.money);
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    const std::string currency =
        store ? LanguageHelper::getPluralForm(std::llrint(amount), store->currencyForms()) : "";
    return LanguageHelper::formatCurrency(amount) + " " + currency;
}

// The value serves to look up a cost name, whose price the store then gives in its own currency.
// If the store or the name is missing, the number itself is the amount, so 5 stays 5.
float TransactionManager::getCashPriceBasedOnExchangeRate(int value) {
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    const std::string costName = PaymentsSetManager::instance().getCostNameByValue(value);
    return store && !costName.empty() ? store->getExchangedCurrency(costName, 1) : static_cast<float>(value);
}

std::string TransactionManager::getItemActionComment(const TransactionItem& transaction) {
    const std::string_view kind = transaction.parameter(ITEM_ACTION_COMMENT_PREFIX);
    const std::string item = escapeMarkup(transaction.meta().description);
    if (kind == "speed_up") return formatText(localized("msgTransSpeedUpItem"), item);
    if (kind != "bought") return {};
    // Not below 1, so a count of 0 still reads as one item.
    const int count = std::max(Json(transaction.parameter("count:")).asInt(), 1);
    return formatText(localized("msgTransBoughtItem"), count, item);
}

std::string TransactionManager::getSpeedrunComment(const TransactionItem& transaction) {
    // The name is cut at a comma, unlike the other values, so it may contain full stops.
    const SpeedrunTask* speedrun =
        SpeedrunManager::instance().getByName(transaction.parameter(SPEEDRUN_NAME_PREFIX, ','));
    return speedrun ? speedrun->titleText() : "";
}

int TransactionManager::getTaskId(const TransactionItem& transaction) {
    return Json(transaction.parameter(TASK_EVENT_PREFIX)).asInt();
}

// The key has no colon, so the one character behind it is skipped as the separator:
// "taskName:fair." gives "fair".
std::string TransactionManager::getTaskEventName(const TransactionItem& transaction) {
    return std::string(transaction.parameter(TASK_NAME_PREFIX));
}

}  // namespace wrenholt
