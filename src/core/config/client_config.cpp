/*
 * Turns the parsed configuration into definitions that can be looked up by name and id, and keeps
 * the remaining sections as JSON for the getters. The constructor does all the reading;
 * translateMetaData later changes the definitions in place.
 */
#include "core/config/client_config.h"

#include <filesystem>

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "tessel/base/errors.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Used for the three sections without which the constructor gives up; the others may be missing.
Json needed(const Json& data, const char* name) {
    if (data[name].isObject()) return data[name];
    throw tessel::FormatError(fmt::format("The client configuration has no object \"{}\"", name));
}

}  // namespace

// The sections are stored first, as the body reads the addresses and platforms out of
// gameSettingsData.
ClientConfig::ClientConfig(const Json& data)
    : shopDepartments(data["shop_departments"]),
      allProductItems(data["all_products_items"]),
      freeGiftItems(data["free_gift_items"]),
      unionFreeGiftItems(data["union_free_gift_items"]),
      hiddenGiftItems(data["gift_for_hidden"]),
      stickerItems(data["sticker_items"]),
      collectionItems(data["collection_items"]),
      allUnlocks(data["all_unlocks"]),
      allFactions(data["all_factions"]),
      gameSettingsData(data["game_settings"]),
      allModelsMeta_(data["models_meta"]) {
    readItems(needed(data, "items_by_name"));
    readTasks(needed(data, "tasks_by_id"));
    for (const auto& [tag, names] : needed(data, "optimized_task_tags").members()) {
        std::vector<std::string>& tagged = optimizedTaskTags[tag];
        for (const Json& name : names)
            tagged.push_back(name.asText());
    }
    for (const Json& buff : data["all_buff_types"])
        allBuffTypes.push_back(buff.asInt());

    for (const auto& [name, urls] : gameSettingsData["game_urls"].members())
        gameUrls.set(name, GameUrlsConfig(name, urls));
    readPlatforms(gameSettingsData["social_platforms"]);
    readPlatforms(gameSettingsData["new_social_platforms"]);
}

void ClientConfig::readItems(const Json& items) {
    for (const Json& data : items) {
        // The maps keep pointers to these elements. A deque leaves its elements where they are
        // when it grows at the end; a vector would move them and leave the pointers dangling.
        ItemMeta& item = items_.emplace_back(data);
        allItemsByName.set(item.itemName, &item);
        allItemsById.set(item.id, &item);
    }
}

void ClientConfig::readTasks(const Json& tasks) {
    for (const Json& data : tasks) {
        TaskMeta& task = tasks_.emplace_back(data);
        allTasksByName.set(task.qname, &task);
        allTasksById.set(task.id, &task);
    }
}

// Networks that this build doesn't know are left out.
void ClientConfig::readPlatforms(const Json& platforms) {
    for (const auto& [name, data] : platforms.members())
        if (auto platform = tessel::enumFromText<SocialPlatform>(name))
            socialPlatforms.set(*platform, SocialPlatformConfig(*platform, data));
}

Json ClientConfig::getModelMeta(std::string_view modelId) const {
    // Strips folders and the last extension: "models/rose.xml" and "rose" both look up "rose".
    return allModelsMeta_[std::filesystem::path(modelId).stem().string()];
}

// Needs GameContext::text to be there. It works through the pointers, so a text put in by way of
// one map is seen through the other too.
void ClientConfig::translateMetaData() {
    for (const auto& [name, item] : allItemsByName)
        GameContext::text->translateItem(*item);
    for (const auto& [id, task] : allTasksById)
        GameContext::text->translateTask(*task);
}

int64_t ClientConfig::requestPostsInterval() const {
    constexpr int64_t minute = 60'000;
    // The setting is in minutes. Without it, 60 of them give 3,600,000 ms.
    return gameSettingsData["request_posts_interval"].orElse(60).asInt() * minute;
}

}  // namespace wrenholt
