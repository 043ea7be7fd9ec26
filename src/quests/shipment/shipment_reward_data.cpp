/*
 * Keeps rewards as a short list that is searched line by line, and turns it into rewards of a
 * command or into JSON and back. Lists built through add have one line for each item, and write
 * relies on that because it stores quantities by name.
 */
#include "quests/shipment/shipment_reward_data.h"

#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"

namespace wrenholt {

using tessel::Json;

const ShipmentRewardData* ShipmentRewardData::getReward(const ItemMeta* item, const Lines& lines) {
    // Compares addresses, not ids, so both sides must use the same ItemMeta object. The result
    // points into lines and is void once the list grows.
    const auto line = std::ranges::find(lines, item, &ShipmentRewardData::itemMeta);
    return line == lines.end() ? nullptr : &*line;
}

void ShipmentRewardData::add(Lines& lines, const ItemMeta* item, int64_t quantity) {
    if (!item) return;
    const auto line = std::ranges::find(lines, item, &ShipmentRewardData::itemMeta);
    if (line == lines.end())
        lines.emplace_back(*item, quantity);
    else
        line->quantity += quantity;
}

void ShipmentRewardData::grant(const Lines& lines, GameAction& action, int transactionType) {
    for (const ShipmentRewardData& line : lines)
        action.rewards.push_back({.meta = line.itemMeta,
                                  .requiredQuantity = static_cast<double>(line.quantity),
                                  .transactionType = transactionType});
}

ShipmentRewardData::Lines ShipmentRewardData::read(const Json& quantities) {
    Lines lines;
    for (const auto& [name, quantity] : quantities.members())
        add(lines, itemNamed(name), quantity.asLong());
    return lines;
}

Json ShipmentRewardData::write(const Lines& lines) {
    Json quantities = Json::object();
    for (const ShipmentRewardData& line : lines)
        quantities.set(line.ItemName(), line.quantity);
    return quantities;
}

void ShipmentPirateChestRewardItem::loadState(const Json& sets) {
    // Appends in the order of the array, which toJSON() writes from front to back, so the oldest
    // stays first after loading.
    for (const Json& set : sets)
        Rewards.push_back(ShipmentRewardData::read(set));
}

Json ShipmentPirateChestRewardItem::toJSON() const {
    Json sets = Json::array();
    for (const ShipmentRewardData::Lines& set : Rewards)
        sets.add(ShipmentRewardData::write(set));
    return sets;
}

}  // namespace wrenholt
