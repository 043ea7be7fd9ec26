/*
 * Residents approach the player here, and the answers to his own requests are brought to him. A
 * call first passes the pause between calls, then takes the errands in turn; for each that is
 * welcome it walks through the rested residents until one succeeds. Both directions share the
 * table residents_calls: a row written by keepAway pauses further calls, keeps that resident away
 * with that errand, and marks the day on which a pondering resident was asked. The share settles
 * answers first and lets somebody call afterwards.
 */
#include "server/social/company.h"

#include "core/commands/command.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "server/players.h"
#include "server/social/residents.h"
#include "server/social/ties.h"
#include "server/social/unions.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/neighbours/neighbors_manager.h"
#include "social/unions/union_manager.h"

namespace wrenholt {

using namespace tessel;

static int firstRequestLevel() {
    return GameContext::dynamicConfig->neighboursConfig()["first_request_level"].asInt();
}

Company::Company(Players& players, std::string_view farmID, int64_t now)
    : players_(players), farmID_(farmID), now_(now), today_(Period::runningAt(now, 1).number) {}

void Company::call() {
    if (hadCallLately()) return;
    // The order is the priority. An application needs a union of the player's own and an
    // invitation needs him to have none, so neighbourhood gets its turn only when neither brought
    // anybody.
    for (const Errand errand : {Errand::application, Errand::invitation, Errand::neighbourhood}) {
        if (!isWelcome(errand)) continue;
        for (const std::string& resident : rested(errand))
            if (comes(resident, errand)) return keepAway(resident, errand);
    }
}

void Company::keepAway(std::string_view other, Errand errand) {
    if (Residents::has(other))
        players_.run("REPLACE INTO residents_calls VALUES (?, ?, ?, ?)",
                     {farmID_, other, static_cast<int>(errand), today_});
}

// A day that is still to come was noted by a clock that ran ahead.
bool Company::hadCallLately() const {
    // Rows of any errand count, also those written when the player asked or parted with a
    // resident. With today 100 and a pause of 2, days 99 and 100 hold callers back and day 98 no
    // longer does.
    return !players_
                .run("SELECT 1 FROM residents_calls WHERE farm_id = ? AND day > ? AND day <= ?",
                     {farmID_, today_ - DAYS_BETWEEN_CALLS, today_})
                .empty();
}

std::vector<std::string> Company::rested(Errand errand) const {
    std::vector<std::string> residents;
    // Only the same errand keeps a resident out here: with today 100 and 60 days away, rows of
    // days 41 to 100 do. Equal distances in level are settled by farm id, so the order is stable.
    for (const Json& card : players_.run(
             R"(SELECT farm_id FROM cards WHERE farm_id <= ? AND farm_id NOT IN
                    (SELECT resident_id FROM residents_calls
                     WHERE farm_id = ? AND errand = ? AND day > ? AND day <= ?)
                ORDER BY abs(level - ?), farm_id)",
             {Residents::LAST_FARM_ID, farmID_, static_cast<int>(errand), today_ - DAYS_AWAY, today_,
              player().level}))
        residents.push_back(card["farm_id"].asText());
    return residents;
}

// This reads player() and the managers of the running game as well as farmID_, so both have to
// mean the same player.
bool Company::isWelcome(Errand errand) const {
    const NeighborsManager& circle = NeighborsManager::instance();
    const Unions unions(players_, farmID_, now_);
    const Json own = unions.own();
    switch (errand) {
        case Errand::neighbourhood:
            return player().level >= firstRequestLevel() && circle.canAddNeighbour() &&
                   circle.incomingRequests().empty();
        case Errand::application:
            return own.exists() && Unions::isOwner(own) && !Unions::isFull(own) && !unions.hasCandidates();
        case Errand::invitation:
            return !own.exists() && UnionManager::unionsAvailable() && !unions.isInvited();
    }
    return false;
}

bool Company::comes(const std::string& resident, Errand errand) {
    Unions his(players_, resident, now_);
    if (errand == Errand::application) return his.applyTo(Unions(players_, farmID_, now_).own());
    if (errand == Errand::invitation) {
        const Json own = his.own();
        // The invitation comes last because it is the step that changes something; the checks
        // before it cost nothing if they fail.
        return own.exists() && Unions::isOwner(own) && !Unions::isFull(own) &&
               his.invite(farmID_) == Unions::INVITED;
    }
    Ties ties(players_, farmID_);
    // Any tie at all stops him, as setting an incoming request would overwrite a neighbourhood or
    // a request of the player's own.
    if (ties.with(resident) != NeighbourStatus::UNDEFINED) return false;
    ties.set(resident, NeighbourStatus::INCOMING_REQUEST);
    return true;
}

// ---- Whom the player has asked ----

bool Company::ponders(std::string_view resident) {
    return Residents::all()[resident]["ponders"].asBool();
}

bool Company::answerRequests() {
    bool isAnswered = false;
    for (const Json& asked : players_.run("SELECT other_id FROM ties WHERE farm_id = ? AND status = ?",
                                          {farmID_, static_cast<int>(NeighbourStatus::OUTGOING_REQUEST)})) {
        const std::string other = asked["other_id"].asText();
        if (!hasAgreed(other)) continue;
        Ties(players_, farmID_).set(other, NeighbourStatus::ACTIVE);
        isAnswered = true;
    }
    return isAnswered;
}

bool Company::hasAgreed(const std::string& other) const {
    // A player has agreed once his own side of the tie is active. A resident has agreed as soon as
    // no neighbourhood row bears today's number: asked on day 100 he is silent that day, and on
    // day 101 the row no longer matches.
    if (!Residents::has(other)) return Ties(players_, other).with(farmID_) == NeighbourStatus::ACTIVE;
    return players_
        .run("SELECT 1 FROM residents_calls WHERE farm_id = ? AND resident_id = ? AND errand = ? AND day = ?",
             {farmID_, other, static_cast<int>(Errand::neighbourhood), today_})
        .empty();
}

// ---- When ----

// At each start, and now and then while he plays: the answer tells of them.
void addCompanyShare(StateWriters& writers) {
    writers.push_back({"game_data",
                       nullptr,
                       {Command::GET_USER_DATA, Command::SAVE_GAME, Command::REFRESH_DAY_DATA},
                       [](GameAction&) {
                           Turn& turn = Turn::current();
                           Company company(turn.players, turn.farmID(), TimeManager::instance().gameTime());
                           if (company.answerRequests()) turn.tell("neighbour_request_accepted");
                           // The option only stops uninvited calls; answers to what the player
                           // asked have been brought by then.
                           if (!turn.options().undisturbed) company.call();
                       }});
}

}  // namespace wrenholt
