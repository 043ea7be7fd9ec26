// Taps one object again and again while the pointer rests on it, and the longer it does, the more each tap
// counts: the object's smart action is given that as "quantityForTick".
#pragma once

#include "core/time/game_frame_timer.h"
#include "display/tools/sweeping_tool.h"

namespace wrenholt {

class WrenholtUserActionClickerObject final : public HeldTool {
public:
    static constexpr int MAX_QUANTITY_FOR_TICK = 1000;
    static constexpr float TIMER_DELAY_TIME = 0.3f;

    WrenholtUserActionClickerObject(ObjectBase& object, std::string cursorName);

    bool allowMultiTouch() const override { return false; }
    bool isAllowedForAction(const ObjectBase& obj) const override;

private:
    void init() override;
    void cleanUp() override;
    void onObjectOver(ObjectBase& obj) override;
    void onObjectOut(ObjectBase& obj) override;

    void addAction();
    void resetRun();

    const int initObjState_;
    GameFrameTimer actionTimer_{TIMER_DELAY_TIME};
    float totalSeconds_ = 0;  // that the pointer has rested
};

}  // namespace wrenholt
