// Those who ask to join the player's union. Every member votes on each of them once; the owner decides.
#pragma once

#include "social/neighbours/windows/user_portrait.h"
#include "social/unions/windows/union_tab_icons.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// What a badge says: how many of them the player hasn't voted on yet.
std::string getUnprocessedRequests();

class UnionCandidatesListItemIcon : public GameItemIcon<GameUser*> {
public:
    UnionCandidatesListItemIcon()
        : GameItemIcon("windows/QZUnionCandidatesListItemIcon.json", "UnionCandidatesListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void accept();
    void reject();
    void like();
    void dislike();
    void openInfo();

    UserPortrait portrait_;
};

class UnionCandidatesWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;
    void alignPosition() override;

private:
    void initResources() override;
    void onRefresh() override;

    enum class SubTab { REQUESTS };
    SubTabControl<UnionWindowSubTabIcon> subTabs_{*this, 2};
    InfiniteScrollablePanel<UnionCandidatesListItemIcon> candidatesList_{
        *this, {.tableSize = {5, 1}, .itemsCellSize = {906, 136.5f}}};
};

}  // namespace wrenholt
