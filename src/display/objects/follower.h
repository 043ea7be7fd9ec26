// Keeps a display object with something that moves:
//
//     Follower::add(label, [this] { UIAlignHelper::alignElementToObject(label_, hen_, Side::Top); });
//
// It is called in every frame when all else has moved, the camera too, and before anything is drawn: so what
// follows never lags. It ends with the display object.
#pragma once

#include <functional>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class Follower final : public tessel::Component {
public:
    static void add(const Ref<IJXObject>& view, std::function<void()> follow) {
        if (view) view->object().add<Follower>(std::move(follow));
    }

    explicit Follower(std::function<void()> follow)
        : Component(tessel::Steps::lateUpdate), follow_(std::move(follow)) {}

    // A copy stays where it is.
    std::shared_ptr<Component> copy() const override {
        return std::make_shared<Follower>([] {});
    }

private:
    void lateUpdate(float) override { follow_(); }

    std::function<void()> follow_;
};

}  // namespace wrenholt
