#include "ui/windows/message_box_util.h"

#include "core/data/log.h"
#include "core/time/timer_helper.h"

namespace wrenholt {
namespace {

constexpr float timeToRead = 3;

}  // namespace

void MessageBoxUtil::showMessage(const std::string& descriptionText, const std::string& button1Text,
                                 std::function<void()> button1Action, const std::string& titleText) {
    Log::i(fmt::format("{} {} [{}]", titleText, descriptionText, button1Text), LogTag::UI);
    if (button1Action) TimerHelper::setTimeout(std::move(button1Action), timeToRead);
}

void MessageBoxUtil::showAsk(const std::string& descriptionText, const std::string& button1Text,
                             std::function<void()> button1Action, const std::string& button2Text,
                             std::function<void()> button2Action) {
    showMessage(descriptionText, button1Text, std::move(button1Action), {});
}

}  // namespace wrenholt
