// A set of resources with an index: what is packaged with the program, and each bundle. The index is an
// object from a resource's path without ending to its kind and files:
//   "tilvane/gui/icons": {"kind": "sheet", "file": "tilvane/gui/icons.png", "sprites":
//   "tilvane/gui/icons.tpsheet"}
// The kinds are texture, sheet, model, text, sound, font and bytes.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "json.h"
#include "source.h"

namespace wrenholt {

struct MadeFile {
    std::string path;            // of the source
    std::string name;            // where it belongs
    std::filesystem::path file;  // where it lies now
};

Json makeIndex(const std::vector<MadeFile>& files, Faults& faults);

// The address of a file, from the feature's folder on, as the game asks for it: models and sounds have other
// endings, and pictures of items lie at most one folder deep: items/crops/red/apple.png is asked for as
// items/crops/red-apple.png.
std::string addressOf(const std::string& name);

// The file names under which the game finds what is in a packed file: the last part of its address, or
// those of a sheet's sprites, which lie in the sheet as in a folder.
std::vector<std::string> gameNames(const MadeFile& file);

}  // namespace wrenholt
