// The windows that announce something before it starts and after it ends: a large picture, somebody who
// tells of it, and one button.
#pragma once

#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TaskBase;
class TaskEventBase;

class PromoWindowBase : public UIWindow {
public:
    void alignWindowPosition() override;

protected:
    struct Announcement {
        std::string title, descriptionHeader, description;
        std::string illustration, character;  // addresses
    };

    explicit PromoWindowBase(std::string resourcePath)
        : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}) {}

    void announce(const Announcement& announcement);
    void showBeginning();
    void showEnding(const std::string& description);
    virtual void onPlayButtonClick() { closeWindow(); }

private:
    static constexpr Size BACK_ILLUSTRATION_SIZE{913, 629}, CHARACTER_IMAGE_SIZE{290, 628};

    void initWindowResources() override;

    FullScreenFrame frame_;
    ImageItem illustrationImageItem_, characterImageItem_;
};

// Is given the "taskEvent". However it is closed, a campaign that waits to start does so, and one that waits
// for its finish has it.
class PromoTaskEventWindow : public PromoWindowBase {
public:
    PromoTaskEventWindow() : PromoWindowBase("windows/PromoTaskEventWindow.json") {}

private:
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;
    void leave();

    tessel::Handle<TaskEventBase> taskEvent_;
};

// Is given the "task". However it is closed, it doesn't come again for the same news.
class PromoTaskWindow : public PromoWindowBase {
public:
    PromoTaskWindow() : PromoWindowBase("windows/PromoTaskWindow.json") {}

    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onPlayButtonClick() override;
    TaskBase* task() const;

    std::optional<int> taskId_;
};

}  // namespace wrenholt
