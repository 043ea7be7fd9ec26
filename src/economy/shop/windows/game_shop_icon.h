// The card of an entry of the shop: its picture and name, its badges, and either what keeps the player from
// it or the way to get it. Each refresh begins with a bare card, so nothing of an earlier entry stays.
#pragma once

#include "economy/shop/windows/shop_buttons.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class GameShopIcon : public GameItemIcon<tessel::Handle<IShopItem>> {
public:
    static constexpr std::string_view SHOP_BANNER_BEST = "best";
    static constexpr std::string_view SHOP_BANNER_TOP = "top";
    static constexpr std::string_view SHOP_BANNER_ONCE = "once";

    GameShopIcon() : GameItemIcon("windows/QZShopWindowIcon.json", "ShopWindowIcon") {}

    std::optional<int> itemID() const override;
    Ref<IJXObject> GreenButton() const { return getChild("GetFreeButton"); }
    // Whichever it shows; null without one.
    Ref<IJXObject> buyButton() const { return buttons_->firstShown(); }

protected:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override { timer_.stop(); }
    void onMouseClick() override;

    void hideCounts();

    CountdownText timer_;

private:
    IShopItem& entry() const { return *data(); }

    // Parts are seen until the next refresh.
    Ref<IJXObject> show(std::string_view part);
    void show(std::string_view part, std::string_view textField, std::string_view text);
    void showText(std::string_view textField, std::string_view text) { show(textField, textField, text); }
    void reset();

    void showPicture();
    void showBanner();
    void showProductInStorage();
    void showLabels();
    void showGain(const ResourceRequirements& requirements);
    void showGoodsInStock(const RewardItem& cost);

    void showForSale(const BuyInfo& info);
    void showAsMissing(const BuyInfo& info);
    void showSoldOut();
    // False if a limit is reached.
    bool showLimits();
    bool showLimit(int count, int limit, const std::string& reachedText);
    void showWayToGet(const BuyInfo& info);
    void showObstacle(const ResourceError& obstacle, const BuyInfo& info);
    void showLock(const ResourceError& level, const BuyInfo& info);
    void showExplanation(const std::string& text);

    void showHelp();
    void onBought();

    std::optional<ShopButtons> buttons_;
    std::vector<Ref<IJXObject>> shown_;
    float lockPaperY_ = 0, countY_ = 0;
    ImageItem productImage_, costImage_, stockImage_;
};

// The same card, for what the player lacks. In their row they pop up one after the other.
class MiniMarketIcon final : public GameShopIcon {
    void onAddToScene() override;
};

}  // namespace wrenholt
