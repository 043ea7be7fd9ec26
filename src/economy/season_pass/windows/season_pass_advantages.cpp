/*
 * Fills the pages for the golden pass's advantages and for offers. A page attaches its list once;
 * each refresh then picks the arrow backgrounds for the player's pass and hands over the entries.
 * An advantage card starts turning rays when it is refreshed and ends them when it leaves the
 * scene.
 */
#include "economy/season_pass/windows/season_pass_advantages.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

void SeasonPassAdvantageItemIcon::onRefresh() {
    const ItemMeta& item = *data();
    // A skin gets a second line from "add_forever"; other items keep their description as it is.
    const std::string text =
        item.descriptionText + (item.isSkinUnlock() ? "\n" + localized("add_forever") : "");
    getTextField("AdvantageItemNameText")->setText(item.description);
    getTextField("AdvantageItemDescriptionText")->setPreferredFontSize(text);
    getTextField("AdvantageItemDescriptionText")->setWrapAndFitText(text);
    loadImage(ResourcePaths::getUrlById(item.id), {125, 125});
    turnRays(getChild("AdvantageItemBackgroundEffect"));
}

void SeasonPassAdvantageItemIcon::onRemoveFromScene() {
    // Ends the tween that onRefresh started, so it doesn't run on for a card out of sight.
    JXTween::killAllOf(getChild("AdvantageItemBackgroundEffect"));
}

void SeasonPassAdvantagesWindowPart::initResources() {
    getTextField("AttentionText")->setText(localized("advantagesAttentionText"));
    attachWithArrows(advantagesList_, movie(), "AdvantagesList");
}

void SeasonPassAdvantagesWindowPart::onRefresh() {
    showArrowBackgrounds(advantagesList_, movie(), "AdvantagesList");
    advantagesList_.show(SeasonPassManager::getAdvantagesData());
}

void SeasonPassPaymentsWindowPart::onRefresh() {
    showArrowBackgrounds(itemsPanel_, movie(), "PaymentsList");
    itemsPanel_.show({});
}

}  // namespace wrenholt
