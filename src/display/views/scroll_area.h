// What the lists of icons have in common: a window onto something larger that is dragged, flung or wheeled.
// Whatever is added to it as a child moves along. `onScroll` also tells how far the content has moved.
//
// The panel of the list makes, fills and owns the icons. Icons that aren't needed any more are kept and taken
// again before new ones are made.
#pragma once

#include <deque>

#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/ui/scroll_view.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

enum class Orientation { Vertical, Horizontal };

// How a panel serves its icons. None of them may be missing.
struct ScrollIcons {
    std::function<GameItemIconBase*()> itemInstantiator;
    // Shows the thing with this number, counted from 0.
    std::function<void(int index, GameItemIconBase& icon)> itemInitializator;
    std::function<void(GameItemIconBase& icon)> itemLiberator;  // the icon is out of sight
};

enum class Clipped { no, yes };

class ScrollArea : public TesselUIJXObject {
public:
    explicit ScrollArea(Clipped clipped = Clipped::yes) : clipped_(clipped) {}

    bool scrollEnabled() const { return scroll_->scrollEnabled(); }
    void setScrollEnabled(bool enabled) { scroll_->setScrollEnabled(enabled); }
    // Whether there is nothing before, or nothing after, what is seen.
    bool contentInUpperPosition() const { return scrolled() < POSITIONING_ERROR; }
    bool contentInLowerPosition() const { return scrolled() > lastScroll() - POSITIONING_ERROR; }

protected:
    static constexpr float POSITIONING_ERROR = 5;
    // What moves less is no scrolling yet.
    static constexpr float REFRESH_ITEMS_DRAG_THRESHOLD = 5;

    ScrollArea(const ScrollArea& other)
        : TesselUIJXObject(other), clipped_(other.clipped_), content_(other.content_) {}

    void added() override;
    void copied(const tessel::Copies& copies) override;
    tessel::Object& holder() const override { return content_->object(); }

    void init(Orientation orientation, ScrollIcons icons);
    int axis() const { return orientation_ == Orientation::Vertical ? 1 : 0; }
    tessel::ScrollView& scroll() const { return *scroll_; }
    tessel::Element& content() const { return *content_; }
    tessel::Element& viewport() const { return *content_->parent(); }

    // Along the list. Of what is shorter than the window, nothing can be scrolled.
    void resizeContent(float length, bool centerByOrientation);
    float length() const { return content_->size()[axis()]; }
    float room() const { return viewport().size()[axis()]; }
    float scrolled() const;  // from the beginning
    void setScrolled(float way);
    float lastScroll() const { return std::max(length() - room(), 0.0f); }

    GameItemIconBase& takeIcon(int index);
    // The left end and the upper end of the icon, from those of the list.
    void placeIcon(const GameItemIconBase& icon, const Vec2& place) const;
    void freeIcon(GameItemIconBase* icon);

private:
    friend class ScrollRect;
    virtual void refresh() {}  // the content has moved since the last frame
    void followContent();

    Clipped clipped_;
    tessel::ScrollView* scroll_ = nullptr;
    tessel::Element* content_ = nullptr;
    Orientation orientation_ = Orientation::Vertical;
    ScrollIcons icons_;
    std::deque<tessel::Handle<GameItemIconBase>> freeIcons_;
    float lastScrolled_ = 0;  // when that was told
};

}  // namespace wrenholt
