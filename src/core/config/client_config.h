// What the servers say about the game itself: the definitions of all items and tasks, the lists made of them,
// and the settings of every feature, a section each. All of it is there before the game starts, and stays:
//
//     const DynamicConfig& config = *GameContext::dynamicConfig;
//     const int limit = config.VipSettings()["max_level"].asInt();    // a setting; 0 if nobody set it
//     const int pause = config.BoatSettings()["pause"].orElse(5).asInt();
//     if (ItemMeta* rose = config.getItemMetaByName("rose")) ...      // null if there is none
//     if (ItemMeta* item = config.getItemMetaById(20001)) ...
//     for (const auto& [name, item] : config.allItemsByName) ...
//
// Sections and lists that the configuration lacks read as empty ones.
#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "core/config/game_urls_config.h"
#include "core/config/social_platform_config.h"
#include "objects/model/item_meta.h"
#include "quests/tasks/task_meta.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class ClientConfig {
public:
    using Json = tessel::Json;

    ClientConfig() = default;
    // On any thread. Throws FormatError if this is no client configuration.
    explicit ClientConfig(const Json& data);
    ClientConfig(ClientConfig&&) = default;
    ClientConfig& operator=(ClientConfig&&) = default;

    // Definitions. Of several with the same name or id, the last one counts.
    tessel::OrderedMap<std::string, ItemMeta*> allItemsByName;
    tessel::OrderedMap<int, ItemMeta*> allItemsById;
    tessel::OrderedMap<std::string, TaskMeta*> allTasksByName;
    tessel::OrderedMap<int, TaskMeta*> allTasksById;

    ItemMeta* getItemMetaByName(std::string_view name) const { return found(allItemsByName.find(name)); }
    ItemMeta* getItemMetaById(int id) const { return found(allItemsById.find(id)); }
    TaskMeta* getTaskByName(std::string_view name) const { return found(allTasksByName.find(name)); }
    // Throws MissingKeyError for an unknown id.
    TaskMeta& getTaskById(int id) const { return *allTasksById.at(id); }
    bool hasTaskWithId(int id) const { return allTasksById.contains(id); }

    // The names under a tag by which tasks count things. Throws MissingKeyError for an unknown tag.
    const std::vector<std::string>& getTaskByTagName(std::string_view tag) const {
        return optimizedTaskTags.at(tag);
    }
    bool hasTaskTagWithName(std::string_view tag) const { return optimizedTaskTags.contains(tag); }
    tessel::OrderedMap<std::string, std::vector<std::string>> optimizedTaskTags;

    // How a model moves and sounds: its "animations", "sounds", "effects" and "filters". The model is given
    // by its name or by any path to its file.
    Json getModelMeta(std::string_view modelId) const;

    // Puts the texts of the player's language into all definitions.
    void translateMetaData();

    // Lists
    Json shopDepartments;  // department to item ids
    Json allProductItems;
    Json freeGiftItems;
    Json unionFreeGiftItems;
    Json hiddenGiftItems;
    Json stickerItems;
    Json collectionItems;
    Json allUnlocks;
    Json allFactions;
    std::vector<int> allBuffTypes;

    // Where else the game and its relatives are found, by their names.
    tessel::OrderedMap<std::string, GameUrlsConfig> gameUrls;
    tessel::OrderedMap<SocialPlatform, SocialPlatformConfig> socialPlatforms;

    // Settings, a section for each feature. What has a name below is read by it.
    Json gameSettingsData;

    // Start, languages, help
    Json availableLocales() const { return gameSettingsData["available_locales"]; }
    Json seasonsSettings() const { return gameSettingsData["seasons_settings"]; }
    std::string unknownCharacterNameType() const { return text("unknown_character_name_type"); }
    std::string privacyPolicyUrl() const { return text("privacy_police_url"); }
    std::string useConditionsUrl() const { return text("uce_conditions_url"); }
    std::string supportEmail() const { return text("support_email"); }
    Json CreditsSettings() const { return gameSettingsData["credits_settings"]; }
    Json NewsConfig() const { return gameSettingsData["news_manager_config"]; }
    Json NotificationsSettings() const { return gameSettingsData["notifications_settings"]; }
    Json CheatConfig() const { return gameSettingsData["cheat_config"]; }
    Json tutorsSettings() const { return gameSettingsData["tutors_settings"]; }
    Json tutorStepRewards() const { return gameSettingsData["tutor_step_rewards"]; }
    bool mapGenerationMode() const { return gameSettingsData["map_generation_mode"].asBool(); }

    // The estate and other places
    Json LocationConfig() const { return gameSettingsData["tilvane_locations_config"]; }
    Json LocationBonusSettings() const { return gameSettingsData["location_bonus_settings"]; }
    Json SpreadConfig() const { return gameSettingsData["spread_config"]; }
    Json BoatSettings() const { return gameSettingsData["boat_settings"]; }
    Json TravellerConfig() const { return gameSettingsData["traveller_config"]; }
    Json ComboSettings() const { return gameSettingsData["combo_settings"]; }
    bool fastWildObjectRemove() const { return gameSettingsData["fast_wild_object_remove"].asBool(); }

    // The player's progress
    Json EnergyConfigSettings() const { return gameSettingsData["energy_config"]; }
    Json WarmManagerSettings() const { return gameSettingsData["warm_config"]; }
    Json levelConfigs() const { return gameSettingsData["level_configs"]; }
    Json LevelsSettings() const { return gameSettingsData["levels"]; }
    Json LevelUpBonusSettings() const { return gameSettingsData["level_up_bonus"]; }
    Json RelicBonusesConfig() const { return gameSettingsData["relic_bonuses"]; }
    Json RelicsSetsOptions() const { return gameSettingsData["relics_sets_options"]; }
    Json RelicLogoByLocale() const { return gameSettingsData["relic_logo_by_locale"]; }
    Json CollectionsSettings() const { return gameSettingsData["collections_settings"]; }

    // Tasks and orders
    Json EventSettings() const { return gameSettingsData["task_events_config"]; }
    Json DailyWeeklyGameSettings() const { return gameSettingsData["daily_weekly_settings"]; }
    Json SpeedrunSettings() const { return gameSettingsData["speedrun_config"]; }
    Json OrderBoardConfig() const { return gameSettingsData["order_board_config"]; }
    Json ShipmentSettings() const { return gameSettingsData["shipment_manager_config"]; }
    Json FactionLoyaltySettings() const { return gameSettingsData["shipment_factions_loyalty_config"]; }
    bool helpOptionInTaskEnabled() const { return gameSettingsData["help_option_in_task_enabled"].asBool(); }

    // Shop, payments, adverts and presents
    Json ShopSettings() const { return gameSettingsData["shop_settings"]; }
    Json CommonStorageConfig() const { return gameSettingsData["common_storage_settings"]; }
    Json PaymentsSettings() const { return gameSettingsData["payments_settings"]; }
    Json adsSettings() const { return gameSettingsData["ads_settings"]; }
    Json appOfferAction() const { return gameSettingsData["app_offer_action"]; }
    Json GamePromoManagerSettings() const { return gameSettingsData["game_promo_manager_config"]; }
    Json VipSettings() const { return gameSettingsData["vip_settings"]; }
    Json BuffSettings() const { return gameSettingsData["buff_settings"]; }
    Json SeasonsPassSettings() const { return gameSettingsData["season_pass_settings"]; }
    Json TimeRewardConfig() const { return gameSettingsData["time_reward_config"]; }
    Json EveryDailyGameSettings() const { return gameSettingsData["every_daily_gifts_settings"]; }
    Json giftsConfig() const { return gameSettingsData["gifts_config"]; }

    // Other players and the networks
    Json neighboursConfig() const { return gameSettingsData["neighbours_config"]; }
    Json UnionsSettings() const { return gameSettingsData["unions_settings"]; }
    Json UnionsContestRateSettings() const { return gameSettingsData["unions_contest_rate_settings"]; }
    Json ChatSettings() const { return gameSettingsData["chat_config"]; }
    Json PlayerAvatarSettings() const { return gameSettingsData["player_avatar_settings"]; }
    Json Requests() const { return gameSettingsData["requests"]; }
    int64_t requestPostsInterval() const;  // in milliseconds
    bool postOnlyLocalized() const { return gameSettingsData["post_only_localized"].asBool(); }
    bool disableInviteeFeature() const { return gameSettingsData["disable_invitee_feature"].asBool(); }
    int wallShareLevel() const { return gameSettingsData["wall_share_level"].asInt(); }
    int wallAdsShareLevel() const { return gameSettingsData["wall_ads_share_level"].asInt(); }
    std::string socialGroupID() const { return gameSettingsData["social_group_id"].orElse("-1").asText(); }
    Json imageCacheIds() const { return gameSettingsData["image_cache_ids"]; }
    Json developersIds() const { return gameSettingsData["developers_ids"]; }
    Json friendsLoadingDisabledNetworks() const {
        return gameSettingsData["friends_loading_disabled_networks"];
    }

    // Games in the game
    Json MiniGamesOptions() const { return gameSettingsData["mini_games_options"]; }
    Json DoublesGameSettings() const { return gameSettingsData["doubles_game_settings"]; }
    Json BubblesGameSettings() const { return gameSettingsData["bubbles_game_settings"]; }
    Json HiddenDecorGameSettings() const { return gameSettingsData["hidden_decor_game_settings"]; }
    // Each type of this game has a section of its own.
    Json CombinationsGameSettings(std::string_view currentGameTypeSettingsName) const {
        return gameSettingsData[currentGameTypeSettingsName];
    }

private:
    template <class Meta>
    static Meta* found(Meta* const* entry) {
        return entry ? *entry : nullptr;
    }
    std::string text(const char* name) const { return gameSettingsData[name].asText(); }

    void readItems(const Json& items);
    void readTasks(const Json& tasks);
    void readPlatforms(const Json& platforms);

    // The maps point into these.
    std::deque<ItemMeta> items_;
    std::deque<TaskMeta> tasks_;
    Json allModelsMeta_;
};

}  // namespace wrenholt
