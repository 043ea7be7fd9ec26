#include "tessel/ui/pointer.h"

#include "tessel/base/log.h"
#include "tessel/platform/input.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/scroll_view.h"

namespace tessel {
namespace {

// In seconds: after so many a control hears taps without a pause.
constexpr float usualPatience = 1.25f;

// The nearest object from here upwards that carries such a component.
template <class Receiver>
Object* nearest(Object* from) {
    while (from && !from->get<Receiver>())
        from = from->parent();
    return from;
}

// All receivers of the object hear of it, unless one of them destroys it.
template <class Receiver, class... Args>
void tell(Object* object, void (Receiver::*what)(Args...), std::type_identity_t<Args>... args) {
    if (!object) return;
    for (size_t i = 0; i < object->components().size(); i++) {
        const std::shared_ptr<Component> component = object->components()[i];
        auto* receiver = dynamic_cast<Receiver*>(component.get());
        if (!receiver || receiver->gone()) continue;
        try {
            (receiver->*what)(args...);
        } catch (...) {
            logException("A pointer event of '" + object->name() + "' failed");
        }
    }
}

// Whether the pointer could still get to an object if it were over it.
bool reachable(const Object& object) {
    if (!object.activeInTree()) return false;
    for (const Object* above = &object; above; above = above->parent())
        if (const Element* element = Element::find(*above); element && element->group())
            if (!element->group()->blocks()) return false;
    return true;
}

// What hears a tap at this place, or a mere cover that hears nothing. Null is the world.
Object* whatIsAt(const Vec2& place) {
    Object* hit = Canvas::main() ? Canvas::main()->hit(place) : nullptr;
    Object* receiver = nearest<PointerReceiver>(hit);
    return receiver ? receiver : hit;
}

uint64_t idOf(const Object* object) {
    return object ? object->id() : 0;
}

bool isMadeForQuickTaps(const Object* receiver) {
    return receiver && (receiver->get<QuickTaps>() || receiver->get<Selectable>());
}

bool contains(const std::vector<Handle<Object>>& objects, const Object* object) {
    return std::ranges::any_of(objects, [=](const Handle<Object>& other) { return other == object; });
}

}  // namespace

void Pointer::update(float frameTime) {
    const Input& input = Input::instance();
    const bool hasMoved = std::exchange(place_, input.pointer()) != input.pointer();
    if (hasMoved || !input.touches().empty()) finger_ = !input.touches().empty();

    drag();
    hover(findHit());
    isOverInterface_ = hovered() != nullptr;
    const bool takenAway = dragging_ && scroll_ && pressed_ && pressed_ != &scroll_->object() &&
                           pressed_->isBelow(scroll_->object());
    if (takenAway || input.cancelled() || (pressed_ && !reachable(*pressed_))) letGo();

    // A frame can hold the end of one tap and the whole of the next.
    if (down_ && input.wentUp()) release();
    if (input.wentDown() && input.touches().size() <= 1) press();
    if (down_ && !input.held()) release();
    // What was tapped while a long frame held everything up comes right after it, be it one tap or several.
    const bool isTapping = down_ || input.wentUp();
    if (!isTapping || dragging_) pause_ += frameTime;
    sinceHeard_ += isTapping ? std::min(frameTime, 0.05f) : frameTime;
    if (isTapping && isHeard_) sinceHeard_ = 0;
    if (input.wheel() != 0)
        tell(nearest<WheelReceiver>(hit_.get()), &WheelReceiver::wheelTurned, input.wheel(), place_);
}

Object* Pointer::findHit() const {
    // A finger that was lifted points at nothing, though the pointer stays where it was.
    const Input& input = Input::instance();
    const bool lifted = finger_ && input.touches().empty();
    if (lifted || input.pointerAway() || input.cancelled() || !Canvas::main()) return nullptr;
    Object* hit = Canvas::main()->hit(place_);
    if (!hit || !dragging_ || !scroll_) return hit;
    return hit->isBelow(scroll_->object()) ? &scroll_->object() : hit;
}

void Pointer::hover(Object* hit) {
    hit_ = hit;
    before_.swap(over_);
    over_.clear();
    for (Object* object = nearest<PointerReceiver>(hit); object;
         object = nearest<PointerReceiver>(object->parent()))
        over_.emplace_back(object);
    for (const Handle<Object>& object : before_)
        if (!contains(over_, object.get())) tell(object.get(), &PointerReceiver::pointerExited, place_);
    for (size_t i = over_.size(); i-- > 0;)
        if (!contains(before_, over_[i].get()))
            tell(over_[i].get(), &PointerReceiver::pointerEntered, place_);
}

void Pointer::press() {
    down_ = true;
    pressedAt_ = place_;
    scroll_ = nullptr;
    for (Object* object = nearest<ScrollView>(hit_.get()); object && !scroll_; object = object->parent())
        if (auto* view = object->get<ScrollView>(); view && view->canScroll()) scroll_ = view;
    if (scroll_) scroll_->stop();

    Object* receiver = nearest<PointerReceiver>(hit_.get());
    isFurtherTap_ = isFurtherTapAt(place_);
    isHeard_ = !isFurtherTap_ || (isMadeForQuickTaps(receiver) && receiver->id() == tapped_);
    if (!isHeard_) return;
    const bool isForAnybody = receiver || !isOverInterface_;
    tappedAt_ = isForAnybody ? std::optional(place_) : std::nullopt;
    tapped_ = idOf(receiver);
    patience_ = 0;
    patience_ = patienceFor(receiver);  // its own, as it goes on from nothing
    pressed_ = receiver;
    if (selected_ && pressed_ != &selected_->object()) select(nullptr);
    tell(pressed_.get(), &PointerReceiver::pointerPressed, place_);
}

bool Pointer::isFurtherTapAt(const Vec2& place) const {
    Object* there = whatIsAt(place);
    const Object* slow = nearest<SlowTaps>(there);
    if (slow && slow->get<SlowTaps>()->needsPause && pause_ < tapPause) return true;
    if (!isWhereTapped(place)) return false;
    const bool hasChanged = idOf(whatIsAt(*tappedAt_)) != tapped_;
    const bool layBesideIt = !hasChanged && idOf(there) != tapped_;
    return !layBesideIt && pause_ < (hasChanged ? 1 : tapPause) && sinceHeard_ < patienceFor(there);
}

// After how many seconds taps without a pause get through to it.
float Pointer::patienceFor(Object* there) const {
    if (const Object* slow = nearest<SlowTaps>(there))
        return std::max(slow->get<SlowTaps>()->patience, patience_);
    const bool isHeard = there ? there->get<PointerReceiver>() != nullptr : tapsInterface();
    return isHeard ? usualPatience : SlowTaps().patience;
}

// A finger never comes down twice on the same pixel.
bool Pointer::isWhereTapped(const Vec2& place) const {
    constexpr float units = 60;
    const float onePlace = Canvas::main() ? units * Canvas::main()->scaleFactor() : units;
    return tappedAt_ && glm::distance(place, *tappedAt_) < onePlace;
}

bool Pointer::takesQuickTaps() const {
    return isMadeForQuickTaps(pressed_.get());
}

void Pointer::forgetTap() {
    if (!isFurtherTap_) tappedAt_.reset();
}

void Pointer::drag() {
    if (!down_ || !scroll_) return;
    if (dragging_) return scroll_->drag(place_);
    if (glm::distance(place_, pressedAt_) <= Input::instance().dragThreshold()) return;
    dragging_ = true;
    scroll_->startDrag(place_);
}

// The pressed one is released. What comes after is no click.
void Pointer::letGo() {
    tell(std::exchange(pressed_, nullptr).get(), &PointerReceiver::pointerReleased, place_);
}

void Pointer::release() {
    down_ = false;
    const bool dragged = std::exchange(dragging_, false);
    // Whoever has dragged something away comes back to tap anew.
    if (dragged) forgetTap();
    if (!dragged || isFurtherTap_) pause_ = 0;
    if (!isWhereTapped(place_)) tappedAt_.reset();
    if (scroll_) scroll_->endDrag();
    Object* pressed = pressed_.get();
    // A button that shrinks when it is pressed may have left the pointer by itself.
    const bool isOverIt = nearest<PointerReceiver>(hit_.get()) == pressed || place_ == pressedAt_;
    const bool clicked = !dragged && pressed && isOverIt;
    letGo();
    if (clicked) tell(pressed, &PointerReceiver::pointerClicked, place_);
}

void Pointer::select(Selectable* selectable) {
    Selectable* before = selected_.get();
    if (before == selectable) return;
    selected_ = selectable;
    if (before) tell(&before->object(), &Selectable::deselected);
    // Unless that has chosen another one.
    if (selectable && selected_ == selectable) tell(&selectable->object(), &Selectable::selected);
}

}  // namespace tessel
