// What the decorations that give something tell in the same way.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

// One icon that stays over the object. None without an item.
std::optional<ObjectBaseTooltipIconsDescriptor> iconOver(
    ObjectBase& object, const ItemMeta* item,
    ObjectBaseIconsTooltipType type = ObjectBaseIconsTooltipType::Reward);
void showIconsWhile(bool isShown, ObjectBase& object);

// How long its state still lasts, after which it has the item.
ObjectBaseClickTooltipDescriptor timeUntil(const ObjectBase& object, const ItemMeta* item);
// A tool that taps every object that it is moved over.
ObjectBaseClickTooltipDescriptor toolThatTaps(std::string cursor, int64_t quantity);

// Skips the command, and tells the player that there is nothing yet.
void refuseToBePicked(ObjectBase& object, GameAction& action);

}  // namespace wrenholt
