// The buttons of a shop's card. The card says which way there is to get its entry; they show the price, and
// do what a tap on them means. One stands alone, two stand above each other.
#pragma once

#include <optional>
#include <vector>

#include "economy/shop/ishop_item.h"
#include "ui/controls/multipart_text_field.h"

namespace wrenholt {

class ShopButtons : public tessel::Trackable {
public:
    explicit ShopButtons(const Ref<IJXObject>& card);

    // None is shown. Those that come are for this entry.
    void reset(IShopItem* entry);
    Ref<IJXObject> firstShown() const { return shown_.empty() ? nullptr : shown_.front(); }
    bool isAnyShown() const { return !shown_.empty(); }
    // One above the other. They need the room of the count.
    bool areTwoShown() const { return shown_.size() > 1; }

    // Of the entry's own item, or of what unlocks it. Nothing if he may have no more of that.
    void showPrice(const ItemMeta& item, const ResourceRequirements& requirements);
    // For an entry that he could have before its level. Without a cost they stay as they are.
    void showUnlock(const ItemMeta& unlock);
    // Buys, whatever the text of this key says.
    void showGreen(std::string_view labelKey);
    void showGetForVideo();
    void showWatchVideo();
    void showSurvey();
    // "GAME:TYPE", as an item's `canOpenMiniGame`.
    void showMiniGame(const std::string& gameAndType);
    void showSearch();

    // The cost that is shown, if it is in neither coins nor diamonds.
    const std::optional<RewardItem>& goodsCost() const { return goodsCost_; }

    tessel::Event<> onBought;            // something has begun for which the shop should close
    tessel::Event<int64_t> onGainKnown;  // how many the videos bring that a button now asks for

private:
    using Action = std::function<void()>;

    Ref<IJXObject> show(std::string_view name, std::string_view label, Action onTap);
    void showCost(const RewardItem& cost);
    void showFree();
    void showPayment();
    void showRealMoney();
    bool showAdButton();
    void showVideoCost();

    void tap(const Action& action);
    Action buy(TryVideoCreate tryVideoCreate = TryVideoCreate::no);
    std::string adTrigger(const ItemMeta* unlock = nullptr) const;
    Action viewAd(const ItemMeta* unlock = nullptr) const;

    Ref<IJXObject> card_;
    float defaultY_;
    MultipartTextField diamonds_, money_, moneyInWords_;

    tessel::Handle<IShopItem> entry_;
    std::vector<Ref<IJXObject>> shown_;
    std::optional<RewardItem> goodsCost_;
};

}  // namespace wrenholt
