// The fonts of the game, for tests that lay out or draw texts.
#pragma once

#include <filesystem>

#include "support/temporary_folder.h"
#include "tessel/data/json.h"
#include "tessel/font/fonts.h"
#include "tessel/storage/files.h"

namespace tessel {

class TestFonts : private TemporaryFolder, public Fonts {
public:
    TestFonts() : Fonts(linkFiles(path())) {}

private:
    // The same folder that the content has, but with links to the system's fonts.
    static std::string linkFiles(const std::filesystem::path& folder) {
        const std::filesystem::path installed = "/usr/share/fonts/truetype";
        const std::string table = readFile("content/fonts/fonts.json").value();
        writeFile(folder / "fonts.json", table);
        const Json files = Json::parse(table)["files"];
        for (const auto& [name, file] : files.members())
            std::filesystem::create_symlink(installed / file.asText(), folder / name);
        return folder;
    }
};

}  // namespace tessel
