/*
 * Shows four action buttons around one item's picture, pales those that don't apply, and hands a
 * click on to the quest, message, wish list or gift code. Create() stores what to show and where,
 * then load() fetches the layout and keeps it for later uses. New or kept, the layout is filled by
 * updateControl() from those stored fields, so they must be set before load(). hide() clears
 * active_, without which updateControl() and align() do nothing, so a layout that arrives late
 * stays unseen.
 */
#include "ui/popups/wish_help_post_gift_control.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/window_event_args.h"
#include "economy/gifts/gift_manager.h"
#include "economy/storage/shed_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/help/task_helper.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/popups/popups_controller.h"
#include "ui/windows/gui_build_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using Control = WishHelpPostGiftControl;

// Each match overwrites the one before, so the last window in the list that isn't closing wins.
// With none, the name is empty.
std::string nameOfWindowInUse() {
    std::string name;
    for (const UIWindow* window : WindowsManager::instance().openedWindows())
        if (!window->isClosing()) name = window->windowName();
    return name;
}

}  // namespace

// ---- What an item allows ----

bool Control::getStatusHelpButtonVisibility(const ItemMeta* item) {
    return item && !ShedManager::instance().hasObjectInShed(*item);
}

// The gift rule is false for null, so it covers the missing item here too.
bool Control::getStatusSocialButtonVisibility(const ItemMeta* item) {
    return getStatusGiftButtonVisibility(item) && GameContext::apiManager->social()->isSupportsWall();
}

bool Control::getStatusWishButtonVisibility(const ItemMeta* item) {
    return item && (item->giftFromBarn() || item->unionFreeGift());
}

bool Control::getStatusGiftButtonVisibility(const ItemMeta* item) {
    return item && item->giftFromBarn() && LocationManager::instance().inHomeLocation();
}

// ---- It comes ----

Control::WishHelpPostGiftControl() : UIEntity("WHPGView") {
    GameContext::resolutionProvider->onResize.add(this, &Control::align);
    // It must not outlive the window whose item it shows.
    GameContext::eventManager->OnWindowClosed.add(this, [this](const WindowEventArgs& closed) {
        if (closed.windowName == windowName_) hide();
    });
}

Control& Control::Create(const ItemMeta& itemMeta, const std::string& imageUrl, const Vec3& globalPos,
                         const WishHelpPostGiftButtons& buttons) {
    PopupsController::hideActive();  // the item's own tip would lie on a button
    Control& control = instance();
    control.itemId_ = itemMeta.id;
    control.imageUrl_ = imageUrl;
    control.globalPos_ = globalPos;
    control.asked_ = buttons;
    control.windowName_ = nameOfWindowInUse();
    control.load();
    return control;
}

// Looked up by id at each call, so no pointer to the item is kept between Create() and a click.
const ItemMeta* Control::itemMeta() const {
    return GameContext::dynamicConfig->getItemMetaById(itemId_);
}

void Control::load() {
    active_ = true;
    UIContext::instance().window->addChildAtTop(view());
    // A kept layout is refilled at once. While one is still on its way, a further call just leaves
    // its new fields, and onLoadView() will show the latest.
    if (loadedView_) return updateControl();
    if (std::exchange(isLoading_, true)) return;
    const auto giveUp = [this](const std::string&) {
        // Clearing the flag lets the next Create() try the load again.
        isLoading_ = false;
        hide();
    };
    GuiBuildManager::instance().loadGuiView(
        "WHPG", ResourcePaths::getGuiUrl("windows/QZWHPG.json"),
        whileAlive(this, [this](const Ref<IJXObject>& loaded) { onLoadView(loaded); }),
        whileAlive(this, giveUp));
}

// Listeners are added here and not in updateControl(), which runs at each showing and would add
// them again. If hide() came first, the layout is still kept for the next time.
void Control::onLoadView(const Ref<IJXObject>& loadedView) {
    loadedView_ = loadedView;
    view()->addChild(loadedView_);
    const ButtonSettings silent{.sound = Sounds::none};
    setupButton("help", &Control::askForHelp, {}, silent);
    setupButton("social", &Control::askFriends, {}, silent);
    setupButton("list", &Control::wish, {}, silent);
    setupButton("gift", &Control::give, {}, silent);
    getChild("shadow")->onMouseClick.add(this, &Control::hide);
    updateControl();
}

void Control::updateControl() {
    if (!active_) return;
    const ItemMeta* item = itemMeta();
    // A button needs both: the caller asked for it and the item allows it. Without an item all
    // four are off.
    enableButton("help", asked_.help && getStatusHelpButtonVisibility(item));
    enableButton("social", asked_.social && getStatusSocialButtonVisibility(item));
    enableButton("list", asked_.wish && getStatusWishButtonVisibility(item));
    enableButton("gift", asked_.gift && getStatusGiftButtonVisibility(item));
    view()->setActive(true);
    align();
    imageItem_.show(imageUrl_, getChild("ImageAnchor"), {150, 150});
    showAccent();
    // Raised last, so that listeners find the buttons, the place and the picture already set.
    onStateChanged.raise();
}

void Control::enableButton(const std::string& name, bool enabled) {
    const Ref<IJXObject> container = getChild(name + "_arrow");
    container->setEnable(enabled);
    container->setAlpha(enabled ? 1 : 0.5f);
}

// Near an edge of the screen it moves inwards, so that no button is out of reach.
void Control::align() {
    if (!active_ || !loadedView_) return;
    view()->setPosition(0, 0);
    const Ref<IJXObject> shadow = getChild("shadow"), anchor = getChild("controlAnchor");
    UiLayoutHelper::stretchElementToScreenSize(shadow);
    // Half the spare size is how far the anchor may go from the middle each way. With a shadow
    // 1000 wide and an anchor 400 wide that is 300, so a place at 450 is pulled back to 300. The
    // max with 0 keeps clamp's lower bound from passing its upper one when the anchor is larger
    // than the shadow.
    const Vec2 room =
        glm::max(Vec2(shadow->width() - anchor->width(), shadow->height() - anchor->height()), Vec2(0)) /
        2.0f;
    const Vec2 place = glm::clamp(Vec2(anchor->parent()->globalToLocal(globalPos_)), -room, room);
    anchor->setPosition(place.x, place.y);
}

void Control::accentOnHelpButton() {
    // Ignored while hidden. It may come before the layout is there, as updateControl() calls
    // showAccent() again.
    isAccented_ = active_;
    showAccent();
}

void Control::showAccent() {
    pointArrow_.hide();
    if (isAccented_ && loadedView_)
        pointArrow_.showOnToDisplayElement(getChild("help"), AlignPointArrow::Top);
}

// ---- It goes ----

void Control::close() {
    // Asking exists() first avoids creating the control just to hide it.
    if (exists()) instance().hide();
}

void Control::hide() {
    // A second call ends here, before it would look for a parent that the view no longer has. As
    // the flag falls before the event, a listener that calls hide() again returns at once.
    if (!std::exchange(active_, false)) return;
    view()->parent()->removeChild(view());
    view()->setActive(false);
    imageItem_.clear();
    isAccented_ = false;
    pointArrow_.hide();
    onStateChanged.raise();
}

void Control::askForHelp() {
    // Dereferenced without a test, as updateControl() enables this button just when there is an
    // item.
    const ItemMeta& item = *itemMeta();
    TaskManager::instance().generateFakeEventAction("whpg_help_invoke", item.itemName);
    TaskHelper::handleObject(item.itemName, {TaskHelper::hintOf(item)});
    hide();
}

void Control::askFriends() {
    // The name is copied, because the answer may come after hide(), when the control can already
    // hold another item.
    MessageBoxUtil::askAreYouSure(GameContext::text->get("msgAskFriends"), [itemName = itemMeta()->itemName] {
        NotifyManager::instance().sendGameRequest(WallPostNames::WISH, {.param = {{"itemName", itemName}}});
    });
    hide();
}

void Control::wish() {
    WindowProvider::showWindow(Windows::WishListWindow, {{"imageUrl", imageUrl_}, {"wishItem", itemMeta()}});
    hide();
}

void Control::give() {
    GiftManager::openSendGiftWindow(itemMeta(), nullptr, /*isOpenFromUnion=*/false);
    hide();
}

}  // namespace wrenholt
