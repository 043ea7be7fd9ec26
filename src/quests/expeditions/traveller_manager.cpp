/*
 * Keeps the traveller's season on the client and shows its stages to the player. Season data
 * arrives as JSON in loadSeason, which sets the state and arms one ticker for the next boundary:
 * the end of an active season, or the start of an announced one. When the ticker fires, or the
 * player asks, tryOpenTravellerTab picks the welcome, the farewell or the map. Closing a promo
 * sends a command, whose local processing puts the state to WAITING until loadSeason brings a new
 * one. The airship and the camp's tooltip follow from that state in updateEstate.
 */
#include "quests/expeditions/traveller_manager.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_manager.h"
#include "objects/selection/game_object_ui.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/game_user.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_airship.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Does nothing for a null object or while there is no 3D world, so callers pass on the result of a
// lookup unchecked. The move takes 0 seconds and ignores a drag in progress.
void jumpCameraTo(const ObjectBase* object) {
    if (object && GameContext::world3D)
        GameContext::world3D->camera.centerCameraOnObject(
            *object, {.seconds = 0, .whenDrag = CameraDragStrategy::IgnoreDrag});
}

void askForCamp() {
    const std::string level = fmt::format(" {}", TravellerManager::requiredLevel());
    // The unfinished camp is looked up when the handler runs, not when the dialog is made, so no
    // pointer is held while the player reads.
    WindowProvider::showVuzuvuDialogWindow(
        localized("traveller_asks_building_text") + "\n" +
            tessel::formatText(localized("UIlevelAccessTitle"), level),
        [] { jumpCameraTo(ExpeditionManager::expeditionBuildingNotCompleted()); });
}

void showSeasonPromo(std::string_view textKey, std::string_view buttonKey,
                     std::function<void()> closeHandler) {
    WindowProvider::showWindow(Windows::TravellerPromoWindow, {{"descriptionText", localized(textKey)},
                                                               {"buttonLabel", localized(buttonKey)},
                                                               {"closeHandler", std::move(closeHandler)}});
}

void closeSeasonWindows() {
    if (!hasScreen()) return;
    using Names = TravellerWindowNames;
    for (const Windows::Name window : {Names::START_EXPEDITION, Names::PREPARE_EXPEDITION, Names::MAP})
        WindowProvider::closeWindow(window);
}

}  // namespace

// hasScreen() comes first, so without a screen neither the player nor the location is asked.
bool isAtTravellersCamp() {
    return hasScreen() && player().isSceneOwner() && LocationManager::instance().inHomeLocation();
}

void ExpeditionComplexity::loadConfig(const Json& config) {
    color = config[COLOR_FIELD_NAME].asText();
    textKey = config[TEXT_KEY_FIELD_NAME].asText();
    minPoints = config[POINTS_MIN_FIELD_NAME].asInt();
    maxPoints = config[POINTS_MAX_FIELD_NAME].asInt();
}

// ---- What the server tells ----

void TravellerManager::loadState(const GameAction& action) {
    // A value that isn't a JSON object leaves the present season untouched.
    if (const Json data = action.xml.findElement("traveller_manager_data").get<Json>("value");
        data.isObject())
        loadSeason(data);
}

void TravellerManager::saveState(XmlElement& element) const {
    element.setAttribute("value", saveSeason());
}

void TravellerManager::loadSeason(const Json& data) {
    // The state is taken over even when the rest is not: for states other than ACTIVE and
    // WAIT_TO_START the id, reward and times keep their old values, and the checks on the state
    // keep them from being used.
    state = static_cast<TravellerState>(data[INFO_SEASON_CURRENT_STATE_ATTR].asInt());
    // The old deadline goes before the early return, or a season that is over could still fire its
    // tick.
    ticker_.reset();
    if (!isSeasonActive() && !isSeasonWaitsToStart()) return;
    seasonCurrentID = data[INFO_SEASON_CURRENT_ID_ATTR].asText();
    mainReward_ = data[INFO_SEASON_MAIN_REWARD_ATTR].asText();
    seasonCurrentTimeStart_ = data[INFO_SEASON_TIME_START_ATTR].orElse(-1).asLong();
    seasonCurrentTimeFinish_ = data[INFO_SEASON_TIME_FINISH_ATTR].orElse(-1).asLong();
    // One ticker serves both boundaries, since a season is either waiting or active. Whoever
    // changes the state by loading must come through here to have it armed again.
    ticker_.await(isSeasonActive() ? seasonCurrentTimeFinish_ : seasonCurrentTimeStart_);
}

Json TravellerManager::saveSeason() const {
    Json data = Json::object({{INFO_SEASON_CURRENT_STATE_ATTR, static_cast<int>(state)}});
    // Without a season only the state is written, so NOT_ACTIVE gives just {"ifcs": 0}. WAITING
    // counts as a season here, because the id, reward and times are still those of the season
    // whose command is under way.
    if (!isSeasonActive() && !isSeasonWaitsToStart() && !isSeasonWaitsInfo()) return data;
    data.set(INFO_SEASON_CURRENT_ID_ATTR, seasonCurrentID);
    data.set(INFO_SEASON_MAIN_REWARD_ATTR, mainReward_);
    data.set(INFO_SEASON_TIME_START_ATTR, seasonCurrentTimeStart_);
    data.set(INFO_SEASON_TIME_FINISH_ATTR, seasonCurrentTimeFinish_);
    return data;
}

// Who is elsewhere hears of it when he comes home, as that answer tells the season again.
void TravellerManager::onTick() {
    // The windows are closed before the check of the place, so a finished season's windows go
    // wherever the player is. While the finish is delayed canFinishSeason() is false, and they
    // stay open.
    if (canFinishSeason()) closeSeasonWindows();
    // tryOpenTravellerWindow would ask for the camp if it weren't built. Checking here keeps that
    // dialog for a player's own request and off the timer.
    if (!isAtTravellersCamp() || !ExpeditionManager::expeditionBuildingCompleted()) return;
    if (isSeasonWaitsToStart() || canFinishSeason()) tryOpenTravellerWindow();
}

// ---- The season ----

bool TravellerManager::canFinishSeason() const {
    return isSeasonActive() && isSeasonTimeElapsed() &&
           !ExpeditionManager::instance().needDelaySeasonFinish();
}

const ItemMeta* TravellerManager::mainRewardItemMeta() const {
    return itemNamed(mainReward_);
}

int TravellerManager::countCompletedTasks() const {
    const TravellerExpeditionBase* expedition = ExpeditionManager::instance().currentExpedition();
    return expedition ? expedition->completedOrdersCount() : 0;
}

// ---- Settings ----

Json TravellerManager::travellerConfig() {
    return GameContext::dynamicConfig->TravellerConfig();
}

int TravellerManager::requiredLevel() {
    // Only the first name of the unfinished buildings counts, and the AB test decides which level
    // belongs to it.
    return ABTestManager::instance().requiredLevel(
        ItemMeta::orNone(itemNamed(notCompletedBuildingNames()[0].asText())));
}

int TravellerManager::speedUpForVideoItemId() {
    return ItemMeta::orNone(itemNamed(travellerCommonConfig()["speed_up_for_video_item"].asText())).id;
}

const std::vector<ExpeditionComplexity>& TravellerManager::getComplexityInfo() {
    // The config is read once and kept, so a later change of it isn't seen here.
    if (complexityInfo_) return *complexityInfo_;
    std::vector<ExpeditionComplexity>& bands = complexityInfo_.emplace();
    for (const Json& band : travellerCommonConfig()["expedition_complexity_info"])
        bands.emplace_back().loadConfig(band);
    // Sorted by the upper bound, whatever the order in the config: bands ending at 30, 10 and 20
    // come out as 10, 20, 30.
    std::ranges::sort(bands, {}, &ExpeditionComplexity::maxPoints);
    return bands;
}

// ---- Speeding up ----

int TravellerManager::speedUpPrice(int64_t seconds) {
    return GameShopUtils::speedUpGoldCost(seconds, speedUpGoldCost());
}

bool TravellerManager::canSpeedUpForVideo() {
    // A configured cost of 0 is raised to 1 for this check, so at least one item has to be in
    // storage.
    return StorageManager::instance().isEnoughItem(speedUpForVideoItemId(),
                                                   std::max(speedUpForVideoCost(), 1));
}

// The cost is added as a reward with a negative quantity, so a price of 12 becomes -12. Any source
// but the video button pays in premium currency. A price of 0 or less adds nothing and still
// returns true. Where the player can't pay, it returns before the action is touched.
bool TravellerManager::payForSpeedUp(GameAction& action, int64_t seconds) {
    if (action.urlVars["source"] == SPEED_UP_FOR_VIDEO_BUTTON) {
        if (!canSpeedUpForVideo()) return false;
        action.rewards.push_back({.meta = itemWithId(speedUpForVideoItemId()),
                                  .requiredQuantity = -static_cast<double>(speedUpForVideoCost())});
    } else if (const int price = speedUpPrice(seconds); price > 0) {
        if (!GameShopUtils::isEnoughPremiumCurrency(price)) return false;
        action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                                  .requiredQuantity = -static_cast<double>(price),
                                  .transactionType = TransactionManager::SPEED_UP_ORDER});
    }
    return true;
}

// ---- What the player does ----

void TravellerManager::tryOpenTravellerWindow() {
    if (tryOpenTravellerTab()) WindowProvider::showWindow(TravellerWindowNames::MAP);
}

// The first branch that fits wins, so the order matters. A missing camp comes before everything
// else. The "tutor" season starts without a promo, so it is tested before the general welcome. The
// farewell must come before isSeasonActive(), as a season that can finish is still ACTIVE and
// would open the map instead. In WAITING nothing is shown, since the answer to a command is due.
// True is returned only when the caller may show the map.
bool TravellerManager::tryOpenTravellerTab() {
    if (!ExpeditionManager::expeditionBuildingCompleted())
        askForCamp();
    else if (isSeasonWaitsToStart() && seasonCurrentID == "tutor")
        startSeason();
    else if (isSeasonWaitsToStart())
        showSeasonPromo("fest_starting_promo", "btnGoWork", whileAlive(this, [this] { startSeason(); }));
    else if (canFinishSeason())
        showSeasonPromo("fest_finished_promo", "btnGreat", whileAlive(this, [this] { finishSeason(); }));
    else if (isSeasonActive())
        return true;
    else if (!isSeasonWaitsInfo())
        WindowProvider::showVuzuvuDialogWindow(localized("no_fest"));
    return false;
}

void TravellerManager::startSeason() {
    // Checked anew, as the state may have changed while the promo was open.
    if (isSeasonWaitsToStart())
        GameActionProcessor::actionsQueue().enqueueAction(Command::TRAVELLER_START,
                                                          {{"season_id", seasonCurrentID}});
}

void TravellerManager::finishSeason() {
    // Tested again for the same reason as in startSeason: the farewell may have been open for
    // long.
    if (canFinishSeason()) send(Command::TRAVELLER_FINISH);
}

void TravellerManager::processLocalTravellerStart(GameAction& action) {
    if (!isSeasonWaitsToStart()) return action.skip();
    // WAITING also bars a repeat: a second start command finds no season waiting to start and is
    // skipped.
    state = TravellerState::WAITING;
    // Called directly and not through updateEstate, which wants an ACTIVE season and would remove
    // the airship while the state is WAITING.
    createAirship();
    if (hasScreen()) WindowProvider::showWindow(TravellerWindowNames::MAP);
}

void TravellerManager::processLocalTravellerFinish(GameAction& action) {
    if (!canFinishSeason()) return action.skip();
    // Must come before updateEstate, which takes the airship and the tooltip away only once the
    // season isn't ACTIVE. Nothing after this line may rely on canFinishSeason(), which is false
    // from here on.
    state = TravellerState::WAITING;
    closeSeasonWindows();
    ExpeditionManager::instance().onSeasonFinish();
    updateEstate();
}

// ---- On the estate ----

void TravellerManager::updateEstate() {
    if (!hasScreen() || !GameContext::world3D) return;
    const TravellerExpeditionBase* expedition = ExpeditionManager::instance().currentExpedition();
    const bool isHisSeason = isAtTravellersCamp() && isSeasonActive();
    // The airship stands on the estate only between expeditions; while one is active it is gone,
    // though the season runs on. Both calls may be repeated, as each returns early when there is
    // nothing to do.
    isHisSeason && !(expedition && expedition->isActive()) ? createAirship() : deleteAirship();

    // The tooltip depends on the season alone, so it stays during an expedition when the airship
    // doesn't.
    ObjectBase* camp = ExpeditionManager::expeditionBuildingCompleted();
    if (GameObjectUI* ui = camp ? camp->objectUI() : nullptr)
        isHisSeason ? ui->showIconsTooltip() : ui->hideIconsTooltip();
}

void TravellerManager::createAirship() {
    // An airship that is already there is kept, so repeated updates neither add a second one nor
    // move the camera again.
    if (airship_ || !isAtTravellersCamp() || !GameContext::world3D) return;
    if (const ItemMeta* meta = itemWithId(TravellerAirship::AIRSHIP_META_ID))
        airship_ = ObjectManager::createNewObjectBase(*meta);
    // Reached with null both when the item is unknown and when the object couldn't be made.
    if (!airship_) return Log::w("Traveller airship has been not created", LogTag::WORLD);

    // Without a position in the config it stands at 93, -47 with 3 as the third coordinate.
    const Json place = travellerCommonConfig()["airship_position"].orElse(Json::array({93, -47, 3}));
    airship_->init(WorldObjectsManager::instance().getNextFreeId());
    airship_->setPosition(place[0].asInt(), place[1].asInt(), place[2].asFloat());
    GameContext::world->addObjectViewToField(*airship_);
    airship_->isInWorld = true;
    airship_->setState(0);
    jumpCameraTo(airship_.get());
}

void TravellerManager::deleteAirship() {
    // The member is emptied first, so a call made during the removal finds nothing to delete,
    // while the local pointer keeps the object alive to the end of this method.
    const std::shared_ptr<ObjectBase> airship = std::exchange(airship_, nullptr);
    // If the object was already destroyed elsewhere, forgetting the pointer is all that is left to
    // do.
    if (!airship || airship->destroyed()) return;
    airship->isInWorld = false;
    if (GameContext::world) GameContext::world->removeObjectViewFromField(*airship);
    airship->destroy();
}

}  // namespace wrenholt
