// An offer of a quest. Among what it gives is a ticket, an item of the type "pay_quest" that starts a task.
// The window shows the first of the other gains as what comes at once, and the offer's "mainOfferReward" as
// what the task will pay.
#pragma once

#include "economy/offers/windows/offer_reward_icons.h"
#include "economy/offers/windows/offer_window.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/multipart_text_field.h"

namespace wrenholt {

class OfferPayQuestActionWindow final : public OfferWindow {
public:
    OfferPayQuestActionWindow() : OfferWindow("windows/QZOfferPayQuestActionWindow.json") {}

private:
    static constexpr Size BACK_ILLUSTRATION_SIZE{1400, 968};
    static constexpr Size BONUS_REWARD_ICON_SIZE{95, 95};
    static constexpr Size MAIN_REWARD_ICON_SIZE{215, 215};
    static constexpr Size CURRENCY_ICON_SIZE{80, 80};

    void initWindowResources() override;
    void initOffer() override;
    void refreshOffer() override;

    // What comes at once, and as the last the main reward.
    std::vector<OfferIconData> offerRewardDataWithoutTicket() const;
    void showReward(std::string_view panelName, const RewardItem& reward, ImageItem& image, const Size& size,
                    int factorSize);
    void showLabels();
    void setupBuyButton();
    void setupCost(const Price& price);

    std::optional<MultipartTextField> premiumText_;
    CountdownText timer_;
    ImageItem illustration_, bonusRewardImage_, mainRewardImage_, currencyIcon_;
    float defaultRVMonetizationButtonPositionX_ = 0;
};

}  // namespace wrenholt
