// A list of any length that is dragged, wheeled or moved by arrows. Only the entries in sight have icons; one
// that leaves is given the entry that comes. It is a member of its window:
//
//     InfiniteScrollablePanel<FriendIcon> friends_{*this, {.tableSize = {5, 1}, .itemsCellSize = {900,
//     120}}};
//
//     void initWindowResources() override { friends_.attachPanel(getChild("FriendsAnchor")); }
//     void onRefreshWindow() override { friends_.show(FriendsManager::instance().friends()); }
//
// scroll_list.h tells how entries are found, scroll_list_base.h how they are selected and searched.
#pragma once

#include "display/views/tessel_scroll_ui_jx_object.h"
#include "ui/panels/paginator.h"
#include "ui/panels/scroll_list.h"

namespace wrenholt {

struct InfinitePanelSettings {
    // A vertical list fills row after row, a horizontal one column after column.
    Orientation orientation = Orientation::Vertical;
    Table tableSize = {1, 1};  // of one screenful
    Vec2 itemsCellSize{100};
    int scrollItemsCount = 0;  // by how many entries an arrow moves it; unless said, by a screenful
    Vec2 deltaPosition{0};
    bool centerByOrientation = false;  // where the entries don't fill it
    Clipped masked = Clipped::yes;
    Vec2 maskViewPortShift{0};  // how much less of it is seen at its beginning and at its end
    FullScreenPadding fullScreen = {};
};

class InfiniteScrollablePanelBase : public ScrollListBase, public IPaginatorTarget {
public:
    InfiniteScrollablePanelBase(IParentPanel& parent, const InfinitePanelSettings& settings)
        : InfiniteScrollablePanelBase(&parent, settings) {}
    explicit InfiniteScrollablePanelBase(const InfinitePanelSettings& settings)
        : InfiniteScrollablePanelBase(nullptr, settings) {}

    // ---- What stands around it. Each is only seen while it has something to do ----
    void attachArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right);
    void attachArrowsBackgrounds(const Ref<IJXObject>& left, const Ref<IJXObject>& right,
                                 float leftArrowAlpha = 1, float rightArrowAlpha = 1);
    // They tell that there is more before and after what is seen.
    void attachShadows(const Ref<IJXObject>& top, const Ref<IJXObject>& bottom);
    // The first one stays.
    void attachPaginator(std::unique_ptr<IPaginator> paginator);
    void attachPaginator(const Ref<IJXObject>& parentView, const PaginatorSettings& settings = {}) {
        attachPaginator(std::make_unique<Paginator>(parentView, *this, settings));
    }

    // ---- Pages ----
    int itemsPerPage() const override { return std::max(settings_.tableSize.itemsPerTable(), 1); }
    int itemsQuantity() const override { return ScrollListBase::itemsQuantity(); }
    int currentScrollIndex() const override { return ScrollListBase::currentScrollIndex(); }
    int currentScrollPage() const;
    bool canScrollLeft() const { return scrollEnabled() && currentScrollIndex() > 0; }
    bool canScrollRight() const;

    // To the line with this entry, but never beyond the end.
    void scrollAtDataIndex(int index) override;
    void scrollLeft();
    void scrollRight();

    tessel::Event<int> onPanelPageChanged;  // also when there is another number of pages

protected:
    int placeholdersFor(int count) const override;

private:
    InfiniteScrollablePanelBase(IParentPanel* parent, const InfinitePanelSettings& settings);

    Ref<TesselScrollUIJXObject> scrollView() const { return view().as<TesselScrollUIJXObject>(); }
    int lineLength() const;
    int scrollItemsCount() const;
    bool reachesEnd() const;
    bool canScrollRightOnFullScrollScreenByX() const;
    void initData(int count) override;
    void refreshControlElements() override;

    InfinitePanelSettings settings_;
    Ref<IJXObject> leftUIArrow_, rightUIArrow_;
    Ref<IJXObject> leftUIArrowBackground_, rightUIArrowBackground_;
    std::unique_ptr<IPaginator> paginator_;
    std::optional<int> toldPage_;
};

template <class Icon>
using InfiniteScrollablePanel = ScrollList<Icon, InfiniteScrollablePanelBase>;

}  // namespace wrenholt
