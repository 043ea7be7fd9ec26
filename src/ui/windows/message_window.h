// The box that MessageBoxUtil shows. Each message gets one of its own.
#pragma once

#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class MessageWindow : public UIWindow {
public:
    MessageWindow();
    // It stays usable under a second one.
    void deactivate(UIWindow&) override {}

private:
    void initWindowResources() override;
    void initPlatformDependecies() override {}
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override;

    void showButton(const Ref<IJXObject>& button, const std::string& label);
    void showPrice(const Ref<IJXObject>& button, const RewardItem& cost);
    void accept() { answer(wndDescriptor_.button1Action); }
    void cancel() { answer(wndDescriptor_.button2Action); }
    void answer(std::function<void()> action);

    MessageWindowDescriptor wndDescriptor_;
    Ref<TesselTextFieldJXObject> title_, description_;
    Ref<IJXObject> okay_, warningAccept_, warningCancel_, askAccept_, askCancel_, firstCost_, secondCost_;
};

}  // namespace wrenholt
