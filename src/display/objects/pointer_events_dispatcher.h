// What makes an object of the interface catch the pointer and the wheel, and tells its display object of
// them.
#pragma once

#include "tessel/ui/pointer.h"

namespace wrenholt {

class PointerEventsDispatcher final : public tessel::PointerReceiver {
public:
    void pointerEntered(const tessel::Vec2& pointer) override;
    void pointerExited(const tessel::Vec2& pointer) override;
    void pointerPressed(const tessel::Vec2& pointer) override;
    void pointerReleased(const tessel::Vec2& pointer) override;
    void pointerClicked(const tessel::Vec2& pointer) override;

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<PointerEventsDispatcher>(*this);
    }
};

class ScrollEventDispatcher final : public tessel::WheelReceiver {
public:
    void wheelTurned(float steps, const tessel::Vec2& pointer) override;

    std::shared_ptr<Component> copy() const override {
        return std::make_shared<ScrollEventDispatcher>(*this);
    }
};

}  // namespace wrenholt
