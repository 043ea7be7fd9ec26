// The icon of a reward: the item's picture in "AnchorImage", and how many there are of it in "TextQuantity".
// Each kind names its layout, and says what it does otherwise:
//
//     struct PrizeIcon : RewardIconBase {
//         PrizeIcon() : RewardIconBase("windows/PrizeIcon.json", "PrizeIcon", {.imageSize = {90, 90}}) {}
//     };
#pragma once

#include "objects/model/item_icon_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct RewardIconSettings {
    Size imageSize = {50, 50};
    bool stretchTextField = true;  // the icon is as wide as its number needs
    bool shortNumbersFormat = false;
    std::string_view imageAnchor = "AnchorImage", quantityText = "TextQuantity";  // in the layout
};

class RewardIconBase : public GameItemIcon<RewardData> {
public:
    RewardIconBase(std::string resourcePath, std::string resourceClass,
                   const RewardIconSettings& settings = {})
        : GameItemIcon(std::move(resourcePath), std::move(resourceClass)), settings_(settings) {}

    float realWidth() const override;
    float realHeight() const override;
    std::optional<int> itemID() const override { return data().itemMeta->id; }

protected:
    // These two have work to do: whoever has more to show calls them first.
    void initResourcesIcon() override;
    void onRefresh() override;
    virtual std::string getRequiredQuantityText(const std::string& number) const { return "+" + number; }

private:
    RewardIconSettings settings_;
    Ref<TesselTextFieldJXObject> textRequiredQuantity_;
    // Of that text in the layout
    float defaultX_ = 0, defaultWidth_ = 0;
};

}  // namespace wrenholt
