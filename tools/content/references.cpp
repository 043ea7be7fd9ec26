/*
 * Compares the names of files in definitions and layouts with what the packing makes, and reports
 * as a fault what isn't there. General texts are looked up in the packing itself; models, cursors
 * and effects, whose file names are first put together here, are looked up in the sorted set of
 * bare names taken when the object was built.
 */
#include "references.h"

#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "package.h"

namespace fs = std::filesystem;

namespace wrenholt {

void References::check(const std::string& path, const Json& value) {
    if (value.is_structured()) {
        for (const Json& member : value)
            check(path, member);
        return;
    }
    // The game itself fills in what stands in curly brackets.
    std::string name = value.is_string() ? value.get<std::string>() : "";
    if (name.find('{') != std::string::npos) return;
    for (const char* ending : {".png", ".fbx", ".mp3", ".ttf", ".otf"}) {
        if (name.ends_with(ending) && !packing_.has(name))
            faults_.add(path, "no file makes \"" + name + "\"");
    }
}

void References::checkLayout(const std::string& path, const Json& node) {
    // This is JSON kept inside a string, so it has to be parsed before the files in it can be
    // checked; text that is no JSON throws.
    if (node.contains("textFormat")) check(path, Json::parse(node["textFormat"].get<std::string>()));
    if (node.contains("assetFile")) check(path, node["assetFile"]);
    for (const Json& child : node.value("childs", Json::array()))
        checkLayout(path, child);
}

void References::checkRotationModels(const std::string& name, const Json& item) {
    std::set<int> angles = {0};
    std::istringstream rotations(item.value("rotate", ""));
    for (std::string rotation; std::getline(rotations, rotation, ',');) {
        // With "90s" the step is the angle itself, which gives 90, 180 and 270; with plain "90"
        // the step of 360 ends the loop after one angle. Text that is no number becomes 0 and adds
        // nothing to the 0 that is there from the start.
        const int angle = std::atoi(rotation.c_str()), step = rotation.ends_with('s') ? angle : 360;
        for (int turned = angle; turned > 0 && turned < 360; turned += step)
            angles.insert(turned);
    }
    for (const int angle : angles) {
        const std::string model = item.value("modelName", "") + "r" + std::to_string(angle);
        if (!files_.count(model + ".fbx"))
            faults_.add("\"" + name + "\"", "no file makes a model \"" + model + "\"");
    }
}

void References::checkModels(const Json& items) {
    for (const auto& [name, item] : items.items()) {
        std::string model = item.value("modelName", "");
        if (model.empty()) continue;
        if (item.value("rotationModels", false)) {
            checkRotationModels(name, item);
            continue;
        }
        bool found = false;
        // The set is sorted, so the names that begin with the model's stand side by side from
        // lower_bound on.
        for (auto file = files_.lower_bound(model); file != files_.end() && file->starts_with(model);
             ++file) {
            found = found || file->ends_with(".fbx");
        }
        if (!found) faults_.add("\"" + name + "\"", "no file makes a model \"" + model + "\"");
    }
}

void References::checkFood(const Json& items) {
    for (const auto& [name, item] : items.items())
        for (const std::string product : item.value("feedProducts", Json::array())) {
            // A product that is no item, or has no cursor, gives an empty name here and so leads
            // to "cursor_.png".
            const std::string cursor = items.value(product, Json::object()).value("pickCursor", "");
            if (!files_.count("cursor_" + cursor + ".png"))
                faults_.add("\"" + name + "\"", "\"" + product + "\" has no \"pickCursor\" with a picture");
        }
}

void References::checkEffects(const Json& models) {
    for (const auto& [model, description] : models.items()) {
        // Kept in a variable because items() merely refers to its object: a temporary in the
        // loop's head could be gone before the first round.
        const Json states = description.value("effects", Json::object());
        for (const auto& [state, described] : states.items()) {
            const Json effects = described.is_array() ? described : Json::array({described});
            for (const Json& effect : effects) {
                const std::string name = effect.value("path", "");
                if (!files_.count(fs::path(name).stem().string() + ".fbx"))
                    faults_.add("\"" + model + "\"", "no file makes the effect \"" + name + "\"");
            }
        }
    }
}

}  // namespace wrenholt
