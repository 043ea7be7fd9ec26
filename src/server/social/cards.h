// What a player shows of himself to others: name, picture, level, wishes, union. A list of players is made of
// their cards, so it never opens their states:
//
//     Cards& cards = Turn::current().cards;
//     if (const auto card = cards.get(action.urlVars["friend_id"])) cards.describe(list.addChild("user"),
//     *card);
//
// A card is a row of the table "cards", so a query may join it. Residents have one too.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace wrenholt {

class GameUser;
class Players;
class URLVariables;
class XmlElement;

// What a player writes for others to read: so many characters of it, and none that can't be seen.
std::string textToKeep(std::string_view told, size_t longest);

class Cards {
public:
    // Whoever hasn't been here for so long no longer plays.
    static constexpr int64_t AWAY_AFTER_SECONDS = 14 * 24 * 3600;

    // `host` is this server, as the client calls it. The time is in seconds since 1970.
    Cards(Players& players, std::string_view host, int64_t now);

    // Its "farm_id" is the id in its true form, however it was written here.
    std::optional<tessel::Json> get(std::string_view farmID);
    // In its true form only: in another spelling of his id he would count as somebody else.
    bool has(std::string_view farmID);
    // As GameUser::loadXml() reads it.
    void describe(XmlElement user, const tessel::Json& card) const;
    // The address of his picture, coded as the client wants it. Empty if he has none.
    std::string photoOf(const tessel::Json& card) const;

    // After each of his requests.
    void renew(const GameUser& player);
    // What he tells of himself when he comes, and whenever he has changed it.
    void sign(std::string_view farmID, const URLVariables& told);

private:
    void describeUnion(XmlElement& user, const tessel::Json& farmID) const;
    std::string photoToKeep(const std::string& coded) const;

    Players& players_;
    std::string address_;
    int64_t now_;
};

}  // namespace wrenholt
