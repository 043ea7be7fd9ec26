// How things stand, written for the client to read. For each element of an answer that a manager reads in its
// loadState() there is a writer that makes it from what the manager knows: read again, it changes nothing.
// The same text is what the server remembers of the player. Elements without a writer stay as the player's
// first state had them.
//
// A feature's share of the server is one file in a folder here, with one function that is declared below and
// named in state_writers.cpp. Where the feature leaves something to the server, as which orders come next,
// the writer also names the commands that ask for it, and the function that decides:
//
//     void addOrdersShare(StateWriters& writers) {                                       // orders_share.cpp
//         writers.push_back({"order_data", savedBy<OrderManager>, {Command::ORDER_BOARD_TICK}, bringOrders});
//     }
//
// What a login deals, a new day deals, too: a client that stays open asks for it when the date has turned.
#pragma once

#include <algorithm>
#include <span>
#include <string_view>
#include <vector>

#include "core/commands/command.h"

namespace wrenholt {

class GameAction;
class XmlElement;

// Whatever is due by now. A share in which an open client does its part itself tells the two apart.
constexpr bool dealsAll(std::string_view command) {
    return command == Command::GET_USER_DATA || command == Command::REFRESH_DAY_DATA;
}

struct StateWriter {
    std::string_view element;
    // Finds the element as it was written last. Null where another share writes it.
    void (*write)(XmlElement& element) = nullptr;
    // After these the client reads the element again. The first answer of a game has all of them, and each
    // has "game_data".
    std::vector<std::string_view> commands = {};
    // Runs after the command's own effect, and changes what the manager knows.
    void (*decide)(GameAction& action) = nullptr;
    // What an answer to one of them has of the element, if that is less than all.
    XmlElement (*excerpt)(const XmlElement& element) = nullptr;
    // Runs before a state is read that was written on another day, for what is no player's own: it is as in
    // the first state that a player gets today.
    void (*renew)(XmlElement& element, const XmlElement& first) = nullptr;
    // Runs before the command, for a claim that only the server can check. False refuses it.
    bool (*believes)(const GameAction& action) = nullptr;

    bool answers(std::string_view command) const {
        return names(command) || (dealsAll(command) && names(Command::GET_USER_DATA));
    }

private:
    bool names(std::string_view command) const {
        return std::ranges::find(commands, command) != commands.end();
    }
};

using StateWriters = std::vector<StateWriter>;

// For a share that only decides something after these commands. Every answer has "game_data" anyway.
inline StateWriter decider(std::vector<std::string_view> commands, void (*decide)(GameAction& action)) {
    return {.element = "game_data", .commands = std::move(commands), .decide = decide};
}

// Hears of every command that has been played, whatever it was.
using CommandListener = void (*)(const GameAction& action);

// Dates definitions before each load, as all who play share them. The time is in the server's seconds.
using DefinitionDater = void (*)(int64_t time);

// For a manager that writes its element by itself.
template <class Manager>
void savedBy(XmlElement& element) {
    Manager::instance().saveState(element);
}

std::span<const StateWriter> stateWriters();
std::span<const CommandListener> commandListeners();
std::span<const DefinitionDater> definitionDaters();

// What hears of every command.
void bookScores(const GameAction& action);
void fillPiggyBanks(const GameAction& action);

// The features' shares, in the order of the alphabet.
void addAdvertsShare(StateWriters& writers);
void addAnalyticsShare(StateWriters& writers);
void addBoatShare(StateWriters& writers);
void addBubblesShare(StateWriters& writers);
void addBuffsShare(StateWriters& writers);
void addCampaignsShare(StateWriters& writers);
void addChatShare(StateWriters& writers);
void addCheatsShare(StateWriters& writers);
void addCombinationsShare(StateWriters& writers);
void addCompanyShare(StateWriters& writers);
void addDeedsShare(StateWriters& writers);
void addDialogsShare(StateWriters& writers);
void addDoublesShare(StateWriters& writers);
void addExpeditionsShare(StateWriters& writers);
void addGiftsShare(StateWriters& writers);
void addHiddenDecorShare(StateWriters& writers);
void addLocationsShare(StateWriters& writers);
void addNeighboursShare(StateWriters& writers);
void addNewsShare(StateWriters& writers);
void addNotificationsShare(StateWriters& writers);
void addOrdersShare(StateWriters& writers);
void addPaymentsShare(StateWriters& writers);
void addRatingsShare(StateWriters& writers);
void addPromotionsShare(StateWriters& writers);
void addRelicsShare(StateWriters& writers);
void addSeasonPassShare(StateWriters& writers);
void addShipmentShare(StateWriters& writers);
void addShootingRangeShare(StateWriters& writers);
void addSpeedrunShare(StateWriters& writers);
void addSpreadShare(StateWriters& writers);
void addTasksShare(StateWriters& writers);
void addTimedRewardsShare(StateWriters& writers);
void addUnionsShare(StateWriters& writers);
void addWhileAwayShare(StateWriters& writers);

}  // namespace wrenholt
