// Builds what a layout describes. Layouts are trees of nodes in JSON, each with a name by which its owner
// finds it, a "type" ("image", "text", "glyphmesh", "skeletonGraphic", or none for what only holds others), a
// place, a size and its "childs". People write them shorter; see content/README.md.
//
//     GuiBuildManager::loadGuiView("loadedView", ResourcePaths::getGuiUrl("windows/Badge.json"), this,
//                                  &Badge::onLoad, &Badge::onError);
//
// All pictures are fetched first; if the layout or one of them is missing, nothing is built, and the error
// handler is called. One of the two always is, in a later frame. Texts come without their words, which are
// the owner's.
//
// A node that is called "tmp", or by a season that isn't on ("WinterSeason_snow"), is left out with all below
// it.
#pragma once

#include <functional>
#include <string>

#include "core/resources/resource_batch.h"
#include "display/objects/ijx_object.h"

namespace tessel {
class Json;
}

namespace wrenholt {

class GuiBuildManager {
public:
    using OnSuccess = std::function<void(const Ref<IJXObject>& view)>;
    using OnError = std::function<void()>;

    // The built view gets this name.
    static void loadGuiView(const std::string& name, const std::string& guiPath,
                            const tessel::Trackable* owner, OnSuccess onSuccess, OnError onError = {});
    static void loadGuiView(const std::string& name, const tessel::Json& gui, const tessel::Trackable* owner,
                            OnSuccess onSuccess, OnError onError = {});
    template <class Owner>
    static void loadGuiView(const std::string& name, const std::string& guiPath, Owner* owner,
                            void (Owner::*onSuccess)(const Ref<IJXObject>&),
                            void (Owner::*onError)() = nullptr) {
        loadGuiView(name, guiPath, static_cast<const tessel::Trackable*>(owner),
                    std::bind_front(onSuccess, owner),
                    onError ? OnError(std::bind_front(onError, owner)) : OnError());
    }

private:
    static void getResourceBatch(ResourceBatch& batch, const tessel::Json& node);
    static Ref<IJXObject> generateGui(const tessel::Json& node);
    static Ref<IJXObject> makeObject(const tessel::Json& node);
};

}  // namespace wrenholt
