/*
 * Answers questions about the machine and hands small requests to the system through SDL, ICU,
 * uname and the filesystem library. The device's secret is fetched once, in the constructor, while
 * system facts are asked for anew at each call. Where the system refuses, callers get a fallback
 * value or the log gets a warning.
 */
#include "tessel/platform/device.h"

#include <SDL2/SDL.h>
#include <limits>
#include <sys/utsname.h>
#include <unicode/locid.h>

#include "tessel/base/enums.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/platform/folders.h"
#include "tessel/platform/screen.h"
#include "tessel/storage/secrets.h"

namespace tessel {
namespace {

bool mayBeOpened(std::string_view address) {
    for (std::string_view start : {"http://", "https://", "mailto:"})
        if (equalIgnoringCase(address.substr(0, start.size()), start)) return true;
    return false;
}

}  // namespace

Device::Device(std::string packageId)
    : packageId_(std::move(packageId)), id_(Secrets::instance().secretFor("device")) {}

std::string Device::language() {
    return icu::Locale::getDefault().getLanguage();
}

std::string Device::platform() const {
    return SDL_GetPlatform();
}

std::string Device::systemText() const {
    utsname system;
    if (uname(&system) != 0) return platform();
    return fmt::format("{} {} {}", system.sysname, system.release, system.machine);
}

int64_t Device::freeSpace() const {
    std::error_code error;
    auto space = std::filesystem::space(Folders::instance().data(), error);
    // On an error the library sets available to its largest unsigned value, which the cast would
    // turn into -1, less than any need.
    return error ? std::numeric_limits<int64_t>::max() : static_cast<int64_t>(space.available);
}

std::string Device::clipboard() const {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    // SDL allocated the text, so it goes back through SDL_free, and only after the copy is made.
    SDL_free(text);
    return copy;
}

void Device::setClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0) logWarning("Can't copy: {}", SDL_GetError());
}

bool Device::openAddress(const std::string& address) {
    if (!mayBeOpened(address)) {
        logWarning("This address is not opened: {}", address);
        return false;
    }
    if (Screen::running() && Screen::instance().offscreen()) return true;  // nobody is there to look
    // Mail texts are put together from what people wrote, blanks and quotes included.
    std::string coded = percentEncoded(address, "-._~:/?#[]@!$&'()*+,;=%");
    if (SDL_OpenURL(coded.c_str()) == 0) return true;
    logWarning("Can't open an address: {}", SDL_GetError());
    return false;
}

void Device::setScreenMaySleep(bool maySleep) {
    maySleep ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

}  // namespace tessel
