// The book of a player's diamonds. Each line begins with what the one before has left, and the last one ends
// with what he has: whatever moves the counter is booked, also if no reward tells why.
//
// It is a table and no part of his state, as it is long and only sent when he asks for it. The last lines
// stay.
#pragma once

#include <cstdint>
#include <string>

#include "core/data/xml_element.h"

namespace wrenholt {

class GameAction;
class Players;
struct RewardItem;

class Ledger {
public:
    // For the player whose game is loaded. Of a new one it books what he begins with.
    enum class Account { opened, goesOn };
    Ledger(Players& players, std::string farmID, Account account);

    // After the command has been played.
    void book(const GameAction& action);
    // "transaction_data"
    XmlElement history() const;

private:
    struct Reason {
        int kind = 0;
        int itemId = 0;
        int money = 0;
        std::string parameters = {};
    };

    static Reason reasonOf(const RewardItem& reward, const GameAction& action);
    void addLine(int64_t amount, const Reason& reason);

    Players& players_;
    std::string farmID_;
    int64_t balance_ = 0;
};

}  // namespace wrenholt
