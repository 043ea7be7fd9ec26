// What the residents do of their own accord, so that whoever plays alone is asked, too: one wants to be his
// neighbour, one knocks at his union's door, one invites him into theirs.
//
// They are polite. Nobody comes before the player has heard of neighbours or unions, and nobody while another
// waits for an answer. Whoever was turned down, or was with him and isn't any more, keeps away for long:
//
//     Company(players, farmID, now).keepAway(other, Errand::neighbourhood);   // they have parted
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class Players;

enum class Errand { neighbourhood, application, invitation };

class Company {
public:
    static constexpr int DAYS_BETWEEN_CALLS = 2, DAYS_AWAY = 60;

    // `farmID` is the player. The time is in the server's seconds.
    Company(Players& players, std::string_view farmID, int64_t now);

    // One of them comes to the player whose game is being played, if it is time and there is a reason.
    void call();
    // Does nothing if the other one is no resident.
    void keepAway(std::string_view other, Errand errand);

    // Some sleep on it when the player asks them to be neighbours, and say yes on the next day.
    static bool ponders(std::string_view resident);
    // Brings him the yes of those whom he has asked, players too. False if there is none.
    bool answerRequests();

private:
    bool hadCallLately() const;
    bool isWelcome(Errand errand) const;
    // Who hasn't come with that for long, the nearest to the player's level first.
    std::vector<std::string> rested(Errand errand) const;
    bool comes(const std::string& resident, Errand errand);
    bool hasAgreed(const std::string& other) const;

    Players& players_;
    std::string farmID_;
    int64_t now_, today_;
};

}  // namespace wrenholt
