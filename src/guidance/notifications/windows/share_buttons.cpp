/*
 * Decides whether a post can be shared, and sets up one of two buttons accordingly. The choice is
 * made once, at setup: a change of level or settings shows only when the helper is called again.
 * The shown button either goes on or sends the request through NotifyManager, whose callbacks then
 * end the window's business.
 */
#include "guidance/notifications/windows/share_buttons.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "guidance/notifications/notify_manager.h"
#include "guidance/notifications/wall_post.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "ui/controls/button_helper.h"

namespace wrenholt {

bool canShare(std::string_view requestName) {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    const WallPost post{std::string(requestName), NotifyManager::gameRequests()[requestName]};
    // The level must be above the setting, not equal to it: with a share level of 5, posts begin
    // at level 6.
    return post.request.exists() && (post.isLocalizedRequest() || !config.postOnlyLocalized()) &&
           GameContext::apiManager->social()->isSupportsWall() &&
           UserManager::instance().player()->level > config.wallShareLevel();
}

void setupRewardPostHelper(const Ref<IJXObject>& button, const Ref<IJXObject>& rewardButton,
                           const ShareOptions& options) {
    // Both are cleaned up first, since only the shown one gets a new handler below.
    ButtonHelper::cleanUpButton(button);
    ButtonHelper::cleanUpButton(rewardButton);
    const bool shares = canShare(options.requestName);
    // A reward needs canShare as well, so where nothing can be shared the plain button is the one
    // left visible.
    const bool isRewarded =
        shares && options.bucksShare &&
        UserManager::instance().player()->level > GameContext::dynamicConfig->wallAdsShareLevel();
    button->setActive(!isRewarded);
    rewardButton->setActive(isRewarded);

    NotifyManager* owner = &NotifyManager::instance();
    if (!shares) {
        const auto goOn = [options] {
            if (options.onContinue) options.onContinue();
        };
        return ButtonHelper::setupButton(button, owner, goOn, GameContext::text->get("btnContinue"));
    }
    // The flag is shared, so copies of this handler still send only once between them. The options
    // are captured by value because the click comes after this call has returned.
    const auto sendOnce = [=, isSent = std::make_shared<bool>()] {
        if (std::exchange(*isSent, true)) return;
        // A post without a reward ends in onCancel too, so that onPost stays tied to the reward.
        owner->sendGameRequest(options.requestName, {.onPost = isRewarded ? options.onPost : options.onCancel,
                                                     .onCancel = options.onCancel});
    };
    const Ref<IJXObject>& shown = isRewarded ? rewardButton : button;
    const std::string label = GameContext::apiManager->social()->shareText();
    ButtonHelper::setupButton(shown, owner, sendOnce, label);
    ButtonHelper::setupButtonLabel(shown, label, ButtonHelper::DEFAULT_LABEL2_NAME_FIELD);
}

}  // namespace wrenholt
