// Where the player picks who gets a free gift. What is sent is what the strip shows. It opens at
// "giftedItem", or else at the first one that can be given.
#pragma once

#include "economy/gifts/windows/gift_free_window.h"
#include "economy/gifts/windows/recipients_window.h"

namespace wrenholt {

class GiftFreeSendWindow : public RecipientsWindow {
public:
    GiftFreeSendWindow() : RecipientsWindow("windows/QZGiftFreeSendWindow.json") {}

    bool onSendGift(const GiftFreeSendFriendIcon& friendIcon) override;
    void inviteFriends() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void updateFriendsList() override;
    const ItemMeta* giftItem() const override;
    bool mayGetGift(const GameUser& user) const override;

    const ItemMeta* firstGift() const;
    static bool haveAllMembersHadOne();
    bool checkGift() const;
    bool canShowSendAllButton() const;
    void showSendAllButton();
    void sendToAllUsers();
    void moreInfoButtonClickHandler();

    bool isUserPickedOut_ = false;
    ScrollablePanel<GiftSendFreeWindowIcon> giftsList_{*this,
                                                       {.tableSize = {1, 1}, .itemsCellSize = {280, 310}}};
};

}  // namespace wrenholt
