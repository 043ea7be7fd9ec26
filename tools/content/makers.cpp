/*
 * Plans what is to be made, without making it yet. plan gives each source a unit, or each folder
 * ending in ".sheet" one for its pictures together. A unit lists in "from" what its result hangs
 * on, and its make function does the work when called. The lists hold views and the functions hold
 * pointers, so the sources, the shared data and this object must outlive the units. Whatever a
 * make function comes to read belongs in "from" as well.
 */
#include "makers.h"

#include <filesystem>
#include <optional>
#include <regex>
#include <stdexcept>

#include "figure.h"
#include "layout.h"
#include "models.h"
#include "pattern.h"
#include "sound.h"
#include "versions.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

// "coins" of "items/coins.svg", if that is the ending.
std::optional<std::string> stem(const Source& source, std::string_view ending) {
    // A file called just like the ending has no name left and doesn't match.
    std::string name = fs::path(source.path).filename();
    if (!name.ends_with(ending) || name.size() == ending.size()) return {};
    return name.substr(0, name.size() - ending.size());
}

// An SVG may show others: where it has <picture of="PATH"/>, seen from its own folder.
std::vector<std::string> othersIn(const Source& svg) {
    // Matches this exact spelling only; another space or attribute makes it ordinary SVG.
    static const std::regex other("<picture of=\"([^\"]+)\"/>");
    std::vector<std::string> paths;
    for (std::sregex_iterator place(svg.bytes.begin(), svg.bytes.end(), other), end; place != end; ++place)
        paths.push_back((*place)[1]);
    return paths;
}

bool isPicture(const Source& source) {
    return stem(source, ".svg") || stem(source, ".recolor.json") || stem(source, ".pattern.json");
}

}  // namespace

// The parts are kept as text too, because "from" holds only views and needs a string that lives
// on.
Makers::Makers(const std::vector<const Source*>& sources, const Shared& shared)
    : shared_(shared), parts_(shared.parts.dump()) {
    for (const Source* source : sources)
        sources_[source->path] = source;
}

std::vector<Unit> Makers::plan() const {
    std::vector<Unit> units;
    std::map<std::string, std::vector<const Source*>> sheets;
    // The map is sorted by path, so the plan and the order within a sheet don't depend on the
    // order in which sources were given.
    for (const auto& [path, source] : sources_) {
        std::string folder = fs::path(path).parent_path();
        if (folder.ends_with(".sheet")) {
            sheets[folder].push_back(source);
        } else {
            units.push_back(unitOf(*source));
        }
    }
    for (const auto& [folder, sources] : sheets)
        units.push_back(sheetOf(folder, sources));
    return units;
}

Unit Makers::unitOf(const Source& source) const {
    Unit unit{source.path, fs::path(source.place).parent_path(), {source.bytes}, {}};
    // Must be asked before isPicture, since ".figure.svg" ends in ".svg" too.
    if (auto name = stem(source, ".figure.svg")) {
        addPicture(unit, source);
        unit.make = [this, &source, name] {
            std::vector<BuiltFile> files;
            for (const Picture& picture : drawFigure(*name, withOthers(source)))
                files.push_back({picture.name + ".png", png(picture)});
            return files;
        };
    } else if (isPicture(source)) {
        addPicture(unit, source);
        unit.make = [this, &source]() -> std::vector<BuiltFile> {
            Picture picture = pictureOf(source);
            return {{picture.name + ".png", png(picture)}};
        };
    } else if (auto name = stem(source, ".sound.json")) {
        // The maker's version and the voices count as well as the source, so a change to either
        // shows in "from".
        unit.from.insert(unit.from.end(), {versions::sounds, shared_.voices});
        unit.make = [this, &source, name]() -> std::vector<BuiltFile> {
            return {{*name + ".ogg", makeSound(source.bytes, shared_.voices)}};
        };
    } else if (auto name = stem(source, ".layout.json")) {
        unit.from.insert(unit.from.end(), {versions::layouts, parts_, shared_.palette});
        unit.make = [this, &source, name]() -> std::vector<BuiltFile> {
            Json layout = completeLayout(parseJson(source.bytes), shared_.parts, parseJson(shared_.palette));
            return {{*name + ".json", layout.dump()}};
        };
    } else if (stem(source, ".model.json")) {
        unit.from.insert(unit.from.end(), {versions::models, shared_.palette});
        unit.make = [this, &source] {
            // The shared palette replaces any that the recipe has.
            Json recipe = parseJson(source.bytes);
            recipe["palette"] = parseJson(shared_.palette);
            return buildModels(recipe);
        };
    } else {
        unit.make = [&source]() -> std::vector<BuiltFile> {
            return {{fs::path(source.path).filename(), source.bytes}};
        };
    }
    return unit;
}

// The folder gives the sheet its name and itself drops out of the place where the files go:
// "items/fruit.sheet" yields the name "fruit" and belongs in "items". There is at least one
// source, as plan makes the entry only when it adds one.
Unit Makers::sheetOf(const std::string& folder, const std::vector<const Source*>& sources) const {
    std::string name = fs::path(folder).stem();
    Unit unit{folder, fs::path(sources[0]->place).parent_path().parent_path(), {}, {}};
    for (const Source* source : sources) {
        // The path counts too, since the pictures are named after it.
        unit.from.push_back(source->path);
        unit.from.push_back(source->bytes);
        addPicture(unit, *source);
    }
    unit.make = [this, name, sources] {
        std::vector<Picture> pictures;
        for (const Source* source : sources) {
            try {
                pictures.push_back(pictureOf(*source));
            } catch (const std::exception& error) {
                // The unit only knows the folder, so the faulty picture is named here.
                throw std::runtime_error(fs::path(source->path).filename().string() + ": " + error.what());
            }
        }
        return sheet(name, std::move(pictures));
    };
    return unit;
}

// The path is seen from the source's folder and must be normalized to match a key: from
// "items/a.svg", "../b.svg" becomes "items/../b.svg" and then "b.svg".
const Source& Makers::sourceBeside(const Source& source, const std::string& path) const {
    auto found = sources_.find((fs::path(source.path).parent_path() / path).lexically_normal());
    if (found == sources_.end()) throw std::runtime_error("There is no picture \"" + path + "\"");
    return *found->second;
}

// The SVG whose colors a recipe changes.
const Source* Makers::originalOf(const Source& recipe) const {
    return &sourceBeside(recipe, parseJson(recipe.bytes).at("of"));
}

// Goes by the places in the SVG itself. What an inserted picture shows in its turn is not looked
// up, and addPicture lists the same single level.
std::string Makers::withOthers(const Source& svg) const {
    std::string whole = svg.bytes;
    for (const std::string& path : othersIn(svg)) {
        const std::string place = "<picture of=\"" + path + "\"/>";
        whole.replace(whole.find(place), place.size(), sourceBeside(svg, path).bytes);
    }
    return whole;
}

// Mirrors what pictureOf reads: a plain SVG hangs on the pictures it shows, a recoloring on the
// palette and its original, a pattern on the palette alone.
void Makers::addPicture(Unit& unit, const Source& source) const {
    unit.from.push_back(versions::pictures);
    const bool isDrawn = stem(source, ".svg").has_value();
    if (!isDrawn) unit.from.push_back(shared_.palette);
    if (stem(source, ".pattern.json")) return;
    // A missing or broken original must not stop the planning of the other units.
    try {
        if (!isDrawn) unit.from.push_back(originalOf(source)->bytes);
        for (const std::string& path : isDrawn ? othersIn(source) : std::vector<std::string>())
            unit.from.push_back(sourceBeside(source, path).bytes);
    } catch (const std::exception&) {
        // Drawing it will tell what is wrong.
    }
}

// Throws for a source that is no picture, which can happen in a sheet, where plan takes whatever
// lies in the folder.
Picture Makers::pictureOf(const Source& source) const {
    if (auto name = stem(source, ".svg")) return drawSvg(*name, withOthers(source));
    if (auto name = stem(source, ".pattern.json")) return drawPattern(*name, source.bytes, shared_.palette);
    if (auto name = stem(source, ".recolor.json")) {
        return drawSvg(*name, recolored(originalOf(source)->bytes, source.bytes, shared_.palette));
    }
    throw std::runtime_error("is no picture");
}

}  // namespace wrenholt
