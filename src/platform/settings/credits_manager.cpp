/*
 * Turns the credits' settings into ready blocks the first time they are asked for. Persons and
 * roles are gathered by alias before the blocks, because addBlock looks them up and copies them.
 * The texts are translated during that one reading, so they stay in the language of that moment.
 */
#include "platform/settings/credits_manager.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace wrenholt {

using namespace tessel;

DeveloperData::DeveloperData(std::string alias, const Json& data)
    : alias(std::move(alias)), instagramLink(data[INSTAGRAM_LINK].asText()) {
    // loadConfig passes on only objects, so an entry of another kind is left out there and never
    // gets this far.
    if (!data.isObject()) throw ArgumentError("Empty data for DeveloperData");
    // A person without a name key is still listed, with an empty description.
    if (data.has(NAME_KEY)) description = localized(data[NAME_KEY].asText());
}

DeveloperRoleData::DeveloperRoleData(std::string alias, const Json& config) : alias(std::move(alias)) {
    if (config.has(ROLE_NAME_KEY)) description = localized(config[ROLE_NAME_KEY].asText());
}

void CreditsManager::loadConfig() {
    if (std::exchange(loaded_, true)) return;
    const Json settings = GameContext::dynamicConfig->CreditsSettings();
    // The alias stands twice because the first is the map's key and the second goes to the
    // constructor. If it is already there, the earlier person stays.
    for (const auto& [alias, person] : settings["persons"].members())
        if (person.isObject()) developers_.try_emplace(alias, alias, person);
    for (const auto& [alias, role] : settings["roles"].members())
        roles_.try_emplace(alias, alias, role);
    // A block that lacks either part is left out without a warning; only unknown aliases are
    // logged.
    for (const Json& block : settings["credits"])
        if (block.has("role") && block.has("persons")) addBlock(block);
}

void CreditsManager::addBlock(const Json& block) {
    const auto role = roles_.find(block["role"].asText());
    // An unknown role drops the whole block with its persons. An unknown person below drops only
    // himself, so a block can end up with nobody in it.
    if (role == roles_.end()) return logWarning("The credits have no role {}", block["role"].asText());
    creditBlocks_.push_back({role->second, {}});
    for (const Json& alias : block["persons"]) {
        if (const auto person = developers_.find(alias.asText()); person != developers_.end())
            creditBlocks_.back().developers.push_back(person->second);
        else
            logWarning("The credits have no person {}", alias.asText());
    }
}

const std::vector<CreditBlockData>& CreditsManager::developersInfo() {
    loadConfig();
    // The blocks aren't changed after the first reading, so the reference can be held while the
    // manager lives.
    return creditBlocks_;
}

}  // namespace wrenholt
