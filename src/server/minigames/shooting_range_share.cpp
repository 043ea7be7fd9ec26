// Rolls the numbers of the coming shots, from 0 to 99, and keeps the tops of the shooting range: the points
// of all shots, and who had the full score last.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/xml_element.h"
#include "core/startup/shortcuts.h"
#include "minigames/shooting_range/shooting_range_base.h"
#include "server/social/residents.h"
#include "server/social/scores.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "tessel/base/clock.h"
#include "tessel/data/random.h"

namespace wrenholt {

namespace {

constexpr std::string_view JACKPOTS = "shooting_range_last_jackpot_date";

void rollShots(GameAction& action) {
    std::vector<int> numbers(10);
    for (int& number : numbers)
        number = tessel::randomInt(0, 100);
    if (auto* range = dynamic_cast<ShootingRangeBase*>(action.target()))
        range->setSequenceRollOfShots(numbers);
}

// The client needs to hear of no other object.
XmlElement onlyRanges(const XmlElement& field) {
    std::string ranges;
    for (const XmlElement& object : field.childrens())
        if (object.hasAttribute("sequence_roll_of_shots")) ranges += object.toString();
    XmlElement excerpt(field.name());
    excerpt.setHtml(ranges);
    return excerpt;
}

void bookShot(GameAction& action) {
    const auto* range = dynamic_cast<ShootingRangeBase*>(action.target());
    if (!range) return;
    Turn& turn = Turn::current();
    const int64_t now = tessel::Clock::instance().utc() / 1000;
    if (range->lastShotScore() > 0)
        Scores(turn.players, now).add(turn.farmID(), "shooting_range_score", range->lastShotScore());
    if (range->shootingRangeScore() == range->maxScore())
        turn.players.run("REPLACE INTO scores VALUES (?, ?, ?, ?)", {turn.farmID(), JACKPOTS, now, now});
}

// Each resident who has a range has the full score every five days.
void letResidentsShoot(GameAction&) {
    Turn::current().players.run(
        R"(REPLACE INTO scores SELECT farm_id, ?1, ?2 - (?2 + farm_id * 98765) % 432000, 0 FROM cards
           WHERE farm_id <= ?3 AND level >= 8)",
        {JACKPOTS, tessel::Clock::instance().utc() / 1000, Residents::LAST_FARM_ID});
}

}  // namespace

void addShootingRangeShare(StateWriters& writers) {
    writers.push_back({"field", nullptr, {Command::SHOOTING_RANGE_GENERATE_SHOTS}, rollShots, onlyRanges});
    writers.push_back(decider({Command::SHOOTING_RANGE_SHOOT}, bookShot));
    writers.push_back(decider({Command::GET_USER_DATA}, letResidentsShoot));
}

}  // namespace wrenholt
