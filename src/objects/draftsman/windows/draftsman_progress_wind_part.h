// The research that is under way: how far it has come, and what it costs to have it now.
#pragma once

#include "objects/draftsman/factory_draftsman.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class DraftsmanProgressWindPart : public WindowPart {
public:
    static constexpr float IMAGE_WIDTH = 150, IMAGE_HEIGHT = 150;

    using WindowPart::WindowPart;

    void onSetup(const tessel::Handle<FactoryDraftsman>& factory) { factory_ = factory; }
    void onCraftFinish();

private:
    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override;
    bool needSubscribeForParentRefresh() const override { return false; }

    // Below 1 if nothing is under way.
    int64_t secondsLeft() const;
    std::string speedUpPrice() const;
    void onTickHandler();
    void onSpeedUpResearchButtonClick();

    tessel::Handle<FactoryDraftsman> factory_;
    std::optional<ProgressBarBase> progressBar_;
    ImageItem itemImage_;
};

}  // namespace wrenholt
