// The price on an offer's "BuyButton": in words, or beside the picture of what it is paid in, and during a
// sale the old one too.
#pragma once

#include "ui/controls/image_item.h"
#include "ui/controls/multipart_text_field.h"

namespace wrenholt {

class IShopItem;

class OfferPriceTag {
public:
    explicit OfferPriceTag(const Ref<IJXObject>& button);
    // Without a picture, the store's currency is named.
    void show(const IShopItem& offer, float quantity, const std::string& iconPath);

private:
    static constexpr Size CURRENCY_ICON_SIZE{112, 112};

    Ref<IJXObject> button_;
    MultipartTextField inWords_, withIcon_, oldPrice_;
    ImageItem currencyIcon_;
};

}  // namespace wrenholt
