// Searches the estate: walks from one of a few places to another, and looks around at each. No two who search
// go to the same place.
#pragma once

#include "objects/characters/ai_character_tasks.h"

namespace wrenholt {

class SearchItemsAi final : public AiBase {
public:
    explicit SearchItemsAi(CharacterObjectBase& character) : character_(character) {}

    void cleanUp() override;

protected:
    std::shared_ptr<AiSchedule> selectNewSchedule(AiContext& context) override;
    void gatherConditions(AiContext& context) override;
    void postScheduleThink(AiContext& context) override;

private:
    void leaveWayPoint();

    CharacterObjectBase& character_;
    std::optional<Point> currentWayPoint_;
};

}  // namespace wrenholt
