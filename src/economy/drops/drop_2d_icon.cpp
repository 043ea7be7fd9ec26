/*
 * Takes a dropped item's picture from its start to its end on a layer of the interface. begin()
 * books a turn, fireDrop() works out the path and fades the picture in, fly() sends it off, and
 * land() tells of the gain and removes the drop. The legs of a flight are tweens that start from
 * wherever the view then is, so a kind with its own fly() can chain several before landing.
 */
#include "economy/drops/drop_2d_icon.h"

#include "display/tweens/jx_tween.h"
#include "economy/drops/drop_item.h"
#include "economy/drops/drop_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "tessel/platform/input.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr float appearTime = 0.22f;
constexpr float usualDuration = 0.5f;

}  // namespace

Drop2DIcon::Drop2DIcon(DropItem& drop, float dropDelay, float alpha)
    : IDropIcon(drop),
      view_(IJXObject::make<TesselUIJXObject>("Drop")),
      dropDelay_(dropDelay),
      alpha_(params_.startAlpha >= 0 ? params_.startAlpha : alpha) {
    // Without a start the pointer's place is taken now, at creation, and not when the turn comes,
    // by which time it may have moved.
    if (!params_.startPoint) params_.startPoint = Vec3(tessel::Input::instance().pointer(), 0);
    view_->setEnable(false);
}

void Drop2DIcon::begin() {
    view_->addChild(picture_.view());
    const float delay = params_.dropDelay >= 0 ? params_.dropDelay : dropDelay_;
    // Icons without a target object have receiver 0 and so share one queue. Simultaneous ones take
    // no turn and wait 0 seconds.
    after(params_.simulataneousDrop ? 0 : series().flights.take(receiver(), delay, dropDelay_),
          [this] { fireDrop(); });
}

void Drop2DIcon::fireDrop() {
    IJXObject& layer = params_.container ? *params_.container : *UIContext::instance().staticsGui;
    // The target's place is brought up to date after the wait and before endPoint is read below.
    drop_.processTargetUIObjectPosition();
    Vec2 start(layer.globalToLocal(*params_.startPoint));
    if (params_.withOffsetX) start.x += series().xOffset.next();
    if (params_.withOffsetY) start.y += series().yOffset.next();
    end_ = Vec2(layer.globalToLocal(*params_.endPoint));
    duration_ = params_.duration >= 0 ? params_.duration : usualDuration;
    // A speed overrides the duration: 600 units at a speed of 1200 take 0.5 seconds, whatever
    // duration was given.
    if (params_.speed > 0) duration_ = glm::distance(start, end_) / params_.speed;

    layer.addChild(view_);
    view_->setPosition(start.x, start.y);
    resize(startSize());
    view_->setAlpha(withAppearAnimation ? 0 : alpha_);
    // By now the view is on its layer with its place, size and alpha set, so an override can build
    // on them or change them.
    prepare();
    if (!withAppearAnimation) return fly();
    JXTween::to(this, appearTime)
        .onUpdate([this](const JXTween& tween) {
            view_->setAlpha(tween.getTweenValue(0, 1, EaseType::easeOutQuad));
        })
        .onComplete([this] { fly(); });
}

void Drop2DIcon::fly() {
    announce();
    travel({.to = end(),
            .seconds = duration(),
            .easeY = EaseType::easeOutQuad,
            .size = endSize(),
            .easeSize = EaseType::easeInQuad},
           [this] { land(); });
}

// The tween is the icon's and not the view's: a layer that goes meanwhile must not keep the drop from
// landing.
void Drop2DIcon::travel(const Leg& leg, std::function<void()> then) {
    // Place and size are captured when the leg begins, which lets it continue from where the one
    // before ended.
    const auto step = [this, leg, from = position(),
                       size = Size{view_->width(), view_->height()}](const JXTween& tween) {
        view_->setPosition(tween.getTweenValue(from.x, leg.to.x, leg.easeX),
                           tween.getTweenValue(from.y, leg.to.y, leg.easeY));
        if (!leg.size) return;
        resize({tween.getTweenValue(size.width, leg.size->width, leg.easeSize),
                tween.getTweenValue(size.height, leg.size->height, leg.easeSize)});
        // The fade starts from alpha_ and not from the present alpha. In a flight with an end
        // alpha, a second leg with a size would jump back to it.
        if (params_.endAlpha >= 0)
            view_->setAlpha(tween.getTweenValue(alpha_, params_.endAlpha, leg.easeSize));
    };
    JXTween::to(this, leg.seconds).onUpdate(step).onComplete(std::move(then));
}

void Drop2DIcon::resize(const Size& size) {
    // The holder is sized along with the picture because travel() reads the starting size from the
    // holder.
    for (const Ref<IJXObject>& view : {view_, Ref<IJXObject>(picture_.view())}) {
        view->setWidth(size.width);
        view->setHeight(size.height);
    }
}

void Drop2DIcon::announce() {
    if (params_.notificationAtStart) drop_.showDropFlyOut(view_->getWorldPosition());
}

void Drop2DIcon::land() {
    const bool isAtHome = UserManager::instance().player()->isSceneOwner();
    // Goods go to the storage display anywhere, other things just when the player is on someone
    // else's scene. At home, the others fall through to the usual notice, unless announce() has
    // already given it.
    if (params_.isForStorageCollector && (drop_.isGoods() || !isAtHome))
        UIContext::instance().currentBottomHUD->collectStorageDrop(drop_.item.description, drop_.gain());
    else if (params_.needDropNotification && !params_.notificationAtStart)
        drop_.showDropFlyOut(view_->getWorldPosition());
    landSilently();
}

void Drop2DIcon::landSilently() {
    drop_.playCollectSound();
    // This comes last because it ends the icon as well; nothing of it may be touched afterwards.
    DropManager::instance().removeDrop(drop_);
}

}  // namespace wrenholt
