/*
 * Carries out the platform's requests with the engine, screen and device of the machine. A mail
 * goes out as a "mailto" address that the device opens, and its attachment is first written to the
 * cache folder so that the address can name a file. The user data starts with the base class's
 * lines, and those of the device follow.
 */
#include "platform/wrappers/native_platform_wrapper.h"

#include "core/config/static_config.h"
#include "core/startup/shortcuts.h"
#include "social/chat/chat_manager.h"
#include "tessel/data/coding.h"
#include "tessel/data/format.h"
#include "tessel/engine.h"
#include "tessel/storage/files.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// The chat's socket is closed before the engine is told to quit, and only if there is a chat
// manager.
void NativePlatformWrapper::closeApplication() {
    if (ChatManager::exists()) ChatManager::instance().closeSocket();
    tessel::Engine::instance().quit();
}

// The server names the lowest version it takes: if that is 120, builds 120 and 121 pass and 119
// doesn't.
bool NativePlatformWrapper::revisionIsSupported(const tessel::Json& revisions) const {
    return revisions["MobBundleVersionCode"].asInt() <= StaticConfig::MobBundleVersionCode;
}

bool NativePlatformWrapper::fullScreen() const {
    return tessel::Screen::instance().fullScreen();
}

void NativePlatformWrapper::setFullScreen(bool fullScreen) {
    tessel::Screen::instance().setFullScreen(fullScreen);
}

// The receiver comes from the server, which may add no fields of its own to the letter.
void NativePlatformWrapper::sendEmail(const Email& email) {
    const auto attachment = tessel::writeLogFile(tessel::Folders::instance().cache(), email.attachmentName,
                                                 email.attachmentContent);
    // Encoding turns "&" into "%26", so a text can't end its field early. The receiver keeps "@"
    // and "+", which addresses use.
    std::string address =
        fmt::format("mailto:{}?subject={}&body={}", tessel::percentEncoded(email.receiver, "-._~+@"),
                    tessel::percentEncoded(email.subject), tessel::percentEncoded(email.body));
    if (attachment) address += "&attachment=" + tessel::percentEncoded(attachment->native());
    // The message tells the player whom to write to, so it is left out when there is no receiver.
    if (!tessel::Device::instance().openAddress(address) && !email.receiver.empty())
        MessageBoxUtil::showMessage(tessel::formatText(localized("openAddressYourself"), email.receiver));
}

std::string NativePlatformWrapper::readableUserData() const {
    const tessel::Device& device = tessel::Device::instance();
    return PlatformApiWrapper::readableUserData() +
           fmt::format("{} {}\n{} {}\n", localized("user_data_platform", ':'), device.platform(),
                       localized("user_data_os", ':'), device.systemText());
}

}  // namespace wrenholt
