/*
 * Runs a hint from show() to hide(). show() takes a view, puts it into its layer, fills it and
 * listens to the frames; onUpdate() then counts the delay, places the view and activates it.
 * hide() undoes this and hands the view to the PopupsController. A hint counts as shown while it
 * has currentView_, but isDisplayed() also wants that view to be active.
 */
#include "ui/popups/popup.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/screen_helper.h"
#include "core/startup/window_event_args.h"
#include "core/time/global_count_down_timer.h"
#include "display/objects/is_shown.h"
#include "display/views/popup_view.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/platform/screen.h"
#include "ui/popups/popups_controller.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// On top of the scale of the interface, which its layer has already.
float getPopupScaleFactor() {
    return GameContext::apiManager->platform->popupScaleFactor();
}

// From the point to the middle of the hint.
Vec2 shiftOf(Align align, const Vec2& half) {
    // Top and Bottom leave a gap: with half.y at 30 and a scale of 1 the middle stands 70 from the
    // point, the edge 40.
    const float clear = half.y + ScreenHelper::getScaledValue(40);
    switch (align) {
        case Align::UpperLeft:
            return {-half.x, half.y};
        case Align::UpperRight:
            return half;
        case Align::LowerLeft:
            return -half;
        case Align::LowerRight:
            return {half.x, -half.y};
        case Align::Top:
            return {0, clear};
        case Align::Bottom:
            return {0, -clear};
        case Align::Left:
            return {-half.x, 0};
        case Align::Right:
            return {half.x, 0};
        default:
            return Vec2(0);
    }
}

// Whoever rests on a button wants to read it, too, so the hint stands beside it and not over it. What is
// larger than any button is covered, as the hint shall stay near the pointer.
Vec2 clearOf(const IJXObject& control, Align align, const Vec2& pointer) {
    const Vec2 half(control.width() / 2, control.height() / 2);
    const Vec2 low(control.localToGlobal(Vec3(-half, 0))), high(control.localToGlobal(Vec3(half, 0)));
    const Vec2 edge = glm::clamp(pointer, low, high);
    if (edge != pointer) return pointer;
    Vec2 point = pointer;
    switch (align) {
        case Align::UpperLeft:
        case Align::UpperRight:
            point.y = high.y;
            break;
        case Align::LowerLeft:
        case Align::LowerRight:
            point.y = low.y;
            break;
        case Align::Left:
            point.x = low.x;
            break;
        case Align::Right:
            point.x = high.x;
            break;
        default:
            break;
    }
    // At a scale of 1, a button from y 100 to 160 with the pointer at 130 gives an upper hint the
    // point 160, only 30 away. In a panel that goes on for 300 above the pointer it stays at the
    // pointer.
    return glm::distance(point, pointer) > ScreenHelper::getScaledValue(200) ? pointer : point;
}

// With a half of 80, a screen of 1000 and a border of 3, a center of 50 becomes 83 and one of 950
// becomes 917. The far edge is checked last, so it wins if the hint is larger than the screen.
float keptInside(float center, float half, float screen) {
    const float screenBorderShift = ScreenHelper::getScaledDpiValue(3);
    if (center - half < 0) center = half + screenBorderShift;
    return center + half > screen ? screen - half - screenBorderShift : center;
}

}  // namespace

Popup::Popup(const Ref<IJXObject>& control, const HintSettings& settings)
    : settings_(settings), control_(control), hasControl_(control) {}

Popup::~Popup() {
    // The controller may be gone before the last hints are; then the view ends with its hint.
    if (currentView_ && PopupsController::exists())
        PopupsController::instance().keep(std::move(currentView_));
}

// ---- It comes and goes ----

void Popup::show() {
    if (currentView_ || !isActive_) return;
    currentView_ = getFreePopupView();
    container()->addChildAtTop(currentView_->view());
    showTimeout_ = 0;
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] {
        if (settings_.autoUpdate) invokeText();
    });
    invokeText();
    GameContext::framesListener->add(this, &Popup::onUpdate);
    // What it explains lies below the window from now on, and the pointer may rest where it is.
    if (hasControl_) GameContext::eventManager->OnWindowOpeningStarted.add(this, &Popup::hide);
}

void Popup::hide() {
    if (!currentView_) return;
    GameContext::framesListener->remove(this, &Popup::onUpdate);
    GameContext::eventManager->OnWindowOpeningStarted.remove(this, &Popup::hide);
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    // The move leaves currentView_ null, so a second hide() does nothing and the next show()
    // starts afresh.
    PopupsController::instance().keep(std::move(currentView_));
}

bool Popup::isDisplayed() const {
    return currentView_ && currentView_->view()->active();
}

void Popup::subscribe() {
    // isActive_ begins as true, so this shows a hint only after an unSubscribe().
    if (!std::exchange(isActive_, true) && !hasControl_) show();
}

void Popup::unSubscribe() {
    isActive_ = false;
    hide();
}

void Popup::invokeText() {
    if (currentView_) hasContent_ = fill(*currentView_);
}

void Popup::onUpdate(float deltaTime) {
    if (!currentView_) return;
    // hasControl_ still holds once the control is gone, so such a hint ends, while one made
    // without a control goes on.
    if (hasControl_ && !isShown(control_)) return hide();
    // Hidden, but not given back: showTimeout_ stands still, so once the delay is over a text that
    // returns is seen at once.
    if (!hasContent_ || !currentView_->isInitialized()) return currentView_->view()->setActive(false);
    // With a delay of 0.1 and frames of 0.04 it grows to 0.12 in three frames, and the fourth
    // shows the hint.
    if (showTimeout_ < showDelay()) {
        showTimeout_ += deltaTime;
        return;
    }
    // Before the view is active, so that it doesn't flash up at its old place, and so that
    // PopupButtons can tell the first call.
    place(*currentView_);
    currentView_->view()->setActive(true);
}

Ref<IJXObject> Popup::container() const {
    return UIContext::instance().popups;
}

float Popup::showDelay() const {
    return std::max(settings_.showDelay, 0.1f);
}

// ---- Its place ----

Align Popup::alignAmong(std::initializer_list<Align> supported) {
    if (std::ranges::find(supported, settings_.align) == supported.end()) {
        Log::e(fmt::format("Does not support align popup: {}", static_cast<int>(settings_.align)),
               LogTag::UI);
        settings_.align = *supported.begin();
    }
    return settings_.align;
}

void Popup::placeAtPointer(PopupView& view, const Vec2& pointer) {
    placeBeside(view, control_ ? clearOf(*control_, settings_.align, pointer) : pointer);
}

void Popup::placeBeside(PopupView& view, const Vec2& point) {
    using enum Align;
    const Align align =
        alignAmong({UpperLeft, UpperRight, LowerLeft, LowerRight, Top, Left, Right, Center, Bottom});
    const Vec2 half = halfSize(view), center = point + shiftOf(align, half);
    const Vec2 screen = tessel::Screen::instance().size();
    placeCenter(view, {keptInside(center.x, half.x, screen.x), keptInside(center.y, half.y, screen.y)});
}

void Popup::placeCenter(PopupView& view, const Vec2& center) {
    const float scale = getPopupScaleFactor();
    view.view()->setWorldPosition(center.x, center.y);
    view.view()->setScale(scale, scale, 1);
}

Vec2 Popup::halfSize(const PopupView& view) {
    // placeCenter() scales the view by the factor alone, but pixels of the screen need the scale
    // of the layer as well.
    const Vec2 size(view.backView()->width(), view.backView()->height());
    return size * ScreenHelper::getScaledValue(getPopupScaleFactor()) / 2.0f;
}

}  // namespace wrenholt
