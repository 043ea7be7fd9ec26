/*
 * Fills a nest of panels: the window shows factions, a faction its levels, and a level its
 * advantages. Data flows downwards, as each onRefresh takes its own item and passes the parts to
 * the panel inside it. At the top stands ShipmentManager::factionsData(), fetched anew for the
 * opening and for each refresh. Only the opening scrolls to a faction.
 */
#include "quests/shipment/windows/shipment_faction_loyalty_window.h"

#include "core/startup/shortcuts.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/shipment/windows/shipment_order_window.h"
#include "tessel/data/format.h"

namespace wrenholt {
namespace {

// What it is, and how much.
std::pair<std::string, std::string> textsOfAdvantage(const FactionLevelAdvantageData& advantage) {
    // The names are bound by position, so they must follow the order of the fields in
    // FactionLevelAdvantageData.
    const auto& [name, type, count, isLocked] = advantage;
    // The type becomes part of the text's key, so each type of order needs a text of its own. A
    // count of 2 reads "+2" here, "+2%" for coins and experience, and a plain "2%" for the
    // penalty.
    if (name == "order_type")
        return {localized(fmt::format("loyaltyBonus{}TypeDesc", type)), fmt::format("+{}", count)};
    if (name == "coins") return {localized("loyaltyBonusCoinsDesc"), fmt::format("+{}%", count)};
    if (name == "exp") return {localized("loyaltyBonusExpDesc"), fmt::format("+{}%", count)};
    if (name == "decline_penalty") return {localized("loyaltyDeclinePenaltyDesc"), fmt::format("{}%", count)};
    // An unknown name yields two empty texts: its row stays in the list, but blank.
    return {};
}

}  // namespace

void LoyaltyAdvantageItemIcon::onRefresh() {
    const auto [description, bonus] = textsOfAdvantage(data());
    for (const auto& [name, text] : {std::pair{"TextDescription", description}, {"TextBonus", bonus}}) {
        getTextField(name)->setText(text);
        getTextField(name)->setColor(data().isLocked ? TEXT_COLOR_LOCKED : TEXT_COLOR_NORMAL);
    }
}

void LoyaltyLevelItemIcon::onRefresh() {
    getChild("IconLock")->setActive(data().isLocked());
    showAdvantages();
    const auto title = getTextField("TextLevel");
    title->setText(tessel::formatText(localized("loyaltyWindowLevelTitle"), data().count));
    title->setColor(data().isLocked() ? TEXT_COLOR_LOCKED : TEXT_COLOR_NORMAL);
}

// Three have room on the card if they are a little smaller.
void LoyaltyLevelItemIcon::showAdvantages() {
    const std::vector<FactionLevelAdvantageData> advantages = data().advantages();
    // Up to two advantages use "PanelAnchor", three use "FullPanelAnchor". As the number can
    // differ from one level to the next, the panel is attached at each refresh and not once at the
    // start.
    advantagesPanel_.attachPanel(getChild(advantages.size() > 2 ? "FullPanelAnchor" : "PanelAnchor"));
    advantagesPanel_.show(advantages);
}

void FactionItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    getTextField("TextLoyaltyLevelDesc")->setText(localized("loyaltyWindowLevelDesc"));
    levelsPanel_.attachPanel(getChild("PanelAdvantagesAnchor"));
    levelsPanel_.attachArrows(getChild("ArrowAdvantagesLeft"), getChild("ArrowAdvantagesRight"));
    // Created here because the bar needs its child of the layout; onRefresh uses it without a
    // check.
    progressBar_.emplace(getChild("LoyaltyProgress"), ProgressBarBase::Numbers::shortForm);
    setTooltip(getChild("LoyaltyProgress"), localized("loyaltyOrderWindowDesc"), {Align::LowerLeft, 1});
}

void FactionItemIcon::onRefresh() {
    const FactionItem& faction = data();
    loadImage(faction.iconBundleUrl());
    getTextField("TextFactionName")->setText(faction.description());
    getTextField("TextDescription")
        ->setText(tessel::formatText(localized("loyaltyWindowDesc"), faction.description()));
    getTextField("TextLoyaltyLevel")->setText(std::to_string(faction.currentLevel()));
    levelsPanel_.show(faction.levelsData());
    // The same helper serves the order and decline windows, so a faction's points are scaled alike
    // in all three.
    showLoyaltyPoints(*progressBar_, faction.currentPoints());
    progressBar_->tryUpdateImage(faction.pointsMeta());
}

void ShipmentFactionLoyaltyWindow::initWindowResources() {
    getTextField("TextTitle")->setText(localized("loyaltyWindowTitle"));
    setupButton("ButtonClose", &ShipmentFactionLoyaltyWindow::closeWindowHandler);
    setupButton("ButtonReturn", &ShipmentFactionLoyaltyWindow::closeWindowHandler, localized("btnReturn"));
    factionsPanel_.attachPanel(getChild("FactionsAnchor"));
    factionsPanel_.attachArrows(getChild("ArrowBigLeft"), getChild("ArrowBigRight"));
    factionsPanel_.attachPaginator(getChild("PaginatorAnchor"), {.maxPaginatorCount = 5});
}

void ShipmentFactionLoyaltyWindow::initBeforeShow() {
    const std::vector<FactionItem> factions = ShipmentManager::factionsData();
    const auto opened =
        std::ranges::find(factions, parameters().get<std::string>("faction"), &FactionItem::name);
    factionsPanel_.show(factions);
    // The index is the faction's place in the list just shown, 1 for the second of three. The list
    // has to be shown first, or there would be no page to scroll to.
    factionsPanel_.scrollAtDataIndex(static_cast<int>(opened - factions.begin()));
}

// Renews the data without scrolling; going to the named faction again would pull the player away
// from the page he has turned to.
void ShipmentFactionLoyaltyWindow::onRefreshWindow() {
    factionsPanel_.show(ShipmentManager::factionsData());
}

}  // namespace wrenholt
