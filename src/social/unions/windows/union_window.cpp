/*
 * Shows two columns of tabs and, between them, the page of the current one. The table TABS drives
 * it: it says who sees a tab, how it looks, which help it has and how its page is made. The pages
 * are built once and kept by name; showPage() switches between them and remembers the name in
 * currentTab_, from which markTab() sets the selection in both columns. The columns are filled
 * anew when the window is shown or refreshed, and when the counts of messages or candidates
 * change. They must be filled before a tab is opened, as openTab() looks among their entries.
 */
#include "social/unions/windows/union_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"
#include "social/chat/chat_manager.h"
#include "social/unions/union_manager.h"
#include "social/unions/windows/find_union_page.h"
#include "social/unions/windows/membership/create_union_window_part.h"
#include "social/unions/windows/membership/union_candidates_window_part.h"
#include "social/unions/windows/membership/union_info_window_part.h"
#include "social/unions/windows/membership/union_mail_window_part.h"
#include "social/unions/windows/membership/union_settings_window_part.h"
#include "social/unions/windows/union_assistance_page.h"
#include "social/unions/windows/union_improvement_page.h"
#include "social/unions/windows/unions_top_page.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr std::string_view CHAT_TAB = "union_chat";

// Gives the constructors of the different pages one signature, so that the table can hold a plain
// function pointer for each.
template <class Page>
std::unique_ptr<WindowPart> make(UIWindow& window, const Ref<IJXObject>& container) {
    return std::make_unique<Page>(window, container);
}

enum class Column { left, right };
// Compared with whether the player has a union now: members need one, others must have none.
enum class For { everybody, members, others };

// A new tab needs an entry in the table, a container of that name in the layout and its numbered
// help texts. The name is also the key of its page and the value that openTab() takes.
struct Tab {
    const char* name;
    Column column;
    For whom;
    const char* labelKey;
    const char* icon;
    const char* helpKey;  // of several texts, which are numbered from 1 on
    int helpTexts;
    const char* container;
    std::unique_ptr<WindowPart> (*makePage)(UIWindow&, const Ref<IJXObject>&);
};

// In the order in which they stand.
constexpr Tab TABS[] = {
    {"create_union", Column::left, For::others, "manageUnionBtnCreate", "create_union_tab_icon",
     "helpUnionBtnCreateText", 4, "CreateUnionContainer", make<CreateUnionWindowPart>},
    {"union_info", Column::left, For::members, "manageUnionBtnHouse", "my_union_tab_icon",
     "helpUnionBtnHouseText", 5, "UnionInfoContainer", make<UnionInfoWindowPart>},
    {"union_improvement", Column::left, For::members, "manageUnionBtnUpgrade", "union_skills_tab_icon",
     "helpUnionBtnUpgradeText", 7, "UnionImprovementContainer", make<UnionImprovementWindowPart>},
    {"union_assistance", Column::left, For::members, "manageUnionBtnHelp", "union_help_tab_icon",
     "helpUnionBtnHelpText", 8, "UnionAssistanceContainer", make<UnionAssistanceWindowPart>},
    {"union_candidates", Column::left, For::members, "manageUnionBtnCandidate",
     "union_candidate_enter_tab_icon", "helpUnionBtnCandidateText", 5, "UnionCandidatesContainer",
     make<UnionCandidatesWindowPart>},
    {"union_chat", Column::left, For::members, "manageUnionBtnChat", "union_chat_tab_icon", "", 0,
     "UnionChatContainer", make<WindowPart>},
    {"find_union", Column::right, For::everybody, "manageUnionBtnSearch", "search_union_tab_icon",
     "helpUnionBtnSearchText", 5, "FindUnionContainer", make<FindUnionWindowPart>},
    {"union_mail", Column::right, For::everybody, "manageUnionBtnMail", "union_mail_tab_icon",
     "helpUnionBtnMailText", 4, "UnionMailContainer", make<UnionMailWindowPart>},
    {"unions_top", Column::right, For::everybody, "manageUnionBtnTop", "union_top_tab_icon",
     "helpUnionBtnTopText", 13, "UnionsTopContainer", make<UnionsTopWindowPart>},
    {"union_settings", Column::right, For::members, "manageUnionBtnSettings", "union_settings_tab_icon",
     "helpUnionBtnSettingsText", 5, "UnionSettingsContainer", make<UnionSettingsWindowPart>},
};

// The name must be in the table, as the result of the search is used without a comparison with the
// end.
const Tab& tabNamed(std::string_view name) {
    return *std::ranges::find(TABS, name, &Tab::name);
}

// The chat must be supported as well as meet the rule for members. For a player without a union,
// "create_union" passes (false == false) and "union_info" doesn't (false == true).
bool isThere(const Tab& tab) {
    if (tab.name == CHAT_TAB && !ChatManager::instance().isChatSupported()) return false;
    return tab.whom == For::everybody || player().hasUnion() == (tab.whom == For::members);
}

// An empty text stands for no badge, so a count of 0 isn't written as "0".
std::string countOrNothing(int64_t count) {
    return count > 0 ? std::to_string(count) : "";
}

std::string getNewMessages() {
    return countOrNothing(ChatManager::instance().chatNewMessages());
}

std::string getInvitations() {
    return countOrNothing(std::ssize(UnionManager::instance().mailInvitationsData));
}

// Hands out the function and not its result, so that the count is read when the tab asks for it.
// Tabs without a badge get an empty function.
std::function<std::string()> badgeOf(const Tab& tab) {
    if (tab.name == CHAT_TAB) return getNewMessages;
    if (tab.name == std::string_view("union_candidates")) return getUnprocessedRequests;
    if (tab.name == std::string_view("union_mail")) return getInvitations;
    return {};
}

std::vector<WindowTabData> tabsIn(Column column) {
    std::vector<WindowTabData> tabs;
    for (const Tab& tab : TABS)
        if (tab.column == column && isThere(tab))
            tabs.push_back(
                {.tabText = localized(tab.labelKey),
                 .data = tab.name,
                 .getNotificationMessage = badgeOf(tab),
                 .otherIconUrl = ResourcePaths::getGuiUrl(fmt::format("unions_tabs/{}.png", tab.icon))});
    return tabs;
}

}  // namespace

void UnionWindow::initWindowResources() {
    frame_.attach(loadedView(), "WindowTitleContainer", {}, "RightTopButtonsContainer");
    setupButton("CloseButton", &UnionWindow::closeWindowHandler);
    setupButton("HelpButton", &UnionWindow::showHelp);
    // Pages are made for the whole table, also for tabs that this player doesn't see now. Thus
    // joining or leaving a union while the window exists needs no new page. The chat gets a bare
    // WindowPart, which showPage() never activates.
    for (const Tab& tab : TABS) {
        std::unique_ptr<WindowPart>& page = pages_[tab.name];
        page = tab.makePage(*this, getChild(tab.container));
        page->setActive(false);
        page->init();
    }
    // Measured while the layout still has its designed size; alignWindowPosition() changes these
    // very elements. With the anchors 1000 apart and a sheet 900 wide, the margin is 100, and on a
    // screen where they are 1300 apart the sheet becomes 1200 wide.
    sheetMargins_ = {
        getChild("RightTabsAnchor")->x() - getChild("LeftTabsAnchor")->x() - getChild("Sheet")->width(),
        loadedView()->height() - getChild("Sheet")->height()};
    leftTabs_.attachPanel(getChild("LeftTabsAnchor"), "UnionWindowLeftTabIcon");
    rightTabs_.attachPanel(getChild("RightTabsAnchor"), "UnionWindowRightTabIcon");
    for (TabColumn* column : {&leftTabs_, &rightTabs_})
        column->selectedIconHandlerCallback.add(this, &UnionWindow::onTabChosen);
    // Only the tabs are made anew here, for their badges; the page that is open isn't touched.
    UnionManager::instance().onCandidatesNotificationUpdate.add(this, &UnionWindow::showTabs);
    ChatManager::instance().onNewMessageNotificationUpdate.add(this, &UnionWindow::showTabs);
}

// updateTabs() fills the columns, which openTab() then searches. It also sets a page at the first
// opening, so there is one even if no "tab" was given.
void UnionWindow::initBeforeShow() {
    updateTabs();
    openTab(parameters().get("tab"));
}

void UnionWindow::onRefreshWindow() {
    updateTabs();
}

void UnionWindow::onWindowAddToScene() {
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

void UnionWindow::alignWindowPosition() {
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    UIWindow::alignWindowPosition();
    frame_.alignInSafeArea();
    // The columns are moved to the edges first, because the width of the sheet is worked out from
    // the distance between them.
    const Ref<IJXObject> left = getChild("LeftTabsAnchor"), right = getChild("RightTabsAnchor");
    UiLayoutHelper::alignInSafeArea(left, X::LeftCorner, Y::NotChange, {});
    UiLayoutHelper::alignInSafeArea(right, X::RightCorner, Y::NotChange, {});
    const Ref<IJXObject> sheet = getChild("Sheet");
    UiLayoutHelper::stretchElementVerticallyToScreenSize(sheet);
    // The sheet has just been stretched to the height of the screen, so the margin is taken off
    // that and doesn't add up over repeated calls.
    sheet->setHeight(sheet->height() - sheetMargins_.y);
    sheet->setWidth(right->x() - left->x() - sheetMargins_.x);
    for (const char* name : {"TabsContainer", "TopContainer"})
        for (const Ref<IJXObject>& strip : loadedView()->findAllChildsByName(name))
            UiLayoutHelper::alignElementPosition(strip, X::Center, Y::TopCorner);
    // The pages come last, when the sheet and the strips have their places. Hidden ones are
    // aligned as well, since showPage() doesn't do it.
    for (const auto& [tab, page] : pages_)
        page->alignPosition();
}

// ---- Tabs ----

// Whoever has joined a union or left it meanwhile begins at the first tab.
void UnionWindow::updateTabs() {
    // Must come before the first tab is read from the left column. That column isn't empty: it has
    // "create_union" without a union and "union_info" with one.
    showTabs();
    // At the first call hadUnion_ has no value, which differs from both true and false, so the
    // first tab is opened then, too. Afterwards the page changes only if the membership did.
    if (std::exchange(hadUnion_, player().hasUnion()) != player().hasUnion())
        showPage(leftTabs_.itemsData().front().data.as<>());
}

void UnionWindow::showTabs() {
    leftTabs_.show(tabsIn(Column::left));
    rightTabs_.show(tabsIn(Column::right));
    markTab();
}

// One of both columns.
void UnionWindow::markTab() {
    // The current tab stands in one column at most, so the other one loses its selection. Without
    // that, a tab would stay selected on either side.
    const auto isCurrent = [this](const WindowTabData& tab) { return tab.data.equals(currentTab_); };
    for (TabColumn* column : {&leftTabs_, &rightTabs_})
        if (UnionWindowTabIcon* icon = column->findIconWithData(isCurrent))
            icon->setSelected(true);
        else
            column->resetSelectedIcon();
}

// Searches what the columns show and not the whole table. For a player without a union
// "union_settings" isn't found, and the page stays as it is.
void UnionWindow::openTab(const std::string& tab) {
    for (const TabColumn* column : {&leftTabs_, &rightTabs_})
        if (std::ranges::any_of(column->itemsData(),
                                [&](const WindowTabData& one) { return one.data.equals(tab); }))
            return showPage(tab);
}

void UnionWindow::onTabChosen(const UnionWindowTabIcon& icon) {
    const std::string tab = icon.data().data.as<>();
    // A tap on the tab that is already open doesn't load its page again.
    if (tab != currentTab_) showPage(tab);
}

// The chat has a window of its own, and the page stays.
void UnionWindow::showPage(const std::string& tab) {
    if (tab == CHAT_TAB) {
        // The tap has selected the chat's icon; as currentTab_ is unchanged, this gives the
        // selection back to the tab of the open page.
        markTab();
        return ChatManager::instance().openChatWindow(CHAT_TAB);
    }
    // Set before markTab(), which looks for this name.
    currentTab_ = tab;
    markTab();
    getTextField("WindowTitleText")->setText(localized(tabNamed(tab).labelKey));
    for (const auto& [name, page] : pages_)
        if (name != tab) page->setActive(false);
    // Activated before the refresh: a page may depend on being active, as the countdown of the
    // tops does, which stops itself on an inactive page.
    pages_[tab]->setActive(true);
    pages_[tab]->refresh();
}

// The keys are numbered from 1: "helpUnionBtnCreateText" with 4 texts gives
// "helpUnionBtnCreateText1" to "helpUnionBtnCreateText4". The chat needs none, as it never becomes
// the current tab.
void UnionWindow::showHelp() {
    const Tab& tab = tabNamed(currentTab_);
    std::vector<std::string> texts;
    for (int number = 1; number <= tab.helpTexts; number++)
        texts.push_back(localized(fmt::format("{}{}", tab.helpKey, number)));
    WindowProvider::showVuzuvuDialogWindow(texts);
}

}  // namespace wrenholt
