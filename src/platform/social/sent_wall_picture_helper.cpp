/*
 * Turns a picture, a friend and a few texts into one wall post on the network the player is logged
 * in with. Along the way it counts the post for the analytics and picks the form in which the
 * network gets the picture. The two callbacks go straight to wallPost(), which alone reports how
 * it ended.
 */
#include "platform/social/sent_wall_picture_helper.h"

#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

void SentWallPictureHelper::postToWallImage(const std::string& imagePath, const GameUser& user,
                                            const std::string& wallType, const std::string& wallTitle,
                                            const std::string& wallMessage,
                                            const SocialApiWrapper::OnComplete& onPostCallback,
                                            const SocialApiWrapper::OnError& onCancelCallback,
                                            const tessel::Json& postParams) {
    // A missing type is a mistake of the caller, so it leaves a trace in both the analytics and
    // the log before the request is dropped.
    if (wallType.empty() || wallType == "none") {
        const std::string text =
            "wall type null during sending request in SentWallPictureHelper, image path: " + imagePath;
        Analytics::trackWarningError(text);
        return Log::w(text, LogTag::SOCIAL);
    }
    SocialApiWrapper& network = *GameContext::apiManager->social();
    // One lookup decides two things: the name of the counted event, and whether the post carries
    // the cached ids or the picture's full address on the static server.
    const auto cached = network.imageCacheIds(imagePath);
    Analytics::trackWallAds(wallType, cached ? "wall_events_cached" : "wall_events_ncached", 1);
    network.wallPost({.userID = user.profile().socialUID,
                      .title = wallTitle,
                      .text = wallMessage + " " + GameContext::text->get("commonWallBrackmoorText"),
                      .imagePath = cached ? *cached : ResourcePaths::getFileStaticUrl(imagePath),
                      .wallType = wallType,
                      .params = postParams},
                     onPostCallback, onCancelCallback);
}

}  // namespace wrenholt
