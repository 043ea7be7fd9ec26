/*
 * Builds the index of a package and works out the names by which its contents are asked for.
 * makeIndex pairs a picture with the .tpsheet of the same name, while gameNames turns such a sheet
 * into one name per sprite. Both sprites and single files pass through addressOf there, so they
 * follow the same rules.
 */
#include "package.h"

#include <set>
#include <sstream>

#include "workshop.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

std::string kindOf(const std::string& ending) {
    static const std::map<std::string, std::string> kinds = {
        {".png", "texture"}, {".jpg", "texture"}, {".glb", "model"}, {".json", "text"}, {".xml", "text"},
        {".shader", "text"}, {".ogg", "sound"},   {".ttf", "font"},  {".otf", "font"},  {".ttc", "font"}};
    auto kind = kinds.find(ending);
    return kind == kinds.end() ? "bytes" : kind->second;
}

}  // namespace

Json makeIndex(const std::vector<MadeFile>& files, Faults& faults) {
    Json index = Json::object();
    // Gathered in a pass of its own, since a picture may come before its .tpsheet in the list.
    std::set<std::string> sheets;
    for (const MadeFile& file : files) {
        if (file.name.ends_with(".tpsheet")) sheets.insert(fs::path(file.name).replace_extension());
    }
    for (const MadeFile& file : files) {
        if (file.name.ends_with(".tpsheet")) continue;
        std::string name = fs::path(file.name).replace_extension();
        // Endings don't count: a/b.png and a/b.ogg collide, and the later one takes the entry.
        if (index.contains(name)) faults.add(file.path, "another file makes \"" + name + "\" too");
        bool sheet = sheets.count(name);
        index[name] = {{"kind", sheet ? "sheet" : kindOf(fs::path(file.name).extension())},
                       {"file", file.name}};
        if (sheet) index[name]["sprites"] = name + ".tpsheet";
    }
    return index;
}

std::string addressOf(const std::string& name) {
    fs::path path = name;
    if (path.extension() == ".glb") path.replace_extension(".fbx");
    if (path.extension() == ".ogg") path.replace_extension(".mp3");
    std::string address = path;
    if (!address.starts_with("items/")) return address;
    // The slash after the first folder stays: items/tools/iron/axe.glb becomes
    // items/tools/iron-axe.fbx, while items/axe.glb has no folder to join.
    size_t folder = address.find('/', std::string("items/").size());
    if (folder != std::string::npos) std::replace(address.begin() + folder + 1, address.end(), '/', '-');
    return address;
}

std::vector<std::string> gameNames(const MadeFile& file) {
    auto last = [](const std::string& name) { return fs::path(addressOf(name)).filename().string(); };
    fs::path sprites = fs::path(file.file).replace_extension(".tpsheet");
    if (!fs::exists(sprites)) return {last(file.name)};
    // The .tpsheet lists the sprites; the picture beside it gives no names, or they would be
    // counted twice.
    if (file.file != sprites) return {};

    std::vector<std::string> names;
    std::string folder = fs::path(file.name).replace_extension();
    std::istringstream lines(readFile(sprites));
    for (std::string line; std::getline(lines, line);) {
        if (line[0] == '#' || line[0] == ':') continue;
        // In items/crops/red.tpsheet, a line "apple;..." stands for items/crops/red/apple.png and
        // gives red-apple.png.
        names.push_back(last(folder + "/" + line.substr(0, line.find(';')) + ".png"));
    }
    return names;
}

}  // namespace wrenholt
