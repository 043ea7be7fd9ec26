/*
 * Turns the player's experience into a bar width and a text, counting the bar from the start of
 * the current level.
 */
#include "economy/vip/windows/vip_progress.h"

#include "core/startup/shortcuts.h"
#include "economy/vip/vip_manager.h"
#include "platform/users/game_user.h"

namespace wrenholt {

static constexpr float VIP_PROGRESS_MOVIE_MIN_WIDTH_MULT = 0.3f;  // narrower, its ends would overlap

void showVipProgress(const Ref<IJXObject>& view, float fullWidth, const Ref<TesselTextFieldJXObject>& text) {
    const VipManager& vip = VipManager::instance();
    const int64_t start = vip.currentLevelVipExp(), end = vip.vipExpToNextLevel();
    const int64_t shown = std::min<int64_t>(player().vipExp(), end);
    const bool isHighest = vip.isLevelReached();
    // With a level from 1000 to 1500 and 1200 earned, the share is 0.4. A step of no length counts
    // as full, which avoids dividing by zero.
    const float share = isHighest || end <= start ? 1 : float(shown - start) / float(end - start);
    view->getChild("purple_vip_indicator")
        ->setWidth(std::max(share, VIP_PROGRESS_MOVIE_MIN_WIDTH_MULT) * fullWidth);
    text->setText(isHighest ? std::to_string(shown) : fmt::format("{}/{}", shown, end));
}

}  // namespace wrenholt
