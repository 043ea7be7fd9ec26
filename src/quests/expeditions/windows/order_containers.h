// The four looks of an order's line. Each is a part of the prepare window, and is refreshed by its line.
#pragma once

#include "quests/expeditions/expedition_window_data.h"
#include "quests/expeditions/windows/traveller_reward_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

struct TaskGoal;

class OrderContainer : public WindowPart {
public:
    using WindowPart::WindowPart;

    void onSetup(const ExpeditionOrderWindowData& data);

protected:
    // The slot is there while this is called.
    virtual void showOrder() = 0;
    // Null once they are gone, which any answer of the server may bring about.
    TaskBase* task() const { return data_.isThere() ? data_.task() : nullptr; }
    const TaskGoal* goal() const;
    void sendForOrder(std::string_view command) const;
    void showProduct();

    ExpeditionOrderWindowData data_;
    ImageItem product_;

private:
    bool needSubscribeForParentRefresh() const override { return false; }
};

// What the two have that tell how many goods there are, and what they bring.
class OpenOrderContainer : public OrderContainer {
public:
    using OrderContainer::OrderContainer;

protected:
    void initResources() override;
    void showOrder() override;

private:
    std::optional<MultipartTextField> quantity_;
    TravellerRewardsPanel<TravellerTaskRewardIcon> rewards_{*this, 2, {127, 50}};
};

class ActiveTaskContainer : public OpenOrderContainer {
public:
    using OpenOrderContainer::OpenOrderContainer;

private:
    void initResources() override;
    void showOrder() override;
    void onRemoveFromScene() override { timer_.stop(); }
    void onRejectClick();
    void onHelpClick();
    void onDevClick();
    std::string hint() const;  // a mystery has none

    CountdownText timer_;
};

class ReadyTaskContainer : public OpenOrderContainer {
public:
    using OpenOrderContainer::OpenOrderContainer;

private:
    void initResources() override;
    void onCompleteClick();
};

class CompletedTaskContainer : public OrderContainer {
public:
    using OrderContainer::OrderContainer;

private:
    void showOrder() override;
};

class WaitTaskContainer : public OrderContainer {
public:
    static constexpr float VIDEO_ICON_IMAGE_WIDTH = 74, VIDEO_ICON_IMAGE_HEIGHT = 65;

    using OrderContainer::OrderContainer;

private:
    void initResources() override;
    void showOrder() override;
    void onRemoveFromScene() override { timer_.stop(); }
    int64_t secondsLeft() const {
        return data_.isThere() && data_.isDeclined() ? data_.timeToDiclineSec() : 0;
    }
    bool isVideoEnable() const;
    void onSpeedUpClick();
    void onVideoClick();
    void onSpeedUpForVideoClick();
    void speedUp(std::string_view source) const;

    CountdownText timer_;
};

}  // namespace wrenholt
