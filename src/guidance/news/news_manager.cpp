/*
 * Keeps the player's news as a list of items whose status goes from new to archive to deleted.
 * readNews() and deleteNews() don't change an item: they check its status and enqueue a command.
 * The handlers bound in addNewsCommands() check the status again and make the change, with the
 * rewards. loadState() replaces the list as a whole, while the lists for the windows are sorted
 * copies of it.
 */
#include "guidance/news/news_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

void addNewsCommands(GameActions& commands) {
    commands.add(Command::NEWS_READ, &NewsManager::processLocalMakeItemArchive,
                 {.takes = {Variable::id("news_id"), Variable::flag("with_share")}});
    commands.add(Command::NEWS_DELETE, &NewsManager::processLocalMakeItemDeleted,
                 {.takes = {Variable::id("news_id")}});
}

Json NewsManager::config() {
    return GameContext::dynamicConfig->NewsConfig();
}

void NewsManager::loadState(const GameAction& action) {
    // Unless the value is an object, the news and lastIssue stay as they are. If it is one, the
    // list is built anew, so news that it doesn't contain are gone.
    if (const Json data = action.xml.findElement("news_manager_data").get<Json>("value"); data.isObject()) {
        newsItems.clear();
        // The key is not used, as the id stands in the entry too. Entries for which make() gives
        // nothing are dropped, and so are missing from the next saveState() as well.
        for (const auto& [key, entry] : data["items"].members())
            if (auto news = NewsBaseItem::make(entry[NewsBaseItem::INFO_ITEM_ID_ATTR].asInt(),
                                               entry[NewsBaseItem::INFO_STATUS_ATTR].asText(),
                                               entry[NewsBaseItem::INFO_CAME_AT_ATTR].asLong()))
                newsItems.push_back(std::move(*news));
        lastIssue = data["issue"].asLong();
    }
    showUnreadCount();
    if (UIContext::exists()) showMailNewsWindow();
}

void NewsManager::saveState(XmlElement& element) const {
    Json items = Json::object();
    // Deleted news are written too: deleting changes the status and leaves the item in the list.
    for (const NewsBaseItem& news : newsItems) {
        Json entry = Json::object();
        entry.set(NewsBaseItem::INFO_ITEM_ID_ATTR, news.id);
        entry.set(NewsBaseItem::INFO_STATUS_ATTR, news.status);
        if (news.cameAt > 0) entry.set(NewsBaseItem::INFO_CAME_AT_ATTR, news.cameAt);
        items.set(std::to_string(news.id), entry);
    }
    element.setAttribute("value", Json::object({{"items", items}, {"issue", lastIssue}}));
}

// The pointer leads into newsItems, so it must not be kept beyond the next loadState(). Null for
// an unknown id.
NewsBaseItem* NewsManager::getNewsByID(int id) {
    const auto news = std::ranges::find(newsItems, id, &NewsBaseItem::id);
    return news == newsItems.end() ? nullptr : &*news;
}

// The status doesn't matter here, so an archived or deleted news can be the result. Of two with
// the same showTime the earlier in the list wins. Null if there are none but update news.
const NewsBaseItem* NewsManager::firstDailyNews() const {
    const NewsBaseItem* newest = nullptr;
    for (const NewsBaseItem& news : newsItems)
        if (!news.isUpdateNews && (!newest || news.showTime > newest->showTime)) newest = &news;
    return newest;
}

int NewsManager::unreadNewsCount() const {
    return static_cast<int>(std::ranges::count_if(newsItems, &NewsBaseItem::isNew));
}

std::vector<NewsData> NewsManager::withStatus(std::string_view status) const {
    std::vector<NewsData> list;
    for (const NewsBaseItem& news : newsItems)
        if (news.status == status) list.push_back({news});
    // Stable, so that news with the same showTime keep the server's order: times 3, 7, 7 give the
    // two 7s as they stood, then the 3.
    std::ranges::stable_sort(list, std::greater(),
                             [](const NewsData& data) { return data.newsItem.showTime; });
    return list;
}

bool NewsManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

// ---- Commands ----

void NewsManager::readNews(int newsID, WithShare withShare, ParametersCollection clientParams) {
    const NewsBaseItem* news = getNewsByID(newsID);
    // The status changes when the command is played, not here. Should a second one be queued
    // before that, processLocalMakeItemArchive() skips it.
    if (!news || !news->isNew()) return;
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::NEWS_READ, {{"news_id", newsID}, {"with_share", withShare == WithShare::yes}},
        std::move(clientParams));
}

void NewsManager::deleteNews(int newsID) {
    const NewsBaseItem* news = getNewsByID(newsID);
    // An unread news can't be deleted, so its rewards can't get lost that way.
    if (!news || !news->isArchive()) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::NEWS_DELETE, {{"news_id", newsID}});
}

void NewsManager::processLocalMakeItemArchive(GameAction& action) {
    NewsBaseItem* news = getNewsByID(action.urlVars.get("news_id", 0));
    // This makes the rewards a one-time matter: after the first command the news is in the
    // archive, and a repeated one ends here before anything is paid.
    if (!news || !news->isNew()) return action.skip();
    const RewardManager& rewards = RewardManager::instance();
    rewards.processActionRewards(news->rewardRoot, "read_news", action);
    // The share reward comes on top of the one for reading, and needs both the news' own flag and
    // that of the command.
    if (news->withShare && NumberHelper::BoolParse(action.urlVars["with_share"]))
        rewards.processActionRewards(news->rewardRoot, "share_news", action);
    news->updateStatus(NewsBaseItem::STATUS_ARCHIVE);
    action.events.push_back({"read_news", "news_manager", 0, 1});
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    // Has to follow updateStatus(), as the number is counted from the statuses.
    showUnreadCount();
}

void NewsManager::processLocalMakeItemDeleted(GameAction& action) {
    NewsBaseItem* news = getNewsByID(action.urlVars.get("news_id", 0));
    if (!news || !news->isArchive()) return action.skip();
    news->updateStatus(NewsBaseItem::STATUS_DELETED);
}

bool NewsManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // True as long as the queue holds no command of this name for the news.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- What the player sees ----

void NewsManager::showUnreadCount() const {
    if (UIContext::exists())
        UIContext::instance().currentBottomHUD->updateGiftNewsCounter(unreadNewsCount(), true);
}

void NewsManager::showMailNewsWindow() {
    // This merely registers the window. openUnreadNews() checks again when it is called, since the
    // news may have been read by then.
    if (isFirstOpeningNewsWindow_ && unreadNewsCount() > 0)
        WindowsManager::instance().showUnasked(
            {UnaskedWindow::Kind::news, "news", [this] { return openUnreadNews(); }});
}

bool NewsManager::openUnreadNews() {
    // The flag is still set after a refusal, so a later load can try again: at level 2 nothing
    // opens, at level 3 it does.
    if (unreadNewsCount() == 0 || player().level < MIN_USER_LEVEL) return false;
    isFirstOpeningNewsWindow_ = false;
    WindowProvider::showWindow(Windows::MailNewsWindow, {{"open_for_tab", "news"}});
    return true;
}

}  // namespace wrenholt
