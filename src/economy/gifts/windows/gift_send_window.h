// Where the player packs a parcel: so many of "giftedItem" out of the barn, for one friend. It tells what of
// the day's mail value is used, and sells what the barn lacks.
#pragma once

#include "economy/gifts/windows/recipients_window.h"
#include "ui/controls/progress_bar_base.h"

namespace wrenholt {

class GiftSendWindow : public RecipientsWindow {
public:
    GiftSendWindow() : RecipientsWindow("windows/QZGiftSendWindow.json") {}

    bool onSendGift(const GiftFreeSendFriendIcon& friendIcon) override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    const ItemMeta* giftItem() const override;

    void updateItemMailsUI();
    void showMailValue();
    int64_t purchaseQuantity() const;
    int64_t purchasePrice() const;
    void choose(int quantity);
    void plusButtonHandler() { choose(sendQuantity_ + 1); }
    void minusButtonHandler() { choose(sendQuantity_ - 1); }
    void onBuyClickHandler();

    int sendQuantity_ = 0;
    ImageItem giftedItemIcon_;
    std::optional<ProgressBarBase> usedValue_;
};

}  // namespace wrenholt
