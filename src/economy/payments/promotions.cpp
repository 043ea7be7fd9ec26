/*
 * Tells promotions from ordinary sets by their names and lets them leave the PaymentsSetManager by
 * themselves. The patterns come from the settings, and the factor is the number in their first
 * group.
 */
#include "economy/payments/promotions.h"

#include <regex>

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "economy/payments/payments_set_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// The first group of the pattern that the settings have under this key.
std::string factorIn(const std::string& setName, std::string_view key) {
    const std::string pattern = GameContext::dynamicConfig->PaymentsSettings()[key].asText();
    try {
        std::smatch match;
        // No match and a pattern without a group both give an empty text, which holds no factor.
        return std::regex_search(setName, match, std::regex(pattern)) ? match.str(1) : "";
    } catch (const std::regex_error&) {
        Log::e(fmt::format("\"{}\" is no regular expression", key), LogTag::PAYMENTS);
        return {};
    }
}

}  // namespace

std::unique_ptr<Promotion> Promotion::tryCreatePromotion(const std::string& setName) {
    using tessel::readNumber;
    // The order decides: a name that fits both patterns becomes a shooting range. With "sale_(.+)"
    // as the second pattern, "sale_1.5" gives a discount of 1.5.
    if (const auto factor = readNumber<int>(factorIn(setName, "shooting_range_pattern")))
        return std::make_unique<ShootingRangePromotion>(setName, *factor);
    if (const auto factor = readNumber<double>(factorIn(setName, "discount_action_pattern")))
        return std::make_unique<PaymentSetDiscount>(setName, *factor);
    return nullptr;
}

void Promotion::onTick() {
    // The manager gives up ownership of this very object. Without self it would be destroyed here,
    // before the base class has done its part.
    const auto self = PaymentsSetManager::instance().takePromotion(promotionName());
    PaymentSet::onTick();
}

}  // namespace wrenholt
