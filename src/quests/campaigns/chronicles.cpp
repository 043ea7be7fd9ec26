// A chronicle is a campaign that can be played again for a price, once its block time is over.

#include "core/commands/command.h"
#include "core/data/number_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/item_meta.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/campaigns/task_event_base.h"
#include "quests/help/task_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

int64_t TaskEventBase::getTimerDuration() const {
    return NumberHelper::stageLengthToTime(chronicle()["block_time"].orElse("0").asText());
}

// The parsed length is in milliseconds, so the division turns it into seconds and drops the rest:
// 1500 gives 1.
int64_t TaskEventBase::eventDuration() const {
    return NumberHelper::stageLengthToTime(chronicle()["event_duration"].orElse("0").asText()) / 1000;
}

std::string TaskEventBase::shortEventDesc() const {
    return localized(chronicle()["short_desc_event_key"].asText());
}

std::string TaskEventBase::willowChroniclesIllustrationPath() const {
    const Json path = chronicle()["willow_chronicles_illustration"];
    return path.exists() ? ResourcePaths::getTaskIllustrationUrl(path.asText()) : defaultIllustrationPath();
}

// ---- Prices ----

std::string_view TaskEventBase::activationPriceKey() const {
    // The lower price needs two or more tasks done. With none or one in completedTasks_ the full
    // price holds.
    return completedTasks_.size() > 1 ? "activation_low_price" : "activation_price";
}

std::vector<RewardItem> TaskEventBase::collectStartPriceResourcesData(std::string_view group) const {
    std::vector<RewardItem> costs = RewardManager::instance()
                                        .collectAllRequirements(startPriceEventItems(), group)
                                        .getNegativeRewardsArray();
    // A level isn't paid, so it leaves the list once the player has reached it. A level still too
    // low stays in, and the player can see what is missing.
    std::erase_if(costs, [](const RewardItem& cost) {
        return cost.meta->itemName == "level" && cost.isEnoughForApply();
    });
    return costs;
}

std::vector<RewardItem> TaskEventBase::activationResourcesData() const {
    return collectStartPriceResourcesData(activationPriceKey());
}

std::vector<RewardItem> TaskEventBase::timerResourcesData() const {
    return collectStartPriceResourcesData("skip_price");
}

// The price is checked under the same key that activationResourcesData lists, so a chronicle with
// two tasks done is judged by the low price in both.
bool TaskEventBase::canRestart() const {
    return player().level >= requiredLevel() &&
           RewardManager::instance()
               .collectAllRequirements(startPriceEventItems(), activationPriceKey())
               .errors.empty();
}

bool TaskEventBase::isCanToSkipBlockTimer() const {
    return RewardManager::instance()
        .collectAllRequirements(startPriceEventItems(), "skip_price")
        .errors.empty();
}

// ---- Starting again ----

bool TaskEventBase::checkProhibitionTerms() const {
    // The check stops at the first term that fails, so the player gets one dialog at most, even if
    // several things are in the way.
    return std::ranges::all_of(eventInfo_["prohibition_terms"], tryPassNotOnFieldProhibition);
}

bool TaskEventBase::tryPassNotOnFieldProhibition(const Json& term) {
    for (const Json& tag : term["not_on_field"]) {
        const tessel::Handle<ObjectBase> object =
            GameContext::world->objects.getFirstByQuestTag(tag.asText());
        if (!object) continue;
        // The callback holds a handle and not a bare pointer, as the object may have left the
        // estate by the time it runs.
        WindowProvider::showVuzuvuDialogWindow(localized(term["on_prohibition_text"].asText()),
                                               [object] { TaskHelper::highlightObject(object.get()); });
        return false;
    }
    return true;
}

void TaskEventBase::willowEventStart() const {
    // The price and level come first, so a player who can't restart anyway isn't shown a
    // prohibition dialog.
    if (canRestart() && checkProhibitionTerms()) send(Command::WILLOW_CHRONICLES_EVENT_START);
}

void TaskEventBase::skipTimer() const {
    // Nothing is checked here: isCanToSkipBlockTimer tells beforehand whether the price can be
    // met, and the command's handler drops it unless the campaign is blocked.
    send(Command::WILLOW_CHRONICLES_SKIP_TIMER);
}

}  // namespace wrenholt
