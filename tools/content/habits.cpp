/*
 * Fills each model's description in three layers: the habits of the folders that its path begins
 * with, an empty animation for each clip of its recipe, and on top what the description already
 * says. describeModels goes through the recipes among the sources, after taking the habits out of
 * the configuration and keeping a copy.
 */
#include "habits.h"

#include <filesystem>

namespace wrenholt {
namespace {

const Json* originalOf(const Json& model, const Json& models) {
    auto original = models.find(model.value("like", ""));
    return original == models.end() ? nullptr : &*original;
}

Json clipsOf(const Json& model, const Json& recipe) {
    Json clips = recipe.value("clips", Json::object());
    // Follows "like" from model to model. Only the names of the clips are used later, so it
    // doesn't matter whose clip replaces whose.
    for (const Json* of = &model; of; of = originalOf(*of, recipe["models"]))
        clips.update(of->value("clips", Json::object()));
    return clips;
}

Json usualFor(const std::string& path, const Json& model, const Json& recipe, const Json& habits) {
    Json usual = Json::object();
    // Merged in the order in which they stand, so a later habit wins.
    for (const auto& [folder, habit] : habits.items())
        if (path.starts_with(folder)) usual.merge_patch(habit);
    const Json clips = clipsOf(model, recipe);
    // emplace leaves alone what a habit says about the clip's animation.
    for (const auto& [clip, motion] : clips.items())
        usual["animations"].emplace(clip, Json::object());
    return usual;
}

}  // namespace

void describeModels(Json& config, const std::vector<const Source*>& files) {
    const Json habits = config.value("model_habits", Json::object());
    config.erase("model_habits");
    for (const Source* source : files) {
        if (!source->path.ends_with(".model.json")) continue;
        const Json recipe = Json::parse(source->bytes, nullptr, false);
        if (!recipe.is_object() || !recipe.contains("models")) continue;  // making it will tell
        for (const auto& [path, model] : recipe["models"].items()) {
            Json usual = usualFor(path, model, recipe, habits);
            if (usual.empty()) continue;
            Json& description = config["models_meta"][std::filesystem::path(path).filename()];
            if (description.is_object()) usual.merge_patch(description);
            description = std::move(usual);
        }
    }
}

}  // namespace wrenholt
