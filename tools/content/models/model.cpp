/*
 * Turns a recipe's JSON into models. For each prop or model, readModels settles what it takes over
 * through "like" and hands the merged JSON to a fresh ModelReader, which builds the parts depth
 * first and moves and scales them only once they are all there. The builder, and through it the
 * paints, is shared by the readers; the seed, the renamed colors and the growing model belong to a
 * single one.
 */
#include "models/model.h"

#include <fmt/format.h>

#include "models/builder.h"
#include "tessel/math/angles.h"

namespace wrenholt::models {

namespace {

class ModelReader {
public:
    ModelReader(Builder& builder, uint32_t seed) : builder_(builder), seed_(seed) {}

    Model read(const std::string& name, const Json& json) {
        const Words words(json, name,
                          {"like", "shapes", "parts", "clips", "light", "shadow", "colors", "size", "seed",
                           "collider", "particles", "icon", "props", "origin", "seasons"});
        // The seed and the renamed colors have to be set before the first fill(), which passes
        // both to the builder.
        seed_ = mix(seed_ + static_cast<uint32_t>(words.number("seed", 0)));
        for (const auto& [from, to] : words["colors"].items())
            colors_[from] = to.get<std::string>();
        model_.name = name;
        model_.icon = words.text("icon");
        model_.hasShadow = words.flag("shadow", true);
        const std::string light = words.text("light", "side");
        if (light != "side" && light != "above") words.fail("knows the light \"side\" and \"above\" only");
        model_.sun = light == "above" ? Sun::above : Sun::side;

        // This reference holds only until addParts() lets the vector grow, so the root is filled
        // first.
        Part& root = model_.parts.emplace_back();
        root.name = name.substr(name.rfind('/') + 1);
        fill(root, words, name);
        addParts(words["parts"], 0, name);
        // The origin is given in units before scaling. With an origin at x 1 and size 2, a point
        // at x 3 ends at (3 - 1) * 2 = 4; the other way round it would be 5.
        if (words.has("origin")) shift(-words.vector("origin", Vec3(0)));
        if (words.has("size")) resize(words.number("size", 1));
        for (Part& part : model_.parts)
            for (Chart& chart : part.solid.charts)
                chart.changes = words.flag("seasons", true);
        return std::move(model_);
    }

private:
    void fill(Part& part, const Words& words, const std::string& what) {
        // The part's name goes into the seed and its position doesn't, so a new part leaves the
        // seeds of the others as they were.
        if (words.has("shapes"))
            part.solid = builder_.makeAll(words["shapes"], what, mix(seed_ + seedFrom(part.name)), colors_);
        part.props = placeProps(words["props"], what, seed_);
        for (const char* extra : {"collider", "particles"})
            if (words.has(extra)) part.extras[extra] = words[extra];
    }

    void addParts(const Json& parts, int parent, const std::string& above) {
        for (const auto& [name, json] : parts.items()) {
            const std::string what = above + ", part " + name;
            const Words words(json, what,
                              {"pivot", "shapes", "parts", "collider", "particles", "active", "props"});
            Part part{name, parent, words.vector("pivot", Vec3(0))};
            if (!words.flag("active", true)) part.extras["active"] = false;
            fill(part, words, what);
            // Pushed before its children, so that parents come first and the last index is the
            // parent of what follows.
            model_.parts.push_back(std::move(part));
            addParts(words["parts"], model_.parts.size() - 1, what);
        }
    }

    void shift(const Vec3& way) {
        for (Part& part : model_.parts) {
            // Pivots are in the model's space, so each moves by the same way, whatever its parent
            // does. The root's own pivot stays where it is.
            if (part.parent >= 0) part.pivot += way;
            part.solid.move(tessel::placeMatrix(way, Vec3(0), Vec3(1)));
            for (Prop& prop : part.props)
                prop.at += way;
        }
    }

    void resize(float size) {
        for (Part& part : model_.parts) {
            part.pivot *= size;
            part.solid.move(tessel::placeMatrix(Vec3(0), Vec3(0), Vec3(size)));
            for (Prop& prop : part.props) {
                prop.at *= size;
                prop.size *= size;
            }
        }
    }

    Builder& builder_;
    uint32_t seed_;
    Builder::Renamed colors_;
    Model model_;
};

}  // namespace

std::vector<Model> readModels(const Json& recipe, Paints& paints) {
    static const Json none = Json::object();
    const Json& shapes = recipe.contains("shapes") ? recipe["shapes"] : none;
    const uint32_t seed = seedFrom(recipe.at("family").get<std::string>());
    Builder builder(paints, shapes);
    std::vector<Model> models;
    Json complete = Json::object();  // with what they took from others
    const Json props = recipe.value("props", none);
    Json all = props;
    all.update(recipe.at("models"));
    for (const auto& [name, given] : all.items()) {
        Json json = given;
        if (given.contains("like")) {
            const std::string like = given["like"].get<std::string>();
            if (!complete.contains(like))
                throw std::runtime_error(
                    fmt::format("{} is like \"{}\", which no model before it is", name, like));
            json = complete[like];
            // Objects are merged key by key, arrays are replaced whole, and null takes a key away:
            // "parts": {"door": null} drops an inherited door.
            json.merge_patch(given);
        }
        complete[name] = json;
        // The merged form is kept, so a chain of "like" works, but an icon isn't handed on.
        complete[name].erase("icon");
        Model& model = models.emplace_back(ModelReader(builder, seed).read(name, json));
        model.isProp = props.contains(name);
        if (model.isProp) continue;
        if (recipe.contains("clips")) model.clips = recipe["clips"];
        // A clip of the model's own replaces the recipe's clip of that name as a whole; here
        // nothing is merged inside.
        if (json.contains("clips")) model.clips.update(json["clips"]);
    }
    return models;
}

}  // namespace wrenholt::models
