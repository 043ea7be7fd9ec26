/*
 * Fills a row of cards with the pets that the target house lists in its definition. The shop items
 * are made anew before each showing and owned by the window, while the cards get handles to them.
 * A card whose pet already lives in the world shows a countdown in place of its counts.
 */
#include "objects/animals/windows/pets_shop_window.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_manager.h"
#include "objects/animals/pet_animal_base.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void PetShopIcon::onRefresh() {
    GameShopIcon::onRefresh();
    if (!data()) return;
    // The cast gives null both when no such object exists and when it is no pet; the card then
    // stays an ordinary one.
    auto* living =
        dynamic_cast<PetAnimalBase*>(GameContext::world->objects.getFirstByItemName(data()->meta().itemName));
    if (!living) return;
    hideCounts();
    // The pet may go while the card is still shown. The handle is then empty, and the countdown
    // reads 0.
    timer_.start([pet = tessel::Handle(living)] { return pet ? pet->timeFinish.evalSecondsToFinish() : 0; });
}

void PetsShopWindow::initWindowResources() {
    setupButton("win_close_button", &PetsShopWindow::closeWindowHandler);
    cards_.attachPanel(getChild("ItemsAnchor"));
    cards_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
}

void PetsShopWindow::initBeforeShow() {
    // Without a target the empty definition stands in. Names that match no item are left out.
    const ItemMeta& house = target() ? target()->meta() : ItemMeta::none();
    getTextField("WindowTitle")->setText(house.description);
    pets_.clear();
    for (const tessel::Json& name : house.petsShopItems())
        if (const ItemMeta* pet = itemNamed(name.asText()))
            pets_.push_back(GameShopManager::instance().createShopItem(*pet));
    cards_.resetPage();
}

void PetsShopWindow::onRefreshWindow() {
    // A house with nothing to sell closes the window instead of showing an empty frame.
    if (pets_.empty()) return closeWindow();
    std::vector<tessel::Handle<IShopItem>> entries;
    for (const auto& pet : pets_)
        entries.emplace_back(pet.get());
    UiLayoutHelper::fitFrame(getChild("Frame"), getChild("win_close_button"), entries.size(), 336, 316);
    cards_.show(std::move(entries));
}

void PetsShopWindow::executeShowAnimation() {
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TYPE_WINDOW_TOP_DOWN_ANIMATION, showAnimationParameters())
        ->start(view(), whileAlive(this, [this] { onWindowShowComplete(); }));
}

}  // namespace wrenholt
