/*
 * Opens and fills the window of a relic set, with the main relic in the middle and the lesser ones
 * in a panel. show() passes the settings' first set as a parameter, initBeforeShow() parses it
 * into supportItem_, and onRefreshWindow() draws from that. Taps lead on to RelicsCraftWindow,
 * which gets the set along with the relic. For the tutorial, one relic can be pointed at and the
 * input limited to it until the accent is reset.
 */
#include "economy/relics/windows/relics_common_window.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "economy/relics/windows/relics_craft_window.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

tessel::Json firstSet() {
    return GameContext::dynamicConfig->RelicsSetsOptions()[0];
}

}  // namespace

bool RelicsCommonWindow::isAvailable() {
    // Builds the relics straight from their names rather than through loadData(), so asking
    // doesn't write log lines about undefined ones. A completed relic that isn't locked counts as
    // well.
    const auto isOpen = [](const tessel::Json& name) { return !RelicItem(name.asText()).isLocked(); };
    return isOpen(firstSet()["main_relic"]) || std::ranges::any_of(firstSet()["additional_relics"], isOpen);
}

void RelicsCommonWindow::show() {
    WindowProvider::showWindow(Windows::RelicsCommonWindow, {{"relicData", firstSet()}});
}

void RelicsCommonWindow::showRelic(const ItemMeta& relic) {
    RelicWindowSupportItem set;
    // The set is always the first one; the relic is passed on without a check that it belongs
    // there.
    set.loadData(firstSet());
    RelicsCraftWindow::show(set, RelicItem(relic.itemName));
}

void RelicsCommonWindow::initWindowResources() {
    setupButton("ButtonClose", &RelicsCommonWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("ButtonHelp", &RelicsCommonWindow::onHelpClickHandler, {}, {.sound = Sounds::none});
    setupButton("ButtonLearnMore", &RelicsCommonWindow::onHelpClickHandler, localized("btnLearnMore"));
    getChild("AnchorMainRelicImage")->onMouseClick.add(this, &RelicsCommonWindow::onMainRelicClick);
    loadLogo();
    panelRelics_.createPanelPage();
}

void RelicsCommonWindow::loadLogo() {
    const tessel::Json logos = GameContext::dynamicConfig->RelicLogoByLocale();
    std::string path = logos[GameContext::text->getUserLocale()].asText();
    // A locale without a logo of its own falls back to the entry "default".
    if (path.empty()) path = logos["default"].asText();
    const Ref<IJXObject> anchor = getChild("AnchorLogo");
    anchor->setEnable(false);
    imageLogo_.show(ResourcePaths::getItemUrl(path, "relic_logo_by_locale"), anchor,
                    {LOGO_IMAGE_WIDTH, LOGO_IMAGE_HEIGHT});
}

void RelicsCommonWindow::initBeforeShow() {
    // Without the parameter supportItem_ stays as it was, so the window shows the last set again,
    // or an empty panel if there has been none.
    if (!parameters().contains("relicData")) return;
    supportItem_.emplace().loadData(parameters().get<tessel::Json>("relicData"));
    getTextField("TextTitle")->setText(supportItem_->titleText());
}

void RelicsCommonWindow::onRefreshWindow() {
    if (!supportItem_) return panelRelics_.show({});
    // Only the lesser relics go into the panel; the main one has its own anchor and is drawn
    // below.
    panelRelics_.show(supportItem_->getAdditionalRelicsData());

    const RelicItem& relic = supportItem_->mainRelic;
    const Ref<IJXObject> anchor = getChild("AnchorMainRelicImage");
    const std::string picture = relic.itemMeta().iconBigName();
    getTextField("TexMainRelicName")->setText(relic.itemMeta().description);
    mainRelicImage_.show(picture.empty() ? "" : ResourcePaths::getItemUrl(picture, relic.itemMeta().itemName),
                         anchor, {298, 290});
    setTooltip(anchor, relic.hint());
}

void RelicsCommonWindow::onHelpClickHandler() {
    WindowProvider::showVuzuvuDialogWindow(localized("relicCommonWindowHelp"));
}

void RelicsCommonWindow::onMainRelicClick() {
    if (!supportItem_) return;
    const RelicItem& relic = supportItem_->mainRelic;
    // The main relic is no panel icon, so its locked case is handled here, with the description
    // alone and no line about the level.
    if (relic.isLocked()) return MessageBoxUtil::showMessage(relic.descriptionText());
    RelicsCraftWindow::show(*supportItem_, relic);
}

void RelicsCommonWindow::accentOnMainRelicAndLock() {
    const auto isBegun = [](const RelicWindowIconData& relic) {
        // One piece is enough: an active relic with 1 of 3 shards counts as begun, one with none
        // doesn't.
        return relic.relicItem.isActive() &&
               std::ranges::any_of(relic.parts(),
                                   [](const RelicPartItemData& part) { return part.currentQuantity > 0; });
    };
    // Searches the panel's icons, so call it once isLoaded() holds. The main relic isn't among
    // them and is the fallback, whether or not the player has parts of it.
    if (const RelicWindowItemIcon* begun = panelRelics_.findIconWithData(isBegun)) {
        accent_.point(begun->imageHolder(), AlignPointArrow::Top,
                      {.shift = {0, -95}, .parent = loadedView()});
        return accent_.lock(view(), begun->loadedView());
    }
    accent_.point(
        getChild("AnchorMainRelicImage"), AlignPointArrow::Top,
        {.shift = {0, -150 * GameContext::resolutionProvider->scaleFactor()}, .parent = loadedView()});
    accent_.lock(view(), getChild("MainRelicContainer"));
}

}  // namespace wrenholt
