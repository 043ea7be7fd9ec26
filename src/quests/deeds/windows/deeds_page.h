// What one tab of the deeds window shows: the cards, how many are left to do and for how long, and the bonus.
// Its elements lie all over the window, so it is told their names.
#pragma once

#include "core/time/entity_tick.h"
#include "quests/deeds/windows/daily_deeds_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"

namespace wrenholt {

struct DeedsPageNames {
    std::string_view list, anchor, leftArrow, rightArrow;
    std::string_view counterLabel, timerLabel, timerId;
    std::string_view bonusPanel, messageLabel, rewardsPanel, takeButton;
    std::string_view rewardsAnchor, bonusLeftArrow, bonusRightArrow;
};

class DeedsPage : public tessel::Trackable {
public:
    DeedsPage(IParentPanel& window, const DeedsPageNames& names);

    // Once the window has its layout.
    void attach();
    void align() const { arrows_.align(); }
    void setActive(bool active) const;
    // Starts the countdown anew. Without a task the page is empty.
    void show(const std::optional<DailyDeedsTask>& task);
    void stopCountdown();

    const std::optional<DailyDeedsTask>& task() const { return task_; }
    bool hasTimeLeft() const { return hasTimeLeft_; }
    // Of a page whose task has a final one.
    DeedClaim bonusClaim() const;

    tessel::Event<> onTakeClick;
    tessel::Event<> onTimeIsUp;

private:
    static constexpr Vec2 DEED_ITEM_SIZE{397, 533}, BONUS_REWARD_ITEM_SIZE{230, 80};
    static constexpr float DEED_ITEM_PADDING = 16;

    template <class Kind = IJXObject>
    Ref<Kind> part(std::string_view name) const {
        return window_.resourceView()->getChild<Kind>(name);
    }
    void showBonus(const DailyDeedsTask& task);
    void showTimeLeft(int64_t seconds);

    IParentPanel& window_;
    const DeedsPageNames names_;
    std::optional<DailyDeedsTask> task_;
    InfiniteScrollablePanel<DailyDeedsItemIcon> deedsList_;
    ScrollablePanel<DailyDeedsRewardIcon> bonusRewardsList_;
    Ref<IJXObject> rewardsPanel_;
    EdgePins arrows_;
    EntityTick timer_;
    bool hasTimeLeft_ = false;
};

}  // namespace wrenholt
