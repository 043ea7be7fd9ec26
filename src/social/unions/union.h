// A union as far as this client knows it: what it is called, what it has scored, and who is in it. The
// UnionManager makes one for each key, and whoever shows one may hold it for as long as he likes.
//
// How many members it has is what the server says; the lists hold those who are known.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/users/game_user.h"
#include "social/unions/union_emblem.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

enum class UnionType { OPEN_UNION_TYPE = 0, CLOSE_UNION_TYPE = 1 };

class Union : public tessel::Trackable {
public:
    using Users = std::vector<GameUser*>;
    // A request or an invitation tells only a part, and never changes what the server has told in full.
    enum class ServerInfo { partial, full };

    Union(std::string creatorId, std::string id)
        : unionCreatorId(std::move(creatorId)), unionId(std::move(id)) {}

    // ---- What it is ----
    const std::string unionCreatorId, unionId;
    std::string uniqUnionID() const { return unionCreatorId + "_" + unionId; }

    // As it is shown, and as it is stored: a Persian text has a marker.
    std::string unionName() const;
    std::string unionDescription() const;
    std::string fullUnionName, fullUnionDescription;

    UnionType unionType = UnionType::OPEN_UNION_TYPE;
    int unionMemberMinLevel = 0;
    int unionPriorityLanguage = 0;  // its place in UnionManager::unionSupportedLanguages()
    int64_t totalScore = 0;
    int64_t totalWinCup = 0;
    int64_t contestUnionLike = 0;
    int membersCount = 0;
    int maxMembers = 0;
    UnionEmblem emblem;
    bool hasRealServerInfo = false;

    bool isFullUnion() const { return membersCount >= maxMembers; }
    bool isClosedUnion() const { return unionType == UnionType::CLOSE_UNION_TYPE; }

    void loadFromJson(const tessel::Json& unionInfo, ServerInfo info);
    void loadUnionUsers(const tessel::Json& unionInfo);
    // A row of a top. What it lacks stays as it is.
    void loadFromXmlForTop(const XmlElement& unionXml);

    // ---- Who is in it ----
    // The highest score first; it also numbers their places.
    const Users& unionActiveUsers();
    const Users& unionCandidatesUsers() const { return unionCandidatesUsers_; }
    std::string getCeoId() const;  // empty if there is none

    // Only one whose data names this union.
    void addUnionUser(GameUser& user);
    void removeUnionUser(GameUser& user);
    void resetUnionUsers();

    static bool isPending(const GameUser& user);
    static bool isOwner(const GameUser& user);
    static bool isCeo(const GameUser& user);
    static bool isUser(const GameUser& user);
    static bool isBeginner(const GameUser& user);

private:
    void setUnionType(int type);
    void loadMembers(const tessel::Json& records);
    bool hasUser(const GameUser& user) const;

    Users unionActiveUsers_, unionCandidatesUsers_;
};

using UnionPointer = std::shared_ptr<Union>;

}  // namespace wrenholt
