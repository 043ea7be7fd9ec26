/*
 * Runs an offer with five tasks, a time limit and a reward at the end. loadState takes what the
 * server told into infoData_ and starts the ticker; commands mark tasks as done in that same
 * infoData_, which saveState writes out again. When all are done, completePromo sends the command
 * that pays and ends the offer; when the time runs out, onTick sends one that only ends it.
 * Handlers touch windows only where WindowsManager exists, since commands are also applied without
 * an interface.
 */
#include "economy/offers/promotions/app_promo_offer_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/booked_as.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "economy/rewards/reward_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/help/task_helper.h"
#include "social/neighbours/neighbors_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Read from the config at each call, so nothing here keeps an old copy of the settings.
tessel::Json appOfferSettings() {
    return GameContext::dynamicConfig->appOfferAction();
}

// social() may be null, and then the link is empty, as for a network without a group.
std::string socialGroupLink() {
    const SocialApiWrapper* social = GameContext::apiManager->social();
    return social ? social->groupLink() : "";
}

// A local build counts as no phone, even a mobile one, so it takes the ways of the social
// networks.
bool isOnPhone() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    return platform.isMobileBuild() && !platform.isLocal();
}

// Empty if there is none.
std::string communityPage() {
    // On a phone the page is the first one listed for the platform; anywhere else it is the group
    // of the social network.
    if (!isOnPhone()) return socialGroupLink();
    const GameUrlsConfig* game = GameContext::dynamicConfig->gameUrls.find("tilvane");
    const auto* pages = game ? game->communityUrls.find(GameContext::apiManager->gamePlatform()) : nullptr;
    return pages && !pages->empty() ? pages->front().url : "";
}

}  // namespace

// The offer may end during a visit.
void addPromotionCommands(GameActions& commands) {
    using Offer = AppPromoOfferManager;
    commands.add(Command::APP_PROMO_OFFER_TICK, &Offer::processLocalOfferTick,
                 {.isAllowedOnFriendFarm = true, .clearOnStop = false});
    commands.add(Command::APP_DAILY_BONUS_COMPLETE, &Offer::processLocalCompleteDailyBonus);
    commands.add(Command::APP_FRIENDS_INVITE_TASK, &Offer::processLocalFriendsInviteTask);
    // The handlers of the rate and group tasks read no variables: which task is done follows from
    // the command alone.
    commands.add(Command::APP_RATE_TASK, &Offer::processLocalRateTask);
    commands.add(Command::APP_PROMO_GROUP_TASK_COMPLETE, &Offer::processLocalGroupTaskComplete);
    commands.add(Command::APP_PROMO_COMPLETE, &Offer::processLocalCompletePromo);
    commands.add(Command::RECEIVE_PROMO_REWARD, &GamePromoManager::processLocalReceivePromoReward,
                 {.takes = {Variable::id("PromoId"), Variable::id("PromoVersion")}});
}

// ---- Beginning and end ----

void AppPromoOfferManager::loadState(const GameAction& action) {
    const auto told = action.xml.findElement("app_offer_data").get<tessel::Json>("value");
    // Anything but an object leaves the state as it was.
    if (!told.isObject()) return;
    infoData_ = told;
    ticker_.createTickFromServerTime(told[INFO_TIME_FINISH_DATE_ATTR].asLong(), 1500);
    // The state and the ticker are set before this, so the offer runs also where no panel can show
    // it.
    if (!UIContext::exists() || socialGroupLink().empty()) return;
    UIContext::instance().addDataSourceInPanels(*this);
    UIContext::instance().refreshOffersPanels();
}

void AppPromoOfferManager::saveState(XmlElement& element) const {
    // Removed first, so that an offer which has ended leaves no old value in the element.
    element.removeAttribute("value");
    if (isOfferActive()) element.setAttribute("value", infoData_.write());
}

// Only sends the command; the state is cleared when processLocalOfferTick applies it. The window
// is closed at once, so that nobody goes on with an offer whose time is up.
void AppPromoOfferManager::onTick() const {
    if (isUndefinedState() || !WindowsManager::exists()) return;
    WindowProvider::closeWindow(Windows::AppPromoOfferWindow);
    GameActionProcessor::actionsQueue().enqueueAction(Command::APP_PROMO_OFFER_TICK);
}

void AppPromoOfferManager::processLocalOfferTick(GameAction& action) {
    // The offer may have been completed while the tick was waiting; then there is nothing left to
    // end.
    if (isUndefinedState()) return action.skip();
    end();
}

// Both ways out come through here, the tick and the completion. The marks of the tasks live in
// infoData_ and go with it. The panels are refreshed last, when itemsData already sees the cleared
// state.
void AppPromoOfferManager::end() {
    ticker_.reset();
    infoData_ = {};
    refreshOffers();
}

// ---- The tasks ----

int AppPromoOfferManager::needNeighboursCount() {
    return appOfferSettings()["neighbours_need"].asInt();
}

int AppPromoOfferManager::neighboursCount() {
    return static_cast<int>(NeighborsManager::instance().gameNeighbours().size());
}

bool AppPromoOfferManager::levelTaskCompleted() const {
    return player().level >= requiredTaskLevel();
}

// Asked twice, by completePromo before it sends the command and by processLocalCompletePromo when
// that is applied.
bool AppPromoOfferManager::canCompletePromo() const {
    return joinCommunityTaskCompleted() && friendsTaskCompleted() && levelTaskCompleted() &&
           dailyBonusCompleted() && rateTaskCompleted();
}

std::string AppPromoOfferManager::getRateTaskTooltip() {
    // The phone is asked about first, because there the text doesn't depend on the social network.
    // Of the networks, LOCAL shares the text of VK, and one not named below gets the last text.
    if (isOnPhone()) return localized("app_promo_android_like_tooltip");
    switch (GameContext::apiManager->socialPlatform()) {
        case SocialPlatform::VK:
        case SocialPlatform::LOCAL:
            return localized("app_promo_thanx_vk_tooltip");
        case SocialPlatform::DR:
            return localized("app_promo_thanx_dr_tooltip");
        case SocialPlatform::OD:
            return localized("app_promo_thanx_od_tooltip");
        default:
            return localized("app_promo_thanx_mm_tooltip");
    }
}

// Marks a task once. A second command for the same task, or one after the end, is skipped and
// gives false, and the callers then do nothing more. The mark is saved along with infoData_.
bool AppPromoOfferManager::markDone(std::string_view task, GameAction& action) {
    if (isUndefinedState() || isDone(task)) {
        action.skip();
        return false;
    }
    infoData_.set(task, 1);
    return true;
}

// Watches the commands of others: when something is created whose item has the tag
// "daily_free_gold_pack", the daily task is reported by a command of its own. Only the side with
// windows sends it, or it would be sent from both.
void AppPromoOfferManager::onGameActionApplyChanges(const GameAction& action) const {
    if (isUndefinedState() || dailyBonusCompleted() || action.name() != Command::CREATE) return;
    const ItemMeta* item = itemNamed(action.urlVars["className"]);
    if (item && std::ranges::count(item->taskTagsAsList, "daily_free_gold_pack") > 0 &&
        WindowsManager::exists())
        GameActionProcessor::actionsQueue().enqueueAction(Command::APP_DAILY_BONUS_COMPLETE);
}

void AppPromoOfferManager::processLocalRateTask(GameAction& action) {
    // The mark is set on every side, the feedback opened only where there are windows. What comes
    // of the feedback isn't looked at.
    if (markDone(INFO_RATE_TASK_ATTR, action) && WindowsManager::exists())
        GameContext::apiManager->platform->handlePositiveFeedBack();
}

// The task is done also where there is no page to open: else the offer could never be completed there.
void AppPromoOfferManager::processLocalGroupTaskComplete(GameAction& action) {
    if (!markDone(INFO_GROUP_TASK_COMPLETE_ATTR, action) || !WindowsManager::exists()) return;
    const std::string page = communityPage();
    // An address of another kind is not opened, though the task stays done. Full screen is left
    // only after this, so it is kept when no page opens.
    if (!isWebOrStoreAddress(page)) return;
    PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    if (platform.fullScreen()) platform.setFullScreen(false);
    platform.redirectToUrl(page);
}

// ---- The rewards ----

std::string AppPromoOfferManager::objectReward() {
    return appOfferSettings()["object_reward"].asText();
}

// What the window can list beforehand. It reads the same "complete" branch that
// processLocalCompletePromo pays out; the object reward is not part of it and comes from
// objectReward().
ResourceRequirements AppPromoOfferManager::rewardsData() {
    return RewardManager::instance().collectAllRequirements(appOfferSettings()["rewards"], "complete");
}

void AppPromoOfferManager::completePromo() const {
    if (!canCompletePromo()) return;
    WindowProvider::closeWindow(Windows::AppPromoOfferWindow);
    GameActionProcessor::actionsQueue().enqueueAction(Command::APP_PROMO_COMPLETE);
}

// The server plays this too, and takes nobody's word that the tasks are done.
void AppPromoOfferManager::processLocalCompletePromo(GameAction& action) {
    // The settings and the state may have changed since the command was sent, so the tasks are
    // looked at again.
    if (!canCompletePromo()) return action.skip();
    RewardManager::instance().collectAllRequirements(appOfferSettings()["rewards"], "complete", action);
    const ItemMeta* object = itemNamed(objectReward());
    // A name that no item has only leaves out the object; the other rewards are still given.
    if (object) action.rewards.push_back({.meta = object, .requiredQuantity = 1});
    // Only rewards already in the action are booked, so this must follow both steps that add them.
    bookDiamondsAs(TransactionManager::FOR_APP_PROMO, action);
    // Ended before the windows are asked for, so that the offer is also over where there are none.
    end();
    if (!WindowsManager::exists()) return;
    // Must come before the help for the object, whose message box would otherwise be closed with
    // the rest.
    WindowsManager::instance().closeAll();
    if (object) TaskHelper::handleField("objectReward", {.text = {}, .withMessageBox = true});
}

// ---- In the panels of offers ----

void AppPromoOfferManager::openOfferWindow() const {
    if (isOfferActive()) WindowProvider::showWindow(Windows::AppPromoOfferWindow);
}

std::vector<SpecialOfferItem> AppPromoOfferManager::itemsData() const {
    // The time may be up before the tick's command has been applied; in between the state is still
    // there, but the panels no longer list the offer.
    if (!isOfferActive() || ticker_.isEllapsed()) return {};
    return {{.windowOpener = this,
             .offerItemParams = {},
             .name = name(),
             .imagePath = ResourcePaths::getItemBundleSpecificUrl(appOfferSettings()["icon_name"].asText()),
             .descriptionTitle = localized("reward_window_title"),
             .finishStatusOfferTime = ticker_.evalSecondsToFinish()}};
}

}  // namespace wrenholt
