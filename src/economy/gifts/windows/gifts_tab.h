// The mail's page of gifts and parcels. One from a friend who has had no gift today asks for that first.
#pragma once

#include "economy/gifts/gift_manager.h"
#include "social/neighbours/windows/user_portrait.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class MailReceivedIcon : public GameItemIcon<giftStoredData> {
public:
    MailReceivedIcon() : GameItemIcon("windows/QZMailReceivedIcon.json", "MailReceivedIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override { onOpenGiftFreeWndHandler(); }
    void showSender();
    void showTimeLeft();
    bool doesUserNeedGift() const { return GiftManager::instance().doesUserNeedGift(data().sender()); }
    void onAcceptGiftHandler();
    void onOpenGiftFreeWndHandler();

    UserPortrait portrait_;
};

class GiftsTab : public WindowPart {
public:
    enum class SubTab { GIFTS, PACKAGES };
    using WindowPart::WindowPart;

    // Turns from gifts to parcels, or back, if only the others have come.
    void openWhereSomethingWaits();

private:
    void initResources() override;
    void onRefresh() override;
    bool showsParcels() const { return subTabs_.selected<SubTab>() == SubTab::PACKAGES; }
    void buttonAcceptAllHandler();

    SubTabControl<> subTabs_{*this, 2};
    InfiniteScrollablePanel<MailReceivedIcon> giftsPanel_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 3}, .itemsCellSize = {350, 551}}};
};

}  // namespace wrenholt
