#include "ui/windows/gui_build_manager.h"

#include "core/data/log.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/data/json.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr std::string_view TMP_NAME = "tmp";

bool isBuilt(const Json& node) {
    const std::string name = node["resourceName"].asText();
    return name != TMP_NAME && SeasonsManager::instance().checkSeasonGUI(name);
}

bool isImage(const Json& node) {
    return node["type"].asText() == "image";
}
bool isText(const Json& node) {
    const std::string type = node["type"].asText();
    return type == "text" || type == "glyphmesh";
}

std::string addressOf(const Json& image) {
    return ResourcePaths::getRootUrl(image["assetFile"].asText());
}

// "1:0.5:2". What isn't there stays as it was.
Vec3 readVector(const Json& numbers, Vec3 vector) {
    const std::string text = numbers.asText();
    std::string_view rest = text;
    for (int i = 0; i < 3 && !rest.empty(); i++) {
        const std::string_view number = rest.substr(0, rest.find(':'));
        vector[i] = tessel::readNumber<float>(number).value_or(vector[i]);
        rest.remove_prefix(std::min(rest.size(), number.size() + 1));
    }
    return vector;
}

}  // namespace

void GuiBuildManager::loadGuiView(const std::string& name, const std::string& guiPath,
                                  const tessel::Trackable* owner, OnSuccess onSuccess, OnError onError) {
    LoadItem& layout = GameContext::resourceManager->loadJson(
        guiPath, owner, [=](const Json& gui) { loadGuiView(name, gui, owner, onSuccess, onError); });
    layout.onError.add(owner, [=](const std::string& error) {
        Log::w(fmt::format("The layout {} can't be loaded: {}", guiPath, error), LogTag::UI);
        if (onError) onError();
    });
}

void GuiBuildManager::loadGuiView(const std::string& name, const Json& gui, const tessel::Trackable* owner,
                                  OnSuccess onSuccess, OnError onError) {
    ResourceBatch resources;
    getResourceBatch(resources, gui);
    GameContext::resourceManager->loadBatch(resources, owner, [=](const LoadItemBatch& batch) {
        const Ref<IJXObject> view = batch.hasErrors ? nullptr : generateGui(gui);
        if (!view) {
            Log::w(fmt::format("The view {} can't be built", name), LogTag::UI);
            if (onError) onError();
            return;
        }
        view->setName(name);
        onSuccess(view);
    });
}

void GuiBuildManager::getResourceBatch(ResourceBatch& batch, const Json& node) {
    if (isImage(node) && isBuilt(node)) batch.add(addressOf(node), ResourceType::IMAGE);
    for (const Json& child : node["childs"])
        getResourceBatch(batch, child);
}

Ref<IJXObject> GuiBuildManager::generateGui(const Json& node) {
    if (!node.isObject() || !isBuilt(node)) return nullptr;
    const Ref<IJXObject> object = makeObject(node);
    object->setName(node["resourceName"].asText());
    object->setPivot(Vec2(readVector(node["pivot"], Vec3(0.5f))));
    object->setPosition(node["x"].asFloat(), node["y"].asFloat());
    object->setWidth(node["width"].asFloat());
    object->setHeight(node["height"].asFloat());
    object->setScale(readVector(node["scale"], Vec3(1)));
    object->setRotation(readVector(node["rotation"], Vec3(0)));
    object->setActive(true);
    for (const Json& child : node["childs"])
        object->addChild(generateGui(child));
    return object;
}

// TODO(display/views): "skeletonGraphic", animated pictures by ResourcePaths::getUiModelUrl
Ref<IJXObject> GuiBuildManager::makeObject(const Json& node) {
    if (isText(node)) {
        // TODO(core/localization): LanguageHelper::applyCurrentFontForUserLocale, by the node's "text"
        const TextFormat format(Json::parse(node["textFormat"].asText()));
        return IJXObject::make<TesselTextFieldJXObject>("", format);
    }
    if (!isImage(node)) return IJXObject::make<TesselUIJXObject>("");

    const LoadItem& picture = GameContext::resourceManager->getAsset(addressOf(node));
    const auto image = picture.data<TesselImageJXObject>().clone().as<TesselImageJXObject>();
    if (node["mask"].asBool()) image->setMask(true);
    if (node.has("color")) image->setColor(node["color"].asText());
    return image;
}

}  // namespace wrenholt
