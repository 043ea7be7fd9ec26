#include "quests/expeditions/windows/traveller_promo_window.h"

#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/item_meta.h"
#include "quests/expeditions/traveller_manager.h"

namespace wrenholt {

void TravellerPromoWindow::initWindowResources() {
    getTextField("MainRewardText")->setText(localized("UIRewardTaskMap"));
    getTextField("DescriptionHeaderLabel")->setText(localized("fest_header_promo"));
    const ItemMeta& traveller = ItemMeta::orNone(itemWithId(CharactersHelper::TRAVELER_CHARACTER_ID));
    character_.show(CharactersHelper::instance().getCharacterIconURL(traveller, IconType::Full),
                    getChild("TrevellerCharacterAnchor"), {CHARACTER_IMAGE_WIDTH, CHARACTER_IMAGE_HEIGHT});
    setupButton("CloseButton", &TravellerPromoWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("PlayButton", &TravellerPromoWindow::closeWindowHandler, localized("btnGreat"));
    frame_.attach(loadedView());
}

void TravellerPromoWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    frame_.align();
}

void TravellerPromoWindow::initBeforeShow() {
    getTextField("DescriptionLabel")->setText(parameters().get("descriptionText"));
    ButtonHelper::setupButtonLabel(getChild("PlayButton"), parameters().get("buttonLabel"));
    closeHandler_ = parameters().get<std::function<void()>>("closeHandler");
}

void TravellerPromoWindow::onRefreshWindow() {
    const Ref<IJXObject> anchor = getChild("MainRewardAnchor");
    const ItemMeta* reward = TravellerManager::instance().mainRewardItemMeta();
    anchor->setActive(reward != nullptr);
    if (!reward) return;
    mainReward_.show(SeasonsManager::instance().giveCorrectIconPathFromMeta(*reward), anchor,
                     MAIN_REWARD_ITEM_SIZE);
    setItemTooltip(anchor, *reward, {Align::UpperLeft, 0});
}

void TravellerPromoWindow::onWindowRemoveFromScene() {
    if (const auto handler = std::exchange(closeHandler_, {})) handler();
}

}  // namespace wrenholt
