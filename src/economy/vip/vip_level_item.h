// One VIP level, as an entry of the setting "vip_levels" describes it:
//
//     {"need_exp": 400, "mastery": {"vip_additional_energy": 10}, "rewards": {"level_up": [...]}}
//
// "need_exp" leads to it from the level before, and its "rewards" are paid when it is left. A mastery is a
// bonus that some feature asks for; the level tells all of it, not what it adds to the levels before.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

class VipLevelItem {
public:
    using Mastery = std::string_view;
    static constexpr Mastery ENERGY = "vip_additional_energy";
    static constexpr Mastery WORLD_ENERGY = "vip_additional_world_energy";
    static constexpr Mastery ALLIANCE_ENERGY = "vip_additional_alliance_energy";
    static constexpr Mastery ARENA_ENERGY = "vip_additional_arena_energy";
    static constexpr Mastery POST_LIMIT = "vip_additional_post_limit";
    static constexpr Mastery NEIGHBOURS_LIMIT = "vip_additional_neighbours_limit";
    static constexpr Mastery SHIPMENT_PROLONGATES = "shipment_prolongates";
    static constexpr Mastery SHIPMENT_COINS = "shipment_coins";
    static constexpr Mastery SHIPMENT_EXP = "shipment_exp";
    static constexpr Mastery EXCHANGES = "exchanges";
    // In the order in which a level's card lists them.
    static constexpr std::array ALL_MASTERY = {
        ENERGY,           WORLD_ENERGY,         ALLIANCE_ENERGY, ARENA_ENERGY, POST_LIMIT,
        NEIGHBOURS_LIMIT, SHIPMENT_PROLONGATES, SHIPMENT_COINS,  SHIPMENT_EXP, EXCHANGES};

    // A line of that card.
    struct VipMastery {
        std::string text;  // its key
        float value;
        bool active;
    };

    VipLevelItem(int64_t level, tessel::Json data) : level_(level), data_(std::move(data)) {}

    int64_t level() const { return level_; }
    bool isReached() const;
    bool isCurrentLevel() const;

    std::string titleText() const;
    std::string iconName() const;
    std::string iconPath() const;

    int64_t needExp() const { return data_["need_exp"].asLong(); }
    tessel::Json rewards() const { return data_["rewards"]; }
    float getMasteryValue(Mastery mastery) const { return data_["mastery"][mastery].asFloat(); }
    // Those of which it has any.
    std::vector<VipMastery> masteryAdvantagesData() const;

private:
    int64_t level_;
    tessel::Json data_;
};

}  // namespace wrenholt
