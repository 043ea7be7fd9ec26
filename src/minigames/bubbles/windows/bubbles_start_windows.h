// What comes before a game: the question whether to start it, and the shop for a life or a boost that is used
// up. Whoever closes them without a game leaves the game's window too.
#pragma once

#include "ui/windows/ui_window.h"
#include "ui/windows/windows.h"

namespace wrenholt {

// The frame of both: an item with its picture and what it is for.
class BubblesPromptWindow : public UIWindow {
public:
    void alignWindowPosition() override;
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

protected:
    explicit BubblesPromptWindow(std::string_view name);

    void initWindowResources() override;
    void onRefreshWindow() override;
    virtual void showPrompt() { showStart(); }

    // A life, and the button that takes it.
    void showStart();
    void showItem(const ItemMeta& item, const std::string& hint);
    void start();

private:
    ImageItem icon_;
};

class BubblesStartWindow : public BubblesPromptWindow {
public:
    BubblesStartWindow() : BubblesPromptWindow(Windows::BubblesStartWindow) {}
};

// Sells "itemMeta". Without one, and once the player has his life, it asks him to start.
class BubbleStartBoostBuyWindow : public BubblesPromptWindow {
public:
    BubbleStartBoostBuyWindow() : BubblesPromptWindow(Windows::BubblesStartAndBoostBuyWindow) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void showPrompt() override;
    void buy();
    void watchVideo();

    const ItemMeta* item_ = nullptr;
    bool videoRewardAvailable_ = true;
    int64_t stock_ = 0;  // what he had of it when the window opened
    ImageItem videoIcon_;
};

}  // namespace wrenholt
