/*
 * Collects made files under their output names and brings a folder in line with them. Files enter
 * through add or are made in the workshop by make, and writeTo then compares them with made.json,
 * which records the workshop path that each output was copied from. A file counts as unchanged
 * when that path is the same and the copy still exists; contents aren't compared.
 */
#include "output.h"

#include "archive.h"
#include "versions.h"

namespace fs = std::filesystem;

namespace wrenholt {

void Output::add(const std::string& name, const MadeFile& file) {
    auto [other, fresh] = files_.try_emplace(name, file);
    if (fresh) return;
    // "served/assets/a.png" is reported as "assets/a.png"; without a slash, npos + 1 is 0 and the
    // whole name stays.
    const std::string shortName = name.substr(name.find('/') + 1);
    faults_.add(file.path, "\"" + shortName + "\" is made by " + other->second.path + " too");
}

const MadeFile& Output::make(const std::string& name, std::vector<std::string_view> from,
                             const Workshop::Make& make) {
    from.push_back(versions::packages);
    const fs::path folder = workshop_.folderOf(name, from, make);
    return files_[name] = {name, name, folder / fs::path(name).filename()};
}

const MadeFile& Output::makeText(const std::string& name, const std::string& text) {
    return make(name, {text}, [&]() -> std::vector<BuiltFile> {
        return {{fs::path(name).filename(), text}};
    });
}

const MadeFile& Output::makeZipped(const std::string& name, const std::string& text) {
    return make(name, {text}, [&]() -> std::vector<BuiltFile> {
        return {{fs::path(name).filename(), gzip(text)}};
    });
}

void Output::writeTo(const fs::path& folder) const {
    const fs::path record = folder / "made.json";
    // A record that can't be parsed comes back as a discarded value, which is no object, and so
    // counts as empty: everything is copied again.
    Json before = fs::exists(record) ? Json::parse(readFile(record), nullptr, false) : Json::object();
    if (!before.is_object()) before = Json::object();
    Json now = Json::object();
    std::vector<std::string> differing;
    for (const auto& [name, file] : files_) {
        now[name] = file.file.native();
        if (before.value(name, "") == file.file.native() && fs::exists(folder / name)) continue;
        differing.push_back(name);
        before[name] = "";
    }
    // If this build is cut off, the next one knows which files it can't trust.
    if (!differing.empty()) writeFile(record, before.dump(1));
    for (const std::string& name : differing) {
        const fs::path target = folder / name;
        fs::create_directories(target.parent_path());
        fs::copy_file(files_.at(name).file, target, fs::copy_options::overwrite_existing);
    }
    // `before` still holds the names of the last record, so what is no longer made can be found;
    // fs::remove accepts a file that is already gone.
    for (const auto& [name, file] : before.items()) {
        if (!now.contains(name)) fs::remove(folder / name);
    }
    writeFile(record, now.dump(1));
}

}  // namespace wrenholt
