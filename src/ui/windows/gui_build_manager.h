// Builds windows, panels, icons and pop-ups out of layouts. A layout is a JSON tree of named nodes, which
// people write shorter (content/README.md); whoever asked for it finds its parts by these names:
//
//     GuiBuildManager::instance().loadGuiView(
//         "loadedView", ResourcePaths::getGuiUrl("windows/QZShopWindow.json"),
//         whileAlive(this, [this](const Ref<IJXObject>& view) { show(view); }));
//
// A node has "resourceName", "type", "x", "y", "width", "height", "pivot", "scale", "rotation" and "childs".
//
//     image            "assetFile", and maybe "color" and "mask"
//     text             "textFormat", of whose spacings it only has that of lines
//     glyphmesh        "textFormat", without gradient, outline and shadow
//     skeletonGraphic  "assetFile", an animated picture
//     no type          only holds others
//
// All pictures are loaded before anything is built; if one is missing, nothing is. So are the fonts that only
// the server has, but without them the texts stand in the usual one. Texts come without their words, which
// are the owner's. A node called by a season ("WinterSeason_snow") is there in that season only.
#pragma once

#include "core/resources/resource_batch.h"
#include "core/startup/singleton.h"
#include "display/objects/ijx_object.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GuiBuildManager : public Singleton<GuiBuildManager>, public tessel::Trackable {
public:
    // Nodes with this name only hold what the makers of a layout needed themselves.
    static constexpr std::string_view TMP_NAME = "tmp";

    using OnSuccess = std::function<void(const Ref<IJXObject>& view)>;
    using OnError = std::function<void(const std::string& message)>;

    // Calls one of the two in a later frame. The view has the name that is given here.
    void loadGuiView(const std::string& name, const std::string& guiPath, OnSuccess onSuccess,
                     OnError onError = {});
    void loadGuiView(const std::string& name, const tessel::Json& gui, OnSuccess onSuccess,
                     OnError onError = {});

private:
    static void getResourceBatch(ResourceBatch& batch, const tessel::Json& node);
    Ref<IJXObject> generateGui(const tessel::Json& node);
};

}  // namespace wrenholt
