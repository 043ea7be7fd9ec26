// The part of the rule book that says how many of something the player may have.
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/i_dependecy_object.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using namespace tessel;

namespace {

using LimitStep = GameShopUtils::LimitStep;

// The buff is named by the item's own limit table, so call this only for items limited by a union
// buff.
const UnionBuffBase& limitingBuffOf(const ItemMeta& item) {
    return UnionManager::instance().unionBuff(item.objectTypeLimit()["union_buff_dependency"].asText());
}

// A bonus on top of the level table, for animals and fruit trees only; other classes get 0.
int getUnionBuffTypeLimit(const ItemMeta& item) {
    UnionManager& unions = UnionManager::instance();
    if (item.superClass == "animal_base")
        return unions.unionBuff("animals_limit_union_buff").currentLevelEffect();
    if (item.superClass == "fruit_tree_base")
        return unions.unionBuff("fruit_trees_limit_union_buff").currentLevelEffect();
    return 0;
}

// Where the player stands in a table as ["1,2", "10,4"]: two from level 1 on, four from level 10 on.
struct Steps {
    // reached is empty below the first level of the table, next is empty once the last step is
    // reached.
    std::optional<LimitStep> reached, next;
};

// The table must be sorted by rising level, because the search ends at the first step above the
// player's. At level 5 with a bonus of 1, ["1,2", "10,4"] gives reached {1, 3} and next {10, 5}.
Steps stepsOf(const ItemMeta& item) {
    const int level = UserManager::instance().player()->level;
    const int bonus = getUnionBuffTypeLimit(item);
    Steps steps;
    for (const Json& entry : item.objectTypeLimit()["count"]) {
        const std::string text = entry.asText();
        const size_t comma = text.find(',');
        // An entry without a comma is skipped and doesn't end the search.
        if (comma == text.npos) continue;
        const LimitStep step{parseNumber<int>(text.substr(0, comma)),
                             parseNumber<int>(text.substr(comma + 1)) + bonus};
        (step.level > level ? steps.next : steps.reached) = step;
        if (steps.next) break;
    }
    return steps;
}

}  // namespace

bool GameShopUtils::objectLimitIsReached(const ItemMeta& item) {
    using Objects = WorldObjectsManager;
    // Queued and produced objects count as well, so the limit can be reached before all of them
    // stand in the world.
    return isLimitedByObject(item) &&
           Objects::instance().getTotalObjectsCountByTypeId(item.id, Objects::Queued::counted,
                                                            Objects::Produced::counted) >= item.limited();
}

bool GameShopUtils::isLimitedByObjectType(const ItemMeta& item) {
    return item.isLimitedByUnionBuff() || !item.objectTypeLimit()["count"].empty();
}

int GameShopUtils::limitCountByObjectType(const ItemMeta& item) {
    // The buff's effect replaces the level table here; it isn't added to it.
    if (item.isLimitedByUnionBuff()) return limitingBuffOf(item).currentLevelEffect();
    return stepsOf(item).reached.value_or(LimitStep{}).count;
}

// Counts by the type named in the limit table, not by the item's id, so different items of one
// type use up the same limit.
int GameShopUtils::currentCountByObjectType(const ItemMeta& item) {
    return WorldObjectsManager::instance().getWorldObjectsCountByTypeId(
        item.objectTypeLimit()["name"].asText());
}

// The level in the result is the buff's for items limited by a buff, and the player's for the
// others. Callers must pick the text to match. A buff at level 2 gives level 3 with its next
// effect; at its highest level there is no next step.
std::optional<LimitStep> GameShopUtils::getInfoLimitCountByObjectType(const ItemMeta& item) {
    if (!item.isLimitedByUnionBuff()) return stepsOf(item).next;
    const UnionBuffBase& buff = limitingBuffOf(item);
    if (buff.isMaxLevel()) return {};
    return LimitStep{buff.currentLevel() + 1, static_cast<int>(buff.nextLevelEffect())};
}

std::string GameShopUtils::getShopIconTooltipLimitCountByObjectType(const ItemMeta& item) {
    LocalizationManager& text = *GameContext::text;
    const std::string now = formatText(text.get("limited_text_current_count"), currentCountByObjectType(item),
                                       limitCountByObjectType(item));
    const std::optional<LimitStep> next = getInfoLimitCountByObjectType(item);
    // With no further step the tooltip is just the line with the current count and the limit.
    if (!next) return now;
    if (!item.isLimitedByUnionBuff())
        return now + "\n" + formatText(text.get("limited_text_count_on_level"), next->level, next->count);
    std::string line = text.get("limited_text_count_on_skill_level");
    // Stands in when the localization has no such text. The order of the arguments must fit it:
    // level, description of the buff, count.
    if (line.empty()) line = "На {0} уровне навыка {1} будет доступно: {2}";
    return now + "\n" + formatText(line, next->level, limitingBuffOf(item).description, next->count);
}

// Either limit is enough to stop the player: three of a type that allows three is reached, even if
// the item's own limit has room left.
bool GameShopUtils::limitIsReached(const ItemMeta& item) {
    if (isLimitedByObjectType(item) && currentCountByObjectType(item) >= limitCountByObjectType(item))
        return true;
    return objectLimitIsReached(item);
}

std::string GameShopUtils::limitReachedText(const ItemMeta& item) {
    static constexpr std::pair<std::string_view, std::string_view> keys[] = {
        {"animal", "limited_text_animals"},
        {"garden_bed", "limited_text_buildings"},
        {"tree", "limited_text_trees"}};
    LocalizationManager& text = *GameContext::text;
    const std::string type = item.objectTypeLimit()["name"].asText();
    const auto own = std::ranges::find(keys, type, &std::pair<std::string_view, std::string_view>::first);
    const std::string reached = text.get(own == std::end(keys) ? "limited_text_default" : own->second);
    const std::optional<LimitStep> next = stepsOf(item).next;
    // The hint speaks of a player level, which doesn't raise a limit that comes from a buff, so
    // those items get the first sentence alone.
    if (!next || item.isLimitedByUnionBuff()) return reached;
    return reached + " " + formatText(text.get("limited_text_count_on_level"), next->level, next->count);
}

// False as well when there is no world, no object of that type, or one that doesn't implement the
// interface: the cast then gives null.
bool GameShopUtils::getDependencyObjectStatus(const ItemMeta& item) {
    if (!GameContext::world) return false;
    const auto* home = dynamic_cast<const IDependecyObject*>(
        GameContext::world->objects.getFirstByTypeID(item.dependencyObjectType()));
    return home && home->getStatus(item);
}

}  // namespace wrenholt
