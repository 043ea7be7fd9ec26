// Who is in which union, and what he may do there. It decides by the tables alone: of two who want the last
// place, the one whose command comes first gets it.
//
//     Unions unions(turn.players, turn.farmID(), now);
//     if (const std::string_view refusal = unions.removeMember(other); !refusal.empty()) turn.tell(refusal);
//
// A refusal is the code of a message to the player. There is none for what only a request made by hand could
// ask.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/users/game_user.h"
#include "server/social/doorstep.h"
#include "tessel/data/json.h"

namespace wrenholt {

class Players;
class URLVariables;

class Unions {
public:
    using Refusal = std::string_view;
    static constexpr Refusal INVITED = "union_invitation_sent";
    using Status = UnionUserStatus;

    // `farmID` is the player who acts. The time is in the server's seconds.
    Unions(Players& players, std::string_view farmID, int64_t now)
        : players_(players), farmID_(farmID), now_(now) {}

    // The key of somebody's union, by which the chat knows its room. Empty if he is in none.
    static std::string keyOf(Players& players, std::string_view farmID);

    // ---- What the client is told. Rows of "told_unions" ----
    // With the player's "status". Missing if he is in none.
    tessel::Json own() const;
    tessel::Json find(std::string_view creatorId, std::string_view unionId) const;
    // Their cards with "status", "score", "likes" and "dislikes": the members, then the candidates.
    std::vector<tessel::Json> people(const tessel::Json& unionId) const;
    static bool isFull(const tessel::Json& row);
    // Of a row that own() gave.
    static bool isOwner(const tessel::Json& own);
    bool hasCandidates() const;
    bool isInvited() const;

    // ---- What he does ----
    Refusal create(const URLVariables& settings);
    Refusal update(const URLVariables& settings);
    void leave();
    Refusal connect(std::string_view creatorId, std::string_view unionId);
    // As a candidate, whoever else might come in at once. False if he has a union or is too young for that
    // one.
    bool applyTo(const tessel::Json& row);
    void cancelRequest(std::string_view unionId);
    Refusal invite(std::string_view other);
    void deleteInvitation(std::string_view unionId);
    Refusal decide(std::string_view candidate, bool isAccepted);
    void vote(std::string_view candidate, bool isLike);
    Refusal removeMember(std::string_view other);
    Refusal changeRole(std::string_view other, int role);
    // Adds a point, which is paid for.
    void improve(std::string_view improvement);

    // ---- Upkeep ----
    // What he has earned since he was last here counts for his union, too.
    void bookScore(int64_t unionScore);
    // Gives the residents their unions.
    static void settle(Players& players);
    // After an account was deleted: a union without an owner gets one, and one without anybody is gone.
    static void tidy(Players& players);

private:
    bool isNameTaken(const URLVariables& settings, const tessel::Json& exceptId) const;
    void write(const tessel::Json& unionId, const URLVariables& settings);
    void join(std::string_view farmID, const tessel::Json& unionId, Status status);
    // Of somebody in the player's own union; DEFAULT for anybody else.
    Status statusHere(std::string_view other) const;
    std::string ownerOf(const tessel::Json& unionId) const;
    Refusal ask(const tessel::Json& unionId);
    Doorstep doorstepOf(const tessel::Json& unionId) const;
    void endRequest(std::string_view candidate, const tessel::Json& unionId);
    void setStatus(std::string_view farmID, Status status);
    // False if it is none, or its time is over.
    bool hasRow(const char* query, std::string_view farmID, const tessel::Json& unionId) const;

    Players& players_;
    std::string farmID_;
    int64_t now_;
};

}  // namespace wrenholt
