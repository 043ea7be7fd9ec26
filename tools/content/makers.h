// Which maker turns which sources into files. The ending of a source decides; what has none of the endings
// below is taken as it is.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "built_file.h"
#include "json.h"
#include "picture.h"
#include "source.h"

namespace wrenholt {

// What all makers may use.
struct Shared {
    std::string palette;
    std::string voices;
    Json parts;
};

// Something to be made by itself: a picture, a sheet of them, a sound, the models of a recipe.
struct Unit {
    std::string path;    // of the source, to tell people
    std::string folder;  // where the files belong, from the feature's folder on
    std::vector<std::string_view> from;
    std::function<std::vector<BuiltFile>()> make;
};

class Makers {
public:
    Makers(const std::vector<const Source*>& sources, const Shared& shared);

    // They use this object and the sources when they make.
    std::vector<Unit> plan() const;

private:
    Unit unitOf(const Source& source) const;
    Unit sheetOf(const std::string& folder, const std::vector<const Source*>& sources) const;
    const Source* originalOf(const Source& recipe) const;
    const Source& sourceBeside(const Source& source, const std::string& path) const;
    std::string withOthers(const Source& svg) const;
    void addPicture(Unit& unit, const Source& source) const;
    Picture pictureOf(const Source& source) const;

    const Shared& shared_;
    std::string parts_;
    std::map<std::string, const Source*> sources_;
};

}  // namespace wrenholt
