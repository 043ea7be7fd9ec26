/*
 * Keeps a list of those who wait and shows the spinner while it has entries. showProgress() and
 * hideProgress() change the list, but whether the spinner is seen, how it is turned and what it
 * says is settled in onUpdate(), so a change shows with the next update. The order of the list
 * matters, because messageToShow() reads it from the end.
 */
#include "ui/windows/scene_game_progress_manager.h"

#include <ranges>

#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

constexpr float SLOW_INTERNET_MESSAGE_TIME = 4;
constexpr float degreesPerSecond = 225;

const TextFormat commentFormat = [] {
    TextFormat format(26, "/font/Tahoma-Bold-Ex.otf", Align::MiddleCenter, "#ffffff", HorWrapMode::Wrap);
    format.outline = {2, 2, "#5c3826"};
    return format;
}();

}  // namespace

SceneGameProgressManager::SceneGameProgressManager() : UIEntity("Spinner") {
    UIContext::instance().progress->addChild(view());
    textComment_ = IJXObject::make<TesselTextFieldJXObject>("comment", commentFormat);
    textComment_->setWidth(700);
    textComment_->setHeight(120);
    textComment_->setY(-130);
    view()->addChild(textComment_);
    GameContext::framesListener->add(this, &SceneGameProgressManager::onUpdate);
}

void SceneGameProgressManager::showProgress(const tessel::Trackable& forObject, WithText withText,
                                            std::string message) {
    // Found by address. One who waits already gets a new message but no second entry, and keeps
    // his place in the order.
    const auto known =
        std::ranges::find(waiting_, &forObject, [](const Waiting& one) { return one.who.get(); });
    if (known != waiting_.end()) {
        known->message = std::move(message);
        return;
    }
    logo_.show(ResourcePaths::getGuiUrl("gui_loader_embedpack1/logo_progress.png"), view(), {88, 99});
    ring_.show(ResourcePaths::getGuiUrl("gui_loader_embedpack1/logo_progress_active.png"), view(),
               {140, 140});
    ring_.view()->setAlpha(0.85f);
    waiting_.push_back({&forObject, withText, std::move(message)});
}

void SceneGameProgressManager::hideProgress(const tessel::Trackable& forObject) {
    std::erase_if(waiting_, [&](const Waiting& one) { return one.who == &forObject; });
}

void SceneGameProgressManager::onUpdate(float deltaTime) {
    // Comes before the list is tested, or one who is gone would keep the spinner up for another
    // update.
    std::erase_if(waiting_, [](const Waiting& one) { return !one.who; });
    view()->setActive(!waiting_.empty());
    // Counts for the whole list, not for each entry: who joins after 5 seconds with text but no
    // message gets the slow connection text at once. It starts from 0 when the list has been empty
    // at an update.
    totalTime_ = waiting_.empty() ? 0 : totalTime_ + deltaTime;
    if (waiting_.empty()) return;
    // A full turn takes 360 / 225 = 1.6 seconds. The remainder keeps the angle small, so it loses
    // no precision in a long wait.
    ring_.view()->setRotationZ(std::fmod(ring_.view()->rotationZ() - degreesPerSecond * deltaTime, 360.0f));
    textComment_->setText(messageToShow());
}

// Of whoever came last and wants one.
std::string SceneGameProgressManager::messageToShow() const {
    // One without a message gives way to those before him until the time is up. If A waits with
    // "Saving" and then B with text but no message, "Saving" shows at 2 seconds and the slow
    // connection text at 5.
    for (const Waiting& one : std::views::reverse(waiting_)) {
        if (one.withText == WithText::no) continue;
        if (!one.message.empty()) return one.message;
        if (totalTime_ > SLOW_INTERNET_MESSAGE_TIME) return GameContext::text->getSlowInternetString();
    }
    return {};
}

}  // namespace wrenholt
