/*
 * Shows farms side by side and makes sure that one opening of the window has one outcome. Each
 * showing takes the farms and the cancel callback from the parameters and clears the decision. A
 * row's button passes its farm to the window, which marks the decision, closes and runs that
 * farm's callback. If the window leaves the scene undecided, the cancel callback runs instead.
 */
#include "platform/settings/windows/select_farm_window.h"

#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/level_up_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"

namespace wrenholt {

using namespace tessel;

void SelectFarmWindowIcon::initResourcesIcon() {
    setupButton("ButtonPlay", &SelectFarmWindowIcon::play, localized("uiWallPlayText"));
}

void SelectFarmWindowIcon::onRefresh() {
    const FarmInfo& farm = data();
    getTextField("TextTitle")->setText(escapeMarkup(farm.name));
    getTextField("TextCoins")->setText(NumberHelper::formatToShortForm(farm.coins));
    getTextField("TextPremium")->setText(NumberHelper::formatToShortForm(farm.gold));
    getTextField("TextLevel")->setText(std::to_string(farm.level));
    showExperience();

    // A farm saved "later" than this clock counts as 0 seconds old. Otherwise milliseconds are cut
    // to whole seconds: 90500 gives 90.
    const int64_t seconds = std::max<int64_t>(Clock::instance().utc() - farm.lastUpdatedAtMs, 0) / 1000;
    const std::string age = Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::MISS_SEC);
    const auto updated = getTextField("TextUpdated");
    updated->setActive(!age.empty());
    updated->setText(formatText(localized("farm_last_updated"), age));
}

void SelectFarmWindowIcon::showExperience() {
    const LevelUpManager& levels = LevelUpManager::instance();
    // The bar covers only the current level. With bounds of 400 and 600, 450 points fill 50 / 200,
    // a quarter of it.
    const int64_t low = levels.getExperienceRequiredForLevel(data().level - 1);
    const int64_t high = levels.getExperienceRequiredForLevel(data().level);
    getTextField("TextExp")->setText(NumberHelper::formatToShortForm(data().exp) + "/" +
                                     NumberHelper::formatToShortForm(high));
    const float share =
        high > low ? static_cast<float>(data().exp - low) / static_cast<float>(high - low) : 1;
    getChild("exp_bar")->setScaleX(std::clamp(share, 0.0f, 1.0f));
}

void SelectFarmWindowIcon::play() {
    dynamic_cast<SelectFarmWindow&>(*parentWindow()).choose(data());
}

void SelectFarmWindow::initWindowResources() {
    getTextField("txtTitle")->setText(localized("farm_select_title"));
    getTextField("txtMessage")->setText(localized("farm_select_text"));
    farmsPanel_.attachPanel(getChild("anchorItems"));
    farmsPanel_.attachArrows(getChild("btnArrowLeft"), getChild("btnArrowRight"));
}

void SelectFarmWindow::initBeforeShow() {
    isDecided_ = false;
    const auto farms = parameters().get<std::vector<FarmInfo>>("farms");
    // A page holds two farms, so arrows are of use only from the third on.
    getChild("btnArrowLeftBack")->setActive(farms.size() > 2);
    getChild("btnArrowRightBack")->setActive(farms.size() > 2);
    farmsPanel_.resetPage();
    farmsPanel_.show(farms);
    onCancel_ = parameters().get<std::function<void()>>("onCancel");
}

void SelectFarmWindow::choose(FarmInfo farm) {
    // Marked before closing, or leaving the scene would count as a cancel. The farm is a copy, so
    // its callback doesn't depend on the row.
    if (std::exchange(isDecided_, true)) return;
    closeWindow();
    if (farm.onSelect) farm.onSelect();
}

void SelectFarmWindow::onWindowRemoveFromScene() {
    if (!std::exchange(isDecided_, true) && onCancel_) onCancel_();
}

}  // namespace wrenholt
