/*
 * Keeps one expedition's state in step with the server's entries and answers questions about its
 * config, rewards and place on the map. loadState() clears everything, reads the entry, hands each
 * slot its part and sets the ticker for an expedition under way; toJSON() writes the same fields
 * back. The config never changes after construction, while state, points, place and finish time
 * are replaced at each load. Some answers also depend on the progress of the other expeditions,
 * which the ExpeditionManager knows.
 */
#include "quests/expeditions/traveller_expedition_base.h"

#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"

namespace wrenholt {

using tessel::Json;

TravellerExpeditionBase::TravellerExpeditionBase(std::string id, Json config)
    : expeditionId_(std::move(id)),
      config_(std::move(config)),
      ticker_([this] { onTick(); }, "TravellerExpedition_" + expeditionId_) {
    // The slot number keeps the names apart, as the orders require: expedition "a" gets "a_0",
    // "a_1" and "a_2".
    for (int slot = 0; slot < ORDERS_COUNT; slot++)
        orders_.push_back(
            std::make_unique<TravellerExpeditionOrder>(fmt::format("{}_{}", expeditionId_, slot)));
}

// ---- What the server tells ----

void TravellerExpeditionBase::loadState(const Json& entry) {
    // The flag is taken and cleared on every load, so one choice opens the prepare window at most
    // once.
    const bool wasChosen = std::exchange(isPreparingForOpenWindow_, false);
    reset();
    expeditionPositionIndex_ = entry[INFO_EXPEDITION_POSITION_ATTR].orElse(UNDEFINED_MAP_POSITION).asInt();
    // Places count from 0, so with 10 of them index 10 is already outside and becomes undefined.
    if (expeditionPositionIndex_ >= std::ssize(ExpeditionManager::positionsListConfig())) {
        Log::w(fmt::format("The map has no place {} for expedition {}", expeditionPositionIndex_,
                           expeditionId_));
        expeditionPositionIndex_ = UNDEFINED_MAP_POSITION;
    }
    state_ = static_cast<State>(entry[INFO_EXPEDITION_CURRENT_STATE_ATTR].asInt());
    // An entry without points is complete here: toJSON() leaves them out for an expedition that
    // isn't selected. The rest keeps the values that reset() gave.
    if (!entry.has(INFO_PREPARATORY_POINTS_ATTR)) return;

    currentPreparationPoints_ = entry[INFO_PREPARATORY_POINTS_ATTR].asLong();
    for (int slot = 0; slot < ORDERS_COUNT; slot++)
        if (entry.has(INFO_ORDERS_ATTR)) orders_[slot]->loadState(entry[INFO_ORDERS_ATTR][slot]);
    // A missing or zero time stays -1, which timeToFinishSec() takes for no time.
    if (const int64_t time = entry[INFO_EXPEDITION_TIME_FINISH_ATTR].asLong(); time > 0)
        expeditionTimeFinish_ = time;
    if (isActive()) ticker_.await(expeditionTimeFinish_);
    if (wasChosen && !isNotActive()) windowData_.showPrepareWindow();
}

// An active expedition is written with its finish time but without orders; one in preparation or
// waiting to start has orders but no time.
Json TravellerExpeditionBase::toJSON() const {
    Json entry = Json::object({{INFO_EXPEDITION_POSITION_ATTR, expeditionPositionIndex_},
                               {INFO_EXPEDITION_CURRENT_STATE_ATTR, static_cast<int>(state_)}});
    if (!isSelected()) return entry;
    entry.set(INFO_PREPARATORY_POINTS_ATTR, currentPreparationPoints_);
    if (isActive()) {
        entry.set(INFO_EXPEDITION_TIME_FINISH_ATTR, expeditionTimeFinish_);
        return entry;
    }
    for (const auto& order : orders_)
        entry.child(INFO_ORDERS_ATTR).add(order->toJSON());
    return entry;
}

// Runs at the head of each load, so that fields missing from the entry don't keep old values and
// the old deadline can't fire.
void TravellerExpeditionBase::reset() {
    state_ = State::NOT_ACTIVE;
    currentPreparationPoints_ = expeditionTimeFinish_ = -1;
    expeditionPositionIndex_ = UNDEFINED_MAP_POSITION;
    for (const auto& order : orders_)
        order->reset();
    ticker_.reset();
}

// ---- What it is ----

const std::string& TravellerExpeditionBase::description() const {
    return localized(config_["name"].asText());
}

std::string TravellerExpeditionBase::pictureUrl() const {
    const std::string picture = config_["picture"].asText();
    return picture.empty() ? picture : ResourcePaths::getItemBundleSpecificUrl(picture);
}

int64_t TravellerExpeditionBase::expeditionTotalTimeSec() const {
    // Milliseconds become whole seconds: 5400000 gives 5400.
    return NumberHelper::stageLengthToTime(config_["time"].asText()) / 1000;
}

// Both ends of a band belong to it, and the first match wins: with bands 0-100 and 100-200, 100
// points fall into the first.
const ExpeditionComplexity* TravellerExpeditionBase::complexity() const {
    const int points = totalPreparationPoints();
    for (const ExpeditionComplexity& band : TravellerManager::instance().getComplexityInfo())
        if (band.minPoints <= points && points <= band.maxPoints) return &band;
    return nullptr;
}

std::vector<RewardData> TravellerExpeditionBase::getRewards() const {
    std::vector<RewardData> rewards;
    for (const Json& items : rewardsExpeditionConfigData()[0]["items"])
        for (const auto& [name, drop] : items.members())
            if (const ItemMeta* item = itemNamed(name))
                rewards.emplace_back(*item, drop["min_quantity"].orElse(1).asLong());
    return rewards;
}

// ---- Where it stands ----

bool TravellerExpeditionBase::canStartPreparation() const {
    return isNotActive() && (!isGrand() || ExpeditionManager::instance().commonExpeditionProgress().done());
}

int64_t TravellerExpeditionBase::timeToFinishSec() const {
    return expeditionTimeFinish_ < 0 ? -1 : Deadline::secondsUntil(expeditionTimeFinish_);
}

// The preparatory expedition can be shown from the start, casual and grand ones after it, bonus
// ones after the grand one. An unknown type is never shown.
bool TravellerExpeditionBase::canBeShown() const {
    const ExpeditionManager& all = ExpeditionManager::instance();
    if (isCasual() || isGrand()) return all.isPreparatoryExpeditionFinished();
    return isPreparatory() || (isBonus() && all.isGrandioseExpeditionFinished());
}

// Needs a defined place. Ask shouldBePlacedOnMap() first, as -1 is no index into the list.
Vec2 TravellerExpeditionBase::getIconPosition() const {
    const Json place = ExpeditionManager::positionsListConfig()[expeditionPositionIndex_];
    return Vec2(place["x"].asInt(), place["y"].asInt());
}

}  // namespace wrenholt
