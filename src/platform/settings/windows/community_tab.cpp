/*
 * Builds the rows once from the configuration, then lets each row fill and serve itself. The link
 * list is looked up by game and then by platform, copied into row data and handed to the list. A
 * row resolves its picture and opens its address when its button is tapped.
 */
#include "platform/settings/windows/community_tab.h"

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/startup/shortcuts.h"
#include "platform/settings/windows/links.h"

namespace wrenholt {

void CommunityItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setupButton("LinkButton", &CommunityItemIcon::visit, localized("btnGoTo"), {.externalAction = true});
}

void CommunityItemIcon::onRefresh() {
    loadImage(linkedPictureUrl(data().CommunityIconPath));
    getTextField("DescriptionText")->setText(data().CommunityDescText);
}

void CommunityItemIcon::visit() {
    openLink(data().CommunityLink);
}

void CommunityTab::initResources() {
    std::vector<SocialNetworkIconData> rows;
    // Either lookup may find nothing; rows then stays empty and the page has no entries.
    const GameUrlsConfig* game = GameContext::dynamicConfig->gameUrls.find(StaticConfig::GAME_FAMILY_NAME);
    if (const auto* links =
            game ? game->communityUrls.find(GameContext::apiManager->gamePlatform()) : nullptr)
        for (const CommunityUrlConfig& link : *links)
            rows.push_back({link.buttonImagePath, link.localizedText(), link.url});
    showRows(std::move(rows));
}

}  // namespace wrenholt
