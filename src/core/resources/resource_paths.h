// The addresses of all files on the game's servers. Whoever asks for a file knows its place in the game's
// folders; the address is made here:
//
//     GameContext::resourceManager->loadImage(ResourcePaths::getGuiUrl("coins.png"), this,
//     &Panel::showCoins);
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class ResourcePaths {
public:
    // On the configuration server
    static std::string getConfigServerUrl(std::string_view relativePath);
    static std::string getConfigUrl(std::string_view relativePath);
    static std::string getLocalizationUrl(std::string_view relativePath);
    static std::string getBundlesConfigUrl(std::string_view relativePath);

    // On the static server
    static std::string getFileStaticUrl(std::string_view relativePath);
    static std::string getBundlesUrl(std::string_view relativePath);
    static std::string getSoundUrl(std::string_view relativePath);
    static std::string getUsersUrl(std::string_view relativePath);

    // Below the game's own folder there. This one's path begins with a "/".
    static std::string getRootUrl(std::string_view relativePath);
    static std::string getGuiUrl(std::string_view relativePath);
    static std::string get3dModelUrl(std::string_view relativePath);
    static std::string get2dModelUrl(std::string_view relativePath);
    static std::string getUiModelUrl(std::string_view relativePath);
    static std::string getAvatarToolUrl(std::string_view relativePath);
    static std::string getAvatarAnimationUrl(std::string_view relativePath);
    static std::string getOtherUrl(std::string_view relativePath);

    // Pictures of items. On the server they lie one folder deep, however deep they do in the definitions:
    // "animals/farm/hen.png" is "animals/farm-hen.png" there. Without a path there is no address either.
    static std::string getItemBundleSpecificUrl(std::string_view relativePath);
    static std::string getTaskIllustrationUrl(std::string_view itemRelativeUrl);
    static std::string getDailyItemUrl(std::string_view itemRelativeUrl);
    // The path as it is. When it is missing, the log names the place that asked.
    static std::string getItemUrl(std::string_view relativePath, std::string_view debugKey);

    // The icon of an item. Empty for an unknown one.
    static std::string getUrlByResourceName(std::string_view resourceName);
    static std::string getUrlById(int itemId);
    // Its big picture, if it has one.
    static std::string getBigImageUrlByResourceNameIfHash(std::string_view resourceName);
};

}  // namespace wrenholt
