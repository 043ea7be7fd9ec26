/*
 * Builds a scroll view with a viewport and a content element inside it, and keeps a stock of icons
 * for the lists derived from it. Each frame the scroll view moves the content first; then
 * followContent lets the list refresh and reports larger moves. Places along the list are counted
 * from its beginning, whichever way it runs.
 */
#include "display/views/scroll_area.h"

#include "tessel/ui/image.h"
#include "tessel/ui/mask.h"

namespace wrenholt {

using namespace tessel;

class ScrollRect final : public ScrollView {
public:
    std::shared_ptr<Component> copy() const override { return std::make_shared<ScrollRect>(*this); }

private:
    // The base class goes first, so that followContent sees where the content is in this frame,
    // not in the last one.
    void lateUpdate(float frameTime) override {
        ScrollView::lateUpdate(frameTime);
        object().get<ScrollArea>()->followContent();
    }
};

void ScrollArea::added() {
    TesselUIJXObject::added();
    scroll_ = &object().getOrAdd<ScrollRect>();
    if (content_) return;  // a copy gets the copied one

    Element& viewport = Element::of(Object::make("ViewPort"));
    object().addChild(viewport.object());
    viewport.fillParent();
    if (clipped_ == Clipped::yes) viewport.object().add<Mask>(Mask::Shape::rectangle);
    // Nobody sees it, but drags begin anywhere on it.
    viewport.object().add<Image>().setColor({0, 0, 0, 0});

    content_ = &Element::of(Object::make("Content"));
    viewport.object().addChild(content_->object());
    scroll_->setContent(content_);
}

// Until here content_ still points to the original's content, and that is what keeps added from
// building a second viewport. Orientation and icon functions aren't copied, so a copy needs its
// own init.
void ScrollArea::copied(const Copies& copies) {
    TesselUIJXObject::copied(copies);
    content_ = copies.of(content_);
}

// Needs scroll_, which is set in added, so it can't be called before that.
void ScrollArea::init(Orientation orientation, ScrollIcons icons) {
    orientation_ = orientation;
    icons_ = std::move(icons);
    scroll_->setVertical(orientation == Orientation::Vertical);
    scroll_->setHorizontal(orientation == Orientation::Horizontal);
}

// ---- The content and its place ----

void ScrollArea::resizeContent(float length, bool centerByOrientation) {
    Vec2 size = content_->size();
    size[axis()] = length;
    Vec2 anchor(0, 1);
    // Content of 200 in a room of 500 is centred if asked for; longer content stays at the
    // beginning.
    if (centerByOrientation && length < room()) anchor[axis()] = 0.5f;
    content_->setAnchors(anchor, anchor);
    content_->setPivot(anchor);
    content_->setSize(size);
    // Corrects the place only if it is out of range, because setScrolled stops a fling. If content
    // shrinks to 600 in a room of 400, a way of 500 becomes 200.
    if (scrolled() != std::clamp(scrolled(), 0.0f, lastScroll())) setScrolled(scrolled());
}

float ScrollArea::scrolled() const {
    const Vec3& position = content_->object().transform().position();
    // Scrolling on moves the content up or to the left, so y grows while x falls below zero.
    return axis() == 1 ? position.y : -position.x;
}

void ScrollArea::setScrolled(float way) {
    scroll_->stop();
    way = std::clamp(way, 0.0f, lastScroll());
    content_->object().transform().setPosition(axis() == 1 ? Vec3(0, way, 0) : Vec3(-way, 0, 0));
}

void ScrollArea::followContent() {
    // Runs every frame, whether or not anything has moved.
    refresh();
    const float distance = std::abs(scrolled() - lastScrolled_);
    // The last place told stays as it is here, so slow drags add up: after two moves of 3, a
    // distance of 6 is raised.
    if (distance <= REFRESH_ITEMS_DRAG_THRESHOLD) return;
    lastScrolled_ = scrolled();
    onScroll.raise(distance);
}

// ---- Icons ----

GameItemIconBase& ScrollArea::takeIcon(int index) {
    Handle<GameItemIconBase> icon;
    // Takes the icon that has been free the longest, and drops handles that have become empty.
    while (!icon && !freeIcons_.empty()) {
        icon = freeIcons_.front();
        freeIcons_.pop_front();
    }
    if (!icon) icon = icons_.itemInstantiator();
    addChild(icon->view());
    icon->view()->setActiveInHierarchy(true);
    icons_.itemInitializator(index, *icon);
    return *icon;
}

void ScrollArea::placeIcon(const GameItemIconBase& icon, const Vec2& place) const {
    icon.view()->setAnchor({0, 1}, {0, 1});
    icon.view()->setPivot({0, 1});
    // The list counts downwards but y points up, so 120 from the top becomes -120.
    icon.view()->setPosition(place.x, -place.y);
}

void ScrollArea::freeIcon(GameItemIconBase* icon) {
    if (!icon) return;
    // The panel lets go of the icon before it is hidden. It stays a child of the list until it is
    // taken again.
    icons_.itemLiberator(*icon);
    icon->view()->setActiveInHierarchy(false);
    freeIcons_.emplace_back(icon);
}

}  // namespace wrenholt
