/*
 * Turns a JSON layout into a tree of views in two walks. The first, getResourceBatch(), gathers
 * the pictures and fonts to load; the second, generateGui(), runs once they have arrived and makes
 * a view for each node that is to be built. Both walks share isBuilt(), addressOf() and
 * formatOf(), so a change to one of these affects loading and building together. Failures go
 * through fail(), and no part of a view is handed out then.
 */
#include "ui/windows/gui_build_manager.h"

#include "core/data/array_helper.h"
#include "core/data/log.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/views/tessel_animated_image_jx_object.h"
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/font/fonts.h"
#include "ui/windows/season_decorations.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The log gets the message even if the caller gave no onError, for example "Unable to build
// 'loadedView': pictures are missing".
void fail(const std::string& name, const std::string& reason, const GuiBuildManager::OnError& onError) {
    const std::string message = fmt::format("Unable to build '{}': {}", name, reason);
    Log::e(message, LogTag::UI);
    if (onError) onError(message);
}

// The batch, makeImage() and makeView() all take the address from here, so an asset is looked up
// under the same path it was loaded by.
std::string addressOf(const Json& node) {
    const std::string file = node["assetFile"].asText();
    return node["type"].asText() == "skeletonGraphic" ? ResourcePaths::getUiModelUrl(file)
                                                      : ResourcePaths::getRootUrl(file);
}

bool isText(const Json& node) {
    const std::string type = node["type"].asText();
    return type == "text" || type == "glyphmesh";
}

TextFormat formatOf(const Json& node) {
    TextFormat format(Json::parse(node["textFormat"].asText()));
    if (node["type"].asText() == "glyphmesh") {
        format.gradient = {};
        format.outline = format.shadow = {};
    } else {
        format.characterSpacing = format.wordSpacing = format.paragraphSpacing = 1;
    }
    // The player's locale may call for another font than the layout names. getResourceBatch()
    // reads the font from the result, so this has to happen here and not only when the text field
    // is made.
    if (GameContext::text)
        LanguageHelper::applyCurrentFontForUserLocale(GameContext::text->getUserLocale(), format,
                                                      node["text"].asText());
    return format;
}

Ref<IJXObject> makeImage(const Json& node) {
    auto& loaded = GameContext::resourceManager->getAsset(addressOf(node)).data<TesselImageJXObject>();
    // The loaded image stays with the resource manager and may serve other nodes, so mask and
    // colour are set on a clone.
    const auto image = loaded.clone().as<TesselImageJXObject>();
    if (node["mask"].asBool()) image->setMask(true);
    // A node without a colour leaves the clone with the one it came with.
    if (node["color"].exists()) image->setColor(node["color"].asText());
    return image;
}

Ref<IJXObject> makeView(const Json& node) {
    const std::string type = node["type"].asText(), name = node["resourceName"].asText();
    if (type == "image") return makeImage(node);
    if (type == "skeletonGraphic")
        return GameContext::resourceManager->getAsset(addressOf(node))
            .data<TesselAnimatedImageJXObject>()
            .clone();
    if (isText(node)) return GameContext::gameObjectProvider->createUITextField(name, formatOf(node));
    // A type that is missing or unknown ends here too, as an empty view that can still hold
    // children.
    return GameContext::gameObjectProvider->createUIEmpty(name);
}

// Leaves out the nodes named "tmp" and those that the seasons manager turns down by their name.
bool isBuilt(const Json& node) {
    const std::string name = node["resourceName"].asText();
    return name != GuiBuildManager::TMP_NAME && SeasonsManager::instance().checkSeasonGUI(name);
}

// The packaged ones aren't on the server.
void addFont(ResourceBatch& batch, const std::string& font) {
    if (!font.empty() && !tessel::Fonts::instance().find(font).loaded())
        batch.add(ResourcePaths::getRootUrl(font), ResourceType::FONT);
}

// Fonts may be missing: that is no reason to keep a window shut.
bool lacksPictures(const ResourceBatch& batch) {
    return std::ranges::any_of(batch.paths(), [](const auto& entry) {
        return entry.second != ResourceType::FONT && !GameContext::resourceManager->hasAsset(entry.first);
    });
}

}  // namespace

void GuiBuildManager::loadGuiView(const std::string& name, const std::string& guiPath, OnSuccess onSuccess,
                                  OnError onError) {
    // Once the file is there, the other overload does the rest and reports its own failures; the
    // handler below is for a file that can't be loaded.
    LoadItem& item = GameContext::resourceManager->loadJson(
        guiPath, this, [=, this](const Json& gui) { loadGuiView(name, gui, onSuccess, onError); });
    item.onError.add(this, [name, onError](const std::string& reason) { fail(name, reason, onError); });
}

void GuiBuildManager::loadGuiView(const std::string& name, const Json& gui, OnSuccess onSuccess,
                                  OnError onError) {
    // A file can be valid JSON and still hold a list or a bare value, which has no nodes to build.
    if (!gui.isObject()) return fail(name, "it is no layout", onError);
    ResourceBatch batch;
    getResourceBatch(batch, gui);
    // The addresses in the batch begin with this root. It is kept to be compared after loading: if
    // it has changed meanwhile, the batch was gathered for the old addresses, and the whole step
    // starts again with the new ones.
    const std::string root = ResourcePaths::getRootUrl("");
    GameContext::resourceManager->loadBatch(
        batch, this, [this, name, gui, onSuccess, onError, batch, root](const LoadItemBatch&) {
            // The first layout loads while the game still learns where its servers are.
            if (root != ResourcePaths::getRootUrl("")) return loadGuiView(name, gui, onSuccess, onError);
            // makeImage() and makeView() take their assets without checking for them, so this test
            // has to stand before generateGui().
            if (lacksPictures(batch)) return fail(name, "pictures are missing", onError);
            const Ref<IJXObject> view = generateGui(gui);
            // This happens when the root node itself is left out by isBuilt().
            if (!view) return fail(name, "there is nothing to show", onError);
            // The caller's name replaces the "resourceName" that generateGui() gave the root; the
            // nodes below keep theirs.
            view->setName(name);
            if (onSuccess) onSuccess(view);
        });
}

void GuiBuildManager::getResourceBatch(ResourceBatch& batch, const Json& node) {
    const std::string type = node["type"].asText();
    if (isBuilt(node) && type == "image") batch.add(addressOf(node), ResourceType::IMAGE);
    if (isBuilt(node) && type == "skeletonGraphic") batch.add(addressOf(node), ResourceType::ANIMATED_IMAGE);
    // Only the font's name is used of the format here; makeView() works the format out again for
    // the text field.
    if (isBuilt(node) && isText(node)) addFont(batch, formatOf(node).font);
    for (const Json& child : node["childs"])
        getResourceBatch(batch, child);
}

Ref<IJXObject> GuiBuildManager::generateGui(const Json& node) {
    if (!isBuilt(node)) return nullptr;
    const Ref<IJXObject> view = makeView(node);
    view->setName(node["resourceName"].asText());
    view->setActive(true);
    view->setPosition(node["x"].asFloat(), node["y"].asFloat());
    view->setWidth(node["width"].asFloat());
    view->setHeight(node["height"].asFloat());
    // Vectors are written with colons: "2:2:1" doubles width and height. A node that gives no
    // scale keeps its size, and one without a pivot turns about its middle.
    view->setScale(ArrayHelper::vec3FromString(node["scale"].orElse("1:1:1").asText(), ':'));
    view->setPivot(ArrayHelper::vec2FromString(node["pivot"].orElse("0.5:0.5").asText(), ':'));
    view->setRotation(ArrayHelper::vec3FromString(node["rotation"].asText(), ':'));
    // Each child is complete with its own children before it is added, in the order of the layout.
    // One that isn't built gives null and is passed over, and all below it with it.
    for (const Json& child : node["childs"])
        if (const Ref<IJXObject> part = generateGui(child)) view->addChild(part);
    // The name tested is the one from the layout, as the root is renamed only after this method
    // has returned.
    if (isSeasonDecoration(view->name())) view->setEnable(false);
    return view;
}

}  // namespace wrenholt
