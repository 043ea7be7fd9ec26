/*
 * Gathers the table by which the running game is written out as elements of an answer, and by
 * which commands lead to decisions on the server. A few writers for the player, the clock and the
 * world stand here, and each feature's function appends its own. The entries for one element work
 * on the same element in turn, so each adds its attributes to those already there. The table is
 * built at the first request and stays unchanged, and two short lists beside it name the command
 * listeners and the definition daters.
 */
#include "server/state_writers.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/xml_element.h"
#include "core/time/random_manager.h"
#include "display/world/world_objects_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/rewards/warm_manager.h"
#include "economy/shop/pedlar.h"
#include "objects/characters/avatar_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "server/field_writer.h"
#include "tessel/base/clock.h"
#include "tessel/data/dates.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The element still holds the end of day from the last writing, so it must be read before it is
// set anew. Writing twice on one day therefore counts that day once, and an absence of several
// days adds only one played day.
void writeTime(XmlElement& gameData) {
    constexpr int64_t day = 24 * 3600 * 1000;
    const int64_t now = Clock::instance().utc();
    GameUser& player = *UserManager::instance().player();
    if (now >= gameData.get<int64_t>("end_of_day")) player.playedDays++;
    // Counts midnights in UTC, not spans of 24 hours: created at 23:00 and seen at 01:00 gives 1.
    // Without a creation time, or with one in the future, it is 0.
    player.daysInGame = std::max<int64_t>(now / day - player.createdAt.value_or(now) / day, 0);
    gameData.setAttribute("server_time", now / 1000);
    // The next midnight in UTC, in milliseconds, while the server time above is in seconds. At
    // 90,000,000 the day number is 1, so this gives 172,800,000.
    gameData.setAttribute("end_of_day", (now / day + 1) * day);
    gameData.setAttribute("played_days", player.playedDays);
    gameData.setAttribute("days_in_game", player.daysInGame);
}

void writeRandom(XmlElement& gameData) {
    gameData.setAttribute("pseudo_counter", RandomManager::instance().roll);
}

void writeObjectIds(XmlElement& gameData) {
    const WorldObjectsManager& objects = WorldObjectsManager::instance();
    gameData.setAttribute("last_game_item_id", objects.lastItemId());
    // Kept as a JSON list, which stateFacts() compares by index, so a different order counts as a
    // difference.
    gameData.setAttribute("placed_items", Json::array(objects.placedItems()));
}

// The unions' share leaves out five of these attributes by name when a point is spent, so a new
// name here must be changed in withoutCounters(), too.
void writePlayer(XmlElement& gameData) {
    const GameUser& player = *UserManager::instance().player();
    gameData.setAttribute("level", player.level);
    gameData.setAttribute("exp", player.exp());
    gameData.setAttribute("game_coins", player.game_coins);
    gameData.setAttribute("gold", player.premium);
    gameData.setAttribute("vip_level", player.vipLevel);
    gameData.setAttribute("vip_exp", player.vipExp());
    gameData.setAttribute("season_pass_points", player.seasonPassPoints);
    gameData.setAttribute("union_score", player.unionScore);
    if (player.birthDate)
        gameData.setAttribute("user_birthdate", dateText(toUtcDate(*player.birthDate), "yyyy-MM-dd"));
    player.writePoints(gameData);
}

// As the player's profile says. Without a word of it he stays as he is.
void dressAvatar(GameAction& action) {
    GameAvatarBase* avatar = AvatarManager::instance().currentAvatar();
    if (const int sex = action.urlVars.get("user_sex", 0); avatar && sex > 0) avatar->dressAs(sex);
}

// Commands without a deciding function, as for the energy, only have the element read again. Those
// that list GET_USER_DATA also answer the turn of the day, through answers().
StateWriters allShares() {
    StateWriters writers = {
        {"game_data", writeTime},
        {"game_data", writeRandom},
        {"game_data", writeObjectIds},
        {"game_data", writePlayer},
        {"location_data", savedBy<LocationManager>, {Command::CLOSE_LOCATION}},
        {"energy_data", savedBy<EnergyManager>, {Command::LEVEL_UP}},
        {"warm_data",
         savedBy<WarmManager>,
         {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD},
         [](GameAction&) { WarmManager::instance().beginSteps(); }},
        {"unlocks_data", savedBy<UnlockManager>},
        {"field", writeField},
        {"heroes",
         [](XmlElement& heroes) { AvatarManager::instance().writeState(heroes); },
         {Command::GET_USER_DATA},
         dressAvatar},
    };
    addAdvertsShare(writers);
    addAnalyticsShare(writers);
    addBoatShare(writers);
    addBubblesShare(writers);
    addBuffsShare(writers);
    addCampaignsShare(writers);
    addChatShare(writers);
    addCheatsShare(writers);
    addCombinationsShare(writers);
    addCompanyShare(writers);
    addDeedsShare(writers);
    addDialogsShare(writers);
    addDoublesShare(writers);
    addExpeditionsShare(writers);
    addGiftsShare(writers);
    addHiddenDecorShare(writers);
    addLocationsShare(writers);
    addNeighboursShare(writers);
    addNewsShare(writers);
    addNotificationsShare(writers);
    addOrdersShare(writers);
    addPaymentsShare(writers);
    addRatingsShare(writers);
    addPromotionsShare(writers);
    addRelicsShare(writers);
    addSeasonPassShare(writers);
    addShipmentShare(writers);
    addShootingRangeShare(writers);
    addSpeedrunShare(writers);
    addSpreadShare(writers);
    addTasksShare(writers);
    addTimedRewardsShare(writers);
    addUnionsShare(writers);
    addWhileAwayShare(writers);
    return writers;
}

}  // namespace

std::span<const CommandListener> commandListeners() {
    static constexpr CommandListener listeners[] = {bookScores, fillPiggyBanks};
    return listeners;
}

std::span<const DefinitionDater> definitionDaters() {
    static constexpr DefinitionDater daters[] = {datePedlarsGoods};
    return daters;
}

// Built once, at the first call. The spans point into this vector, so it must not grow afterwards.
std::span<const StateWriter> stateWriters() {
    static const StateWriters writers = allShares();
    return writers;
}

}  // namespace wrenholt
