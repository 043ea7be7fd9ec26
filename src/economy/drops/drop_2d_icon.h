// A picture that flies over the screen: it waits for its turn, fades in, flies in a curve to its end and
// tells there what was gained. Its kinds only fly otherwise; each says how in fly(), leg by leg:
//
//     travel({.to = wayPoint, .seconds = duration()}, [this] { ... land(); });
#pragma once

#include "display/tweens/ease_type.h"
#include "economy/drops/idrop_icon.h"

namespace wrenholt {

class Drop2DIcon : public IDropIcon {
public:
    static constexpr Size DROP_IMAGE_SIZE{65, 65};
    static constexpr float DROP_DELAY = 0.15f;

    // Unless the parameters say otherwise: the seconds between two to the same receiver, and the first alpha.
    explicit Drop2DIcon(DropItem& drop, float dropDelay = DROP_DELAY, float alpha = 1);
    ~Drop2DIcon() override { view_->destroy(); }

    bool withAppearAnimation = true;

protected:
    // From where it is and as large as it is. Places are those of its layer.
    struct Leg {
        Vec2 to;
        float seconds;
        EaseType easeX = EaseType::easeInQuad, easeY = easeX;
        // With a size it also goes from its first alpha to its last, if it has one.
        std::optional<Size> size = {};
        EaseType easeSize = EaseType::easeInOutQuad;
    };
    void travel(const Leg& leg, std::function<void()> then);

    // It stands at its start, and is about to be seen.
    virtual void prepare() {}
    virtual void fly();
    // Tells at the start what is gained, if the parameters want that.
    void announce();
    // Both end the drop, and this icon with it.
    void land();
    void landSilently();

    Vec2 position() const { return Vec2(view_->getPosition()); }
    Size startSize() const { return params_.startSize.value_or(DROP_IMAGE_SIZE); }
    Size endSize() const { return params_.endSize.value_or(DROP_IMAGE_SIZE); }
    const Vec2& end() const { return end_; }
    float duration() const { return duration_; }
    uint64_t receiver() const { return params_.target2dObject ? params_.target2dObject->id() : 0; }

    const Ref<IJXObject> view_;  // holds the picture

private:
    void begin() override;
    void fireDrop();
    void resize(const Size& size);

    float dropDelay_;
    float alpha_;
    Vec2 end_ = Vec2(0);
    float duration_ = 0;
};

}  // namespace wrenholt
