/*
 * Fetches a table of other games from a link in the dynamic config, keeps those that suit the
 * player, and pays for a followed link. loadState() starts the fetch, and readTable() fills the
 * public lists, may queue the window and ends with the notice of a coming update. For the reward,
 * receivePromoReward() queues a command and processLocalReceivePromoReward() pays it and notes the
 * version in gamePromoData_, which saveState() writes out. Both steps check that note, kept by
 * promotion id, against a second payment.
 */
#include "economy/offers/promotions/game_promo_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/offers/booked_as.h"
#include "economy/payments/payer_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

tessel::Json gamePromoSettings() {
    return GameContext::dynamicConfig->GamePromoManagerSettings();
}

}  // namespace

void GamePromoManager::loadState(const GameAction& action) {
    // The flag goes up with the first call, so until reset() lowers it a later answer can neither
    // overwrite versions noted meanwhile nor fetch the table again.
    if (std::exchange(firstSessionOnly_, true)) return;
    const auto received = action.xml.findElement("game_promo_manager_data").get<tessel::Json>("value");
    // Anything but an object leaves the old data as it is, so the lookups by id still have an
    // object to work on.
    if (received.isObject()) gamePromoData_ = received;
    if (WindowsManager::exists() && GameContext::dynamicConfig) fetchTable();
}

void GamePromoManager::saveState(XmlElement& element) const {
    element.setAttribute("value", gamePromoData_.write());
}

// ---- The table ----

bool GamePromoManager::isPromoting() {
    return !gamePromoSettings()["game_promo_data_link"].asText().empty();
}

void GamePromoManager::fetchTable() {
    const std::string link = gamePromoSettings()["game_promo_data_link"].asText();
    if (link.empty()) return;
    GameContext::resourceManager->loadText(link, this, &GamePromoManager::readTable, Force::yes)
        .onError.add(this, [link](const std::string& reason) {
            Analytics::trackWarningError("Download of '" + link + "' failed: " + reason);
        });
}

void GamePromoManager::readTable(const std::string& text) {
    const PromoTable table =
        PromoTable::parse(text, tessel::enumText(GameContext::apiManager->gamePlatform()));
    // A table that broke off at a bad line still brings the games above it. If not even the
    // platform's line could be read, the lists of the table before stay.
    if (table.games) {
        promoTitleLocalization = table.title;
        updateNotificationEnabled = table.updateNotificationEnabled;
        updateDate = table.updateDate;
        allPromoDataList = activePromoDataList = *table.games;
        std::erase_if(activePromoDataList, [&](const PromoData& promo) { return !IsPromoValid(promo); });
    }
    // An error keeps the window shut and leaves wasWindowOpened_ as it was, so a later table
    // without one can still open it.
    if (!table.error.empty())
        Analytics::trackWarningError("could not parse csv promo data: " + table.error);
    else if (!std::exchange(wasWindowOpened_, true) && !activePromoDataList.empty())
        WindowsManager::instance().showUnasked({UnaskedWindow::Kind::offer, "other games", [] {
                                                    WindowProvider::showWindow(Windows::GamePromoWindow);
                                                    return true;
                                                }});
    announceUpdate();
}

void GamePromoManager::announceUpdate() const {
    if (!updateNotificationEnabled || !updateDate) return;
    // The date is in milliseconds, the server's time in seconds: 90500 becomes 90, which at second
    // 30 leaves 60. A date that has passed gives zero or less and is not announced.
    const int64_t seconds = *updateDate / 1000 - TimeManager::instance().currentServerTimeInSeconds();
    if (seconds > 0) GameUpdateController::instance().onEnableUpdateMessageFromDoc(seconds);
}

bool GamePromoManager::IsPromoValid(const PromoData& promo) const {
    return promo.isEnabled && player().level >= promo.level &&
           GameShopUtils::isInATimeFrame(promo.dateStart, promo.dateFinish) &&
           (!promo.isPlayerPayer || PayerManager::instance().isPayer());
}

// ---- The reward ----

int GamePromoManager::receivedVersion(int id) const {
    // Without a record this is the lowest int, so that version 0 of a new promotion does not pass
    // for one already paid.
    return gamePromoData_[std::to_string(id)]["PromoVersion"].orElse(std::numeric_limits<int>::min()).asInt();
}

std::vector<RewardItem> GamePromoManager::getPromoRewards() const {
    return RewardManager::instance().getDropsBonusesRewards(gamePromoSettings()["rewards"],
                                                            REWARD_ACTION_NAME);
}

void GamePromoManager::receivePromoReward(const PromoData& promo) {
    if (!promo.isEnabled || isPromoRewardReceived(promo)) return;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::RECEIVE_PROMO_REWARD, this, {{"PromoId", promo.id}, {"PromoVersion", promo.version}});
}

bool GamePromoManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void GamePromoManager::processLocalReceivePromoReward(GameAction& action) {
    const int id = action.urlVars.get("PromoId", 0), version = action.urlVars.get("PromoVersion", 0);
    // The same command can be queued twice before the first is carried out; the second then stops
    // here. The test is for equality: with version 2 noted, version 3 pays again.
    if (receivedVersion(id) == version) return action.skip();
    RewardManager::instance().collectAllRequirements(gamePromoSettings()["rewards"], REWARD_ACTION_NAME,
                                                     action);
    bookDiamondsAs(TransactionManager::GAME_PROMO_TRANSACTION, action);
    gamePromoData_.child(std::to_string(id)).set("PromoVersion", std::to_string(version));
}

}  // namespace wrenholt
