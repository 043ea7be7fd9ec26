/*
 * Turns the server's data into one rating with its contest series, and loads the list of players
 * that belongs to it. loadItemInfo passes each series to loadContest, which updates a known one or
 * makes a new one. File, texts and score are all looked up by names built from rateName_, so the
 * name alone decides what is shown. startLoadRate fetches the file, parseUserRatingData turns it
 * into rows and scores, and endLoad sets the result and refreshes the open windows.
 */
#include "social/ratings/rate_item.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/xml_document.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "social/ratings/contest_key_item.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// Presence decides, not the value: a member that holds false still counts as told.
static bool isTold(const Json& member) {
    return member.exists() && !member.isNull();
}

RateItem::RateItem(std::string rateName, const ContestKeyItem* parentContestKeyItem)
    : rateName_(std::move(rateName)), parentContestKeyItem_(parentContestKeyItem) {}

// Defined here because the header only declares ContestKeyItem, and the unique_ptrs need the whole
// type to delete it.
RateItem::~RateItem() = default;

void RateItem::loadItemInfo(const Json& data) {
    for (const auto& [contestKey, contest] : data[INFO_CONTEST_CLIENT_DATA_ATTR].members())
        loadContest(contestKey, contest);
    // Only a contest takes its status from here. A status that reads as false leaves the present
    // one, which is CONTEST_ACTIVE_STATUS at first.
    if (const Json status = data[ContestKeyItem::INFO_CONTEST_STATE_ATTR];
        parentContestKeyItem_ && status.asBool())
        rateStatus = status.asInt();
    if (const Json special = data[INFO_SPECIAL_TOP_ATTR]; isTold(special)) {
        Log::i(special.asText());
        // The same one keeps its rows.
        if (!specialTopRateItem_ || specialTopRateItem_->rateName() != special.asText())
            specialTopRateItem_ = std::make_unique<RateItem>(special.asText());
    }
    // These flags only go on; later data without them doesn't clear them.
    withoutGeneralTop_ |= isTold(data[INFO_WITHOUT_GENERAL_TOP_ATTR]);
    bestResult |= isTold(data[INFO_BEST_RESULT_ATTR]);
}

void RateItem::loadContest(const std::string& contestKey, const Json& data) {
    const auto known = std::ranges::find(contests_, contestKey, &ContestKeyItem::contestKey);
    if (known != contests_.end()) return (*known)->loadContestItemInfo(data);
    // The number is the count before the series is added, so the first gets 0 and the second 1.
    contests_.push_back(std::make_unique<ContestKeyItem>(*this, contestKey, std::ssize(contests_)));
    productName = ContestKeyItem::textIn(data[ContestKeyItem::INFO_CONTEST_PRODUCT_ATTR]);
    setTabIconUrl(productName);
    setTabName(productName);
    contests_.back()->loadContestItemInfo(data);
}

std::string RateItem::rateKey() const {
    // Cuts at the last underscore, so a contest "contest_crop_points_12" gives
    // "contest_crop_points". A name without an underscore stays whole.
    return parentContestKeyItem_ ? rateName_.substr(0, rateName_.rfind('_')) : rateName_;
}

std::vector<ContestKeyItem*> RateItem::contests() const {
    std::vector<ContestKeyItem*> all;
    for (const auto& series : contests_)
        all.push_back(series.get());
    return all;
}

bool RateItem::isPreActive() const {
    // The status is the contest's own, but the time comes from its series, as a contest has no
    // timer.
    return isWait() && parentContestKeyItem_ && parentContestKeyItem_->endsSoon();
}

// ---- How it is shown ----

std::string RateItem::rateNameText() const {
    return localized("tab_top_" + rateName_);
}

std::string RateItem::rateDescriptionText() const {
    return localized("top_" + rateKey() + "_description_text");
}

std::string RateItem::rateTooltipText() const {
    return localized("top_" + rateKey() + "_tooltip_text");
}

WindowTabData RateItem::tabData() {
    return {.tabText = tabName_.empty() ? rateNameText() : tabName_,
            .data = this,
            .tabIcon = rateTabIcon(),
            .otherIconUrl = tabIconUrl_};
}

void RateItem::setTabIconUrl(std::string_view product) {
    if (itemNamed(product)) tabIconUrl_ = ResourcePaths::getUrlByResourceName(product);
}

void RateItem::setTabName(std::string_view product) {
    if (const ItemMeta* item = itemNamed(product)) tabName_ = item->description;
}

// ---- Its top ----

std::string RateItem::rateTopXmlFileUrl() const {
    return StaticConfig::instance().LOADER_PARAMS.topUrl() + "assets/tilvane/top_data/top_" + rateName_ +
           ".xml";
}

void RateItem::startLoadRate() {
    // The ResourceManager would only remember the failure.
    const Force force = rateIsError() ? Force::yes : Force::no;
    // Must come after the check for an error above, which reads the old status.
    rateLoadStatus_ = RATE_LOADING;
    const auto take = [this](const XmlDocument& file) {
        parseUserRatingData(file);
        endLoad(RATE_LOADED_OK);
    };
    GameContext::resourceManager->loadXml(rateTopXmlFileUrl(), this, take, force)
        .onError.add(this, [this](const std::string&) { endLoad(RATE_LOADED_ERROR); });
}

void RateItem::endLoad(int status) {
    rateLoadStatus_ = status;
    WindowsManager::instance().refreshOpened();
}

void RateItem::parseUserRatingData(const XmlDocument& file) {
    const std::string scoreName = rateKey();
    rateTopUsers_.clear();
    for (const XmlElement& row : file.findElement("game_users").childrens()) {
        const std::string farmID = row.get("farm_id");
        // A row left out here takes no place: the next good row gets the number that follows the
        // last one kept.
        if (farmID.empty() || !row.hasAttribute("social_id") || !row.hasAttribute("social_platform"))
            continue;
        GameUser& user = GameUser::get(farmID, row.get("social_id"),
                                       GameUser::getSocialPlatform(row.get("social_platform")));
        // The player's own record isn't overwritten by the row of a file.
        if (!user.isPlayer()) user.loadXml(row, GameUser::ServerInfo::partial);
        rateTable_[farmID] = Json(row.get(scoreName)).asLong();
        rateTopUsers_.push_back({&user, std::ssize(rateTopUsers_) + 1, this});
    }
}

int64_t RateItem::getTopUserScore(const GameUser& user) const {
    const auto score = rateTable_.find(user.farmID());
    // A user who isn't in the table gets 0, the same as one who scored 0.
    return score == rateTable_.end() ? 0 : score->second;
}

}  // namespace wrenholt
