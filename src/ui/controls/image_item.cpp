/*
 * Shows a still picture in a view of its own, at once if the resource manager has it, otherwise
 * when it arrives. The view is made first and stays undrawn until take() gives it a sprite. url_
 * and isLoaded_ sort out answers that come too late or twice.
 */
#include "ui/controls/image_item.h"

#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {

using tessel::Image;

void ImageItem::show(const std::string& url, const Ref<IJXObject>& parent, const Size& size,
                     WithShadow shadow) {
    if (url.empty()) return clear();
    // The view may also have gone with the parent that it was in.
    if (!view_ || url != url_) {
        clear();
        url_ = url;
        view_ = IJXObject::make<TesselImageJXObject>("ImageItem");
        // Nothing is drawn of an empty filling.
        view_->setImageType(Image::Type::filled);
        view_->setFillAmount(0);
        if (shadow == WithShadow::yes) view_->addShadow("#220F0032");
    }
    // Sized before load(), which passes the longer side on with its request.
    view_->setWidth(size.width > 0 ? size.width : parent->width());
    view_->setHeight(size.height > 0 ? size.height : parent->height());
    parent->addChild(view_);
    if (isLoaded_) return onLoad.raise();
    load();
}

void ImageItem::clear() {
    view_->destroy();
    view_ = nullptr;
    url_.clear();
    isLoaded_ = false;
}

void ImageItem::load() {
    ResourceManager& resources = *GameContext::resourceManager;
    // Here onLoad is raised before show() returns, so a handler that must hear it has to be added
    // before that call.
    if (resources.hasAsset(url_)) return take(resources.getAsset(url_).data<TesselImageJXObject>());
    // By then it may show another one.
    LoadItem& loading = resources.loadImage(
        url_, this,
        [this, url = url_](const TesselImageJXObject& picture) {
            if (url == url_ && !isLoaded_) take(picture);
        },
        std::max(view_->width(), view_->height()));
    loading.onError.add(this, [this, url = url_](const std::string& reason) {
        if (url != url_ || isLoaded_) return;
        onError.raise(reason);
        // After a failure the picture waits for onTryAgain, and is asked for again only if it is
        // still the wanted one and hasn't come meanwhile.
        GameContext::resourceManager->onTryAgain.addOnce(this, [this, url] {
            if (url == url_ && !isLoaded_) load();
        });
    });
}

void ImageItem::take(const TesselImageJXObject& picture) {
    isLoaded_ = true;
    view_->object().get<Image>()->setSprite(picture.object().get<Image>()->sprite());
    view_->setImageType(Image::Type::sliced);
    onLoad.raise();
}

}  // namespace wrenholt
