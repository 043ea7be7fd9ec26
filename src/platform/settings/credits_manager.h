// Who is named in the credits, and for what. It stands in the section "credits_settings":
//
//     {"persons": {"ted": {"name_key": "creditsTed"}},
//      "roles": {"building": {"role_name_key": "creditsRoleBuilding"}},
//      "credits": [{"role": "building", "persons": ["ted"]}]}
//
// Persons and roles that aren't defined there are left out.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct DeveloperData {
    static constexpr std::string_view NAME_KEY = "name_key";
    static constexpr std::string_view INSTAGRAM_LINK = "instagram_link";

    // Throws ArgumentError without data.
    DeveloperData(std::string alias, const tessel::Json& data);
    bool hasInstagram() const { return !instagramLink.empty(); }

    std::string alias;
    std::string description;  // in the player's language
    std::string instagramLink;
};

struct DeveloperRoleData {
    static constexpr std::string_view ROLE_NAME_KEY = "role_name_key";

    DeveloperRoleData(std::string alias, const tessel::Json& config);

    std::string alias;
    std::string description;
};

struct CreditBlockData {
    DeveloperRoleData roleData;
    std::vector<DeveloperData> developers;
};

class CreditsManager : public Singleton<CreditsManager> {
public:
    // Only the first call reads.
    void loadConfig();
    // In the order in which they are shown.
    const std::vector<CreditBlockData>& developersInfo();

private:
    void addBlock(const tessel::Json& block);

    std::map<std::string, DeveloperData> developers_;
    std::map<std::string, DeveloperRoleData> roles_;
    std::vector<CreditBlockData> creditBlocks_;
    bool loaded_ = false;
};

}  // namespace wrenholt
