// The two buttons with which a window ends on a post: a plain one, and one that promises a reward for it.
// One of them is shown. Where the player can't post, the plain one only goes on.
#pragma once

#include <functional>

#include "display/objects/ijx_object.h"

namespace wrenholt {

struct ShareOptions {
    std::string requestName;
    std::function<void()> onContinue;
    std::function<void()> onPost;    // after a post that earns the reward
    std::function<void()> onCancel;  // after every other end of the dialog
    bool bucksShare = false;         // there is a reward
};

// Whether the player's network, his level and the settings allow this post.
bool canShare(std::string_view requestName);
void setupRewardPostHelper(const Ref<IJXObject>& button, const Ref<IJXObject>& rewardButton,
                           const ShareOptions& options);

}  // namespace wrenholt
