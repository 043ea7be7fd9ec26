/*
 * Holds the state of a series of shots, that is the score, the last result and the numbers rolled
 * ahead, and answers from it what the window and the command handlers need to know. A request of
 * the player only checks the state and puts a command in the queue; the handlers check again and
 * then change the score. Opening the range asks for numbers if there are none, each shot uses up
 * the first of them, and taking the prize sets the score back to zero. Prizes and scores come from
 * the item's settings, the promotion and the rating from their managers.
 */
#include "minigames/shooting_range/shooting_range_base.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/promotions.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/object_commands.h"
#include "platform/users/user_manager.h"
#include "social/ratings/rate_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

// ---- The ladder ----

ShootingRangeRewardMetaList ShootingRangeRewardMeta::load(const Json& rungs) {
    ShootingRangeRewardMetaList ladder;
    for (const Json& rung : rungs)
        ladder.push_back({rung, rung["required_score"].asInt()});
    // Finding the first rung ahead and taking the last two reached both rely on this order. Rungs
    // with equal scores keep the order of the settings.
    std::ranges::stable_sort(ladder, {}, &ShootingRangeRewardMeta::requiredScore);
    return ladder;
}

ResourceRequirements ShootingRangeRewardMeta::rewards() const {
    return RewardManager::instance().collectAllRequirements(jsonMeta, "reward", {.includeRandom = false});
}

const ShootingRangeRewardMetaList& ShootingRangeBase::rewardsMetaList() const {
    // The ladder is built at the first call and kept, so later changes of the settings don't reach
    // this object.
    if (!rewardsMetaList_) rewardsMetaList_ = ShootingRangeRewardMeta::load(meta().shootingRewards());
    return *rewardsMetaList_;
}

int ShootingRangeBase::findFirstNotReadyRewardIndex() const {
    const auto isAhead = [this](const ShootingRangeRewardMeta& rung) {
        // A score equal to the requirement reaches the rung. As the ladder is sorted, the index
        // found is also the number of rungs reached: with rungs at 5, 20 and 50, a score of 20
        // gives 2.
        return shootingRangeScore_ < rung.requiredScore;
    };
    return static_cast<int>(std::ranges::find_if(rewardsMetaList(), isAhead) - rewardsMetaList().begin());
}

ShootingRangeRewardMetaList ShootingRangeBase::readyRewardsMeta() const {
    const ShootingRangeRewardMetaList& ladder = rewardsMetaList();
    // This is one past the last rung to return. With rungs at 5, 20 and 50, a score of 50 gives 3
    // and so the rungs 20 and 50; a score of 5 gives just the first. A score of 3 gives none,
    // while 0 gives the first as a preview, unless the ladder is empty.
    const int end =
        shootingRangeScore_ == 0 ? std::min<int>(std::ssize(ladder), 1) : findFirstNotReadyRewardIndex();
    return {ladder.begin() + std::max(end - 2, 0), ladder.begin() + end};
}

// ---- What the server tells ----

void ShootingRangeBase::loadObjectInfo(const XmlElement& element) {
    element.read("shooting_range_score", shootingRangeScore_);
    element.read("last_shot_score", lastShotScore_);
    // Without the attribute the numbers already held stay; with it they are replaced as a whole,
    // not added to.
    if (element.hasAttribute("sequence_roll_of_shots")) {
        sequenceRollOfShots_.clear();
        for (const Json& number : element.get<Json>("sequence_roll_of_shots"))
            sequenceRollOfShots_.push_back(number.asInt());
    }
    BuildingBase::loadObjectInfo(element);
}

void ShootingRangeBase::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    element.setAttribute("shooting_range_score", shootingRangeScore_);
    element.setAttribute("last_shot_score", lastShotScore_);
    element.setAttribute("sequence_roll_of_shots", Json::array(sequenceRollOfShots_));
}

// ---- What the player asks for ----

void ShootingRangeBase::executeSmartAction(const ParametersCollection&) {
    WindowProvider::showWindow(openingWindowName(), {{"target", this}});
    tryGenerateSequenceRollOfShots();
}

// A shot may wait together with the question for more of them.
bool ShootingRangeBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // Each of these commands is held back only by another of its own kind for this object, or by
    // the removal of the object. All other actions follow the rules of buildings.
    for (const std::string_view own : {Command::SHOOTING_RANGE_SHOOT, Command::SHOOTING_RANGE_TAKE_REWARD,
                                       Command::SHOOTING_RANGE_GENERATE_SHOTS, Command::MOVE})
        if (actionName == own)
            return !inProcessRemoving && queue.getQuantityCmdCountWithObject(this, actionName) == 0;
    return BuildingBase::objectActionStatus(queue, actionName);
}

bool ShootingRangeBase::canShoot() const {
    // A miss ends the series only if something was scored before it. At score 12 a last shot of 0
    // forbids the next one until the prize is taken; at score 0 the player may go on after a miss.
    return hasShots() && shootingRangeScore_ < maxScore() &&
           (lastShotScore_ != 0 || shootingRangeScore_ == 0);
}

bool ShootingRangeBase::isNeedShot() const {
    // The cost is collected as a requirement without being paid, and an error in the result means
    // that something is lacking.
    return !RewardManager::instance()
                .collectAllRequirements(defaultDropRoot(), Command::SHOOTING_RANGE_SHOOT,
                                        {.includeRandom = false})
                .errors.empty();
}

const ItemMeta* ShootingRangeBase::shotAmmoMeta() const {
    return itemNamed(meta().ammo());
}

int64_t ShootingRangeBase::currentShotAmmo() const {
    const ItemMeta* ammo = shotAmmoMeta();
    return ammo ? RewardManager::instance().getResourceGetter(*ammo) : 0;
}

int ShootingRangeBase::nextShootScore(int probability) const {
    std::optional<int> bracketEnd;
    Json bracket;
    // The bracket wanted has the smallest end that is not below the score, whatever order the
    // settings have. With ends 20 and 100, a score of 20 still uses "20" and a score of 21 uses
    // "100".
    for (const auto& [key, numbers] : meta().shootingScores().members()) {
        const int end = Json(key).asInt();
        if (end < shootingRangeScore_ || (bracketEnd && end >= *bracketEnd)) continue;
        bracketEnd = end;
        bracket = numbers;
    }
    // Both bounds belong to the range, and the first range that fits decides. With 10 to 99
    // scoring 7, the number 10 gives 7 and the number 9 gives 0.
    for (const Json& numbers : bracket)
        if (numbers["min_value"].asInt() <= probability && probability <= numbers["max_value"].asInt())
            return numbers["score"].asInt();
    return 0;
}

void ShootingRangeBase::shootingRangeShoot() {
    // This must come first, as nextProbability reads the front of the numbers and there may be
    // none.
    if (!canShoot()) return;
    // Both values describe the state the player saw. The handler works them out again and skips
    // the shot if either differs.
    sendCommand(
        Command::SHOOTING_RANGE_SHOOT, *this,
        {{"shootingRangeScore", shootingRangeScore_}, {"nextShootScore", nextShootScore(nextProbability())}});
}

// The server has no queue: it rolls them when the client asks.
void ShootingRangeBase::tryGenerateSequenceRollOfShots() {
    // Runs on opening and after each shot, and does nothing while numbers are left or while the
    // object has no view.
    if (!hasShots() && view) sendCommand(Command::SHOOTING_RANGE_GENERATE_SHOTS, *this);
}

void ShootingRangeBase::shootingRangeTakeReward(ParametersCollection clientParams) {
    if (shootingRangeScore_ == 0) return;
    URLVariables variables{{"itemID", objectDBID()}, {"shootingRangeScore", shootingRangeScore_}};
    // The parameter is sent only for a full score during a promotion, because the handler takes
    // its mere presence as a claim to the multiple.
    if (promotion() && shootingRangeScore_ == maxScore()) variables.set("quantity", multiplierByPromotion());
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::SHOOTING_RANGE_TAKE_REWARD, this, std::move(variables), std::move(clientParams));
}

// ---- The promotion ----

const ShootingRangePromotion* ShootingRangeBase::promotion() const {
    const auto* found = PaymentsSetManager::instance().paymentSetPromotionItems().find(
        ShootingRangePromotion::PROMOTION_NAME);
    // The result is null both when no such promotion is listed and when the entry has another
    // type; the methods below read null as no promotion.
    return found ? dynamic_cast<const ShootingRangePromotion*>(found->get()) : nullptr;
}

int ShootingRangeBase::multiplierByPromotion() const {
    return promotion() ? promotion()->multiplier() : 1;
}

int64_t ShootingRangeBase::getTimeToFinishPromotion() const {
    return promotion() ? promotion()->finishStatusOfferTime() : -1;
}

int64_t ShootingRangeBase::superPrizeCount() const {
    const auto& ladder = rewardsMetaList();
    // Only a rung at exactly the full score counts as the super prize, and without one the result
    // is 0.
    const auto full = std::ranges::find(ladder, maxScore(), &ShootingRangeRewardMeta::requiredScore);
    if (full == ladder.end()) return 0;
    // The requirements must stay in a local variable, since the pointer to the money reward is
    // used after the call. A prize of 500 with a multiplier of 3 gives 1500.
    const ResourceRequirements prize = full->rewards();
    const RewardItem* money = prize.getFirstMoneyReward();
    return money ? static_cast<int64_t>(money->requiredQuantity) * multiplierByPromotion() : 0;
}

// ---- Who had the full score last ----

RateItem* ShootingRangeBase::jackpotTop() const {
    RateItem* rating = RateManager::instance().findRate("shooting_range_score");
    return rating ? rating->specialTopRateItem() : nullptr;
}

// The player's own is newer than the list.
std::vector<RateUserItem> ShootingRangeBase::rateTopUsers() const {
    RateItem* top = jackpotTop();
    if (!top) return {};
    std::vector<RateUserItem> users = top->rateTopUsers();
    const auto isPlayer = [](const RateUserItem& row) { return row.user->isPlayer(); };
    // A date above zero means that the player has had the full score. The row is added only if the
    // list lacks one, so the player never stands there twice.
    if (player().shootingRduruZestJackpotDate > 0 && std::ranges::none_of(users, isPlayer))
        users.push_back({&player(), 1, top});
    // The latest date comes first, and equal dates keep their order.
    std::ranges::stable_sort(users, std::greater(),
                             [](const RateUserItem& row) { return row.user->shootingRduruZestJackpotDate; });
    return users;
}

bool ShootingRangeBase::isRateLoaded() const {
    // The player's own date is enough here, even while the list is still loading.
    return player().shootingRduruZestJackpotDate > 0 || (jackpotTop() && jackpotTop()->rateIsOk());
}

void ShootingRangeBase::loadRateTop() const {
    if (jackpotTop()) jackpotTop()->startLoadRate();
}

void ShootingRangeBase::showTopWindow() const {
    RateManager::openRateWindow(RateManager::instance().findRate("shooting_range_score"));
}

}  // namespace wrenholt
