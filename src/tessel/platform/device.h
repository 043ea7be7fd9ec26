// The machine and its system, as far as the program needs to know them or asks something of them.
#pragma once

#include <cstdint>
#include <string>

#include "tessel/base/service.h"

namespace tessel {

class Device : public Service<Device> {
public:
    // Needs the Folders and the Secrets. The package's id is what stores and servers know the program by.
    explicit Device(std::string packageId);

    // Another one for each installation, and the same for ever. It stands nowhere on the disk, as it is also
    // the secret of the player's login: never log or show it.
    const std::string& id() const { return id_; }
    const std::string& packageId() const { return packageId_; }

    static std::string language();   // two or three letters: "de"
    std::string platform() const;    // "Linux"
    std::string systemText() const;  // with its version, for people to read
    int64_t freeSpace() const;       // bytes for the program's data; the largest number if unknown

    // Both need a Screen.
    std::string clipboard() const;
    void setClipboard(const std::string& text);

    // Shows an address in the browser or the mail program. False for one that isn't http, https or mailto.
    bool openAddress(const std::string& address);

    // Whether the screen may go dark while nobody moves a finger. At first it may not.
    void setScreenMaySleep(bool maySleep);
    // Whether the game goes on while its window is hidden.
    bool runsInBackground() const { return runsInBackground_; }
    void setRunsInBackground(bool runs) { runsInBackground_ = runs; }

private:
    std::string packageId_;
    std::string id_;
    bool runsInBackground_ = false;
};

}  // namespace tessel
