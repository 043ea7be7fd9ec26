/*
 * Reads one goal from its JSON and decides whether an event counts for it. The constructor fills
 * the fields once, with a default for what is absent, and splits "action" into the event names
 * that countsEvent compares later. An event must then pass on its name, its subject, the state of
 * its object and, for orders, the goods. Progress isn't kept here. GameContext::dynamicConfig must
 * be loaded before a goal is built, since the item is looked up at once.
 */
#include "quests/tasks/task_goal.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/login/social_networks_helper.h"
#include "quests/tasks/task_event.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Keeps "not given" apart from 0: a "min_state" of 0 is a real limit, a missing one is none.
std::optional<int> numberIfGiven(const Json& value) {
    return value.exists() ? std::optional(value.asInt()) : std::nullopt;
}

// A value of another kind, such as a number, is treated as missing.
std::optional<std::string> textIfGiven(const Json& value) {
    return value.isText() ? std::optional(value.asText()) : std::nullopt;
}

}  // namespace

std::vector<std::pair<std::string, int>> readItemQuantities(std::string_view list) {
    std::vector<std::pair<std::string, int>> pairs;
    for (const std::string& part : StringHelper::splitList(list)) {
        const size_t colon = part.find(':');
        // A part without a colon is read as an empty number and so fails like one with a bad
        // quantity. From "bench:1,chair,gold:5" the pairs for bench and gold remain and "chair" is
        // logged.
        const auto quantity = tessel::readNumber<int>(colon == part.npos ? "" : part.substr(colon + 1));
        if (quantity)
            pairs.emplace_back(part.substr(0, colon), *quantity);
        else
            Log::w(fmt::format("\"{}\" in a task is no item with its quantity", part));
    }
    return pairs;
}

// Members are initialized in the order of their declaration in the struct. `itemMeta` reads the
// member `className` and `eventNames_` reads `action`, so both must stay declared after what they
// use.
TaskGoal::TaskGoal(int parentTaskId, int index, const Json& data)
    : parentTaskId(parentTaskId),
      index(index),
      type(data["type"].asText()),
      action(data["action"].asText()),
      count(data["count"].asInt()),
      className(textIfGiven(data["className"]).value_or("")),
      itemMeta(GameContext::dynamicConfig->getItemMetaByName(className)),
      requiredLocationId(data["location"].orElse(ANY_LOCATION_ALLOWED).asInt()),
      initial(data["initial"].asInt()),
      minState(numberIfGiven(data["min_state"])),
      maxState(numberIfGiven(data["max_state"])),
      needCountProduce(data["countProduces"].orElse(true).asBool()),
      minRequired(numberIfGiven(data["left_required"])),
      maxRequired(numberIfGiven(data["right_required"])),
      skipIfReady(data["skip_if_goal_ready"].orElse(-1).asInt()),
      unlockCost(data["unlock_cost"].orElse(UNLOCK_COST_NOT_SPECIFIED).asInt()),
      unlockCostMultiplier(data["unlock_cost_muliplier"].orElse(1).asFloat()),
      unlockIsBlocked(data["unlock_is_blocked"].asBool()),
      desc(data["desc"].asText()),
      universalType(textIfGiven(data["universal_type"])),
      itemIconPath(SocialNetworksHelper::iconPathByNetwork(data["icon_path_for_network"])),
      hidden(data["hidden"].asBool()),
      startCount(numberIfGiven(data["start_count"])),
      helpText(data["text_help"].asText()),
      tip(data["tip"].asText()),
      targetObject(data["target_object"].asText()),
      targetBuilding(data["target_building"].asText()),
      customTaskHelpHandlerName(textIfGiven(data["task_helper_handler"])),
      handleTaskAsField(data["handle_task_as_field"].asBool()),
      onlyTextHelp(data["only_text_help"].asBool()),
      textHelpBlocked(data["text_help_blocked"].asBool()),
      helpBlocked(data["help_blocked"].asBool()),
      eventNames_(StringHelper::splitList(action)) {
    for (const Json& name : data["classNames"])
        classNames.push_back(name.asText());
    // The icon for the player's network goes first, and the general one is just the fallback.
    if (itemIconPath.empty()) itemIconPath = data["icon_path"].asText();
    readOrder(data["order"].asText());
    if (data.has("replace_in_window_on")) readReplacement(data["replace_in_window_on"].asText());
}

// The parameters hide the members of the same name and have been moved from by the time the item
// is looked up, hence `this->className`. The list of event names stays empty, so countsEvent is
// false for such a goal whatever its action says.
TaskGoal::TaskGoal(std::string type, int count, std::string className, std::string action, int minRequired,
                   int maxRequired, std::string tip)
    : type(std::move(type)),
      action(std::move(action)),
      count(count),
      className(std::move(className)),
      itemMeta(GameContext::dynamicConfig->getItemMetaByName(this->className)),
      requiredLocationId(0),
      minRequired(minRequired),
      maxRequired(maxRequired),
      unlockCost(0),
      tip(std::move(tip)) {}

void TaskGoal::readOrder(std::string_view order) {
    for (auto& [name, quantity] : readItemQuantities(order))
        orderItems.set(std::move(name), quantity);
}

void TaskGoal::readReplacement(std::string_view replacement) {
    hasReplacementForUi = true;
    // Exactly one colon is expected: "12:2" gives the task 12 and the goal index 2. A half that is
    // no number becomes 0.
    if (std::ranges::count(replacement, ':') != 1)
        return Log::e(
            fmt::format("Task {0}, goal index #{1}: Invalid format of 'replace_in_window_on' field.",
                        parentTaskId, index));
    const size_t colon = replacement.find(':');
    uiTaskId = tessel::readNumber<int>(replacement.substr(0, colon)).value_or(0);
    uiTaskGoalIndex = tessel::readNumber<int>(replacement.substr(colon + 1)).value_or(0);
}

// ---- Events ----

bool TaskGoal::isAllowedState(int state) const {
    // A missing limit is replaced by the state itself, so that its comparison holds. With a
    // minimum of 1 and no maximum, state 3 is allowed and 0 isn't.
    return state >= minState.value_or(state) && state <= maxState.value_or(state);
}

bool TaskGoal::countsEvent(const TaskEvent& event) const {
    // The whole name must match one of the listed names, and a goal without an action counts no
    // event.
    if (std::ranges::find(eventNames_, event.eventName) == eventNames_.end()) return false;
    if (!isAbout(event.itemName) || !isAllowedState(event.objectState)) return false;
    // The goods are looked at just for "order_complete", and then only if the goal names some;
    // otherwise any order will do.
    return event.eventName != "order_complete" || orderItems.empty() ||
           fitsOrder(event.prms.get<TaskEventOrderItems>("orderItems"));
}

bool TaskGoal::countsWhatIsSeen() const {
    constexpr std::string_view seen[] = {"open_window",      "open_tab",     "activate_building",
                                         "whpg_help_invoke", "button_click", "wall_user_post",
                                         "invite_friend"};
    // One such name is enough, even if the goal lists other events as well.
    return std::ranges::any_of(eventNames_,
                               [&](const std::string& name) { return std::ranges::count(seen, name) > 0; });
}

bool TaskGoal::isAbout(const std::string& itemName) const {
    // An empty class or the word "event" accepts every subject. The direct comparison comes before
    // the lookup, so subjects that are no items can match too.
    if (className.empty() || className == "event" || className == itemName) return true;
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(itemName);
    // A goal for a class or a tag accepts each item that belongs to it. A subject that is no item
    // has neither and is refused.
    return item && (item->superClass == className || std::ranges::count(item->taskTagsAsList, className) > 0);
}

bool TaskGoal::fitsOrder(const TaskEventOrderItems& order) const {
    return std::ranges::all_of(order, [&](const auto& ordered) {
        // The event gives ids while the goal lists names, so each item is translated first. An
        // unknown id, an item that isn't listed or a different quantity makes the order unfit:
        // where "bench:1" is asked for, two benches don't fit.
        const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(ordered.first);
        const int* quantity = item ? orderItems.find(item->itemName) : nullptr;
        return quantity && *quantity == ordered.second;
    });
}

// ---- Texts ----

std::string TaskGoal::universalText(std::string_view keyStart) const {
    // An unset type also differs from "require", so the value can be read below. For other types,
    // or without an item, the text is empty and description() doesn't fall back to `desc`.
    if (universalType != "require" || !itemMeta) return {};
    // The key is put together from both parts, as in "universal_task_desc_require". The item's
    // name goes in with the plural form that fits `count`.
    return tessel::formatText(GameContext::text->get(std::string(keyStart) + *universalType),
                              LanguageHelper::getObjectsPluralForm(*itemMeta, count));
}

}  // namespace wrenholt
