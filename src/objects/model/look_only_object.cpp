#include "objects/model/look_only_object.h"

#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"

namespace wrenholt {
namespace {

constexpr int BED_GROWS = 1, BED_IS_RIPE = 2, BED_IS_DIRTY = 3;

// "lamp_2" gives "lamp".
std::string withoutNumber(const std::string& name) {
    for (size_t place = name.find('_'); place != name.npos; place = name.find('_', place + 1))
        if (place + 1 < name.size() && name[place + 1] >= '0' && name[place + 1] <= '9')
            return name.substr(0, place);
    return name;
}

}  // namespace

std::string LookOnlyObject::crop() const {
    if (state() != BED_GROWS && state() != BED_IS_RIPE) return {};
    const ItemMeta* seed = GameContext::dynamicConfig->getItemMetaById(extraIntData_);
    return seed ? seed->modelName() : "";
}

std::string LookOnlyObject::model3dName() const {
    const std::string name = ObjectBase::model3dName();
    if (is("fruit_tree_base")) return state() < 1 ? "seedling" : fmt::format("{}_0{}", name, state());
    if (!is("garden_bed_base")) return name;
    if (const std::string plant = crop(); !plant.empty())
        return plant + (state() == BED_IS_RIPE ? "_2" : "_1_2");
    return name + (state() == BED_IS_DIRTY ? "_1" : "_0");
}

std::string LookOnlyObject::model3dPath() const {
    const std::string name = ObjectBase::model3dName();
    if (is("wild_object_base")) return "wild_objects/" + name.substr(0, name.find('_')) + "/";
    if (is("decor_object_base")) return "decor/" + withoutNumber(name) + "/";
    if (is("fruit_tree_base")) return "fruit_trees/" + (state() < 1 ? "seedling" : name) + "/";
    if (is("building_base")) return "buildings/" + name.substr(0, name.find("_building")) + "/";
    if (is("factory_base")) return "factories/" + name + "/";
    if (is("animal_base")) return "animals/" + name.substr(0, name.find('_')) + "/";
    if (!is("garden_bed_base")) return {};
    const std::string plant = crop();
    return "crops/" + (plant.empty() ? name : plant) + "/";
}

std::string LookOnlyObject::bedModelName() const {
    return is("garden_bed_base") ? fmt::format("{0}/{0}.fbx", meta().modelName()) : "";
}

std::vector<std::string> LookOnlyObject::dependencies() const {
    if (!is("garden_bed_base")) return {};
    return {ResourcePaths::get3dModelUrl("crops/" + bedModelName())};
}

}  // namespace wrenholt
