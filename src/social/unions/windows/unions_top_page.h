// The tops of unions: by the cups that they have won, by each running contest, and of all time; each for the
// world and for every language. Below the list stands the player's own union.
#pragma once

#include "social/unions/windows/union_language_chooser.h"
#include "social/unions/windows/union_tab_icons.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// What a row and the player's own union show alike. A tap on most of it is explained.
class TopUnionView : public tessel::Trackable {
public:
    void attach(const Ref<IJXObject>& view);
    void show(const UnionPointer& unionModel, int place, int64_t points, const std::string& pointsIconUrl);

private:
    Ref<IJXObject> view_;
    UnionPointer union_;
    UnionEmblemPictures emblem_{{{94, 102}, {66, 73}, {102, 102}, {63, 75}}};
    ImageItem flag_, pointsIcon_;
};

class TopUnionsListItemIcon : public GameItemIcon<TopUnionsListItemData> {
public:
    TopUnionsListItemIcon() : GameItemIcon("windows/QZTopUnionsListItemIcon.json", "TopUnionsListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    TopUnionView union_;
};

class UnionsTopWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    void alignPosition() override;

private:
    static constexpr int PLACE_BEYOND_THE_TOP = 2001;

    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override { contestTimer_.clearCountDown(); }

    UnionTop top() const { return {subTabs_.selected(), languages_.language()}; }
    bool isContest() const;
    void loadTops() const;
    void showTop();
    void showPlayerUnion();
    void showInstead(const std::string& text);
    void countDown();

    SubTabControl<UnionWindowSubTabIcon> subTabs_{*this, 4};
    InfiniteScrollablePanel<TopUnionsListItemIcon> unions_{
        *this, {.tableSize = {4, 1}, .itemsCellSize = {1079, 131}}};
    UnionLanguageChooser languages_{*this};
    TopUnionView playerUnion_;
    EntityTick contestTimer_{[] {}, "unionsTop_contestTimer"};
};

}  // namespace wrenholt
