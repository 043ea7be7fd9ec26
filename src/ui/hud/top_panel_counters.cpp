// The counters of the top panel, and their hints.

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/drops/drop_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/warm_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/hud/gui_top_panel.h"

namespace wrenholt {
namespace {

// From these on, numbers are too long for their places.
constexpr int64_t muchMoney = 1'000'000, muchEnergy = 10'000;

// What is spent meanwhile may be more than has landed.
int64_t landed(std::string_view itemName, int64_t owned) {
    // Drops still in flight are taken off the total: 500 owned with 120 in flight show 380. With
    // 50 owned the result would be -70, so it becomes 0.
    return std::max<int64_t>(owned - DropManager::instance().getCurrentDropCount(itemName), 0);
}

double shareOf(int64_t part, int64_t whole, double ifNothing) {
    // An empty whole would mean a division by zero, so the caller says what it stands for. The
    // share isn't capped: 150 of 100 gives 1.5.
    return whole > 0 ? static_cast<double>(part) / static_cast<double>(whole) : ifNothing;
}

// Tells the amount that the counter holds, without drops in flight, so the hint agrees with the
// panel; 0 before the first update. The currency is also the start of a text key: "coins" leads to
// "coinsHelpDesc".
std::string getMoneyHint(const std::string& currency, const HudCounter& counter) {
    return fmt::format("{} {}\n{}", localized(currency, ':'), counter.value().value_or(0),
                       localized(currency + "HelpDesc"));
}

std::string getWarmthHint() {
    const WarmManager& warmth = WarmManager::instance();
    // Chooses both the sentence and its time, which must match: how long the warmth lasts in a
    // cold place, or how long thawing takes elsewhere.
    const bool isCold = LocationManager::instance().currentLocation().needWarmClothes();
    return tessel::formatText(localized("uiWarmthHint"), warmth.warm(), WarmManager::maxWarm) + "\n" +
           tessel::formatText(
               localized(isCold ? "uiWarmthHintCold" : "uiWarmthHintThaw"),
               Date::getDurationString(0, isCold ? warmth.secondsOfWork() : warmth.secondsToThaw(), 1));
}

}  // namespace

// Ties the counters and bars to the layout's elements. It has to run before updateCounters(),
// which uses vipControl_ without asking whether it is there.
void GuiTopPanel::initCounters() {
    coins_ = {getChild("CoinsImage"), getTextField("CoinsCountText")};
    gold_ = {getChild("DiamondsImage"), getTextField("DiamondsCountText")};
    energy_ = {getChild("EnergyImage"), getTextField("EnergyText")};
    exp_ = {getChild("StarImage"), getTextField("ProgressLevelText")};
    warmth_ = {getChild("WarmthImage"), getTextField("WarmthText")};
    warmthIndicator_ = HudBar(getChild("WarmthProgressBar"));
    energyIndicator_ = HudBar(getChild("EnergyProgressBar"));
    expIndicator_ = HudBar(getChild("ExpProgressBar"));
    addHints();
    vipControl_.emplace(vipMovie(), VipControl::Settings{.imageSize = {70, 70},
                                                         .onProgress = [this] { bounceTween(vipMovie()); },
                                                         .showGuiDiff = true});
}

// ---- The hints ----

void GuiTopPanel::addHints() {
    // The icon and its number each get a hint of their own with the same text function. The
    // functions read the counters when called, not now. Energy and warmth update by themselves, as
    // their texts tell of running time.
    const auto add = [this](std::initializer_list<const char*> controls, const HintText& text,
                            const HintSettings& settings) {
        for (const char* control : controls)
            hints_.emplace_back(getChild(control), "", text, settings);
    };
    add({"CoinsImage", "CoinsCountText"}, [this] { return getMoneyHint("coins", coins_); },
        {Align::LowerLeft});
    add({"DiamondsImage", "DiamondsCountText"}, [this] { return getMoneyHint("gold", gold_); },
        {Align::LowerLeft});
    add({"EnergyImage", "EnergyText"}, [] { return EnergyManager::instance().getTimerTooltip(); },
        {.align = Align::LowerLeft, .autoUpdate = true});
    add({"WarmthImage", "WarmthText"}, getWarmthHint, {.align = Align::LowerLeft, .autoUpdate = true});
    add({"ProgressLevelText"}, [this] { return getExpHint(); }, {Align::LowerRight});
}

std::string GuiTopPanel::getExpHint() const {
    LocalizationManager& text = *GameContext::text;
    const LevelUpManager& levels = LevelUpManager::instance();
    if (levels.isLevelReached()) return text.get("uiMaxLevelIsReached");
    // experienceToNextLevel() is the total at which the next level begins, not the rest. With 1500
    // there and 1200 on the counter, 300 are missing; a counter already past it gives 0.
    const int64_t missing = std::max<int64_t>(levels.experienceToNextLevel() - exp_.value().value_or(0), 0);
    return text.get("exp") + "\n" + tessel::formatText(text.get("uiToNextLevel"), missing);
}

// ---- The counters ----

void GuiTopPanel::updateCounters() {
    // Each amount goes through landed(), so the numbers rise as drops arrive, not when they are
    // granted. The names must be those under which the drops are counted.
    const GameUser& user = player();
    const EnergyManager& energy = EnergyManager::instance();
    updateMoney(gold_, landed("gold", user.premium));
    updateMoney(coins_, landed("coins", user.game_coins));
    updateEnergy(landed("energy", energy.energy()), energy.maxEnergy());
    updateExp(landed("exp", user.exp()), user.level);
    updateWarmth();
    vipMovie()->setActive(TutorManager::instance().isCompletedBaseTutor());
    vipControl_->update(landed("vip_exp", user.vipExp()), user.vipLevel);
}

// Money and energy show their difference only while the panel is active and its energy is visible.
HudCounter::Difference GuiTopPanel::difference() const {
    return view()->active() && visible_.energy ? HudCounter::Difference::shown : HudCounter::Difference::left;
}

void GuiTopPanel::updateMoney(HudCounter& counter, int64_t newValue) {
    // A counter without a value equals no number, so the first update gets through even with 0.
    if (counter.value() == newValue) return;
    // The change comes first because it returns the former value, from which the counting starts.
    // At 1,000,000 and above the short form is written at once, without counting.
    const std::optional<int64_t> old = counter.change(newValue, difference());
    if (newValue >= muchMoney) return counter.write(NumberHelper::formatToShortForm(newValue));
    counter.count(old, newValue);
}

void GuiTopPanel::updateEnergy(int64_t newValue, int64_t newMaxValue) {
    // The maximum is compared too: if it alone changes, the text after the slash and the bar are
    // both out of date.
    if (energy_.value() == newValue && maxEnergy_ == newMaxValue) return;
    maxEnergy_ = newMaxValue;
    const std::optional<int64_t> old = energy_.change(newValue, difference());
    const std::string ofMaximum = fmt::format("/{}", newMaxValue);
    // A gain from 40 to 55 counts up from 40, but a loss from 55 to 40 is given no start. An empty
    // old value is less than any number and is passed on empty.
    if (newValue >= muchEnergy)
        energy_.write(NumberHelper::formatToShortForm(newValue) + ofMaximum);
    else
        energy_.count(old < newValue ? old : std::nullopt, newValue, "{0}" + ofMaximum);
    energyIndicator_.fill(shareOf(newValue, newMaxValue, 0));
}

void GuiTopPanel::updateWarmth() {
    const WarmManager& warmth = WarmManager::instance();
    // Done before the early return, since the interest in warmth can change while its value stays
    // the same.
    getChild("WarmthPanel")->setActive(warmth.isOfInterest());
    if (warmth_.value() == warmth.warm()) return;
    warmth_.change(warmth.warm(), HudCounter::Difference::left);
    warmth_.write(fmt::format("{}/{}", warmth.warm(), WarmManager::maxWarm));
    warmthIndicator_.fill(shareOf(warmth.warm(), WarmManager::maxWarm, 0));
}

void GuiTopPanel::updateExp(int64_t newExp, int level) {
    if (exp_.value() == newExp && level_ == level) return;
    // Unlike difference(), this doesn't ask whether energy is visible.
    const auto shown = view()->active() ? HudCounter::Difference::shown : HudCounter::Difference::left;
    const std::optional<int64_t> old = exp_.change(newExp, shown);
    // Compared before level_ is overwritten. The first update has no old value, so a player who
    // arrives at level 7 sees no bounce.
    if (old && level > level_) exp_.bounce();
    level_ = level;
    getTextField("LevelText")->setText(std::to_string(level));

    const LevelUpManager& levels = LevelUpManager::instance();
    // Both are totals since the start of the game, so the bar has to subtract the first from the
    // second.
    const int64_t first = levels.currentLevelExperience(), next = levels.experienceToNextLevel();
    // Experience may pass the mark before the level follows; the text then stays at "1500/1500".
    const int64_t reached = std::min(newExp, next);
    const bool isHighest = levels.isLevelReached();
    // The doubled braces leave a "{0}" in the pattern for count() to fill: a next of 1500 gives
    // "{0}/1500". The old value is capped like the new one, so counting doesn't start above the
    // mark.
    if (isHighest)
        exp_.write("");  // it stays, as the bar is tapped there
    else
        exp_.count(old ? std::optional(std::min(*old, next)) : old, reached, fmt::format("{{0}}/{}", next));
    // From 1000 to 1500, with 1200 reached, the bar is at 200 / 500 = 0.4. It is full at the
    // highest level, or if both marks are equal.
    expIndicator_.fill(isHighest ? 1 : shareOf(reached - first, next - first, 1));
}

}  // namespace wrenholt
