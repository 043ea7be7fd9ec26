// Turns the drops of one action into gains and costs, for the RewardManager. The order in which it draws
// random numbers is the server's: one for a drop with a "roll", then one for each range and each present.
//
// A drop:
//     "items"                   objects of item names, each with the keys below
//     "name"                    for whoever looks for its items
//     "roll"                    a number from 1 to this is drawn, once for all its items
//     "need_user_level", "need_active_quest", "need_active_event" with "required_for_buildings",
//     "available_on_locations", "disabled_on_locations"        when it counts at all
// An item:
//     "min_quantity", "max_quantity"    below 0 for a cost; 1 without them
//     "min_value", "max_value"          the numbers of the roll that bring it
//     "inc_percent_by_count"            so much more for each object of the produced item on the estate
//     "unlocker"                        an unlock that does away with it
//     "is_hidden"
//     "products_filter_flags"           of which products a "random_present" is drawn
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "economy/rewards/drop_options.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class DropReader {
public:
    enum class Purpose { preview, draw };

    // Adds to the rewards that are there.
    DropReader(const DropOptions& options, Purpose purpose, std::vector<RewardItem>& rewards)
        : options_(options), draws_(purpose == Purpose::draw), rewards_(rewards) {}

    void read(const tessel::Json& root, std::string_view dropAction);

private:
    void rollDrop(const tessel::Json& drop);
    void readItem(const ItemMeta& meta, const tessel::Json& parameters, const tessel::Json& drop);
    RewardItem* gainOf(const ItemMeta& meta);
    double quantityOf(const ItemMeta& meta, const tessel::Json& parameters);
    void drawPresents(double quantity, const tessel::Json& parameters);
    // False if nothing is left of it.
    bool adapt(RewardItem& item) const;
    void add(RewardItem item);
    // Which of its kind the produced item's next object is. Counted only if something depends on it.
    int quantityInstanceCount();

    const DropOptions& options_;
    const bool draws_;
    std::vector<RewardItem>& rewards_;
    const ItemMeta* standIn_ = nullptr;  // came in place of what the player can't use any more
    std::optional<int> quantityInstanceCount_;
};

}  // namespace wrenholt
