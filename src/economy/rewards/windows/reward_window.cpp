/*
 * Turns lists of rewards into sums per item and back into lines for icons, and opens the window
 * that shows them. A list becomes an ItemCounts, travels inside the descriptor, and is turned back
 * into lines when the window draws it. Opening goes through the DialogStage, so a call here may
 * return before anything is on screen. The handlers in the descriptor decide what is given, and
 * takeOrOfferVideo() chooses between running one at once and wiring it into a window.
 */
#include "economy/rewards/windows/reward_window.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "guidance/dialogs/windows/dialog_stage.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Going through rewardLines() first means that wholePieces() rounds the single entries, not their
// sum.
ItemCounts itemCounts(const std::vector<RewardItem>& rewards) {
    return itemCounts(rewardLines(rewards));
}

// Two entries of 3 and 4 for the same item give one count of 7.
ItemCounts itemCounts(const std::vector<RewardData>& rewards) {
    ItemCounts counts;
    for (const RewardData& reward : rewards) {
        // Skipped before the map is touched, so an item with nothing to gain gets no entry of
        // zero.
        if (reward.quantity <= 0) continue;
        int& count = counts[reward.itemMeta->itemName];
        // The cap comes before the cast, so a huge sum stops at the largest int instead of turning
        // negative.
        count = static_cast<int>(std::min<int64_t>(count + reward.quantity, std::numeric_limits<int>::max()));
    }
    return counts;
}

// One line for each entry, in the same order; duplicates and zeros stay. The meta is dereferenced,
// so it has to be set.
std::vector<RewardData> rewardLines(const std::vector<RewardItem>& rewards) {
    std::vector<RewardData> lines;
    for (const RewardItem& reward : rewards)
        lines.emplace_back(*reward.meta, wholePieces(reward.requiredQuantity));
    return lines;
}

std::vector<RewardData> rewardLines(const ItemCounts& counts) {
    std::vector<RewardData> lines;
    for (const auto& [name, count] : counts) {
        if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(name))
            lines.emplace_back(*item, count);
        else
            Log::e("Dont know anything about object: " + name);
    }
    return lines;
}

void showRewardWindow(RewardWindowDescriptor descriptor) {
    const bool isSpecial = descriptor.type == VisitFriendBonusWindowType::GROUP_GIFT_REWARD_TYPE;
    const Windows::Name window =
        isSpecial ? Windows::VisitFriendBonusSpecialWindow : Windows::VisitFriendBonusWindow;
    // Both functions hold copies of what they need, since the turn may come long after the
    // caller's descriptor has gone.
    DialogStage::instance().takeTurn({[window, descriptor] {
                                          WindowProvider::showWindow(window, {{"wndDescriptor", descriptor}});
                                      },
                                      [onClose = descriptor.closeHandler] {
                                          // No icons are involved at this end, so the handler gets
                                          // empty parameters. It has to cope with a collection
                                          // that names no flights.
                                          if (onClose) onClose({});
                                      }});
}

// Looking at the ordinary window is enough: showRewardWindow() sends only group gifts to the
// special one.
bool rewardWindowOffersVideo() {
    using enum VisitFriendBonusWindowType;
    const UIWindow* window =
        WindowsManager::instance().getOpenedWindowInstance(Windows::VisitFriendBonusWindow);
    if (!window) return false;
    const auto type = window->parameters().get<RewardWindowDescriptor>("wndDescriptor").type;
    return type == REWARD_FOR_VIDEO || type == BUY_FOR_VIDEO;
}

void showRewardVideoDialogWindow(RewardWindowDescriptor descriptor) {
    descriptor.type = VisitFriendBonusWindowType::REWARD_FOR_VIDEO;
    showRewardWindow(std::move(descriptor));
}

void showBuyVideoDialogWindow(RewardWindowDescriptor descriptor) {
    descriptor.type = VisitFriendBonusWindowType::BUY_FOR_VIDEO;
    showRewardWindow(std::move(descriptor));
}

// The take handler runs before this returns if no video can be offered or the trigger wouldn't
// count; otherwise it runs later, from the window.
void takeOrOfferVideo(bool isVideoEnable, const ItemCounts& rewards, std::string_view trigger,
                      std::function<void()> take, int characterId) {
    const RewardedVideoManager& videos = RewardedVideoManager::instance();
    if (!videos.isAnyAdvAvailableAndConfigAllows(isVideoEnable) || !videos.wouldCount(std::string(trigger)))
        return take();
    offerVideoThenTake(rewards, trigger, std::move(take), characterId);
}

// Both ways out lead to take: the button through accept2Handler, any other closing through
// closeHandler. It still runs once, because the button's click empties closeHandler first. The
// trigger is copied into a string, as the view may be dead by the time of the click.
void offerVideoThenTake(const ItemCounts& rewards, std::string_view trigger, std::function<void()> take,
                        int characterId) {
    showRewardVideoDialogWindow(
        {.rewards = rewards,
         .characterId = characterId,
         .accept2Handler = take,
         .videoHandler = [trigger =
                              std::string(trigger)] { RewardedVideoManager::instance().viewAd(trigger); },
         .closeHandler = [take](const ParametersCollection&) { take(); }});
}

}  // namespace wrenholt
