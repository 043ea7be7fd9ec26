/*
 * Fills the card of one buff from its state and keeps its time running. A refresh sets all that
 * depends on the state, then signs up with the global timer, which calls updateTimers until the
 * card leaves the scene. The single button leads to the barn if there is an item to use, and
 * otherwise to the store; setupActionButton makes that choice and tells whether the button is to
 * be seen.
 */
#include "economy/buffs/windows/buff_list_item_icon.h"

#include "core/commands/done_at_home.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "display/views/tessel_rich_text_builder.h"
#include "economy/buffs/buff_manager.h"
#include "objects/model/item_meta.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void BuffListItemIcon::initResourcesIcon() {
    setImageHolder(getChild("BuffIconAnchor"));
    setMouseOverObject(imageHolder());
    getTextField("NotActiveText")->setText(localized("notActive"));
}

void BuffListItemIcon::onRefresh() {
    const ItemMeta& item = buff().buffMeta();
    const bool isActive = buff().isActiveState();
    getTextField("BuffNameText")->setText(buff().typeMeta().description);
    getTextField("BuffDescriptionText")->setText(item.descriptionText + "\n\n" + item.descriptionTextLocked);
    getChild("ActiveBackgroundImage")->setActive(isActive);
    getChild("InactiveBackgroundImage")->setActive(!isActive);
    removeImage();  // and its grey with it
    loadImage(buff().getIconPath(), ICON_SIZE);
    // The filter goes on the view of the image, so it has to come after loadImage.
    if (!isActive) imageItem().view()->applyGreyFilter();

    getChild("TimeoutPanel")->setActive(isForSale());
    getTextField("TimeoutText")
        ->setText(tessel::upperCase(localized(buff().isOfferedState() ? "notActive" : "ended")));
    const bool hasButton = setupActionButton();
    getChild("BuyButton")->setActive(hasButton);
    // Stands in for the button: seen when the buff is inactive and the barn has nothing for it.
    getChild("NotActiveText")->setActive(!isActive && !hasButton);
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { updateTimers(); });
    // Without this the card would show the old time until the next tick.
    updateTimers();
}

void BuffListItemIcon::onRemoveFromScene() {
    // The timer's callback holds this card, so it mustn't stay behind when the card goes.
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

bool BuffListItemIcon::setupActionButton() {
    // The barn comes first, even while the buff is for sale.
    if (BuffManager::instance().isBuffInStorage(buff())) {
        const bool prolongs = buff().isActiveState() || buff().isCompletedState();
        setupButton("BuyButton", &BuffListItemIcon::searchInStorage,
                    localized(prolongs ? "btnAddTime" : "apply"));
        return true;
    }
    setupButton("BuyButton", &BuffListItemIcon::buy, localized("btnBuy"));
    // The button is set up in any case but shown only for a buff on sale, so an active one with
    // nothing in the barn has none.
    return isForSale();
}

void BuffListItemIcon::updateTimers() {
    // At 0 both timers disappear, even if the state hasn't changed yet.
    const int64_t seconds = buff().getTimeToFinish();
    getChild("BuffActiveTimerPanel")->setActive(seconds > 0 && buff().isActiveState());
    for (const char* name : {"OfferTimerText", "OfferTimerIconImage"})
        getChild(name)->setActive(seconds > 0 && isForSale());
    const std::string left =
        Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    getTextField("BuffActiveTimerText")->setText(left);
    TesselRichTextBuilder(localized("uiActionTextName", ':') + " ")
        .appendColored(left, OFFER_TEXT_COLOR)
        .setTo(getTextField("OfferTimerText"));
}

void BuffListItemIcon::searchInStorage() {
    // Asks about the command that would use the item, before the barn opens for it.
    if (isOnlyDoneAtHome(Command::BUFF_ACTIVATE)) return;
    // The search goes by the name that the card shows, not by an id.
    WindowProvider::showWindow(Windows::StorageWindow, {{"search_element", buff().typeMeta().description}});
}

void BuffListItemIcon::buy() {
    BuffManager::openBuyBuffWindow(buff());
}

}  // namespace wrenholt
