/*
 * Turns the source folders into the finished output: it reads and sorts the sources, joins
 * definitions and texts, has further files made from them, packs these, checks references and
 * writes the result. The steps share one list of sources, to which the other lists point, and one
 * collection of faults. Faults don't stop the run where they are found but are thrown together,
 * before the output folder is written. Later steps need the results of earlier ones, so their
 * order matters.
 */
#include "build.h"

#include <algorithm>
#include <deque>
#include <fmt/format.h>
#include <map>

#include "definitions.h"
#include "fonts.h"
#include "habits.h"
#include "makers.h"
#include "packing.h"
#include "quoted_numbers.h"
#include "references.h"
#include "season_looks.h"
#include "tables.h"
#include "texts.h"
#include "workshop.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

// What the engine itself needs lies in folders of its own beside the features, all of it packaged.
const std::map<std::string, std::string> engineFolders = {{"fonts", "packaged/font/"},
                                                          {"shaders", "packaged/shaders/"}};

// Good for one run, as run() moves the report and the tables out of the object.
class Build {
public:
    explicit Build(const ContentFolders& folders) : folders_(folders), workshop_(folders.cache) {}

    ContentReport run() {
        readSources();
        Definitions definitions = joinDefinitions(definitions_, fields_, faults_);
        describeModels(definitions.config, files_);
        std::map<std::string, Json> languages = joinTexts(texts_, faults_);
        quoteNumbers(languages, definitions.config, faults_);
        // The makers get shared_, so the parts must be in it before makeFiles.
        shared_.parts = definitions.parts;

        makeFiles();
        // Comes after makeFiles, which adds the made files to the packing; the season looks and
        // the checks of references then work with what was packed.
        packing_.finish();
        addSeasonLooks(definitions.config["items_by_name"], packing_.bareNames());
        checkReferences(definitions.config);
        // The last chance to stop: beyond this line the config is moved away and the output folder
        // is written.
        if (!faults_.lines().empty()) throw ContentError(fmt::format("{}", fmt::join(faults_.lines(), "\n")));

        writeTables(std::move(definitions.config), std::move(languages), output_);
        output_.writeTo(folders_.output);
        report_.made = workshop_.made();
        if (!report_.made.empty()) workshop_.tidy();
        return std::move(report_);
    }

private:
    void readSources() {
        report_.read.push_back(folders_.sources);
        for (const auto& entry : fs::recursive_directory_iterator(folders_.sources)) {
            // Noted before the filter, so folders count too: a file added to one changes the
            // result although no file read so far has changed.
            report_.read.push_back(entry.path());
            std::string name = entry.path().filename();
            if (!entry.is_regular_file() || name[0] == '.' || name.ends_with(".md") || name.ends_with("~"))
                continue;
            std::string path = fs::relative(entry.path(), folders_.sources);
            // "farm/texts/en.json" gives the feature "farm" and the place "texts/en.json". Files
            // right at the top belong to no feature; the palette and the voices among them are
            // read by name below.
            size_t slash = path.find('/');
            if (slash == std::string::npos) continue;
            std::string feature = path.substr(0, slash), place = path.substr(slash + 1);
            auto engine = engineFolders.find(feature);
            // "shaders/a.frag" gets the place "packaged/shaders/a.frag" and is then sorted like a
            // packaged file of any feature.
            if (engine != engineFolders.end()) place = engine->second + place;
            sources_.push_back({path, feature, place, readFile(entry.path())});
            if (path == "fonts/fonts.json") readFonts(parseJson(sources_.back().bytes).at("files"));
        }
        // A directory is walked in no certain order, so sorting keeps the result the same
        // everywhere. It must come before the loop below, as it moves sources about and the lists
        // point to them.
        std::sort(sources_.begin(), sources_.end(), [](auto& a, auto& b) { return a.path < b.path; });
        shared_.palette = readFile(folders_.sources / "palette.json");
        shared_.voices = readFile(folders_.sources / "voices.json");

        for (const Source& source : sources_) {
            // Without a slash the folder is the whole place, which marks a file right in the
            // feature's folder: a definition.
            std::string folder = source.place.substr(0, source.place.find('/'));
            if (folder == source.place) {
                definitions_.push_back(&source);
            } else if (folder == "texts") {
                texts_.push_back(&source);
            } else if (folder == "packaged" || Packing::isServed(folder)) {
                files_.push_back(&source);
                // These files stand in two lists, as joining the definitions needs them too.
                if (source.path.ends_with(".xml")) fields_.push_back(&source);
            } else {
                faults_.add(source.path, "features have no folder \"" + folder + "\"; see content/README.md");
            }
        }
    }

    // The table of fonts names a file of the system's packages for each.
    void readFonts(const Json& files) {
        for (const auto& [name, file] : files.items()) {
            fs::path installed = installedFont(file.get<std::string>());
            report_.read.push_back(installed);
            // The place is given in full, since the mapping of engine folders isn't applied to
            // entries added here.
            sources_.push_back({"fonts/" + name, "fonts", "packaged/font/" + name, readFile(installed)});
        }
    }

    void makeFiles() {
        Makers makers(files_, shared_);
        std::vector<Unit> units = makers.plan();
        std::vector<std::vector<MadeFile>> made(units.size());
        std::vector<std::string> faults(units.size());
        // A task writes only to its own slots in made and faults, so no lock is needed. The shared
        // faults_ and packing_ are filled afterwards in the order of the units, so the timing of
        // the threads doesn't show in the result.
        inParallel(units.size(), [&](size_t i) {
            const Unit& unit = units[i];
            try {
                fs::path folder = workshop_.folderOf(unit.path, unit.from, unit.make);
                for (const auto& entry : fs::recursive_directory_iterator(folder)) {
                    if (!entry.is_regular_file()) continue;
                    // The name is relative to the unit's folder in the cache. With the unit's
                    // folder "models", "a.bin" becomes "models/a.bin", while "items/a.png" stays
                    // as it is.
                    const std::string name = fs::relative(entry.path(), folder);
                    // Icons of models leave the models' folder, and so do their other looks.
                    const bool moves = name.starts_with("items/") || name.starts_with("seasons/");
                    made[i].push_back(
                        {unit.path, moves ? name : (fs::path(unit.folder) / name).string(), entry.path()});
                }
            } catch (const std::exception& error) {
                // Kept as text, so that one failing unit doesn't keep the others from being made
                // and reported.
                faults[i] = error.what();
            }
        });
        for (size_t i = 0; i < units.size(); i++) {
            if (!faults[i].empty()) faults_.add(units[i].path, faults[i]);
            std::sort(made[i].begin(), made[i].end(), [](auto& a, auto& b) { return a.name < b.name; });
            for (MadeFile& file : made[i])
                packing_.add(std::move(file));
        }
    }

    void checkReferences(const Json& config) {
        References references(packing_, faults_);
        for (const Source* source : definitions_) {
            // Parses without exceptions and allows comments; broken text gives a discarded value,
            // which is no object, so the erase is left out.
            Json file = Json::parse(source->bytes, nullptr, false, true);
            if (file.is_object()) file.erase("parts");
            references.check(source->path, file);
        }
        for (const auto& [name, file] : output_.files()) {
            // Layouts are checked in the form in which they go out, hence from the output and not
            // from the sources.
            if (file.path.ends_with(".layout.json")) {
                references.checkLayout(file.path, Json::parse(readFile(file.file)));
            }
        }
        references.checkModels(config["items_by_name"]);
        references.checkFood(config["items_by_name"]);
        references.checkEffects(config["models_meta"]);
    }

    ContentFolders folders_;
    Workshop workshop_;
    ContentReport report_;
    Faults faults_;
    Shared shared_;
    // Members are built in the order of their declaration, so this must stand after workshop_ and
    // faults_, and packing_ after this.
    Output output_{workshop_, faults_};
    Packing packing_{output_, faults_};

    // The lists below point into it. A deque doesn't move its elements when it grows at the end,
    // but sorting or erasing after the lists are filled would spoil the pointers.
    std::deque<Source> sources_;
    std::vector<const Source*> definitions_, fields_;
    std::vector<const Source*> texts_;
    std::vector<const Source*> files_;
};

}  // namespace

ContentReport buildContent(const ContentFolders& folders) {
    return Build(folders).run();
}

}  // namespace wrenholt
