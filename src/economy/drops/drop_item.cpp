/*
 * Finds where a drop ends on the screen and words the text that tells of it. The search tries the
 * item's counter, then the storage, then the layer staticsGui, and a panel of another kind simply
 * leads on to the next. What it finds is kept in dropParams, so a second call changes nothing
 * until the end point is reset.
 */
#include "economy/drops/drop_item.h"

#include "core/localization/language_helper.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "economy/drops/drop_manager.h"
#include "economy/drops/drop_targets.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "ui/hud/bottom/gui_bottom_panel_friend.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

bool isAtHome() {
    return UserManager::instance().player()->isSceneOwner();
}

// On another player's estate, the top panel only shows experience.
Ref<IJXObject> counterOf(std::string_view itemName) {
    const auto* top = dynamic_cast<ITopPanelResourceDropTarget*>(UIContext::instance().currentTopHUD);
    if (!top) return nullptr;
    if (itemName == "exp") return top->expMovie();
    if (itemName == "vip_exp") return top->vipMovie();
    // Both kinds of experience are settled above, before this check. Coins on another player's
    // estate get null here and so go on to storage().
    if (!isAtHome()) return nullptr;
    if (itemName == "coins") return top->coinsMovie();
    if (itemName == "gold") return top->goldMovie();
    if (itemName == "energy") return top->energyMovie();
    return nullptr;
}

// On another player's estate it is the button that leads home.
Ref<IJXObject> storage() {
    const HUDPanel* panel = UIContext::instance().currentBottomHUD;
    // The visitors' panel is asked first, as its button is a target away from home, where the
    // storage itself is refused.
    if (const auto* visitors = dynamic_cast<const GuiBottomPanelFriend*>(panel))
        return visitors->backHomeButtonBackground();
    const auto* bottom = dynamic_cast<const IBottomPanelResourceDropTarget*>(panel);
    return bottom && isAtHome() ? bottom->storageMovie() : nullptr;
}

}  // namespace

bool DropItem::isGoods() const {
    return item.itemType() == "inventory";
}

std::string DropItem::signedQuantity() const {
    // The quantity has no sign of its own, so the flag alone decides: 3 becomes "+3" or "-3".
    return fmt::format("{}{}", isQuantityPositive ? '+' : '-', quantity);
}

std::string DropItem::iconPath() const {
    return ABTestManager::instance().iconName(item);
}

void DropItem::processTargetUIObjectPosition() {
    if (dropParams.endPoint) return;
    Ref<IJXObject> target = counterOf(item.itemName);
    if (target) {
        // A counter sets the size as well; at the storage endSize stays as it was given.
        dropParams.endSize = {target->width(), target->height()};
        dropParams.needDropNotification = false;  // the counter tells it
    }
    if (!target) target = storage();
    if (!target) target = UIContext::instance().staticsGui;
    dropParams.endPoint = target->localToGlobal(Vec3(0));
}

void DropItem::showDropFlyOut(const Vec3& point) const {
    std::string text = dropParams.notificationString;
    // Nothing is put between the two, so a notificationString must end with its own space. With a
    // quantity of 0 it stands alone, and if it is empty too, no text is shown.
    if (quantity != 0) text += signedQuantity() + " " + LanguageHelper::getObjectsPluralForm(item, quantity);
    if (!text.empty()) DropManager::instance().series.texts.show(point, text);
}

void DropItem::playCollectSound() const {
    if (item.itemName == "gold") GameContext::sound->playSound(Sounds::dropGold);
}

}  // namespace wrenholt
