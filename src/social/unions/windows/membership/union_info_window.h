// Any union, as others see it, and the button to join it or to ask for that. It is opened by
// UnionManager::openUnionInfoWindow(), without a union if that couldn't be found.
#pragma once

#include "social/unions/windows/membership/union_facts.h"
#include "social/unions/windows/membership/union_members_list_icons.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class UnionInfoWindow : public UIWindow {
public:
    UnionInfoWindow()
        : UIWindow({.resourcePath = "windows/QZUnionInfoWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    void updateButtons();
    void helpButtonClickHandler();
    void sendRequestButtonClickHandler();
    void enterButtonClickHandler();
    // It takes nobody right away.
    bool needsRequest() const { return union_->isFullUnion() || union_->isClosedUnion(); }
    // Says so if the player can't join it or has asked already.
    bool mayConnect() const;
    void sendRequest();

    UnionFacts facts_{UnionFacts::LARGE_EMBLEM};
    InfiniteScrollablePanel<UnionMembersListItemIcon> unionMembersList_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {1067, 132}, .centerByOrientation = true}};
    EdgePins buttonsPin_;
    UnionPointer union_;
};

}  // namespace wrenholt
