// The page of the settings with the game's communities on this platform, and a button that leads to each.
#pragma once

#include "platform/settings/windows/list_tab.h"

namespace wrenholt {

struct SocialNetworkIconData {
    std::string CommunityIconPath;
    std::string CommunityDescText;
    std::string CommunityLink;
};

class CommunityItemIcon : public GameItemIcon<SocialNetworkIconData> {
public:
    static constexpr Vec2 CELL_SIZE{1382, 130};

    CommunityItemIcon() : GameItemIcon("windows/QZCommunityItemIcon.json", "CommunityItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void visit();
};

class CommunityTab : public ListTab<CommunityItemIcon> {
public:
    using ListTab::ListTab;

private:
    void initResources() override;
};

}  // namespace wrenholt
