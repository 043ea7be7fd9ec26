/*
 * Finds a font's file by its usual path or else by its bare name, in the system's folders before
 * the user's own.
 */
#include "fonts.h"

#include <cstdlib>

#include "build.h"

namespace fs = std::filesystem;

namespace wrenholt {

fs::path installedFont(const fs::path& path) {
    const fs::path usual = "/usr/share/fonts/truetype" / path;
    if (fs::exists(usual)) return usual;
    const char* home = std::getenv("HOME");
    for (const fs::path& folder : {fs::path("/usr/share/fonts"), fs::path("/usr/local/share/fonts"),
                                   fs::path(home ? home : "/") / ".local/share/fonts"}) {
        // Iterating over a folder that doesn't exist would throw a filesystem error before the
        // other folders had their turn.
        if (!fs::exists(folder)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().filename() == path.filename()) return entry.path();
    }
    throw ContentError("the font " + path.filename().string() + " isn't installed");
}

}  // namespace wrenholt
