// The mail's pages of news: one for those that are unread, one for the archive. Each shows one at a time.
#pragma once

#include "guidance/news/news_base_item.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/controls/switch_control.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// An icon for a reading reward, with some air to its left and right.
struct NewsRewardIcon : RewardIconBase {
    static constexpr float REWARD_HORISONTAL_PADDING = 7.5f;

    NewsRewardIcon()
        : RewardIconBase("windows/QZNewsRewardIcon.json", "NewsRewardIcon", {.imageSize = {100, 100}}) {}
    // The padding counts on both sides, so a width of 100 becomes 115.
    float realWidth() const override { return RewardIconBase::realWidth() + 2 * REWARD_HORISONTAL_PADDING; }
};

struct NewsShareRewardIcon : RewardIconBase {
    NewsShareRewardIcon() : RewardIconBase("windows/NewsShareRewardIconBig.json", "NewsShareRewardIconBig") {}
};

// One news with its picture, scrolling text and rewards. The tile is reused as the player turns
// the pages, so onRefresh has to set every part that differs between news.
class NewsItemIcon : public GameItemIcon<NewsData> {
public:
    NewsItemIcon() : GameItemIcon("windows/QZNewsItemIcon.json", "NewsItemIcon") {}

private:
    const NewsBaseItem& news() const { return data().newsItem; }
    bool canShare() const;
    // The switch counts only where sharing is possible; its state may still be on from another
    // news.
    bool withShare() const { return canShare() && switchShare_->getState(); }

    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override { scrollBar_->reset(); }
    void showRewards();
    void showText();

    void onTakeClick();
    std::function<void()> rewardTaker() const;
    void onDeleteClick();
    void onLearnMoreClick();

    Ref<IJXObject> content_;
    // The news whose text is laid out now; onRefresh compares it to decide whether to build the
    // text again.
    int prevNewsItemID_ = 0;
    // These two need children of the loaded view, so they stay empty until initResourcesIcon
    // creates them.
    std::optional<SwitchControl> switchShare_;
    std::optional<ScrollbarControl> scrollBar_;
    ResizableScrollablePanel<NewsRewardIcon> rewardsPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {205, 100}, .centerByX = true}};
    ResizableScrollablePanel<NewsShareRewardIcon> shareRewardsPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {80, 40}, .centerByX = true}};
};

class NewsTab : public WindowPart {
public:
    using WindowPart::WindowPart;

protected:
    // These two are all that a page of another kind has to replace. initResources already uses the
    // second, so it must not run from the constructor, where an override would not be reached.
    virtual std::vector<NewsData> entries() const;
    virtual std::string_view emptyTextName() const { return "NoNewsText"; }

private:
    void initResources() override;
    void onRefresh() override;

    ScrollablePanel<NewsItemIcon> panel_{*this, {.tableSize = {1, 1}, .itemsCellSize = {768, 478}}};
};

// Differs from NewsTab in its source and its empty text alone. The tiles find out from the news
// itself whether to offer taking or deleting.
class ArchiveTab : public NewsTab {
public:
    using NewsTab::NewsTab;

private:
    std::vector<NewsData> entries() const override;
    std::string_view emptyTextName() const override { return "NoArchiveNewsText"; }
};

}  // namespace wrenholt
