/*
 * Fills the mailbox page on which the player takes the gifts and parcels sent to him. GiftsTab
 * asks GiftManager for the list that fits the chosen sub-tab and hands it to a scrolling panel,
 * which shows the entries as MailReceivedIcon tiles. A tile's button either accepts the gift or,
 * while its sender still waits for one, leads to the window for sending. The start and sizes of
 * the flight travel through fields of the shared GiftManager, so a tile sets them before it
 * accepts.
 */
#include "economy/gifts/windows/gifts_tab.h"

#include "core/data/date.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "display/views/tessel_rich_text_builder.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// ---- An entry ----

void MailReceivedIcon::initResourcesIcon() {
    // The holder has to be set first, because the next line reads it back as the object that
    // reacts to the mouse.
    setImageHolder(getChild("ProductAnchor"));
    setMouseOverObject(imageHolder());
    portrait_.attach(loadedView());
    setupButton("TakeButton", &MailReceivedIcon::onAcceptGiftHandler, {}, {.quickTaps = true});
    // The text is a function, so that it answers for the entry shown when it is asked and not for
    // the one at set-up.
    setTooltip(getChild("TakeButton"), [this] {
        return doesUserNeedGift() ? localized("uiWeShouldSendGiftBeforeReceiveMail") : std::string();
    });
    setupButton("GiftImage", &MailReceivedIcon::onOpenGiftFreeWndHandler);
}

void MailReceivedIcon::onRefresh() {
    const ItemMeta& item = data().item();
    getTextField("ProductName")->setText(item.description);
    getTextField("ProductQuantity")->setText(fmt::format("x{}", data().quantity));
    loadImage(ResourcePaths::getUrlById(item.id), {150, 150});
    setItemTooltip(imageHolder(), item);
    // An entry that is not confirmed yet shows no button. The label follows the same test that
    // onAcceptGiftHandler makes, so both have to change together.
    getChild("TakeButton")->setActive(data().isConfirmed);
    ButtonHelper::setupButtonLabel(getChild("TakeButton"),
                                   localized(doesUserNeedGift() ? "btnGiveFirst" : "btnAccept"));
    showSender();
    showTimeLeft();
}

void MailReceivedIcon::showSender() {
    const GameUser& sender = data().sender();
    portrait_.show(sender, "\n");
    // A sender of level 0 gets no level plate.
    getChild("Level")->setActive(sender.level > 0);
    getChild("GiftImage")->setActive(doesUserNeedGift());
}

// The last hour is told in minutes.
void MailReceivedIcon::showTimeLeft() {
    using enum DateFormattedTimeType;
    // Negative time counts as 0, and the upper bound keeps the value within what the cast can
    // hold. The cast drops fractions, so 0.9 seconds already counts as run out.
    const auto seconds = static_cast<int64_t>(std::clamp(data().life_time, 0.0f, 1e9f));
    // With 5400 seconds left the time comes without minutes and seconds; with 1800 the other
    // format is used.
    const std::string time = Date::getFormattedTimeTickString(
        seconds, seconds < 3600 ? WITHOUT_SEC_IF_MORE_MIN : WITHOUT_MIN_AND_SEC);
    getTextField("TimerText")->setText(seconds > 0 ? time : localized("uiPresentKeeps"));
    setTooltip(
        getChild("Timer"),
        seconds > 0 ? tessel::formatText(localized("uiPresentTimer"), time) : localized("uiPresentDeadTimer"),
        {Align::LowerLeft, 1});
}

// Whoever accepts one after the other doesn't mean the window that the next one would open.
void MailReceivedIcon::onAcceptGiftHandler() {
    // While the sender waits for a gift, nothing is accepted: a first tap opens the window for
    // sending, and a further tap of a quick series is dropped.
    if (doesUserNeedGift()) {
        if (!tessel::Pointer::instance().isFurtherTap()) onOpenGiftFreeWndHandler();
        return;
    }
    GiftManager& gifts = GiftManager::instance();
    // onAcceptGift gets only the id, so the flight, which grows from 75 to 100, has to be
    // described before the call.
    gifts.startPoint = imageGlobalPos();
    gifts.startSize = Size{75, 75};
    gifts.endSize = Size{100, 100};
    gifts.onAcceptGift(data().id);
}

// Clicks on the tile and on its gift image come here directly, without the button's test, so the
// need is tested again.
void MailReceivedIcon::onOpenGiftFreeWndHandler() {
    if (!doesUserNeedGift()) return;
    constexpr float secondsToRead = 4;
    UIContext::instance().showNotification(localized("uiWeShouldSendGiftBeforeReceiveMail"), 0, secondsToRead,
                                           UIContext::Repeated::left);
    GiftManager& gifts = GiftManager::instance();
    // The sender's union decides whether the window lists union members. The flag is stored first
    // and then passed on from there.
    gifts.shouldShowUnionPlayers = gifts.isFromOneUnion(data().sender());
    gifts.openSendGiftFreeWindow(nullptr, &data().sender(), gifts.shouldShowUnionPlayers);
}

// ---- The page ----

void GiftsTab::initResources() {
    getTextField("NoGiftsText")->setText(localized("uiGiftsEmpty"));
    setupButton("TakeAllButton", &GiftsTab::buttonAcceptAllHandler, localized("btnAcceptAll"));
    giftsPanel_.attachPanel(getChild("GiftAnchor"));
    giftsPanel_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    giftsPanel_.attachPaginator(getChild("PaginatorAnchor"), {.maxPaginatorCount = 5});
    subTabs_.attachPanel(getChild("SubTabAnchor"));
    subTabs_.onTabChanged.add(this, &GiftsTab::onRefresh);
    const auto countOf = [](const GiftManager::Gifts& gifts) {
        return gifts.empty() ? std::string() : std::to_string(gifts.size());
    };
    // Both counters ask GiftManager anew at each call, so the numbers follow the gifts without the
    // tabs being built again.
    const auto giftCount = [=] { return countOf(GiftManager::instance().sortedFreeGifts()); };
    const auto parcelCount = [=] { return countOf(GiftManager::instance().sortedPostGifts()); };
    subTabs_.show(
        {{.tabText = localized("uiGifts"), .data = SubTab::GIFTS, .getNotificationMessage = giftCount},
         {.tabText = localized("mailsStr"),
          .data = SubTab::PACKAGES,
          .getNotificationMessage = parcelCount}});
}

void GiftsTab::openWhereSomethingWaits() {
    const bool hasGifts = !GiftManager::instance().sortedFreeGifts().empty();
    const bool hasParcels = !GiftManager::instance().sortedPostGifts().empty();
    // With no gifts and three parcels it turns to the parcels. If both kinds wait, or neither, the
    // player's choice stays.
    if (hasGifts != hasParcels) subTabs_.select(hasParcels ? SubTab::PACKAGES : SubTab::GIFTS);
}

void GiftsTab::onRefresh() {
    const GiftManager& gifts = GiftManager::instance();
    TesselRichTextBuilder()
        .appendColored(localized("mailTabTitle", ':') + " ", "#865222", 36)
        .appendPlain(fmt::format("{}{}", gifts.giftCount(), localized("countShortWord")))
        .setTo(getTextField("GiftsNumberText"));
    subTabs_.refreshPageContent();
    // The panel is filled before its items are tested, for the button, the paginator and the empty
    // text all depend on the new list.
    giftsPanel_.show(showsParcels() ? gifts.sortedPostGifts() : gifts.sortedFreeGifts());
    const bool isEmpty = giftsPanel_.itemsData().empty();
    getChild("TakeAllButtonPanel")->setActive(!isEmpty);
    getChild("PaginatorAnchor")->setActive(!isEmpty);
    getChild("NoGiftsText")->setActive(isEmpty);
}

// Accepts only the kind that the chosen sub-tab shows; the other one stays untouched.
void GiftsTab::buttonAcceptAllHandler() {
    if (showsParcels()) return GiftManager::instance().onAcceptPostAll();
    GiftManager::instance().onAcceptGiftAll();
}

}  // namespace wrenholt
