#include "tessel/platform/device.h"

#include <SDL2/SDL.h>
#include <limits>
#include <sys/utsname.h>
#include <unicode/locid.h>
#include <unistd.h>

#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/platform/files.h"
#include "tessel/platform/folders.h"

namespace tessel {
namespace {

std::string randomId() {
    std::array<uint8_t, 16> bytes;
    if (getentropy(bytes.data(), bytes.size()) != 0)
        throw ApplicationError("The system has no random numbers");
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::string loadOrMakeId() {
    std::filesystem::path path = Folders::instance().data() / "device";
    std::optional<std::string> stored = readFile(path);
    if (stored && !stored->empty()) return *stored;

    std::string id = randomId();
    // An id that is only unreadable today must not be lost: the player's estate hangs on it.
    bool unreadable = !stored && std::filesystem::exists(path);
    if (!unreadable) writeFile(path, id);
    return id;
}

bool mayBeOpened(std::string_view address) {
    for (std::string_view start : {"http://", "https://", "mailto:"})
        if (equalIgnoringCase(address.substr(0, start.size()), start)) return true;
    return false;
}

// Mail texts are put together from what people wrote, so spaces, quotes and the like are coded here.
std::string withoutBareCharacters(std::string_view address) {
    std::string coded;
    for (unsigned char c : address) {
        if (c <= ' ' || c >= 0x7F || std::string_view("\"<>\\^`{|}").find(c) != std::string_view::npos)
            coded += fmt::format("%{:02X}", c);
        else
            coded += c;
    }
    return coded;
}

}  // namespace

Device::Device(std::string packageId) : packageId_(std::move(packageId)), id_(loadOrMakeId()) {}

std::string Device::language() const {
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
    return error ? std::numeric_limits<int64_t>::max() : static_cast<int64_t>(space.available);
}

std::string Device::clipboard() const {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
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
    if (SDL_OpenURL(withoutBareCharacters(address).c_str()) == 0) return true;
    logWarning("Can't open an address: {}", SDL_GetError());
    return false;
}

bool Device::screenMaySleep() const {
    return SDL_IsScreenSaverEnabled();
}

void Device::setScreenMaySleep(bool maySleep) {
    maySleep ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

}  // namespace tessel
