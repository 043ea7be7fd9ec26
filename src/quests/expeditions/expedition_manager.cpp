/*
 * Owns the expeditions of the season and answers questions about them by walking its list.
 * loadState() fills the list from the server's data, and saveState() writes it back in the same
 * shape. The finders return plain pointers into the list, which end with the expedition they point
 * to. Commands that arrive with an expedition's or a task's id are led to their object through
 * these finders, and null means there is none.
 */
#include "quests/expeditions/expedition_manager.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "quests/expeditions/traveller_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- What the server tells ----

void ExpeditionManager::loadState(const GameAction& action) {
    TravellerManager& traveller = TravellerManager::instance();
    const Json data = action.xml.findElement("expedition_manager_data").get<Json>("value");
    // After a reload the season may be another one, and what was done last may never have reached the server.
    if (data.isObject() && action.name() == Command::GET_USER_DATA) {
        expeditions_.clear();
        // Until the data is loaded again, needDelaySeasonFinish() answers true.
        dataLoaded_ = false;
    }
    if (data.isObject() && traveller.isSeasonActive() && !traveller.canFinishSeason()) loadExpeditions(data);
    // Comes after the loading, so the estate is updated with the new states of the expeditions. It
    // depends only on the traveller's own data being in the answer, not on that of the
    // expeditions.
    if (action.xml.findElement("traveller_manager_data")) traveller.updateEstate();
}

void ExpeditionManager::saveState(XmlElement& element) const {
    element.setAttribute("value", saveExpeditions());
}

void ExpeditionManager::loadExpeditions(const Json& data) {
    currentExpeditionId_ = data[INFO_EXPEDITION_CURRENT_ID_ATTR].asText();
    // Resets all of them first, so one that the data doesn't mention is left reset and doesn't
    // keep its earlier state.
    for (const auto& expedition : expeditions_)
        expedition->reset();
    for (const auto& [id, entry] : data[INFO_EXPEDITIONS_ATTR].members()) {
        // An expedition that exists already is kept and only loaded again, so pointers to it stay
        // good over an ordinary answer. A new one is made only if the season has settings for it.
        if (const Json config = expeditionConfig(id); config.isObject() && !getExpeditionById(id))
            expeditions_.push_back(std::make_unique<TravellerExpeditionBase>(id, config));
        if (TravellerExpeditionBase* expedition = getExpeditionById(id))
            expedition->loadState(entry);
        else
            Log::w(fmt::format("The season has no expedition {}", id));
    }
    dataLoaded_ = true;
}

Json ExpeditionManager::saveExpeditions() const {
    Json entries = Json::object();
    for (const auto& expedition : expeditions_)
        entries.set(expedition->expeditionId(), expedition->toJSON());
    // The current id is written from the states of the expeditions, not from currentExpeditionId_.
    // It is empty when none is selected, even if the last data named one.
    return Json::object(
        {{INFO_EXPEDITION_CURRENT_ID_ATTR, hasSelectedExpedition()}, {INFO_EXPEDITIONS_ATTR, entries}});
}

// ---- Finding one ----

TravellerExpeditionBase* ExpeditionManager::getExpeditionById(std::string_view id) const {
    for (const auto& expedition : expeditions_)
        if (expedition->expeditionId() == id) return expedition.get();
    return nullptr;
}

// Asks each expedition for an order with this task and gives the first that has one.
TravellerExpeditionBase* ExpeditionManager::getExpeditionByTaskId(int taskId) const {
    for (const auto& expedition : expeditions_)
        if (expedition->getOrderByTaskId(taskId)) return expedition.get();
    return nullptr;
}

TravellerExpeditionOrder* ExpeditionManager::getOrderByTaskId(int taskId) const {
    // Finds the holder first and then asks it once more for the order, so a task that nobody holds
    // ends in null.
    const TravellerExpeditionBase* expedition = getExpeditionByTaskId(taskId);
    return expedition ? expedition->getOrderByTaskId(taskId) : nullptr;
}

// ---- How far the player is ----

std::string ExpeditionManager::hasSelectedExpedition() const {
    // Takes the first selected one in the order of the list, which relies on there being at most
    // one.
    const auto selected = std::ranges::find_if(expeditions_, &TravellerExpeditionBase::isSelected);
    return selected == expeditions_.end() ? "" : (*selected)->expeditionId();
}

TravellerExpeditionProgressData ExpeditionManager::commonExpeditionProgress() const {
    TravellerExpeditionProgressData progress;
    for (const auto& expedition : expeditions_) {
        // The conditions count as 0 or 1. With three casual expeditions, two of them finished,
        // this gives 2 of 3, and one that isn't casual changes neither number. An empty list gives
        // 0 of 0, which done() takes as done.
        progress.totalCount += expedition->isCasual();
        progress.currentCount += expedition->isCasual() && expedition->isFinished();
    }
    return progress;
}

bool ExpeditionManager::needDelaySeasonFinish() const {
    // Before the data is there, nobody can tell whether an expedition is on its way, so the season
    // has to wait then too.
    return !dataLoaded_ || (currentExpedition() && currentExpedition()->isActive());
}

void ExpeditionManager::processLocalExpeditionSelected(GameAction& action) {
    TravellerExpeditionBase* expedition = getExpeditionById(action.urlVars["expedition_id"]);
    expedition ? expedition->prepareForOpenWindow() : action.skip();
}

// ---- For the map ----

ExpeditionManager::WindowData ExpeditionManager::expeditionsData() const {
    // The pointers lead into the expeditions themselves, so the result must not be kept past a
    // clearing of the list. The two filters below work on their own copy of this vector.
    WindowData all;
    for (const auto& expedition : expeditions_)
        all.push_back(&expedition->windowData());
    return all;
}

ExpeditionManager::WindowData ExpeditionManager::expeditionsMapData() const {
    WindowData placed = expeditionsData();
    std::erase_if(placed, [](const auto* data) { return !data->expeditionItem.shouldBePlacedOnMap(); });
    return placed;
}

ExpeditionManager::WindowData ExpeditionManager::completedBonusExpeditions() const {
    WindowData completed = expeditionsData();
    // The condition names what is dropped: whatever isn't a bonus or isn't done. Only expeditions
    // that are both remain.
    std::erase_if(completed,
                  [](const auto* data) { return !data->expeditionItem.isBonus() || !data->isDone(); });
    return completed;
}

// ---- Settings ----

Json ExpeditionManager::positionsListConfig() {
    return TravellerManager::travellerCommonConfig()["positions_list"];
}

// Depends on the current season's id, so the TravellerManager must have it first. An id such as
// "bonus_2" contains "bonus" and gets the settings under that key, while "grandiose" is looked up
// under its own name.
Json ExpeditionManager::expeditionConfig(std::string_view expeditionId) {
    const Json season = TravellerManager::seasonsData()[TravellerManager::instance().seasonCurrentID];
    return season["expeditions_config"]
                 [expeditionId.find("bonus") == expeditionId.npos ? expeditionId : "bonus"];
}

// Compares the listed ids with the id last loaded as current, so it can answer even if no such
// expedition is in the list.
bool ExpeditionManager::needManualTaskData() const {
    for (const Json& id : TravellerManager::travellerCommonConfig()["manual_expeditions"])
        if (id.asText() == currentExpeditionId_) return true;
    return false;
}

// ---- The camp ----

ObjectBase* ExpeditionManager::expeditionBuildingCompleted() {
    return GameContext::world->objects.getFirstByItemName(TravellerManager::completedBuildingName());
}

// The order of the names in the settings decides: the first one that has an object in the world is
// taken, and null means that none has.
ObjectBase* ExpeditionManager::expeditionBuildingNotCompleted() {
    for (const Json& name : TravellerManager::notCompletedBuildingNames())
        if (ObjectBase* site = GameContext::world->objects.getFirstByItemName(name.asText())) return site;
    return nullptr;
}

static void pointAtCampSite() {
    // The windows close even if no site is found. Without a site or its UI, neither the camera nor
    // the arrow follows.
    WindowsManager::instance().closeAll();
    ObjectBase* site = ExpeditionManager::expeditionBuildingNotCompleted();
    GameObjectUI* ui = site ? site->objectUI() : nullptr;
    if (!ui) return;
    GameContext::world3D->camera.centerCameraOnObject(
        *site, {.seconds = 0.8f, .whenDrag = CameraDragStrategy::IgnoreDrag});
    ui->showPointArrow();
    // The site may be removed before the time is up. The timer's call is tied to the site, from
    // which the UI was taken, so it doesn't reach for a UI whose site is gone.
    TimerHelper::setTimeout(whileAlive(site, [ui] { ui->hidePointArrow(); }), 1.8f);
}

// Outside of a season, the camp says so itself.
void ExpeditionManager::onExpeditionsIconClick() {
    // A completed camp handles the click with its own action. Otherwise the dialog opens and is
    // given pointAtCampSite() as its callback.
    if (ObjectBase* camp = expeditionBuildingCompleted()) return camp->executeSmartAction();
    WindowProvider::showVuzuvuDialogWindow(localized("no_expeditions_lodge"), pointAtCampSite);
}

}  // namespace wrenholt
