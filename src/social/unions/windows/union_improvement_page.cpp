/*
 * Rebuilds the cards and the player's count of points from UnionManager and the player at each
 * refresh. A card first hides all its lower containers, then draws the level, then opens the one
 * container that fits: finished, too few members, player's level too low, no points, or the
 * research buttons. Research goes to UnionManager together with the places from which the rewards
 * shall fly. Page and cards count down to the same end of the day, each with its own text, which
 * must be stopped when it no longer applies.
 */
#include "social/unions/windows/union_improvement_page.h"

#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::formatText;

// The time is handed over as a function, so the countdown can ask the manager again and follow a
// tick that has been set anew.
void startUnionDayCountdown(CountdownText& text) {
    text.start([] { return UnionManager::instance().updateDayTimeTick.evalSecondsToFinish(); },
               DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

// ---- An improvement ----

void UnionBuffsListItemIcon::initResourcesIcon() {
    progress_.emplace(getChild("ResearchImprovementProgressBar"));
    // This countdown writes into the label of the coins button, the same one that otherwise
    // belongs to the price.
    untilNextDay_.attach(getChild("ResearchImprovementForCoinsButton"), "TextButton");
    rewards_.attachPanel(getChild("ResearchImprovementRewardsListAnchor"));
    getTextField("RequiredImproveUnionText")->setWrapAndFitText(localized("needMoreUnionMembersLock"));
}

void UnionBuffsListItemIcon::onRefresh() {
    // A refresh may bring another improvement or new points. A countdown left running would go on
    // writing over the price on the coins button.
    untilNextDay_.stop();
    // Whatever the last refresh opened is closed here, since showWhatIsNext() only switches things
    // on.
    for (const char* name : {"NextImprovementBonusLockIcon", "ResearchImprovementContainer",
                             "RequirementNotCompleteContainer", "ImprovementPointsNotEnoughContainer"})
        getChild(name)->setActive(false);
    const UnionBuffBase& buff = *data();
    getTextField("ImprovementNameText")->setText(buff.description);
    getTextField("ImprovementDescriptionText")->setWrapAndFitText(buff.descriptionText);
    picture_.show(buff.improvementIconUrl, getChild("ImprovementImageAnchor"), {172, 171});
    currentBonus_.show(buff.improvementBonusIconUrl, getChild("CurrentImprovementBonusAnchor"), {100, 100});
    nextBonus_.show(buff.improvementBonusIconUrl, getChild("NextImprovementBonusAnchor"), {140, 140});
    // Undoes the grey that showWhatIsNext() puts on when members are missing; without it the
    // picture would stay grey after enough have joined.
    nextBonus_.view()->deleteGreyFilter();
    showLevel(buff);
    showWhatIsNext(buff);
}

void UnionBuffsListItemIcon::showLevel(const UnionBuffBase& buff) {
    const char* sign = buff.isMultiplyBuff ? "x" : "+";
    // currentLevel() counts from 0, so the first level reads as 1.
    getTextField("ImprovementLevelText")->setText(std::to_string(buff.currentLevel() + 1));
    getTextField("CurrentImprovementBonusText")
        ->setText(sign + tessel::numberText(buff.currentLevelAsFloatEffect()));
    getTextField("NextImprovementBonusText")
        ->setText(buff.isMaxLevel() ? localized("unionMax")
                                    : sign + tessel::numberText(buff.nextLevelEffect()));

    const int next = buff.pointsForNextLevel(), before = buff.pointsForCurrentLevel();
    // On the highest level there is no distance left to measure, so the bar is simply full and the
    // method ends before the text with points.
    if (buff.isMaxLevel()) return progress_->init(next, next);
    constexpr float LEAST = 0.07f;
    // The share is counted within the level, not from zero. With 100 points for this level, 300
    // for the next and 150 reached, it is 50 / 200 = 0.25, so the bar gets 250 of 1000 while its
    // text says 150/300. With 104 points the share of 0.02 is raised to 0.07, so that a bit of the
    // bar can be seen. The divisor is at least 1, in case both levels need the same points.
    const float share = static_cast<float>(buff.currentPoints - before) / std::max(next - before, 1);
    progress_->init(std::lround(1000 * std::clamp(share, LEAST, 1.0f)), 1000);
    progress_->setText(fmt::format("{}/{}", buff.currentPoints, next));
}

// The order decides which reason is given when several apply: the first that fits ends the method.
// Offering the research comes last, because it takes for granted that nothing above stands in the
// way.
void UnionBuffsListItemIcon::showWhatIsNext(const UnionBuffBase& buff) {
    if (buff.isMaxLevel()) return showWhyNot(localized("completed") + "\n" + localized("msgMaxLevel"));
    if (!buff.hasEnoughUnionMembers()) {
        getChild("RequirementNotCompleteContainer")->setActive(true);
        getChild("NextImprovementBonusLockIcon")->setActive(true);
        nextBonus_.view()->applyGreyFilter();
        return getTextField("RequiredMembersNumberText")
            ->setText(std::to_string(buff.unionMembersForNextLevel()));
    }
    // The blocking level itself is enough: if it is 10, a player of level 9 gets the text and one
    // of level 10 goes on.
    if (const int level = UnionManager::unionSkillUpgradeBlockingLevel(); player().level < level)
        return showWhyNot(formatText(localized("unionSkillUpgradeBlockingText"), level));
    if (!buff.hasPoints()) return showWhyNot(localized("noUnionPointsMessage"));
    showResearch(buff);
}

void UnionBuffsListItemIcon::showWhyNot(const std::string& text) {
    getChild("ImprovementPointsNotEnoughContainer")->setActive(true);
    getTextField("ImprovementPointsNotEnoughText")->setWrapAndFitText(text);
}

// The last points of a day can't be had for coins, and their button tells when there are new ones.
void UnionBuffsListItemIcon::showResearch(const UnionBuffBase& buff) {
    constexpr Size CURRENCY_SIZE{70, 70};
    getChild("ResearchImprovementContainer")->setActive(true);
    getTextField("ResearchImprovementTitleText")->setText(localized("researchUnionText"));
    ButtonHelper::setupPremiumButton(
        getChild("ResearchImprovementForPremiumButton"), this, [this] { research(true); }, buff.goldCost(),
        CURRENCY_SIZE);

    const Ref<TesselImageJXObject> coins = getImage("ResearchImprovementForCoinsButton");
    coins->setActive(true);
    // Both states are set each time, the grey put on or taken off, because the same button serves
    // later refreshes with other costs.
    coins->setEnable(!buff.withoutCoinsCost());
    buff.withoutCoinsCost() ? coins->applyGreyFilter() : coins->deleteGreyFilter();
    ButtonHelper::setupCoinsButton(
        coins, this, [this] { research(false); }, buff.coinsCost(), CURRENCY_SIZE);
    // Started after the button has got its price, so that the time and not the price is what stays
    // on the label.
    if (buff.withoutCoinsCost()) startUnionDayCountdown(untilNextDay_);
    rewards_.show(rewardLines(buff.pointRewards()));
}

// The starting places are taken at the click, while the cells still show these rewards; a later
// refresh may change them.
void UnionBuffsListItemIcon::research(bool isForGold) {
    UnionManager::instance().unionBuffInvest(*data(), isForGold, dropParams());
}

// The rewards fly from the cells that show them, as soon as the server has agreed.
std::vector<DropParams> UnionBuffsListItemIcon::dropParams() const {
    std::vector<DropParams> drops;
    // Cells without a reward to show are skipped, so that nothing flies out of an empty place.
    for (const auto& icon : rewards_.objectsIcons())
        if (icon->visible()) drops.push_back({.startPoint = icon->imageGlobalPos(), .screenDrop = true});
    return drops;
}

// ---- The page ----

void UnionImprovementWindowPart::initResources() {
    subTabs_.attachPanel(getChild("TabAnchor"));
    subTabs_.show({{localized("unionGeneralImprovementsSabTab")}});
    improvements_.attachPanel(getChild("ImprovementsListAnchor"));
    improvements_.attachArrows(getChild("ImprovementsListLeftArrow"), getChild("ImprovementsListRightArrow"));
    untilNextDay_.attach(getChild("UpdateImprovementPointTimer"));
    getTextField("SpeedUpImprovementPointsText")->setText(localized("newImprovementPointsText"));
    getTextField("NotFoundText")->setWrapAndFitText(localized("featureWillBeLater"));
}

void UnionImprovementWindowPart::onRefresh() {
    std::vector<const UnionBuffBase*> buffs;
    // The reference matters: the cards keep the address of each improvement, and a copy made by
    // the loop would be gone after its turn.
    for (const auto& [name, buff] : UnionManager::instance().unionBuffsData())
        buffs.push_back(&buff);
    getChild("NotFoundContainer")->setActive(buffs.empty());
    getChild("TopContentContainer")->setActive(!buffs.empty());
    improvements_.show(std::move(buffs));
    startUnionDayCountdown(untilNextDay_);
    // Comes after the start of the countdown, since both write to the same timer and the stopped
    // time has to win.
    if (UnionManager::instance().updateDayTimeTick.evalSecondsToFinish() < 1) {
        // The server hasn't told yet how long the new day lasts.
        getChild("UpdateImprovementPointTimer")->setActive(true);
        getTextField("TimerText")->setText(StringHelper::STOPPED_TIME);
    }
    showPoints();
}

void UnionImprovementWindowPart::showPoints() {
    // The config has one entry for each point of the day, so its size is the day's total.
    const int total = static_cast<int>(UnionManager::pointsConfig().size());
    // Not below 0, should more be spent than the config now allows.
    const int spent = player().unionSpendImprovePoint, left = std::max(total - spent, 0);
    const int forCoins = UnionManager::coinPointsCount();
    getTextField("AvailableImprovementPointsCountText")
        ->setText(formatText(localized("availableImprovementPointsCountText"), left, total));
    // Points for coins are used up first. With 10 a day, 7 of them for coins, and 8 spent, the
    // text gets 0 of 7 for coins and 2 of 10 in all.
    getTextField("AvailableImprovementPointsHelpText")
        ->setText(formatText(localized("availableImprovementPointsHelpText"), std::max(forCoins - spent, 0),
                             forCoins, left, total));

    const Ref<IJXObject> refresh = getChild("SpeedUpImprovementPointsButton");
    // New points are sold for premium currency only once the player has none left.
    refresh->setActive(!UnionManager::hasUnionBuffPoints());
    ButtonHelper::setupPremiumButton(refresh, this, [] { UnionManager::instance().unionBuffPointsRefresh(); },
                                     UnionManager::updateImprovementPointsGoldCost(), {65, 65});
}

}  // namespace wrenholt
