// What comes with the program and is there before any download: layouts, fonts, sounds, pictures, models. It
// is found by its path without ending, and stays once it was loaded.
//
//     std::shared_ptr<Texture> dirt = Resources::instance().find<Texture>("textures/dirt");    // at once
//     std::shared_ptr<AssetRequest> request = Resources::instance().load("models/alpaca");     // later
#pragma once

#include <filesystem>

#include "tessel/assets/package.h"
#include "tessel/base/service.h"

namespace tessel {

class Resources : public Service<Resources> {
public:
    // The folder holds an index.json.
    explicit Resources(const std::filesystem::path& folder);

    // Where the files themselves lie.
    const std::filesystem::path& folder() const { return folder_; }

    bool has(std::string_view path) const { return package_.has(path); }
    std::shared_ptr<AssetRequest> load(const std::string& path) { return package_.load(path); }
    std::shared_ptr<AssetRequest> loadNow(const std::string& path) { return package_.loadNow(path); }
    // Forgets what was loaded. Whoever took something keeps it.
    void clear() { package_.clear(); }

    // Loads it within this call. Null if there is none, or if it is of another kind.
    template <class Type>
    std::shared_ptr<Type> find(const std::string& path) {
        const Asset& asset = loadNow(path)->asset();
        const auto* found = std::get_if<std::shared_ptr<Type>>(&asset);
        return found ? *found : nullptr;
    }

private:
    std::filesystem::path folder_;
    Package package_;
};

}  // namespace tessel
