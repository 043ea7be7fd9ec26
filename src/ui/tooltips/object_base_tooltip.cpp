/*
 * Loads a layout, builds the tooltip from a copy of it, and from then on keeps two things going: a
 * Follower that places the view at the object, and a timer that asks the subclass what to show.
 * Before the build there is no Follower, and refreshTooltip() returns early. show() may come
 * before or after the layout; it notes the tool, restarts the timer and, if a build is waiting for
 * its turn, does it at once.
 */
#include "ui/tooltips/object_base_tooltip.h"

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/time/frame_sheduler.h"
#include "display/models/object_base_model.h"
#include "display/objects/follower.h"
#include "display/objects/tessel_context.h"
#include "display/tools/user_action_base.h"
#include "objects/model/object_base.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

ObjectBaseTooltip::ObjectBaseTooltip(ObjectBase& object, const std::string& tooltipName, Layer layer)
    : UIEntity(tooltipName + "View"), object_(object) {
    const UIContext& ui = UIContext::instance();
    (layer == Layer::actions ? ui.actionTooltips : ui.staticsTooltips)->addChild(view());
    view()->object().add<tessel::SlowTaps>();  // its tools cost energy or coins
    timerToRefresh_.onTick.add(this, &ObjectBaseTooltip::refreshTooltip);
    GameContext::resourceManager->loadWindowView(
        ResourcePaths::getGuiUrl("windows/" + tooltipName + ".json"), this,
        [=, this](const std::shared_ptr<IJXObject>& layout) {
            build_ = [=, this] { onLoadPopupView(*layout, tooltipName); };
            // A tool that came while the layout was loading is served now too, without a turn.
            if (layer == Layer::actions || hasUserAction()) return build();
            GameContext::frameSheduler->executeInTurn(this, [this] { build(); });
        });
}

void ObjectBaseTooltip::build() {
    // Emptied before the call, so that the turn in the queue finds nothing to do if show() has
    // built it already.
    if (const auto build = std::exchange(build_, nullptr)) build();
}

void ObjectBaseTooltip::onLoadPopupView(const IJXObject& layout, const std::string& tooltipName) {
    // The loaded layout stays as it is for others; changes go to the copy.
    rootView_ = layout.clone();
    rootView_->setName(tooltipName);
    view()->addChild(rootView_);
    // The parts must be found before the first alignment and refresh use them.
    initTooltipResources();
    rootView_->setActive(true);
    Follower::add(view(), [this] { alignView(); });
    restartTimer();
    refreshTooltip();
}

void ObjectBaseTooltip::show(const UserActionBase* userAction) {
    userAction_ = userAction ? std::optional<tessel::Watch>(userAction) : std::nullopt;
    restartTimer();
    view()->setActive(true);
    // The build ends with a refresh of its own.
    if (userAction && build_) return build();
    refreshTooltip();
}

void ObjectBaseTooltip::restartTimer() {
    timerToRefresh_.reset();
    timerToRefresh_.start();
}

void ObjectBaseTooltip::refreshTooltip() {
    if (!rootView_) return;
    // The first time it is placed here, so that it isn't seen elsewhere before the Follower acts.
    if (firstShow_) alignView();
    view()->setActive(true);
    // Stands last, as onRefresh() may destroy the tooltip; firstShow_ is cleared before the call.
    onRefresh(std::exchange(firstShow_, false));
}

std::shared_ptr<ObjectBase> ObjectBaseTooltip::holdObject() const {
    return object_.weak_from_this().lock();
}

Vec3 ObjectBaseTooltip::getObjectBaseWorldPosition() const {
    return object_.model ? object_.model->view()->getWorldPosition() : object_.view->getWorldPosition();
}

void ObjectBaseTooltip::alignView() {
    if (!object_.model || !rootView_) return view()->setPosition(UIAlignHelper::OFF_SCREEN);
    // What reaches into the ground doesn't count.
    const Ref<WorldJXObject>& model = object_.model->view();
    const float anchor = object_.getTooltipAnchor()["y"].asFloat();
    // An anchor counts from the lower edge of the model, or from the ground if that edge is below
    // it: 30 gives 40 for an edge at 10, and 30 for one at -5. Without a positive anchor the
    // model's upper edge is taken.
    const float height = anchor > 0 ? std::max(0.0f, model->boundsMinSize().y) + anchor
                                    : std::max(0.0f, model->boundsMaxSize().y);
    const Vec3 foot = getObjectBaseWorldPosition();
    // Must come first, as the top is measured from here. It also undoes what keepInSight() shifted
    // the last time.
    view()->setPosition(UIAlignHelper::worldToUiPoint(foot));
    onResize(UIAlignHelper::worldToUiPoint(foot + Vec3(0, height, 0)) - view()->getPosition());
}

// No farther than its own size, so that it still leaves the screen with its object.
void ObjectBaseTooltip::keepInSight(const Vec3& topAnchorPos, const Size& buttons) {
    const float x = view()->x() + topAnchorPos.x;
    // On a canvas 1000 wide, buttons 200 wide at x = 450 stick out by 450 - 400 = 50 and move in
    // by that. At x = 700 it would be 300, but they move by 100 at most.
    const float beside = std::abs(x) + (buttons.width - TesselContext::canvasRoot()->width()) / 2;
    view()->setX(view()->x() - std::copysign(std::clamp(beside, 0.0f, buttons.width / 2), x));
    view()->setY(view()->y() - reachUnderPanel(topAnchorPos, buttons.height));
}

float ObjectBaseTooltip::reachUnderPanel(const Vec3& topAnchorPos, float height) const {
    constexpr float topPanelHeight = 210;  // both its rows
    const float panelEdge = TesselContext::canvasRoot()->height() / 2 - topPanelHeight;
    // On a canvas 1000 high the panel's edge is at 290. Buttons 100 high on a top at 250 end at
    // 350, and so reach 60 under it; below the edge the result is 0.
    return std::clamp(view()->y() + topAnchorPos.y + height - panelEdge, 0.0f, height + topPanelHeight);
}

}  // namespace wrenholt
