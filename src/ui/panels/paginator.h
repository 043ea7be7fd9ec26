// The row of dots under a list with pages: one for each page, or for several where they are too many. The dot
// of the page that is shown is marked, and a click on another one turns to it. Lists make theirs in
// attachPaginator().
//
// The dots lie on the layout's "paginator_window_wood_bg_center", which is drawn for five of them and grows
// and shrinks with their number.
#pragma once

#include "ui/panels/panel_base.h"

namespace wrenholt {

class IPaginator {
public:
    virtual ~IPaginator() = default;
    virtual void update(int currentScrollPage) = 0;
};

// A list with pages.
class IPaginatorTarget {
public:
    virtual ~IPaginatorTarget() = default;

    virtual int itemsPerPage() const = 0;
    virtual int itemsQuantity() const = 0;
    virtual int currentScrollIndex() const = 0;
    virtual void scrollAtDataIndex(int index) = 0;
};

struct PaginatorSettings {
    int maxPaginatorCount = 10;     // of dots
    int itemsPerPaginatorPage = 0;  // unless said, as many as the list shows at once
    // The background has the ends "paginator_window_wood_bg_left" and "paginator_window_wood_bg_right".
    bool hasBorders = false;

    // A dot
    std::string resourcePath = "windows/QZPaginatorIcon.json";
    std::string resourceClass = "PaginatorIcon";
    Vec2 iconSize{45, 45};
};

class Paginator;

class PaginatorIcon : public GameItemIcon<Paginator*> {
public:
    using GameItemIcon::GameItemIcon;

protected:
    enum class PaginatorIconState { Hide, Over, Selected };
    virtual void updateState(PaginatorIconState state);

private:
    void initResourcesIcon() override;
    void onRefresh() override { updateState(state_); }
    void onSelect() override { updateState(PaginatorIconState::Selected); }
    void onUnSelect() override { updateState(PaginatorIconState::Hide); }
    void onMouseOver() override;
    void onMouseOut() override;
    void onMouseDown() override { onMouseOut(); }
    void onMouseClick() override;

    Ref<IJXObject> over_, select_;
    PaginatorIconState state_ = PaginatorIconState::Hide;
};

class Paginator : public IPaginator {
public:
    Paginator(const Ref<IJXObject>& parentView, IPaginatorTarget& targetScroll,
              const PaginatorSettings& settings = {})
        : Paginator(parentView, targetScroll, settings, makeDot<PaginatorIcon>) {}

    void update(int currentScrollPage) override;
    // The first entry of the first whole page that a dot stands for, and that page's number.
    int getScrollIndex(int dot) const;
    std::string getPageNumText(int dot) const;
    void setScrollPage(int dot) { targetScroll_.scrollAtDataIndex(getScrollIndex(dot)); }

protected:
    template <class Dot>
    static std::unique_ptr<PaginatorIcon> makeDot(const PaginatorSettings& settings) {
        return std::make_unique<Dot>(settings.resourcePath, settings.resourceClass);
    }
    Paginator(const Ref<IJXObject>& parentView, IPaginatorTarget& targetScroll,
              const PaginatorSettings& settings,
              std::unique_ptr<PaginatorIcon> (*make)(const PaginatorSettings&));

    float backWidth() const { return back_->width(); }
    void refreshDots();

private:
    int pageCount() const;
    bool hasDotForEachPage() const { return pageCount() <= maxDots_; }
    int entriesPerDot() const;
    int dotOf(int currentScrollPage) const;
    void setBackWidth(float width);

    IPaginatorTarget& targetScroll_;
    int maxDots_, itemsPerPaginatorPage_;

    Ref<IJXObject> back_, leftBorder_, rightBorder_;
    float backSizePerPage_;
    Panel<PaginatorIcon> dots_;
};

}  // namespace wrenholt
