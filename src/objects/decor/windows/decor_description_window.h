// The window of a decoration that makes presents. It also tells what they come to, and how long it lives yet.
#pragma once

#include "objects/decor/present_factory.h"
#include "objects/decor/windows/decor_window_base.h"

namespace wrenholt {

class DecorDescriptionWindow : public DecorWindowBase {
public:
    static constexpr int STATE_REWARD = PresentFactory::STATE_REWARD;

    DecorDescriptionWindow()
        : DecorWindowBase("windows/DecorDescriptionWindow.json", {"collect", STATE_REWARD, "decor_reward"}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    PresentFactory* decor() const override { return decorOfKind<PresentFactory>(); }
    std::string decorDescription() const override;
    Ref<IJXObject> descriptionFooter() const override { return getChild("TotalRewardPanel"); }

    void showLife();

    ImageItem totalRewardImage_;
    CountdownText lifeTimer_;
};

}  // namespace wrenholt
