/*
 * Builds the list of free gifts and draws each as a tile that is open, locked or used up. The
 * window rebuilds the list on each refresh, sorts it and hands it to a scrolling panel, whose
 * tiles then draw themselves from their entry. Level, played days and the remaining quantity
 * decide a tile's state, while GiftManager has the last word on whether it can be sent. A second
 * tile class reuses the same drawing and then hides what could be tapped.
 */
#include "economy/gifts/windows/gift_free_window.h"

#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

static constexpr std::string_view GIFT_WISH_MARK = "WishListAdditionalButtonIcon",
                                  GIFT_SOCIAL_MARK = "SocialAdditionalButtonIcon";

std::vector<GiftItemData> GiftItemData::pool(bool ofUnion, GameUser* userToDeliver) {
    std::vector<GiftItemData> gifts;
    for (const int id : ofUnion ? GiftManager::unionGiftsData() : GiftManager::giftsData()) {
        // The id is dereferenced straight away, so each id in the pool must belong to a defined
        // item. The reference stays valid for the round, as the vector grows again only in the
        // next one.
        GiftItemData& gift = gifts.emplace_back(*itemWithId(id));
        gift.userToDeliver = userToDeliver;
        // A snapshot of the moment, which is why the windows build the pool anew when they
        // refresh. isAvailable(), by contrast, asks the manager at each call.
        gift.maxQuantity = GiftManager::instance().getAvailableGiftsCount(id);
    }
    return gifts;
}

bool GiftItemData::isAvailable() const {
    return GiftManager::instance().canSendFreeGift(*itemMeta);
}

// ---- The tile ----

void GiftFreeWindowIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setMouseOverObject(imageHolder());
    setupButton("SendGiftButton", &GiftFreeWindowIcon::sendGiftButtonHandler, localized("btnCompliment"));
    for (const std::string_view mark : {GIFT_WISH_MARK, GIFT_SOCIAL_MARK})
        setupButton(mark, &GiftFreeWindowIcon::onMouseClick);
    getTextField("NeedLevelText")->setText(tessel::formatText(localized("UIlevelAccessTitle"), ""));
}

void GiftFreeWindowIcon::hideAll() {
    for (const char* name : {"SendGiftButton", "NeedLevelContainer", "NeedDaysContainer", "LimitGiftPanel",
                             "InaccessibleGiftBackground"})
        getChild(name)->setActive(false);
}

void GiftFreeWindowIcon::onRefresh() {
    using Control = WishHelpPostGiftControl;
    const ItemMeta& item = *data().itemMeta;
    // Tiles are drawn again with other data, and showStatus() only switches on what its own case
    // needs, so whatever the previous state left visible has to go first.
    hideAll();
    removeImage();  // it may be grey
    loadImage(data().iconBundleUrl(), IMAGE_SIZE);
    getTextField("GiftNameText")->setText(item.description);
    // A gift that asks for less than one played day gets no line about days in its tooltip.
    const std::string days = item.freeGiftPlayedDays() < 1 ? "" : "\n" + GiftManager::playDaysText(item);
    setTooltip(imageHolder(), item.description + "\n" + item.descriptionText + days, {Align::LowerLeft, 1});
    getChild(GIFT_WISH_MARK)->setActive(data().withButtons && Control::getStatusWishButtonVisibility(&item));
    getChild(GIFT_SOCIAL_MARK)
        ->setActive(data().withButtons && Control::getStatusSocialButtonVisibility(&item));
    showStatus(item);
}

// The first obstacle found is the only one shown. A gift for level 10 and 3 played days, seen by a
// player of level 8 with 1 day, shows just the level; once he reaches 10, it shows the days.
void GiftFreeWindowIcon::showStatus(const ItemMeta& item) {
    if (player().level < item.freeGiftLevel()) {
        getTextField("LevelCountText")->setText(std::to_string(item.freeGiftLevel()));
        getChild("InaccessibleGiftBackground")->setActive(true);
        return showLock("NeedLevelContainer");
    }
    if (player().playedDays < item.freeGiftPlayedDays()) {
        getTextField("NeedDaysText")->setText(GiftManager::playDaysText(item));
        getChild("InaccessibleGiftBackground")->setActive(true);
        return showLock("NeedDaysContainer");
    }
    // A quantity of 0 counts only for gifts that have a limit; an unlimited one passes on to the
    // send button. The container for days is borrowed for the text, without the background used
    // for locked gifts.
    if (item.count().exists() && data().maxQuantity < 1) {
        getTextField("NeedDaysText")->setText(localized("allGiftsSent"));
        return showLock("NeedDaysContainer");
    }
    getChild("LimitGiftPanel")->setActive(item.count().exists());
    getTextField("LimitGiftText")->setText(leftText(data().maxQuantity));
    getChild("SendGiftButton")->setActive(data().withButtons && data().isAvailable());
}

void GiftFreeWindowIcon::showLock(std::string_view container) {
    getChild(container)->setActive(true);
    // The filter works on the current image, so onRefresh() has to load that before it calls
    // showStatus().
    imageItem().view()->applyGreyFilter();
}

void GiftFreeWindowIcon::onMouseClick() {
    // The popup offers just the actions whose marks are visible on the tile, so onRefresh()
    // remains the one place that decides about them.
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(),
                                    getChild("AccessibleGiftBackground")->getWorldPosition(),
                                    {.help = false,
                                     .social = getChild(GIFT_SOCIAL_MARK)->active(),
                                     .wish = getChild(GIFT_WISH_MARK)->active(),
                                     .gift = false});
}

void GiftFreeWindowIcon::sendGiftButtonHandler() {
    GiftManager::openSendGiftFreeWindow(data().itemMeta, data().userToDeliver,
                                        GiftManager::instance().shouldShowUnionPlayers);
}

void GiftSendFreeWindowIcon::onRefresh() {
    // The base goes first because it switches these buttons on; hiding them earlier would be
    // undone.
    GiftFreeWindowIcon::onRefresh();
    for (const std::string_view name : {std::string_view("SendGiftButton"), GIFT_WISH_MARK, GIFT_SOCIAL_MARK})
        getChild(name)->setActive(false);
}

// ---- The catalogue ----

void GiftFreeWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("uiGifts"));
    getTextField("DescriptionText")->setText(localized("uiFreeGiftMailTitle"));
    setupButton("CloseButton", &GiftFreeWindow::closeWindowHandler);
    giftsList_.attachPanel(getChild("GiftsListAnchor"));
    giftsList_.attachArrows(getChild("GiftsListLeftArrow"), getChild("GiftsListRightArrow"));
    giftsList_.attachPaginator(getChild("PaginatorAnchor"));
}

void GiftFreeWindow::initBeforeShow() {
    // The present value serves as the default, so opening the window without the parameter keeps
    // the last choice.
    needShowUnionGifts_ = parameters().get("needShowUnionGifts", needShowUnionGifts_);
}

void GiftFreeWindow::onRefreshWindow() {
    std::vector<GiftItemData> gifts =
        GiftItemData::pool(needShowUnionGifts_, parameters().get<GameUser*>("user"));
    // False sorts before true, so gifts that can be sent come first, then lower levels, then fewer
    // days. Sendable gifts of levels 5 and 2 and a locked one of level 1 end up as 2, 5, 1. Equal
    // ones keep the order of the pool.
    std::ranges::stable_sort(gifts, {}, [](const GiftItemData& gift) {
        return std::tuple(!gift.isAvailable(), gift.itemMeta->freeGiftLevel(),
                          gift.itemMeta->freeGiftPlayedDays());
    });
    giftsList_.show(std::move(gifts));
}

}  // namespace wrenholt
