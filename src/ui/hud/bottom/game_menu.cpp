/*
 * Builds the foldable menu from a table that ties each button's view name to a tooltip key and a
 * click handler. The constructor walks the table once, wires and hints the buttons, and leaves the
 * menu folded. After that the open state is kept in the views themselves: isOpen reads the menu
 * view, and setOpen is what switches it.
 */
#include "ui/hud/bottom/game_menu.h"

#include "core/startup/shortcuts.h"
#include "economy/collections/collection_manager.h"
#include "economy/gifts/gift_manager.h"
#include "platform/users/social_users_manager.h"
#include "social/ratings/rate_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The foreman writes letters, too.
void onMailNewsClick() {
    // A tap made before the tutor's user is loaded is dropped; nothing is queued for later.
    if (SocialUsersManager::instance().tutorUserLoaded()) WindowProvider::showWindow(Windows::MailNewsWindow);
}

void onOpenUnionButtonClick() {
    if (UnionManager::checkUnionsAvailable()) UnionManager::instance().openUnionWindow();
}

void openFreeGiftWindow() {
    GiftManager& gifts = GiftManager::instance();
    // The flag lives in the shared manager, so a value set elsewhere would last until this
    // opening; it is cleared before it is passed on.
    gifts.shouldShowUnionPlayers = false;
    gifts.openSendGiftFreeWindow(nullptr, nullptr, gifts.shouldShowUnionPlayers);
}

void onOpenTopButtonClick() {
    RateManager::openRateWindow();
}

void collectionButtonClick() {
    CollectionManager::instance().showCollectionWindow();
}

void onMinigameButtonClick() {
    WindowProvider::showWindow(Windows::MenuMiniGameWindow);
}

struct MenuButton {
    std::string_view name, hintKey;
    void (*onClick)();
};
// These names are looked up among the children of GameMenuPanel, and the home panel's accent
// methods use the same strings, so a rename has to be made in all three places.
constexpr MenuButton MENU_BUTTONS[] = {
    {"MailButton", "uiCheckMails", onMailNewsClick},
    {"UnionsButton", "unionHomePanelButtonTitle", onOpenUnionButtonClick},
    {"GiftButton", "uiSendFreeGift", openFreeGiftWindow},
    {"RateButton", "uiRatingCoinsTopMessageMotivation", onOpenTopButtonClick},
    {"CollectionButton", "collectionsTitle", collectionButtonClick},
    {"MiniGameButton", "miniGameGuiBotPanel", onMinigameButtonClick},
};

}  // namespace

// The badges are built from view_ and opener_, so those two must stay declared before them in the
// class.
GameMenu::GameMenu(IParentPanel& host)
    : view_(host.resourceView()->getChild("GameMenuPanel")),
      opener_(host.resourceView()->getChild("OpenGameMenuButton")),
      mailBadge_(view_->getChild("MailNotificationPanel"), "MailNotificationText"),
      openerMailBadge_(opener_->getChild("MailNotificationPanel"), "MailNotificationText") {
    for (const MenuButton& entry : MENU_BUTTONS) {
        const Ref<IJXObject> button = view_->getChild(entry.name);
        // The captured reference stays valid after the loop because the table has static storage.
        ButtonHelper::setupButton(button, this, [&entry] { entry.onClick(); });
        host.setTooltip(button, localized(entry.hintKey), {Align::Top});  // the others stay free
    }
    for (const char* unused :
         {"CollectionNotificationPanel", "MiniGameNotificationPanel", "minigame_timer_hud_bg"})
        view_->getChild(unused)->setActive(false);
    setOpen(false);
}

// Menu and opener swap places, so exactly one of them is active. The friends strip is not touched
// here; the home panel folds it.
void GameMenu::setOpen(bool open) {
    view_->setActive(open);
    opener_->setActive(!open);
}

}  // namespace wrenholt
