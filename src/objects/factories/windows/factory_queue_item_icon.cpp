/*
 * Draws one place of the line according to the kind of slot it holds and turns taps into requests.
 * A refresh first hides the parts and stops the countdown, then hands over to the function for a
 * free place, an improve offer, a video offer or a product. Products being made and places with a
 * limited life join the shared timer, which runs showTimeLeft() until a refresh, removal from the
 * scene or loss of data stops it. Collecting and cancelling go through the open window, while
 * payments and added places go straight to the factory.
 */
#include "objects/factories/windows/factory_queue_item_icon.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "objects/factories/windows/factory_window.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {
namespace {

// What ends sooner isn't worth paying for.
constexpr int64_t lastSeconds = 5;

std::string tapTo(std::string_view what) {
    return tessel::formatText(localized("clickFor"), localized(what));
}

std::string roughTime(int64_t seconds) {
    return Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

// The tickets that the player lacks for a place by video.
struct MissingTickets {
    explicit MissingTickets(const FactoryBase& factory) {
        const std::vector<ResourceError> errors = factory.videoSlotRequirements().errors;
        // With no errors the ticket stays null, which callers take to mean that nothing has to be
        // bought.
        if (errors.empty()) return;
        ticket = errors.front().meta;
        // The requirement may be negative, hence abs: a need of -3 with 1 in stock leaves 2 to
        // get. Only the first error is looked at.
        count = std::abs(errors.front().requiredErrorQuantity) - errors.front().currentErrorQuantity;
    }
    bool canBeBought() const {
        // This also runs while the icon is being drawn, so it must ask without putting up a
        // message.
        return GameShopUtils::isEnoughToBuy(*ticket, Command::CREATE, ShowMessage::no, 0, count);
    }

    const ItemMeta* ticket = nullptr;  // null if he has them
    int64_t count = 0;
};

}  // namespace

void FactoryQueueItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    imageHolder()->object().getOrAdd<tessel::QuickTaps>();  // the next product comes under the finger
    setupButton("ButtonSpeedUp", &FactoryQueueItemIcon::pay);
    setupButton("ButtonCancel", &FactoryQueueItemIcon::cancel);
    setupButton("BubblePopImage", &FactoryQueueItemIcon::playBubbles);
    setupButton("VideoButton", &FactoryQueueItemIcon::watchVideo);
    setupButton("ButtonAddSlot", &FactoryQueueItemIcon::addSlot, localized("btnAdd"));
    setTooltip(getChild("BubblePopImage"), localized("BubblesPlayBtnText"));
}

// ---- What it shows ----

void FactoryQueueItemIcon::onRefresh() {
    // The same icon is given different slots in turn. Everything is hidden first, so that each
    // function below only has to switch on its own parts.
    clear();
    const FactorySlotItem& slot = queueItem();
    // A filler stays blank, and so does a slot whose factory is gone. The functions below use
    // factory() without checking it again.
    if (!slot.factory()) return;
    if (slot.isEmpty()) return showFreePlace();
    if (slot.isImproveButton()) return showImprovePlace();
    if (slot.isEmptyVideo()) return showVideoPlace();
    showProduct();
}

void FactoryQueueItemIcon::clear() {
    stopCountdown();
    for (const char* name :
         {"BackWhite", "ImageAnchor", "ButtonSpeedUp", "ButtonCancel", "BubblePopImage", "TextTimerBlue",
          "TextTimerGrey", "TextEmpty", "TextTimerToRemove", "TextPlus", "ButtonAddSlot", "VideoButton"})
        getChild(name)->setActive(false);
    // "Back" stays in sight and loses only its tooltip, which belongs to a free place.
    for (const char* name : {"ImageAnchor", "ButtonSpeedUp", "Back"})
        resetTooltip(getChild(name));
}

void FactoryQueueItemIcon::showText(std::string_view name, const std::string& text) {
    const Ref<TesselTextFieldJXObject> field = getTextField(name);
    field->setText(text);
    field->setActive(true);
}

void FactoryQueueItemIcon::showPrice(float price) {
    const Ref<IJXObject> button = getChild("ButtonSpeedUp");
    ButtonHelper::setupPremiumButton(button, this, &FactoryQueueItemIcon::pay, price, {50, 50});
    button->setActive(true);
}

void FactoryQueueItemIcon::showFreePlace() {
    showText("TextEmpty", localized("emptyWord"));
    setTooltip(getChild("Back"), localized("freeQueuePlaceTip"));
    // Only a place that will be taken away again has a time to show.
    if (queueItem().isTimeLimitedSlot()) startCountdown();
}

void FactoryQueueItemIcon::showImprovePlace() {
    showText("TextPlus", "+");
    const int price = queueItem().factory()->getImproveCost();
    // Without a positive price the plus sign remains, but nothing can be paid.
    if (price <= 0) return;
    showPrice(static_cast<float>(price));
    setTooltip(getChild("ButtonSpeedUp"), tapTo("improveQueueTip"));
}

// A ticket is bought with videos that the player has watched.
void FactoryQueueItemIcon::showVideoPlace() {
    const FactoryBase& factory = *queueItem().factory();
    if (!factory.isVideoEnable()) return;
    showText("TextPlus", "+");
    const MissingTickets missing(factory);
    // The add button is for a player who has the tickets or can buy them now; addSlot() does the
    // buying. Everyone else gets the video button with his progress.
    if (!missing.ticket || missing.canBeBought()) return getChild("ButtonAddSlot")->setActive(true);

    const auto costs = GameShopUtils::getResourceRequirements(*missing.ticket).getNegativeRewardsArray();
    if (costs.empty()) return;
    const RewardItem& videos = costs.front();
    // watchVideo() passes this name on, so it is set before the button can be tapped. The item's
    // own name stands in where there is no trigger name.
    triggerName_ = videos.meta->triggerName().empty() ? videos.meta->itemName : videos.meta->triggerName();
    const Ref<IJXObject> button = getChild("VideoButton");
    button->setActive(true);
    // The right-hand number covers all missing tickets. At -2 videos a ticket, with 3 tickets
    // missing and 1 video counted, the label reads "1/6".
    ButtonHelper::setupButtonLabel(button,
                                   fmt::format("{}/{}", videos.currentQuantity(),
                                               -wholePieces(videos.requiredQuantity) * missing.count));
    videoIcon_.show(GameItemIconBaseDataEntity(*videos.meta).iconBundleUrl(), getChild("VideoIcon"),
                    {VIDEO_ICON_IMAGE_WIDTH, VIDEO_ICON_IMAGE_HEIGHT});
}

void FactoryQueueItemIcon::showProduct() {
    const FactorySlotItem& slot = queueItem();
    getChild("BackWhite")->setActive(true);
    getChild("ButtonCancel")->setActive(slot.canBeRemoved());
    imageHolder()->setActive(true);
    loadImage(slot.iconBundleUrl(), {100, 100});

    std::string hint = slot.description() + "\n" + slot.descriptionText();
    if (slot.isCrafting()) {
        showCrafting();
    } else if (slot.isFinished()) {
        showText("TextTimerGrey", fmt::format("x{}", slot.quantity()));
        hint += "\n" + tapTo("do_collect");
    } else {
        // A product that waits has no finish time yet, so its full craft time is shown. It comes
        // in milliseconds and roughTime() takes seconds: 90000 becomes 90.
        showText("TextTimerGrey", roughTime(slot.factory()->getCraftableTime(*slot.itemMeta) / 1000));
    }
    getChild("ReadyMark")->setActive(slot.isFinished());
    setTooltip(imageHolder(), hint);
}

void FactoryQueueItemIcon::showCrafting() {
    setTooltip(getChild("ButtonSpeedUp"), queueItem().description() + "\n" + tapTo("speedUpCraftTip"));
    getChild("BubblePopImage")->setActive(canOfferBubbles());
    startCountdown();
}

// ---- Its time ----

void FactoryQueueItemIcon::startCountdown() {
    // The timer holds a callback on this icon, so each start needs its stopCountdown() before the
    // icon goes away. The direct call afterwards fills in the text without waiting for the first
    // tick.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { showTimeLeft(); });
    showTimeLeft();
}

void FactoryQueueItemIcon::stopCountdown() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void FactoryQueueItemIcon::showTimeLeft() {
    const FactorySlotItem& slot = queueItem();
    // One countdown serves two clocks: the removal of a free place and the completion of a
    // product.
    if (slot.isEmpty()) {
        const int64_t left = slot.tickerToRemove().evalSecondsToFinish();
        return showText("TextTimerToRemove", left < 0 ? "" : roughTime(left));
    }
    const int64_t left = slot.finishStatusTime();
    // Below 0 there is no time left to show or to sell, so the timer text and the speed-up button
    // both go. At exactly 0 the text is still shown.
    if (left < 0 || !slot.factory()) {
        getChild("TextTimerBlue")->setActive(false);
        return getChild("ButtonSpeedUp")->setActive(false);
    }
    showText("TextTimerBlue", Date::getFormattedTimeTickString(left));
    // The cost depends on the seconds left, so it is worked out again on each tick. With 6 seconds
    // left it is still set; with 5 it no longer is.
    if (left > lastSeconds && slot.allowSpeedUp()) showPrice(slot.factory()->getSpeedUpCost(left));
}

// ---- Taps ----

// Whoever takes one after the other doesn't mean the game that comes after the last one.
void FactoryQueueItemIcon::onMouseClick() {
    // Free places and offers come this way too, but they have no seconds left, so playBubbles()
    // turns them down.
    if (!queueItem().isFinished()) {
        if (!tessel::Pointer::instance().isFurtherTap()) playBubbles();
        return;
    }
    if (FactoryWindow* window = FactoryWindow::opened()) window->collect(*this);
}

bool FactoryQueueItemIcon::canOfferBubbles() const {
    return BubblesGameManager::instance().isEnoughLevelToPlay() && queueItem().finishStatusTime() > 0 &&
           LocationManager::instance().inHomeLocation();
}

void FactoryQueueItemIcon::playBubbles() {
    // Asked again at the tap, because the product may have been finished since the button was
    // shown.
    if (!canOfferBubbles()) return;
    // The slot is set before the window opens, so that the game already knows its product by then.
    BubblesGameManager::instance().setCraftItem(data().get());
    BubblesGameManager::instance().openCurrentStateWindow();
}

// The icon may show another slot by the time the player has answered.
void FactoryQueueItemIcon::pay() {
    const std::shared_ptr<FactorySlotItem> slot = data();
    // The same button carries both prices, so the slot decides what is being paid for. Improving
    // needs no question here.
    if (slot->isImproveButton() && slot->factory()) return slot->factory()->improve();
    if (!slot->isCrafting()) return;
    // The callback holds the slot itself, which keeps it alive while the question is open. The
    // factory is fetched only after the answer, as it may be gone by then.
    MessageBoxUtil::askAreYouSure(localized("msgSpeedCraftForSimple"), [slot] {
        if (FactoryBase* factory = slot->factory()) factory->speedUpByPremium(*slot);
    });
}

void FactoryQueueItemIcon::cancel() {
    if (FactoryWindow* window = FactoryWindow::opened()) window->cancel(*this);
}

void FactoryQueueItemIcon::watchVideo() {
    RewardedVideoManager::instance().viewInterstitialAd(triggerName_, RewardedVideoManager::WithReward::yes);
}

void FactoryQueueItemIcon::addSlot() {
    FactoryBase* factory = queueItem().factory();
    if (!factory) return;
    // Counted afresh at the tap, since the player's stock may have changed after the icon was
    // drawn.
    const MissingTickets missing(*factory);
    // The order matters: nothing is bought if the missing tickets can't be afforded, and no place
    // is added if buying them fails.
    if (missing.ticket &&
        !(missing.canBeBought() && GameShopUtils::buyPseudoItem(*missing.ticket, missing.count)))
        return;
    // Hidden before the call, so that a refresh which the new place may set off has the last word
    // on the button.
    getChild("ButtonAddSlot")->setActive(false);
    factory->addCraftSlotByVideo();
}

}  // namespace wrenholt
