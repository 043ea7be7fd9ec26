// The campaigns take turns, one in each period, for every player who has completed the task that introduces
// them. The one whose turn it is gets offered to him once, and the next one is announced. In the settings:
//
//     "rounds": {"after_task": 300, "days": 7, "shortest": "3d"}       who starts late has that long at least
//     "add_event_time": [{"item": "gold", "count": 5, "time": "1d"}]   with what each option brings
//     "max_wait_time_to_show_promo_on_finish": "7d"                    so long he is told that he lost one
//
// No chronicles are held here.

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/data/number_helper.h"
#include "core/time/period.h"
#include "quests/campaigns/task_event_manager.h"
#include "server/economy/handover.h"
#include "server/state_writers.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json campaignRounds() {
    return TaskEventManager::settings()["rounds"];
}

Period campaignPeriod() {
    return Period::runningNow(campaignRounds()["days"].asInt());
}

int64_t secondsIn(const Json& duration) {
    return NumberHelper::stageLengthToTime(duration.orElse("0").asText()) / 1000;
}

void changeCampaign(TaskEventBase& campaign, const Json& changes) {
    Json state = campaign.saveData();
    state.remove("tet");
    for (const auto& [key, value] : changes.members())
        state.set(key, value);
    campaign.loadData(state);
}

// Its start and finish stay those of the last round until the player begins the next.
Json statusBetweenRounds(const TaskEventBase& campaign, size_t place, size_t count) {
    const Period period = campaignPeriod();
    const int64_t lastStart = campaign.saveData()["ets"].asLong();
    if (period.turnAmong(count) == place && lastStart < period.start && campaign.isTaskForCurrentLocation())
        return Json::object({{"iecs", TaskEventBase::STATE_CAN_START}, {"tet", period.end}});
    if (period.next().turnAmong(count) == place)
        return Json::object({{"iecs", TaskEventBase::STATE_PROMO}, {"tet", period.end}});
    if (lastStart == 0) return Json::object({{"iecs", TaskEventBase::STATE_UNDEFINED}});
    return Json::object({{"iecs", campaign.isCompleteEvent() ? TaskEventBase::STATE_COMPLETED
                                                             : TaskEventBase::STATE_FAILED}});
}

// One that he has begun is his until he has taken its result.
void renewCampaigns() {
    if (!TaskManager::instance().isTaskCompleted(campaignRounds()["after_task"].asInt())) return;
    std::vector<TaskEventBase*> campaigns;
    for (const auto& [name, campaign] : TaskEventManager::instance().taskEvents())
        if (!campaign->isWillowChronicles()) campaigns.push_back(campaign.get());
    for (size_t place = 0; place < campaigns.size(); place++)
        if (TaskEventBase& campaign = *campaigns[place]; !campaign.isActive() && !campaign.isWaitForFinish())
            changeCampaign(campaign, statusBetweenRounds(campaign, place, campaigns.size()));
}

// He needn't hear of one that he lost long ago. What is his in any case, he gets.
void closeOldFailures() {
    const int64_t longest = TaskEventManager::maxWaitTimeToShowPromoOnFinish() / 1000;
    for (const auto& [name, campaign] : TaskEventManager::instance().taskEvents()) {
        const bool isOld =
            campaign->saveData()["etf"].asLong() + longest < TimeManager::instance().gameTime();
        if (!isOld || !campaign->isWaitForFinish() || campaign->isCompleteEvent()) continue;
        const auto finish = GameActions::instance().getAction(Command::TASK_EVENT_FINISH);
        finish->urlVars.set("event_name", name);
        TaskEventManager::instance().processLocalTaskFinishEvent(*finish);
        handOver(finish->rewards);
    }
}

void runCampaignUntil(TaskEventBase& campaign, int64_t start, int64_t end) {
    changeCampaign(
        campaign,
        Json::object({{"iecs", TaskEventBase::STATE_ACTIVE}, {"ets", start}, {"etf", end}, {"tet", end}}));
}

void beginCampaign(TaskEventBase& campaign) {
    const int64_t now = TimeManager::instance().gameTime();
    runCampaignUntil(campaign, now,
                     std::max(campaignPeriod().end, now + secondsIn(campaignRounds()["shortest"])));
    campaign.isJustStarted = true;
}

void prolongCampaign(TaskEventBase& campaign, int costIndex) {
    const Json state = campaign.saveData();
    const int64_t bought = secondsIn(TaskEventManager::additionTimeParams()[costIndex]["time"]);
    runCampaignUntil(campaign, state["ets"].asLong(), state["tet"].asLong() + bought);
}

void decideOnCampaigns(GameAction& action) {
    for (const auto& [name, other] : TaskEventManager::instance().taskEvents())
        other->isJustStarted = false;  // the answer to its start has told it
    TaskEventBase* campaign = TaskEventManager::instance().eventOf(action);
    if (action.name() == Command::TASK_EVENT_START) beginCampaign(*campaign);
    if (dealsAll(action.name())) closeOldFailures();
    if (action.name() == Command::TASK_EVENT_ADD_TIME)
        return prolongCampaign(*campaign, action.urlVars.get("cost_index", 0));
    // Of a command in a batch the client hears nothing.
    if (action.name() != Command::TASK_COMPLETE || action.needServerSyncRequest()) renewCampaigns();
}

// The result is taken in a batch, so what comes after it is told with the next save. A campaign that runs is
// none of its business: the client knows better how far that is.
XmlElement restingCampaigns(const XmlElement& element) {
    Json resting = Json::object();
    for (const auto& [name, state] : element.get<Json>("value").members())
        if (state["iecs"].asInt() != TaskEventBase::STATE_ACTIVE) resting.set(name, state);
    XmlElement excerpt(element.name());
    excerpt.setAttribute("value", resting);
    return excerpt;
}

}  // namespace

// The element's name ends in the "config_version", which the content leaves empty.
void addCampaignsShare(StateWriters& writers) {
    writers.push_back({"task_event_data",
                       savedBy<TaskEventManager>,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::TASK_COMPLETE,
                        Command::TASK_EVENT_START, Command::TASK_EVENT_TICK, Command::TASK_EVENT_ADD_TIME},
                       decideOnCampaigns});
    writers.push_back({"task_event_data",
                       savedBy<TaskEventManager>,
                       {Command::SAVE_GAME},
                       decideOnCampaigns,
                       restingCampaigns});
}

}  // namespace wrenholt
