// Sets that sell nothing. Their name tells a factor, which holds until their end.
#pragma once

#include <memory>

#include "economy/payments/payment_set.h"

namespace wrenholt {

class Promotion : public PaymentSet {
public:
    using PaymentSet::PaymentSet;

    // Null if the name matches neither pattern of "payments_settings".
    static std::unique_ptr<Promotion> tryCreatePromotion(const std::string& setName);

private:
    void onTick() override;
};

// The packs that "canDiscount" hold so many times their diamonds.
class PaymentSetDiscount final : public Promotion {
public:
    static constexpr std::string_view PROMOTION_NAME = "action_discount";

    PaymentSetDiscount(std::string setName, double multiplier)
        : Promotion(std::move(setName)), discountMultiplier_(multiplier) {}

    std::string promotionName() const override { return std::string(PROMOTION_NAME); }
    double discountMultiplier() const { return discountMultiplier_; }

private:
    double discountMultiplier_;
};

class ShootingRangePromotion final : public Promotion {
public:
    static constexpr std::string_view PROMOTION_NAME = "shooting_range";

    ShootingRangePromotion(std::string setName, int multiplier)
        : Promotion(std::move(setName)), multiplier_(multiplier) {}

    std::string promotionName() const override { return std::string(PROMOTION_NAME); }
    int multiplier() const { return multiplier_; }

private:
    int multiplier_;
};

}  // namespace wrenholt
