/*
 * Fetches an animated picture through the resource manager and hangs a clone of it into the given
 * parent. The address kept in url_ decides which late answers still count, and view_ tells whether
 * the picture is already there.
 */
#include "ui/controls/animated_image_item.h"

#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {

void AnimatedImageItem::show(const std::string& url, const Ref<IJXObject>& parent, float scale,
                             const Vec2& offset) {
    // A repeat for the picture that is there only raises onLoad; a new parent, scale or offset in
    // that call has no effect.
    if (view_ && url == url_) return onLoad.raise();
    clear();
    url_ = url;
    if (url.empty()) return;
    const auto take = [=, this](const TesselAnimatedImageJXObject& picture) {
        // By then it may show another one.
        if (url != url_ || view_) return;
        // A clone, so that destroying this view leaves the loaded picture itself alone.
        view_ = picture.clone().as<TesselAnimatedImageJXObject>();
        parent->addChild(view_);
        view_->setActive(true);
        view_->setPosition(offset.x, offset.y);
        view_->setScale(Vec3(scale));
        onLoad.raise();
    };
    LoadItem& loading = GameContext::resourceManager->loadAnimatedImage(url, this, take);
    loading.onError.add(this, [=, this](const std::string& reason) {
        if (url != url_ || view_) return;
        onError.raise(reason);
        GameContext::resourceManager->onTryAgain.addOnce(this, [=, this] {
            if (url == url_ && !view_) show(url, parent, scale, offset);
        });
    });
}

void AnimatedImageItem::clear() {
    view_->destroy();
    view_ = nullptr;
    url_.clear();
}

}  // namespace wrenholt
