/*
 * Lets the player open a chest, by a plain pick or by watching an advert. A tap passes the checks
 * in executeSmartAction, then goes either straight to pickObject or to a window that offers both
 * ways. processLocalPick carries out the pick: it gives the prepared rewards or draws new ones,
 * and then the chest goes, at once or after its opening. decorOpened_ keeps a chest from paying
 * out twice.
 */
#include "objects/decor/decor_reward_base.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_objects_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/object_commands.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

constexpr std::string_view pickRewardDrop = "pick_reward";

// Shared by all chests, so that the kinds of advert take turns across them.
struct ChestAdverts : Singleton<ChestAdverts> {
    int percentValue = 0;  // how many were asked for
};

}  // namespace

// It asks the queue, so that no way in which a command ends can leave the chests locked.
bool DecorRewardBase::pickAvailable() {
    // Counts picks that cost something, of whatever chest. While one is queued, taps on free
    // chests are ignored as well, but a free pick locks nothing.
    return GameActionProcessor::actionsQueue().countCommandsInQueueByFilter([](const GameAction& action) {
        const auto* chest = dynamic_cast<const DecorRewardBase*>(action.target());
        return chest && action.name() == Command::PICK &&
               !chest->pickRequirements().getNegativeRewardsArray().empty();
    }) == 0;
}

bool DecorRewardBase::isInterstitial() {
    // The count starts at 0, so the first advert is an interstitial, the second isn't, and so on.
    return ChestAdverts::instance().percentValue % 2 == 0;
}

ResourceRequirements DecorRewardBase::pickRequirements() const {
    return GameShopUtils::getResourceRequirements(meta(), Command::PICK);
}

// ---- What it has prepared ----

void DecorRewardBase::loadObjectInfo(const XmlElement& element) {
    if (std::string text; element.read(PREPARED_REWARDS, text)) preparedRewards = tessel::Json::parse(text);
    BuildingBase::loadObjectInfo(element);
}

void DecorRewardBase::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    if (checkPreparedRewards()) element.setAttribute(PREPARED_REWARDS, preparedRewards.write());
}

void DecorRewardBase::onObjectCreated() {
    BuildingBase::onObjectCreated();
    if (!meta().preparedRewards()) return;
    // The rewards are drawn when the chest is created, so that the same ones can be shown, saved
    // and later given.
    preparedRewards = tessel::Json::object();
    const auto prepare = [this](const std::vector<RewardItem>& rewards) {
        for (const RewardItem& reward : rewards) {
            const std::string& name = reward.meta->itemName;
            // Draws of the same item add up: 5 and then 3 make 8. Fractions are dropped.
            preparedRewards.set(name,
                                preparedRewards[name].asInt() + static_cast<int>(reward.requiredQuantity));
        }
    };
    const RewardManager& drops = RewardManager::instance();
    prepare(drops.getDropsBonusesRewards(defaultDropRoot(), Command::PICK));
    for (int i = 0; i < meta().repeatRewardCount(); i++)
        prepare(drops.drawRewards(defaultDropRoot(), pickRewardDrop, {.producedItem = &meta()}));
}

// ---- What the player asks for ----

void DecorRewardBase::executeSmartAction(const ParametersCollection& parameters) {
    if (decorOpened_ || !pickAvailable()) return;
    if (const auto errors = pickRequirements().errors; !errors.empty())
        return EnoughResourceInfoHelper::showResourceMessage(errors);
    executeSmartActionInner(parameters);
}

void DecorRewardBase::executeSmartActionInner(const ParametersCollection&) {
    if (!meta().needShowVideoButton() ||
        !RewardedVideoManager::instance().isAnyAdvAvailableAndConfigAllows(isVideoEnable()))
        return pickObject();
    const auto& videoRewards = RewardedVideoManager::instance().rewardsController;
    // The chest may be gone by the time the player answers, hence whileAlive around the handlers.
    showRewardVideoDialogWindow({.rewards = checkPreparedRewards()
                                                ? itemCounts(videoRewards.getPreparedRewards(*this))
                                                : itemCounts(pickRequirements().rewards),
                                 .rewardVideoTitle = localized("RewardedVideoRewardTitle"),
                                 .rewardVideoDesc = localized("bonusWindowVideoText_WildObjectChest"),
                                 .acceptButton2Desc = localized("btnTakeReward"),
                                 .accept2Handler = whileAlive(this, [this] { pickObject(); }),
                                 .videoHandler = whileAlive(this, [this] { onVideoButtonClickHandler(); }),
                                 .forRewardedVideo = !isInterstitial(),
                                 .closeAfterVideo = true});
}

void DecorRewardBase::pickObject() {
    sendCommand(Command::PICK, *this, {{"no_drop", meta().needOpenAnimation() ? "True" : "False"}});
}

// The advert brings the reward, so the chest just goes.
void DecorRewardBase::onVideoButtonClickHandler() {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    const auto onSuccess = whileAlive(this, [this] { removeBuild(); });
    // If the advert fails, the player still gets the chest's reward by a plain pick.
    const auto onFail = whileAlive(this, [this] { pickObject(); });
    if (isInterstitial())
        videos.viewInterstitialAd(itemName(), RewardedVideoManager::WithReward::yes, onSuccess, onFail, {},
                                  objectDBID());
    else
        videos.viewAd(itemName(), onSuccess, onFail, objectDBID());
    // Raised after the choice above; before it, the advert would be of the other kind than the
    // window was set up for.
    ChestAdverts::instance().percentValue++;
}

void DecorRewardBase::processLocalRemoveBuild(GameAction& action) {
    removeSelf(action);
    // Reported as a pick, whatever the action's own name, so that those who wait for picks hear of
    // this chest too.
    action.events.push_back({std::string(Command::PICK), itemName()});
}

// ---- What commands do ----

void DecorRewardBase::processLocalPick(GameAction& action) {
    // A second pick in the queue, or one for a chest that an advert has paid for, must not give
    // rewards again.
    if (decorOpened_ || RewardedVideoManager::instance().isPaidByVideo(*this)) return action.skip();
    checkPreparedRewards() ? addPreparedRewards(action) : addDrawnRewards(action);
    // Set before removeSelf, which reads it to tell an opening from a plain removal.
    decorOpened_ = true;
    if (meta().isChest()) playSound(soundOpenChest());
    if (!meta().needOpenAnimation()) return removeSelf(action);
    rewards_ = action.rewards;
    replaceSelfOrRemove(action);
}

void DecorRewardBase::addPreparedRewards(GameAction& action) const {
    // A name for which no item is found is passed over and doesn't hold up the other rewards.
    for (const auto& [name, count] : preparedRewards.members())
        if (const ItemMeta* item = itemNamed(name))
            action.rewards.push_back({.meta = item,
                                      .requiredQuantity = static_cast<double>(count.asInt()),
                                      .transactionType = TransactionManager::ITEM_ACTION});
    RewardManager::instance().checkCosts(action);
    action.events.push_back({action.name(), itemName(), state()});
}

void DecorRewardBase::addDrawnRewards(GameAction& action) const {
    const RewardManager& drops = RewardManager::instance();
    // These draws come on top of the item's own rewards for the command; with a count of 0 there
    // are just those.
    for (int i = 0; i < meta().repeatRewardCount(); i++)
        drops.processActionRewards(defaultDropRootByState(), pickRewardDrop, action);
    drops.processActionRewards(&meta(), defaultDropRootByState(), action.name(), action, state());
}

// It is no part of a location's building progress.
void DecorRewardBase::removeSelf(GameAction& action) {
    RewardedVideoManager::instance().forgetVideoFor(*this);
    // The chest stays for its opening only if this very action is aimed at it and it has a view to
    // show; otherwise the base class removes it at once.
    const bool opensFirst = decorOpened_ && meta().needOpenAnimation() && view && action.target() == this;
    if (!opensFirst) return ObjectBase::removeSelf(action);
    action.events.push_back({"remove", itemName(), state()});
    inProcessRemoving = true;
    // The world forgets the chest now, while its view stays for the animation; the base class's
    // removeSelf isn't called on this way.
    WorldObjectsManager::instance().unRegisterObject(*this);
    isAnimated_ = true;
}

}  // namespace wrenholt
