#include "build.h"

#include <algorithm>
#include <deque>
#include <fmt/format.h>
#include <map>
#include <optional>
#include <set>
#include <zlib.h>

#include "archive.h"
#include "definitions.h"
#include "makers.h"
#include "package.h"
#include "quoted_numbers.h"
#include "references.h"
#include "season_looks.h"
#include "texts.h"
#include "versions.h"
#include "workshop.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

// Where the folders of a feature are found on the server.
const std::map<std::string, std::string> servedFolders = {{"gui", "assets/mobilestessel/tilvane/"},
                                                          {"items", "assets/mobilestessel/tilvane/"},
                                                          {"gfx", "assets/mobilestessel/tilvane/"},
                                                          {"font", "assets/mobilestessel/tilvane/"},
                                                          {"other", "assets/mobilestessel/tilvane/"},
                                                          {"sounds", "assets/tilvane/"},
                                                          {"users", "assets/tilvane/"},
                                                          {"assets", ""}};

// What the engine itself needs lies in folders of its own beside the features, all of it packaged.
const std::map<std::string, std::string> engineFolders = {{"fonts", "packaged/font/"},
                                                          {"shaders", "packaged/shaders/"}};
const fs::path installedFonts = "/usr/share/fonts/truetype";

const std::string looksFolder = "seasons/";
const std::string configFolder = "assets/tilvane/config/";
const std::string bundleFolder = "bundles/tilvane/standalon/";

struct Bundle {
    std::string name;  // "gui/icons"
    std::vector<MadeFile> files;
};

class Build {
public:
    explicit Build(const ContentFolders& folders) : folders_(folders), workshop_(folders.cache) {}

    ContentReport run() {
        readSources();
        Definitions definitions = joinDefinitions(definitions_, fields_, faults_);
        describeModels(definitions.config);
        std::map<std::string, Json> languages = joinTexts(texts_, faults_);
        quoteNumbers(languages, definitions.config, faults_);
        shared_.parts = definitions.parts;

        makeFiles();
        pack();
        const std::set<std::string> names = fileNames();
        addSeasonLooks(definitions.config["items_by_name"], names);
        checkReferences(definitions.config, names);
        if (!faults_.lines().empty()) throw ContentError(fmt::format("{}", fmt::join(faults_.lines(), "\n")));

        writeTables(std::move(definitions.config), languages);
        writeOutput();
        report_.made = workshop_.made();
        if (!report_.made.empty()) workshop_.tidy();
        return std::move(report_);
    }

private:
    void readSources() {
        report_.read.push_back(folders_.sources);
        for (const auto& entry : fs::recursive_directory_iterator(folders_.sources)) {
            report_.read.push_back(entry.path());
            std::string name = entry.path().filename();
            if (!entry.is_regular_file() || name[0] == '.' || name.ends_with(".md") || name.ends_with("~"))
                continue;
            std::string path = fs::relative(entry.path(), folders_.sources);
            size_t slash = path.find('/');
            if (slash == std::string::npos) continue;
            std::string feature = path.substr(0, slash), place = path.substr(slash + 1);
            auto engine = engineFolders.find(feature);
            if (engine != engineFolders.end()) place = engine->second + place;
            sources_.push_back({path, feature, place, readFile(entry.path())});
            if (path == "fonts/fonts.json") readFonts(parseJson(sources_.back().bytes).at("files"));
        }
        std::sort(sources_.begin(), sources_.end(), [](auto& a, auto& b) { return a.path < b.path; });
        shared_.palette = readFile(folders_.sources / "palette.json");
        shared_.voices = readFile(folders_.sources / "voices.json");

        for (const Source& source : sources_) {
            std::string folder = source.place.substr(0, source.place.find('/'));
            if (folder == source.place) {
                definitions_.push_back(&source);
            } else if (folder == "texts") {
                texts_.push_back(&source);
            } else if (folder == "packaged" || servedFolders.count(folder)) {
                files_.push_back(&source);
                if (source.path.ends_with(".xml")) fields_.push_back(&source);
            } else {
                faults_.add(source.path, "features have no folder \"" + folder + "\"; see content/README.md");
            }
        }
    }

    // The table of fonts names a file of the system's packages for each.
    void readFonts(const Json& files) {
        for (const auto& [name, file] : files.items()) {
            fs::path installed = installedFonts / file.get<std::string>();
            report_.read.push_back(installed);
            sources_.push_back({"fonts/" + name, "fonts", "packaged/font/" + name, readFile(installed)});
        }
    }

    // A model does what is usual in the folders that it lies in, and plays its clips; what its own
    // description says comes on top.
    void describeModels(Json& config) {
        const Json habits = config.value("model_habits", Json::object());
        config.erase("model_habits");
        for (const Source* source : files_) {
            if (!source->path.ends_with(".model.json")) continue;
            const Json recipe = Json::parse(source->bytes, nullptr, false);
            if (!recipe.is_object() || !recipe.contains("models")) continue;  // making it will tell
            for (const auto& [path, model] : recipe["models"].items()) {
                Json usual = Json::object();
                for (const auto& [folder, habit] : habits.items())
                    if (path.starts_with(folder)) usual.merge_patch(habit);
                const Json clips = clipsOf(model, recipe);
                for (const auto& [clip, motion] : clips.items())
                    usual["animations"].emplace(clip, Json::object());
                if (usual.empty()) continue;
                Json& description = config["models_meta"][fs::path(path).filename()];
                if (description.is_object()) usual.merge_patch(description);
                description = std::move(usual);
            }
        }
    }

    static Json clipsOf(const Json& model, const Json& recipe) {
        Json clips = recipe.value("clips", Json::object());
        for (const Json* of = &model; of; of = originalOf(*of, recipe["models"]))
            clips.update(of->value("clips", Json::object()));
        return clips;
    }

    static const Json* originalOf(const Json& model, const Json& models) {
        auto original = models.find(model.value("like", ""));
        return original == models.end() ? nullptr : &*original;
    }

    void makeFiles() {
        Makers makers(files_, shared_);
        std::vector<Unit> units = makers.plan();
        std::vector<std::vector<MadeFile>> made(units.size());
        std::vector<std::string> faults(units.size());
        inParallel(units.size(), [&](size_t i) {
            const Unit& unit = units[i];
            try {
                fs::path folder = workshop_.folderOf(unit.path, unit.from, unit.make);
                for (const auto& entry : fs::recursive_directory_iterator(folder)) {
                    if (!entry.is_regular_file()) continue;
                    const std::string name = fs::relative(entry.path(), folder);
                    // Icons of models leave the models' folder, and so do their other looks.
                    const bool moves = name.starts_with("items/") || name.starts_with(looksFolder);
                    made[i].push_back(
                        {unit.path, moves ? name : (fs::path(unit.folder) / name).string(), entry.path()});
                }
            } catch (const std::exception& error) {
                faults[i] = error.what();
            }
        });
        for (size_t i = 0; i < units.size(); i++) {
            if (!faults[i].empty()) faults_.add(units[i].path, faults[i]);
            std::sort(made[i].begin(), made[i].end(), [](auto& a, auto& b) { return a.name < b.name; });
            for (MadeFile& file : made[i])
                sortOut(std::move(file));
        }
    }

    // A folder of packed things outside of "packaged" is a bundle.
    static std::optional<std::string> bundleOf(const MadeFile& file) {
        size_t end = file.name.find(".bundle/");
        if (end != std::string::npos) return file.name.substr(0, end);
        if (file.path.ends_with(".sheet")) return fs::path(file.name).replace_extension();
        return {};
    }

    void sortOut(MadeFile file) {
        const std::string packaged = "packaged/";
        if (file.name.starts_with(packaged)) {
            file.name = "tilvane/" + file.name.substr(packaged.size());
            claim(file);
            packaged_.push_back(std::move(file));
        } else if (file.name.starts_with(looksFolder)) {
            // Two families with the same soil have the same look for it.
            output_.try_emplace("packaged/tilvane/" + file.name, file);
        } else if (std::optional<std::string> bundle = bundleOf(file)) {
            size_t mark = file.name.find(".bundle/");
            if (mark != std::string::npos) file.name.erase(mark, std::string(".bundle").size());
            claim(file);
            bundles_[*bundle].push_back(std::move(file));
        } else {
            std::string address = addressOf(file.name);
            served_[fs::path(address).filename()] = file.path;
            write(servedFolders.at(address.substr(0, address.find('/'))) + address, file, "served/");
        }
    }

    // Packed files are found by their bare names, whatever folder the game asks for.
    void claim(const MadeFile& file) {
        for (const std::string& name : gameNames(file)) {
            auto [other, fresh] = packed_.try_emplace(name, file.path);
            if (!fresh) faults_.add(file.path, "\"" + name + "\" is made by " + other->second + " too");
        }
    }

    void write(const std::string& name, const MadeFile& file, const std::string& folder) {
        auto [other, fresh] = output_.try_emplace(folder + name, file);
        if (!fresh) faults_.add(file.path, "\"" + name + "\" is made by " + other->second.path + " too");
    }

    void writeMade(const std::string& name, std::vector<std::string_view> from, const Workshop::Make& make) {
        from.push_back(versions::packages);
        fs::path folder = workshop_.folderOf(name, from, make);
        output_[name] = {name, name, folder / fs::path(name).filename()};
    }

    void pack() {
        for (const auto& [name, path] : packed_) {
            auto same = served_.find(name);
            if (same != served_.end()) {
                faults_.add(same->second,
                            "\"" + name + "\" would never be asked for, as " + path + " packs one");
            }
        }
        std::string index = makeIndex(packaged_, faults_).dump(1);
        for (const MadeFile& file : packaged_)
            write(file.name, file, "packaged/");
        writeMade("packaged/index.json", {index}, [&]() -> std::vector<BuiltFile> {
            return {{"index.json", index}};
        });

        Json list = Json::array();
        std::map<std::string, std::string> names;
        for (const auto& [name, files] : bundles_) {
            std::string last = fs::path(name).filename();
            auto [other, fresh] = names.try_emplace(last, name);
            if (!fresh)
                faults_.add(files[0].path,
                            "there is a bundle named \"" + last + "\" already: " + other->second);
            packBundle(name + "_1", files, list);
        }
        std::string text = list.dump();
        std::string name = "served/assets/mobilestessel/" + bundleFolder + "BundleAssetAutoGenerated.tz";
        writeMade(name, {text}, [&]() -> std::vector<BuiltFile> {
            return {{"BundleAssetAutoGenerated.tz", gzip(text)}};
        });
    }

    void packBundle(const std::string& name, const std::vector<MadeFile>& files, Json& list) {
        std::string output = "served/assets/mobilestessel/" + bundleFolder + name;
        std::string index = makeIndex(files, faults_).dump(1);
        std::vector<std::string_view> from{index};
        for (const MadeFile& file : files)
            from.push_back(file.file.native());
        writeMade(output, from, [&]() -> std::vector<BuiltFile> {
            std::vector<BuiltFile> parts{{"index.json", index}};
            for (const MadeFile& file : files)
                parts.push_back({file.name, readFile(file.file)});
            return {{fs::path(name).filename(), zip(parts)}};
        });

        std::string bytes = readFile(output_[output].file);
        auto check = crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size()));
        for (const MadeFile& file : files) {
            bool sheet = file.name.ends_with(".tpsheet");
            int place = 0;
            for (const std::string& asset : gameNames(file)) {
                list.push_back({{"name", asset},
                                {"bundleName", fs::path(name).filename().string()},
                                {"bandlePath", bundleFolder + name},
                                {"bundleSize", bytes.size()},
                                {"bundleCRC", check},
                                {"assetPath", fs::path(file.name).replace_extension().string()},
                                {"isAtlas", sheet},
                                {"index", sheet ? ++place : 0},
                                {"notForStart", true}});
            }
        }
    }

    std::set<std::string> fileNames() const {
        std::set<std::string> files;
        for (const auto* names : {&packed_, &served_}) {
            for (const auto& [name, path] : *names)
                files.insert(name);
        }
        return files;
    }

    void checkReferences(const Json& config, const std::set<std::string>& files) {
        References references(files, faults_);
        for (const Source* source : definitions_) {
            Json file = Json::parse(source->bytes, nullptr, false, true);
            if (file.is_object()) file.erase("parts");
            references.check(source->path, file);
        }
        for (const auto& [name, file] : output_) {
            if (file.path.ends_with(".layout.json")) {
                references.checkLayout(file.path, Json::parse(readFile(file.file)));
            }
        }
        references.checkModels(config["items_by_name"]);
        references.checkFood(config["items_by_name"]);
        references.checkEffects(config["models_meta"]);
    }

    void writeZipped(const std::string& name, const std::string& text) {
        writeMade(name, {text}, [&]() -> std::vector<BuiltFile> {
            return {{fs::path(name).filename(), gzip(text)}};
        });
    }

    // The configuration and the texts carry the revision that the list of revisions names.
    void writeTables(Json config, std::map<std::string, Json>& languages) {
        std::string configRevision = digest({config.dump()}).substr(0, 12);
        config["config_file_revision"] = configRevision;
        std::string text = config.dump();
        writeZipped("served/" + configFolder + "client.qzgp.prod.gz", text);

        std::vector<std::string> tables;
        for (const auto& [language, table] : languages)
            tables.push_back(table.dump());
        std::string textRevision = digest({tables.begin(), tables.end()}).substr(0, 12);
        for (auto& [language, table] : languages) {
            table["localization_revision"] = textRevision;
            writeZipped("served/assets/tilvane/localization/" + language + "/text.gz", table.dump());
        }

        std::vector<std::string_view> assets;
        for (const auto& [name, file] : output_) {
            assets.push_back(name);
            assets.push_back(file.file.native());
        }
        std::string assetRevision = digest(assets).substr(0, 12);
        Json revisions = {
            {"config", digest({configRevision, textRevision, assetRevision}).substr(0, 12)},
            {"clientConfig", configRevision},
            {"clienConfigSize",
             fs::file_size(output_["served/" + configFolder + "client.qzgp.prod.gz"].file)},
            {"l10n", textRevision},
            {"l10nSize", fs::file_size(output_["served/assets/tilvane/localization/en_US/text.gz"].file)},
            {"assets", assetRevision},
            {"bundles_force_rev", "1"}};
        std::string list = revisions.dump(1);
        writeMade("served/" + configFolder + "revisions.qzgp.prod.json", {list},
                  [&]() -> std::vector<BuiltFile> {
                      return {{"revisions.qzgp.prod.json", list}};
                  });
    }

    // Copies what differs from the last time, and drops what nothing makes any more.
    void writeOutput() {
        fs::path record = folders_.output / "made.json";
        Json before = fs::exists(record) ? Json::parse(readFile(record), nullptr, false) : Json::object();
        if (!before.is_object()) before = Json::object();
        Json now = Json::object();
        std::vector<std::string> differing;
        for (const auto& [name, file] : output_) {
            now[name] = file.file.native();
            if (before.value(name, "") == file.file.native() && fs::exists(folders_.output / name)) continue;
            differing.push_back(name);
            before[name] = "";
        }
        // If this build is cut off, the next one knows which files it can't trust.
        if (!differing.empty()) writeFile(record, before.dump(1));
        for (const std::string& name : differing) {
            fs::path target = folders_.output / name;
            fs::create_directories(target.parent_path());
            fs::copy_file(output_[name].file, target, fs::copy_options::overwrite_existing);
        }
        for (const auto& [name, file] : before.items()) {
            if (!now.contains(name)) fs::remove(folders_.output / name);
        }
        writeFile(record, now.dump(1));
    }

    ContentFolders folders_;
    Workshop workshop_;
    ContentReport report_;
    Faults faults_;
    Shared shared_;

    std::deque<Source> sources_;
    std::vector<const Source*> definitions_, fields_;
    std::vector<const Source*> texts_;
    std::vector<const Source*> files_;

    std::vector<MadeFile> packaged_;
    std::map<std::string, std::vector<MadeFile>> bundles_;
    std::map<std::string, std::string> packed_;  // bare names of the game, and the sources
    std::map<std::string, std::string> served_;
    std::map<std::string, MadeFile> output_;
};

}  // namespace

ContentReport buildContent(const ContentFolders& folders) {
    return Build(folders).run();
}

}  // namespace wrenholt
