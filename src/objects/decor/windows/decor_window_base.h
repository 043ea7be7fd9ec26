// A decoration that gives something from time to time, its "decorItem": what it is, what it gives, and either
// how long that takes yet or the button that takes it.
#pragma once

#include "ui/controls/countdown_text.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BuildingBase;
struct RewardItem;

class DecorWindowBase : public UIWindow {
public:
    static constexpr float DESCRIPTION_PANEL_TOP_BORDER_OFFSET = 17,
                           DESCRIPTION_PANEL_DESCRIPTION_AND_TOTAL_REWARD_OFFSET = 12,
                           DESCRIPTION_PANEL_BOTTOM_BORDER_OFFSET = 17;
    static constexpr Size DECOR_IMAGE_SIZE{200, 200}, REWARD_BIG_IMAGE_SIZE{100, 100},
        REWARD_SMALL_IMAGE_SIZE{85, 85};

    void alignWindowPosition() override;

protected:
    struct Yield {
        std::string_view drop;
        int state;  // in which it is ready
        std::string_view videoTrigger;
    };
    DecorWindowBase(std::string resourcePath, const Yield& yield);

    // These have work to do: whoever has more to show calls them first.
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    // Null if it is gone, or of another kind.
    virtual BuildingBase* decor() const = 0;
    template <class Kind>
    Kind* decorOfKind() const {
        return dynamic_cast<Kind*>(decorItem_.get());
    }
    virtual std::string decorDescription() const = 0;
    // What stands below that on the same panel.
    virtual Ref<IJXObject> descriptionFooter() const { return nullptr; }

    bool isReady() const;
    std::string rewardIconUrl() const;

private:
    void initBeforeShow() override;

    std::vector<RewardItem> rewards() const;
    void showDescription();
    void showReward();
    void rotateBackground();

    void onTakeRewardClick();
    void improve();
    void watchBonusVideo();

    Yield yield_;
    tessel::Handle<ObjectBase> decorItem_;
    ImageItem decorImage_, rewardImage_;
    CountdownText rewardTimer_;
    EdgePins buttonPins_;
    float descriptionTop_ = 0;
};

}  // namespace wrenholt
