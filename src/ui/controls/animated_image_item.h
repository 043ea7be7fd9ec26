// Shows one animated picture by its address, as an ImageItem does a still one:
//
//     mill_.onLoad.add(this, [this] { mill_.view()->playAnimation("turn"); });
//     mill_.show(ResourcePaths::getUiModelUrl("mill/mill.fbx"), getChild("MillAnchor"), 100);
#pragma once

#include "display/views/tessel_animated_image_jx_object.h"

namespace wrenholt {

class AnimatedImageItem : public tessel::Trackable {
public:
    AnimatedImageItem() = default;
    ~AnimatedImageItem() override { view_->destroy(); }
    AnimatedImageItem(const AnimatedImageItem&) = delete;
    AnimatedImageItem& operator=(const AnimatedImageItem&) = delete;

    // Asked for the same picture again, it leaves that as it is. Without an address it shows nothing.
    void show(const std::string& url, const Ref<IJXObject>& parent, float scale = 1,
              const Vec2& offset = Vec2(0));
    void clear();

    // What plays and stops its animations. Null until the picture is there.
    const Ref<TesselAnimatedImageJXObject>& view() const { return view_; }
    const std::string& url() const { return url_; }

    tessel::Event<> onLoad;                     // whenever it is asked for, as soon as it is there
    tessel::Event<const std::string&> onError;  // with the reason

private:
    Ref<TesselAnimatedImageJXObject> view_;
    std::string url_;
};

}  // namespace wrenholt
