// The window of a decoration that is picked.
#pragma once

#include "objects/decor/pick_decor_base.h"
#include "objects/decor/windows/decor_window_base.h"

namespace wrenholt {

class PickDecorDescriptionWindow : public DecorWindowBase {
public:
    // This kind is ready in its waiting state, so isReady() compares with that.
    static constexpr int STATE_REWARD = PickDecorBase::STATE_WAIT;

    PickDecorDescriptionWindow()
        : DecorWindowBase("windows/PickDecorDescriptionWindow.json",
                          {"pick", STATE_REWARD, "pick_decor_reward"}) {}

private:
    PickDecorBase* decor() const override { return decorOfKind<PickDecorBase>(); }
    // Uses decor() untested: the base asks for the description only after a refresh has found a
    // decoration.
    std::string decorDescription() const override { return decor()->descriptionText(); }
};

}  // namespace wrenholt
