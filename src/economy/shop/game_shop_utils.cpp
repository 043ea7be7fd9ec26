// The part of the rule book that says what things cost, and whether the player can pay.
#include "economy/shop/game_shop_utils.h"

#include <cmath>
#include <fmt/ranges.h>

#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/storage/shed_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Prices shown and prices checked both come through here, so they agree on the states that
// ABTestManager returns for the item.
Json dropOf(const ItemMeta& item, int state) {
    return ABTestManager::instance().abtestObjectStatesWrap(item)[state]["drop"];
}

// The helpers that show messages take a list, hence a list of one. The name may be unknown to the
// config, so the pointer goes through orNone.
std::vector<ResourceError> lackOf(std::string_view itemName, int64_t required, int64_t current) {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(itemName);
    return {{ResourceError::INSUFFICIENT_RESOURCE, ItemMeta::orNone(item), required, current}};
}

// Having exactly the required amount is enough: 50 of 50 passes silently, 49 of 50 fails and can
// show a message with both numbers.
bool isEnough(std::string_view itemName, int64_t required, int64_t current, ShowMessage showMessage) {
    if (current < required && showMessage == ShowMessage::yes)
        EnoughResourceInfoHelper::showResourceMessage(lackOf(itemName, required, current));
    return current >= required;
}

// The player is offered one more, however many he lacks.
bool isEnoughHelp(std::string_view itemName, int64_t required, int64_t current, ShowMessage showMessage) {
    // Only the window gets 1 and 0. With 5 required and 2 in hand, the result still compares 2
    // with 5.
    if (current < required && showMessage == ShowMessage::yes)
        EnoughResourceInfoHelper::showResWindow(lackOf(itemName, 1, 0),
                                                EnoughResourceInfoHelperType::TYPE_OTHER);
    return current >= required;
}

}  // namespace

// ---- Can he pay? ----

bool GameShopUtils::isEnoughToBuy(const ItemMeta& item, std::string_view command, ShowMessage showMessage,
                                  int state, int64_t quantity) {
    // Comes first, so an item waiting in the shed passes before its price or limits are looked at.
    if (isFreeAfford(item)) return true;
    // Refuses without a message even for ShowMessage::yes, so a caller can't take false to mean
    // that the player was told something.
    if (PaymentsRewardsStorageManager::instance().isInProcessOfBuy(item.itemName)) return false;
    const std::vector<ResourceError> errors = getBuyRequirements(item, command, state, quantity).errors;
    if (!errors.empty() && showMessage == ShowMessage::yes)
        EnoughResourceInfoHelper::showResourceMessage(errors);
    return errors.empty();
}

// As the definition says. What an unlock has lifted was paid for by the unlock.
bool GameShopUtils::hasPrice(const ItemMeta& item, std::string_view command, int state) {
    const Json root = dropOf(item, state);
    // A line of -50 coins is a cost and one of +10 is a gain. Conditions are negative as well,
    // which is why isCondition has to sort them out. Names that the config doesn't know are
    // ignored.
    const auto isCost = [](const Json::Member& line) {
        const ItemMeta* resource = itemNamed(line.first);
        return resource && line.second["min_quantity"].asDouble() < 0 &&
               !RewardManager::instance().isCondition(*resource);
    };
    for (const Json& drop : root[RewardManager::instance().getPreprocessedAction(root, command)])
        for (const Json& lines : drop["items"])
            if (std::ranges::any_of(lines.members(), isCost)) return true;
    return false;
}

bool GameShopUtils::isFreeAfford(const ItemMeta& item) {
    return ShedManager::instance().hasObjectInShed(item);
}

bool GameShopUtils::isEnoughPremiumCurrency(int64_t required, ShowMessage showMessage) {
    return isEnough(ResourceNames::PREMIUM_CURRENCY, required, player().premium, showMessage);
}

bool GameShopUtils::isEnoughCoins(int64_t required, ShowMessage showMessage) {
    return isEnough(ResourceNames::GAME_COINS, required, player().game_coins, showMessage);
}

// Uses isEnough, so its message names the real numbers, unlike the four checks below, which offer
// one more piece.
bool GameShopUtils::isEnoughMiniGameDoubleLives(int required, ShowMessage showMessage) {
    return isEnough(ResourceNames::MINI_GAME_DOUBLE_LIVE, required, player().miniGameDoublesLives,
                    showMessage);
}

bool GameShopUtils::isEnoughMiniGameDoubleTips(int required, ShowMessage showMessage) {
    return isEnoughHelp(ResourceNames::MINI_GAME_DOUBLE_TIP, required, player().miniGameDoublesTips,
                        showMessage);
}

bool GameShopUtils::isEnoughMiniGameBubblesReshuffle(int required, ShowMessage showMessage) {
    return isEnoughHelp(ResourceNames::MINI_GAME_BUBBLE_RESHUFFLE, required,
                        player().miniGameBubblesReshuffle, showMessage);
}

bool GameShopUtils::isEnoughMiniGameBubblesUniversalBall(int required, ShowMessage showMessage) {
    return isEnoughHelp(ResourceNames::MINI_GAME_BUBBLE_UNIVERSAL_BALL, required,
                        player().miniGameBubblesUniversalBall, showMessage);
}

bool GameShopUtils::isEnoughMiniGameBubblesStepBack(int required, ShowMessage showMessage) {
    return isEnoughHelp(ResourceNames::MINI_GAME_BUBBLE_STEP_BACK, required, player().miniGameBubblesStepBack,
                        showMessage);
}

bool GameShopUtils::buyPseudoItem(const ItemMeta& item, int64_t quantity, TryVideoCreate tryVideoCreate) {
    // The command is settled before the checks, so the price that is checked belongs to the
    // command that is queued. Without an available advert the purchase falls back to CREATE and
    // its ordinary price.
    const bool byVideo =
        tryVideoCreate == TryVideoCreate::yes && RewardedVideoManager::instance().adIsAvailable();
    const std::string_view command = byVideo ? Command::CREATE_BY_VIDEO : Command::CREATE;
    if (!item.pseudoItem || quantity < 1) return false;
    if (isOnlyDoneAtHome(command, "youCanBuyItemsOnlyAtHome")) return false;
    if (!isEnoughToBuy(item, command, ShowMessage::yes, 0, quantity)) return false;
    // One action carries the whole quantity. True means that it was queued, not that it has been
    // carried out.
    GameActionProcessor::actionsQueue().enqueueAction(command,
                                                      {{"className", item.itemName}, {"quantity", quantity}});
    return true;
}

// ---- Costs and gains ----

ResourceRequirements GameShopUtils::getResourceRequirements(const ItemMeta& item, std::string_view command,
                                                            int state) {
    return RewardManager::instance().collectAllRequirements(dropOf(item, state), command);
}

ResourceRequirements GameShopUtils::getBuyRequirements(const ItemMeta& item, std::string_view command,
                                                       int state, int64_t quantity) {
    // isEnoughToBuy relies on the multiplier: five pieces are checked together, not as five
    // purchases that could each be paid alone.
    return RewardManager::instance().collectAllRequirements(dropOf(item, state), command,
                                                            {.producedItem = &item, .multiplier = quantity});
}

int64_t GameShopUtils::getCountByResourceName(std::string_view resourceName, const ItemMeta& item,
                                              std::string_view command, int state,
                                              const ItemMeta* producedItem) {
    const ResourceRequirements requirements = RewardManager::instance().collectAllRequirements(
        dropOf(item, state), command, {.producedItem = producedItem});
    // Adds up each line with this name, so costs and gains offset each other: -100 and +30 give
    // -70. A fraction is cut off per line before adding, so two lines of 1.5 give 2. A result of 0
    // may mean that no line has the name; hasPrice is there to tell whether a price exists.
    int64_t count = 0;
    for (const RewardItem& reward : requirements.rewards)
        if (reward.meta->itemName == resourceName) count += static_cast<int64_t>(reward.requiredQuantity);
    return count;
}

const ItemMeta* GameShopUtils::getSingleReward(const ItemMeta& item, std::string_view command, int state) {
    // A product named by the item wins over whatever the command's requirements hold. If the
    // config doesn't know that product, the result is null and the rewards aren't tried.
    if (const std::string product = item.collectProduct(); !product.empty())
        return GameContext::dynamicConfig->getItemMetaByName(product);
    const std::vector<RewardItem> rewards = getResourceRequirements(item, command, state).rewards;
    return rewards.empty() ? nullptr : rewards.front().meta;
}

std::optional<ResourceError> GameShopUtils::unlockOfItem(const ItemMeta& item, std::string_view action) {
    const ResourceRequirements requirements = getResourceRequirements(item, action);
    // The error is returned by value, because the requirements it was found in end with this call.
    if (const ResourceError* error = requirements.firstUnlockerError()) return *error;
    return {};
}

std::string GameShopUtils::getPreprocessedAction(const ItemMeta& item, std::string_view command,
                                                 int quantityInstanceCount, int state) {
    return RewardManager::instance().getPreprocessedAction(dropOf(item, state), command,
                                                           quantityInstanceCount);
}

// Each gain starts a line of its own, and the heading starts one too, so the text can be put
// straight after a name. Quantities lose their fraction before they are multiplied: 2.5 in 3 sets
// is shown as 6.
std::string GameShopUtils::getContentTooltip(const ResourceRequirements& requirements, int sets) {
    std::string gains;
    for (const RewardItem& gain : requirements.getPositiveRewardsArray())
        gains += "\n" + LanguageHelper::getObjectsPluralFormWithQuantity(
                            *gain.meta, sets * static_cast<int64_t>(gain.requiredQuantity));
    return gains.empty() ? "" : "\n" + GameContext::text->get("uiShopContentTooltip") + " " + gains;
}

std::string GameShopUtils::getSellObjectMessage(const ItemMeta& item, int state, int amount) {
    LocalizationManager& text = *GameContext::text;
    std::vector<std::string> gains;
    for (const RewardItem& reward : getResourceRequirements(item, Command::SELL, state).rewards)
        if (reward.requiredQuantity > 0)
            gains.push_back(LanguageHelper::getObjectsPluralFormWithQuantity(
                *reward.meta, static_cast<int64_t>(reward.requiredQuantity)));

    // The item's own question is used as it stands. If it has none, or its text is empty, a
    // general one is filled with the description and asks about removing or selling, depending on
    // whether there are gains.
    std::string question = item.onSellOfferText().empty() ? "" : text.get(item.onSellOfferText());
    if (question.empty())
        question =
            formatText(text.get(gains.empty() ? "msgYouSureWantRemoveObject" : "msgYouSureWantSellObject"),
                       item.description);
    if (gains.empty()) return question;

    std::string howMany;
    // The amount adds only these words and doesn't multiply the gains. The leading space belongs
    // to them, so that for a single piece the full stop follows the gains directly.
    if (amount > 1) {
        const std::string forms[] = {text.get("items_plural1"), text.get("items_plural2"),
                                     text.get("items_plural3")};
        howMany =
            " " + formatText(text.get("storageInQuantity"),
                             fmt::format("{} {}", amount, LanguageHelper::getPluralForm(amount, forms)));
    }
    return fmt::format("{} {} {}{}.", question, text.get("you_will_receive"), fmt::join(gains, ", "),
                       howMany);
}

// Each further diamond buys 390 seconds more than the one before it.
int GameShopUtils::getSpeedPremiumCurrencyCost(double seconds) {
    // Less than a second is free, while a whole second already costs 2.
    if (seconds < 1) return 0;
    constexpr double step = 780;
    // Solves seconds = 195 * n * (n + 2) for n, which is then rounded up and raised by one. 585
    // seconds give n = 1 and cost 2, 586 cost 3, 1560 still cost 3, and an hour gives about 3.4
    // and costs 5. Above 70200 seconds the price stays at MAX_PREMIUM_COST. The cap is applied to
    // the double, before the cast, so a huge time can't overflow the int.
    const double steps = (std::sqrt(4 * step * std::ceil(seconds) + step * step) - step) / step;
    return static_cast<int>(std::min<double>(std::ceil(steps) + 1, MAX_PREMIUM_COST));
}

int GameShopUtils::speedUpGoldCost(int64_t secondsRemaining, float minuteGoldCost) {
    // Adding 59 rounds up to whole minutes: 60 seconds are 1 minute, 61 are 2, and 0 or less are
    // none. The price is rounded up again, so 3 minutes at 1.5 cost 5. There is no upper bound
    // here.
    const int64_t minutes = (std::max<int64_t>(secondsRemaining, 0) + 59) / 60;
    return static_cast<int>(std::ceil(static_cast<float>(minutes) * minuteGoldCost));
}

}  // namespace wrenholt
