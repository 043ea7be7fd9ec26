// What an object of the estate is seen by: a tree of display objects, made from a loaded model and its
// description, the member of "models_meta" that has the model's name:
//
//     "chicken": {"animations": {"idle": {"repeat": -1}}, "shake": 0.5, "bounce": true,
//                 "smoothModelTransition": true,
//                 "filters": {"WindGustShader_1": {"meshSelector": "leaves", ...}}}
//
// Models are copied from the one that was loaded, and go back to a pool, from where the next object takes
// them as good as new:
//
//     model_ = ObjectBaseModel::CreateNewOrGetFromPool(url, *this);
//     field->addChild(model_->view());
//     model_->show();
//     ...
//     model_->release();
#pragma once

#include "display/models/animation_player.h"
#include "display/objects/world_jx_object.h"
#include "tessel/data/json.h"

namespace wrenholt {

class ObjectBase;

enum class AddToPool { no, yes };

class ObjectBaseModel : public tessel::Trackable, public std::enable_shared_from_this<ObjectBaseModel> {
public:
    // The id is the address of the loaded model. Null if it isn't loaded.
    static std::shared_ptr<ObjectBaseModel> CreateNewOrGetFromPool(const std::string& id, ObjectBase& owner);
    // For what belongs to no object, as the scenery of a location.
    static std::shared_ptr<ObjectBaseModel> CreateNewOrGetFromPool(const std::string& id);
    static void emptyPool();
    // Whose model this is a part of; null for anything else.
    static ObjectBase* rawDataToObjectBase(const tessel::Object& rawData);
    static std::string toStringStats();

    ObjectBaseModel(const Ref<WorldJXObject>& view, std::string id, tessel::Json meta);
    virtual ~ObjectBaseModel();

    const std::string& id() const { return id_; }
    const tessel::Json& meta() const { return meta_; }
    ObjectBase* owner() const;
    const Ref<WorldJXObject>& view() const { return view_; }
    AnimationPlayer& animationPlayer() const { return *view_->animationPlayer(); }

    // For whoever puts a model together by hand. The first once, the second for each owner.
    virtual void processModelOnce() { view_->initColliders(); }
    void init(ObjectBase& owner);
    void init();

    bool active() const { return view_->active(); }
    void show() { view_->setActive(true); }
    void hide() { view_->setActive(false); }
    void clearFilters() { view_->clearFilters(); }
    // Dresses the parts that the description names in "filters". A new model is dressed already.
    void loadMetaFilters();
    // As far as the description lets it.
    void shake(float strength, float outOfSyncTimeshift = 0, IJXObject::Sway sway = IJXObject::Sway::once);
    void bounce(float strength, float duration);

    // Does nothing to a model that was released already.
    void release(AddToPool addToPool = AddToPool::yes);
    // Hands over to another model of the same object, by and by if the description says so, and is released.
    void replaceModelWithTransition(ObjectBaseModel& newModel, std::function<void()> completeHandler = {});
    // Whether it is in the pool or gone for good.
    bool destroyed() const { return destroyed_; }

    // What only solid models have. The estate puts these under the object, merged with those of others.
    const Ref<WorldJXObject>& shadow() const { return shadow_; }
    const Ref<WorldJXObject>& terrainMark() const { return terrainMark_; }
    virtual Ref<IJXObject> bed() const { return nullptr; }
    virtual void processBedModel(const std::string& bedName) {}
    // In place of those that the model lacks. Made once; sizes are in tiles.
    virtual Ref<WorldJXObject> createCustomShadow(float width, float height, float rotation,
                                                  const Vec3& position, float scale) {
        return nullptr;
    }
    virtual Ref<WorldJXObject> createCustomTerrain(float width, float height) { return nullptr; }

protected:
    virtual std::shared_ptr<ObjectBaseModel> clone() const = 0;
    // The key under which a filter names the parts that it is for.
    virtual std::string_view selectorKey() const = 0;
    virtual void destroy();

    Ref<WorldJXObject> shadow_;
    Ref<WorldJXObject> terrainMark_;

private:
    static std::shared_ptr<ObjectBaseModel> getFreeModel(const std::string& url);
    void initOnce();
    void resetForPool();
    void fadeOver(const tessel::Handle<ObjectBaseModel>& newModel, std::function<void()> completeHandler);

    std::string id_;
    tessel::Json meta_;
    Ref<WorldJXObject> view_;
    // Where the view stood in the model's file.
    Vec3 position_, rotation_, scale_;
    bool inited_ = false;
    bool destroyed_ = false;
};

}  // namespace wrenholt
