/*
 * Shows news one at a time and hands out the rewards for reading them. NewsTab gets its entries
 * through a virtual method, by which ArchiveTab puts the archive in their place, and both show
 * them in NewsItemIcon tiles. Taking a reward first adds up what is due, then passes a callback to
 * takeOrOfferVideo; that callback marks the news as read, after a post on the player's wall if he
 * shares. The state of the share switch thus decides the amounts, the request and the final call.
 */
#include "economy/gifts/windows/news_tab.h"

#include "core/localization/language_helper.h"
#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/news/news_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "platform/settings/windows/links.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "ui/controls/text_column.h"

namespace wrenholt {

static TextFormat newsFormat(int size, const std::string& font, std::string color) {
    return {size, LanguageHelper::getCorrectFont(font), Align::UpperLeft, std::move(color),
            HorWrapMode::Wrap};
}

// ---- A news ----

void NewsItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    // The scroll bar is built around the content, so that has to be found first.
    content_ = getChild("Content");
    scrollBar_.emplace(content_, getChild("TextContainer"), getChild("Scrollbar"));
    rewardsPanel_.attachPanel(getChild("RewardsPanelAnchor"));
    shareRewardsPanel_.attachPanel(getChild("PanelRewardsShareAnchor"));
    // The second argument is true on every platform but _FB_.
    switchShare_.emplace(getChild("SwitchShare"),
                         GameContext::apiManager->gamePlatform() != GamePlatform::_FB_);
    getTextField("TextShareTitle")->setText(localized("uiRewardUpperCase"));
    setupButton("TakeButton", &NewsItemIcon::onTakeClick, localized("btnTakeReward"));
    setupButton("ButtonLearnMore", &NewsItemIcon::onLearnMoreClick, localized("btnLearnMore"));
    setupButton("DeleteButton", &NewsItemIcon::onDeleteClick, localized("toolTipRemove"));
}

// Sharing needs three things at once: news still unread, an offer to share in it, and a network
// with a wall. If one is missing, onRefresh hides the share panel and empties its rewards.
bool NewsItemIcon::canShare() const {
    return news().isNew() && news().withShare && GameContext::apiManager->social()->isSupportsWall();
}

void NewsItemIcon::onRefresh() {
    getTextField("TitleText")->setText(news().name());
    getTextField("DataText")->setText(news().dayStart + news().monthStart());
    loadImage(data().iconBundleUrl(), {340, 490});
    showRewards();
    shareRewardsPanel_.show(canShare() ? news().shareRewards() : std::vector<RewardData>());
    getChild("SharePanel")->setActive(canShare());
    getChild("TakeButton")->setActive(news().isNew());
    getChild("DeleteButton")->setActive(news().isArchive());
    getChild("ButtonLearnMore")->setActive(!GameContext::apiManager->social()->groupLink().empty());
    // The text is laid out anew only when another news comes in. A refresh of the same one
    // therefore leaves the reader's scroll position alone.
    if (std::exchange(prevNewsItemID_, news().id) != news().id) showText();
}

// Three kinds have room on their plate if they are smaller, also where all give hundreds.
void NewsItemIcon::showRewards() {
    const std::vector<RewardData> rewards = news().readRewards();
    // Two rewards keep their full size; with three, an image of 100 is drawn at 78. The scale is
    // set each time, as the tile may have shown another number before.
    const float scale = rewards.size() > 2 ? 0.78f : 1;
    getChild("RewardsPanelAnchor")->setScale(scale, scale, 1);
    rewardsPanel_.show(rewards);
}

void NewsItemIcon::showText() {
    constexpr float PARAGRAPH_GAP = 24, MARGINS = 30;
    TextColumn column(content_, content_->width() - MARGINS);
    for (bool isFirst = true; const NewsBaseItem::Paragraph& paragraph : news().paragraphs()) {
        // The gap goes between paragraphs only: three of them get two gaps, 48 in all.
        if (!std::exchange(isFirst, false)) column.skip(PARAGRAPH_GAP);
        column.add(paragraph.title, newsFormat(40, "/font/Tahoma-Bold-Ex.otf", "#4d381d"));
        column.add(paragraph.text, newsFormat(34, "/font/TAHOMA.ttf", "#865220"));
    }
    column.place();

    // This comes after the column is placed, because the bar has to measure the finished content.
    scrollBar_->reset();
    scrollBar_->onContentUpdated();
    scrollBar_->setDefaultPosition(Align::UpperCenter);
}

void NewsItemIcon::onTakeClick() {
    ItemCounts counts = itemCounts(news().readRewards());
    // Rewards of the same item are summed: 5 for reading and 3 for sharing give 8. Sharing adds
    // nothing while the switch is off.
    if (withShare())
        for (const RewardData& reward : news().shareRewards())
            counts[reward.itemMeta->itemName] += static_cast<int>(reward.quantity);
    takeOrOfferVideo(NewsManager::isVideoEnable(), counts, withShare() ? "read_news_with_share" : "read_news",
                     rewardTaker());
}

// It keeps to this news, whatever the page shows by the time it is called.
std::function<void()> NewsItemIcon::rewardTaker() const {
    ParametersCollection flights = shareRewardsPanel_.completeVisualParams();
    // If both panels show the same item, the flight from the reading rewards replaces the one from
    // the share rewards.
    for (const auto& [item, flight] : rewardsPanel_.completeVisualParams())
        flights.set(item, flight);
    const auto share = withShare() ? NewsManager::WithShare::yes : NewsManager::WithShare::no;
    const auto read = [id = news().id, share, flights] {
        NewsManager::instance().readNews(id, share, flights);
    };
    if (!withShare()) return read;
    // With sharing, the news is not marked as read here but in onPost, which gets the same
    // callback. Full screen is left before the request goes out.
    return [read] {
        if (GameContext::apiManager->platform->fullScreen()) Scene::instance().toggleFullScreen();
        NotifyManager::instance().sendGameRequest("news_post", {.user = &player(), .onPost = read});
    };
}

void NewsItemIcon::onDeleteClick() {
    NewsManager::instance().deleteNews(news().id);
}

// onRefresh hides this button when the network has no group link, so the link is not tested again.
void NewsItemIcon::onLearnMoreClick() {
    openLink(GameContext::apiManager->social()->groupLink());
}

// ---- The pages ----

void NewsTab::initResources() {
    getTextField(emptyTextName())->setText(localized("newsEmptyWorld"));
    panel_.attachPanel(getChild("PanelAnchor"));
    panel_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    panel_.attachPaginator(getChild("PaginatorAnchor"));
}

void NewsTab::onRefresh() {
    // The panel comes first, since the empty text and the paginator are switched by what it now
    // holds.
    panel_.show(entries());
    getChild(emptyTextName())->setActive(panel_.itemsData().empty());
    getChild("PaginatorAnchor")->setActive(!panel_.itemsData().empty());
}

std::vector<NewsData> NewsTab::entries() const {
    return NewsManager::instance().getNewsData();
}

std::vector<NewsData> ArchiveTab::entries() const {
    return NewsManager::instance().getHistoryData();
}

}  // namespace wrenholt
