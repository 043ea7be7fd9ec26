/*
 * Draws one stack as a card and answers its taps. A card is used again for other stacks, so each
 * refresh first hides the parts it showed before, then shows the name, count, picture, markers and
 * the buttons that fit the item. Parts go through show(), which records them in shown_ for the
 * next refresh to hide. Which buttons come depends on the shed, the buffs, the boat and the
 * current location, and the handlers test their main conditions again, as these may have changed
 * since the card was drawn.
 */
#include "economy/storage/windows/storage_window_item_icon.h"

#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_3d.h"
#include "economy/buffs/buff_manager.h"
#include "economy/gifts/gift_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "economy/storage/windows/storage_window.h"
#include "platform/users/game_user.h"
#include "quests/locations/boat/boat_manager.h"
#include "tessel/data/unicode.h"
#include "tessel/font/markup.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr std::string_view STACK_COUNT = "CountItemInStorageContainer";
constexpr std::string_view HELP_MARKER = "AdditionalHelpButtonIconImage";
constexpr float COUNT_BESIDE_BUTTON_X = -79;

bool canGoByBoat(const ItemMeta& item) {
    return item.canTrip() && BoatManager::instance().canUseBoat();
}

std::string descriptionTextOf(const ItemMeta& item) {
    std::string text = escapeMarkup(item.description);
    if (!item.descriptionText.empty()) text += "\n\n" + item.descriptionText;
    // The reason for a reached limit is read when the tooltip asks for its text, so it follows the
    // current state.
    if (GameShopUtils::limitIsReached(item)) text += "\n" + GameShopUtils::limitReachedText(item);
    return text;
}

}  // namespace

bool StorageWindowItemIcon::onFilter(std::string_view filterString, const StorageItemData& stack) {
    const std::string name = LanguageHelper::getCorrectDescriptionForFilter(stack.itemMeta->description);
    // Only the name is lowered here, so the filter text has to come in lower case. An item without
    // a name is never found.
    return !name.empty() && lowerCase(name).find(filterString) != std::string::npos;
}

void StorageWindowItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductImageAnchor"));
    setMouseOverObject(imageHolder());
    // The placeholder is shown through show(), so the next refresh hides it even if no picture
    // loads by then.
    imageItem().onError.add(this, [this] { show("NoPicture"); });
    imageItem().onLoad.add(this, [this] { getChild("NoPicture")->setActive(false); });
    setTooltip(imageHolder(), [this] { return descriptionTextOf(item()); }, {Align::LowerLeft, 1});
    // Starts with all the parts, so that the first refresh hides whatever the layout has visible.
    shown_ = getChild("Parts")->children();

    setupButton("TakeButton", &StorageWindowItemIcon::place);
    setupButton("ActivateButton", &StorageWindowItemIcon::activateBuff, {}, {.needsPause = true});
    setupButton("GrayButton", &StorageWindowItemIcon::sendHome);
    setupButton("SmallTakeButton", &StorageWindowItemIcon::openBox);
    setupButton("SmallOnBoardButton", &StorageWindowItemIcon::loadOntoBoat);
    setTooltip(getChild("SmallOnBoardButton"), localized("btnGetAbroad"));
}

StorageWindow& StorageWindowItemIcon::window() const {
    // The cast to a reference throws if the card is put in another kind of window.
    return dynamic_cast<StorageWindow&>(*parentWindow());
}

// ---- What it shows ----

void StorageWindowItemIcon::onRefresh() {
    // The exchange leaves shown_ empty, ready for the parts that show() adds below.
    for (const Ref<IJXObject>& part : std::exchange(shown_, {}))
        part->setActive(false);
    // An empty place has no itemMeta to rely on, so it must leave before anything asks for item().
    if (data().isEmpty()) return removeImage();

    show("ProductNameText").as<TesselTextFieldJXObject>()->setText(escapeMarkup(data().description()));
    // Puts the count back in place, as a button of the stack before may have moved it aside.
    show(STACK_COUNT)->setX(0);
    getTextField("CountItemInStorageText")->setText(std::to_string(data().quantity));
    loadImage(data().iconBundleUrl());
    // Takes off the grey that showAction may have given the picture for an earlier stack.
    imageItem().view()->deleteGreyFilter();
    if (imageItem().url().empty()) show("NoPicture");
    showMarkers();
    showAction();
}

Ref<IJXObject> StorageWindowItemIcon::show(std::string_view part) {
    const Ref<IJXObject> view = shown_.emplace_back(getChild(part));
    view->setActive(true);
    return view;
}

void StorageWindowItemIcon::showMarkers() {
    using Control = WishHelpPostGiftControl;
    if (Control::getStatusHelpButtonVisibility(&item())) show(HELP_MARKER);
    if (Control::getStatusGiftButtonVisibility(&item())) show("AdditionalGiftButtonIconImage");
    if (Control::getStatusSocialButtonVisibility(&item())) show("AdditionalSocialButtonIconImage");
    // Both wish markers need the wish button to be allowed; then one of the two is shown, by
    // whether the item is on the list.
    if (!Control::getStatusWishButtonVisibility(&item())) return;
    const bool isWished = GiftManager::instance().itemIsOnWishList(item());
    show(isWished ? "OnAdditionalWishListButtonIconImage" : "OffAdditionalWishListButtonIconImage");
}

// The order decides. An item that may go home free gets no other button, then one in the shed,
// then a buff; only the rest can be opened. Opening and the boat may be offered together.
void StorageWindowItemIcon::showAction() {
    const StorageManager& barn = StorageManager::instance();
    if (GameShopUtils::canMoveToFreeToHomeLocation(item())) {
        // With one barn for all locations there is nowhere to send it, so the card stays without a
        // button and is not greyed.
        if (barn.commonStorageEnabled()) return;
        imageItem().view()->applyGreyFilter();
        return showButton("GrayButton", localized("btnHome"));
    }
    // The shed is asked by item, not by stack, so a barn stack of an item that is also in the shed
    // gets the shed's buttons too.
    if (ShedManager::instance().hasObjectInShed(item())) return showShedAction();
    if (item().isBuff()) return showBuffAction();
    if (barn.canOpenOnLocations(item())) showButton("SmallTakeButton", localized("btnOpen"));
    if (canGoByBoat(item())) showBoat();
}

void StorageWindowItemIcon::showShedAction() {
    // A reached limit is told in place of a button. Otherwise the item can be placed if it suits
    // this location, and only if not is the boat offered.
    if (GameShopUtils::limitIsReached(item())) {
        showBesideCount("LimitContainer");
        getTextField("LimitText")->setText(localized("limit_text_storage"));
    } else if (GameShopUtils::isAvailableForCurrentLocation(item())) {
        showButton("TakeButton", localized("btnGet"));
    } else if (canGoByBoat(item())) {
        showBoat();
    }
}

void StorageWindowItemIcon::showBuffAction() {
    const BuffManager& buffs = BuffManager::instance();
    // Undoes what showMarkers may have shown. It has to come after it, and onMouseClick then
    // offers no help for a buff, since it reads this marker.
    getChild(HELP_MARKER)->setActive(false);
    if (buffs.getCanActivate(item()) || buffs.getCanProlong(item()))
        showButton("ActivateButton", buffs.getActivateButtonText(item()));
    if (canGoByBoat(item())) showBoat();
}

void StorageWindowItemIcon::showBoat() {
    // The boat button is left out where all locations share a barn. It does not move the count,
    // unlike the buttons of showButton.
    if (!StorageManager::instance().commonStorageEnabled()) show("SmallOnBoardButton");
}

void StorageWindowItemIcon::showBesideCount(std::string_view part) {
    show(part);
    // Moves the count from 0 to -79, to make room for the part.
    getChild(STACK_COUNT)->setX(COUNT_BESIDE_BUTTON_X);
}

void StorageWindowItemIcon::showButton(std::string_view button, std::string_view label) {
    showBesideCount(button);
    ButtonHelper::setupButtonLabel(getChild(button), label);
}

// ---- Taps ----

void StorageWindowItemIcon::place() {
    // The last piece may have left the shed since the card was drawn.
    if (!ShedManager::instance().hasObjectInShed(item())) return;
    if (GameShopUtils::limitIsReached(item()))
        return MessageBoxUtil::showMessage(GameShopUtils::limitReachedText(item()));
    // The item is handed to the world as the thing to place before the window closes; it is not
    // taken out of the shed here.
    GameContext::world3D->actionManager.setBuyAction(item());
    window().closeWindow();
}

void StorageWindowItemIcon::activateBuff() {
    if (item().isBuff()) BuffManager::instance().tryBuffActivate(item());
}

void StorageWindowItemIcon::sendHome() {
    // Goes through the window, which remembers the departure and tells the player once it has
    // happened.
    if (GameShopUtils::canMoveToFreeToHomeLocation(item())) window().sendHome(item());
}

void StorageWindowItemIcon::openBox() {
    StorageManager& barn = StorageManager::instance();
    if (barn.canOpenOnLocations(item())) barn.openResourceBox(item());
}

void StorageWindowItemIcon::loadOntoBoat() {
    // Nothing is loaded here; the window that opens gets the item and takes over.
    if (canGoByBoat(item()))
        WindowProvider::showWindow(Windows::LocationProductLoadWindow, {{"itemMeta", &item()}});
}

void StorageWindowItemIcon::onMouseClick() {
    if (data().isEmpty()) return;
    // Help is offered only if its marker is visible on the card, so the popup depends on the last
    // refresh. A gift needs at least one piece in the stack.
    WishHelpPostGiftControl::Create(item(), data().iconBundleUrl(), imageHolder()->getWorldPosition(),
                                    {.help = getChild(HELP_MARKER)->active(), .gift = data().quantity > 0});
}

}  // namespace wrenholt
