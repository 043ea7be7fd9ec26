/*
 * Turns a request's definition and the caller's parameters into the title, message and picture
 * address of a post. Title and message start in textOf, which picks the text key and looks it up;
 * the message may then pass through fill, which puts in the values that belong to the request's
 * name. Nothing is kept between calls: level, date and news are read anew each time, so two calls
 * can give different words.
 */
#include "guidance/notifications/wall_post.h"

#include "core/config/dynamic_config.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "guidance/news/news_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::formatText;

namespace {

// Levels are posted while the player is about to get them.
int comingLevel() {
    return UserManager::instance().player()->level + 1;
}

}  // namespace

// With "key_from_params" in the definition, the text key is read from the caller's parameters
// instead. An empty key gives an empty text without a lookup, and title counts on that for its
// fallback.
std::string WallPost::textOf(std::string_view key) const {
    const std::string textKey = (request.has("key_from_params") ? param : request)[key].asText();
    return textKey.empty() ? "" : GameContext::text->get(textKey);
}

std::string WallPost::title() const {
    const std::string own = textOf("receive_post_title");
    return own.empty() ? GameContext::text->get("common_post_title") : own;
}

std::string WallPost::getReceivePostMessage(const GameUser& user) const {
    std::string text = textOf("receive_post");
    // Only a text named by the definition has its places filled. One whose key came with the
    // parameters goes on as it is, apart from the selector below.
    if (!request.has("key_from_params") && request.has("receive_post")) text = fill(text, user);
    return LanguageHelper::replaceSelector(text, "sex",
                                           user.profile().sex == SocialProfile::SEX_MALE ? 1 : 0);
}

std::string WallPost::fill(const std::string& text, const GameUser& user) const {
    // An item named by the caller goes before the one in the definition.
    const std::string itemName = param["itemName"].orElse(request["item"]).asText();
    const std::string item =
        ItemMeta::orNone(GameContext::dynamicConfig->getItemMetaByName(itemName)).description;
    if (requestName == WallPostNames::LEVEL_UP) return formatText(text, comingLevel());
    if (requestName == WallPostNames::BUILDING || requestName == WallPostNames::WISH)
        return formatText(text, item);
    if (requestName == WallPostNames::RECEIVE_GROUP_PRESENT) {
        const tessel::DateTime today = tessel::toLocalDate(tessel::Clock::instance().utc());
        return formatText(text, groupPresentLink(), tessel::dateText(today, "d.M.yyyy"));
    }
    // The news brings its own words, so the text passed in is not used here.
    if (requestName == WallPostNames::DAILY_NEWS) {
        const NewsBaseItem* news = NewsManager::instance().firstDailyNews();
        return news && !news->textKeys.empty() ? news->paragraphs().front().text : "";
    }
    return formatText(text, user.profile().firstName(), item);
}

std::string WallPost::groupPresentLink() const {
    const tessel::Json parameters =
        tessel::Json::object({{"wall_type", wallType()},
                              {"group_bonus", fmt::format("groupgift_{}", tessel::Clock::instance().utc())}});
    // A network that gives no address leaves the link empty; the post is still made up.
    const std::string link = GameContext::apiManager->social()->wallPostUrl(parameters).value_or("");
    if (UserManager::instance().player()->isDeveloper) MessageBoxUtil::showMessage(link);
    return link;
}

std::string WallPost::wallImageUrl() const {
    constexpr int lastLevelWithPicture = 99;
    std::vector<tessel::FormatValue> values;
    // The order of the values matters: a locale comes first and moves the next one back, so a
    // level is the second value of a localized picture but the first of any other.
    if (isLocalizedRequest()) values.emplace_back(GameContext::text->getUserLocale());
    // On level 98 this adds "99". On level 99 the coming level is 100, past the last picture, and
    // an empty string takes its place in the list.
    if (requestName == WallPostNames::LEVEL_UP)
        values.emplace_back(comingLevel() <= lastLevelWithPicture ? std::to_string(comingLevel()) : "");
    else if (param.exists() && (requestName == WallPostNames::WISH || requestName == WallPostNames::BUILDING))
        values.emplace_back(param["itemName"].asText());
    else if (param.exists() && requestName == WallPostNames::EVENT_COMPLETE && isLocalizedRequest())
        values.emplace_back(param["name"].asText());
    const std::string image = request["image"].asText();
    return values.empty() ? image : tessel::formatList(image, values);
}

}  // namespace wrenholt
