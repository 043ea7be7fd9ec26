// Posts a picture with a text on a friend's wall, where the player's network has walls.
#pragma once

#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class GameUser;

struct SentWallPictureHelper {
    // `imagePath` is the picture's place on the static server. Without a wall type, or with "none", nothing
    // happens and nobody is called.
    static void postToWallImage(const std::string& imagePath, const GameUser& user,
                                const std::string& wallType, const std::string& wallTitle,
                                const std::string& wallMessage,
                                const SocialApiWrapper::OnComplete& onPostCallback,
                                const SocialApiWrapper::OnError& onCancelCallback,
                                const tessel::Json& postParams = {});
};

}  // namespace wrenholt
