/*
 * Turns the written values of KEY=VALUE pairs into what a command or a window takes. The prefix of
 * a value decides what is looked up, and what fits no other form ends as plain text. Commands get
 * ids and texts, windows get typed parameters, among them bare pointers to objects and items.
 * Names are looked up during the call, so the dynamic configuration must be there by then.
 */
#include "app/steps/values.h"

#include "app/steps/place.h"
#include "app/steps/session.h"
#include "app/steps/words.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "objects/model/object_base.h"
#include "quests/locations/game_locations.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// Gives what follows the prefix: "id:wheat" behind "id:" is "wheat". Without the prefix it gives
// nullopt, which isn't the same as an empty rest.
std::optional<std::string> behind(std::string_view prefix, const std::string& value) {
    return value.starts_with(prefix) ? std::optional(value.substr(prefix.size())) : std::nullopt;
}

ObjectBase& objectCalled(const std::string& name) {
    ObjectBase* object = Place(name).object();
    if (!object) throw StepFailed(name + " isn't on the estate");
    return *object;
}

Parameter parameterFrom(const std::string& value) {
    if (const auto name = behind("object:", value)) return &objectCalled(*name);
    if (const auto name = behind("item:", value)) return &itemCalled(*name);
    if (const auto name = behind("id:", value)) return itemCalled(*name).id;
    // An id that can't be read is looked up as -1; it doesn't throw here, as an unknown name above
    // does.
    if (const auto id = behind("location:", value))
        return GameLocations::instance().getLocationById(tessel::readNumber<int>(*id).value_or(-1));
    if (value == "true" || value == "false") return value == "true";
    // Whole numbers come before fractions, so that 5 stays an int64_t and only something like 2.5
    // becomes a double.
    if (const auto whole = tessel::readNumber<int64_t>(value)) return *whole;
    if (const auto number = tessel::readNumber<double>(value)) return *number;
    return unquoted(value);
}

}  // namespace

const ItemMeta& itemCalled(std::string_view name) {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(name);
    if (!item) throw StepFailed(fmt::format("there is no item {}", name));
    return *item;
}

URLVariables variablesFrom(const WrittenValues& values) {
    URLVariables variables;
    // Only object: and id: are translated for a command. Numbers and true go out as the text they
    // were written as.
    for (const auto& [key, value] : values)
        if (const auto object = behind("object:", value))
            variables.set(key, objectCalled(*object).objectDBID());
        else if (const auto item = behind("id:", value))
            variables.set(key, itemCalled(*item).id);
        else
            variables.set(key, unquoted(value));
    return variables;
}

ParametersCollection parametersFrom(const WrittenValues& values) {
    ParametersCollection parameters;
    for (const auto& [key, value] : values)
        parameters.set(key, parameterFrom(value));
    return parameters;
}

}  // namespace wrenholt
