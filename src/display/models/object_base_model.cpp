#include "display/models/object_base_model.h"

#include "core/data/log.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "display/models/tessel_object_base_model_2d.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/renderers/shader_factory.h"
#include "display/tweens/jx_tween.h"
#include "objects/model/object_base.h"

namespace wrenholt {

using tessel::Handle;
using tessel::Json;

namespace {

// Marks the top of a model with whose it is.
struct OwnerMark final : tessel::Component {
    OwnerMark() = default;
    OwnerMark(const OwnerMark& other) : Component(other) {}  // a copy is nobody's yet
    std::shared_ptr<Component> copy() const override { return std::make_shared<OwnerMark>(*this); }

    Handle<ObjectBase> owner;
};

// Released models by their ids, the last one on top.
struct ModelPool : Singleton<ModelPool> {
    std::unordered_map<std::string, std::vector<std::shared_ptr<ObjectBaseModel>>> models;
};

}  // namespace

ObjectBaseModel::ObjectBaseModel(const Ref<WorldJXObject>& view, std::string id, Json meta)
    : id_(std::move(id)),
      meta_(std::move(meta)),
      view_(view),
      position_(view->getPosition()),
      rotation_(view->getEulerRotation()),
      scale_(view->getScale()) {}

ObjectBaseModel::~ObjectBaseModel() {
    for (const auto& part : {view_, shadow_, terrainMark_})
        if (part) part->destroy();
}

// ---- The pool ----

std::shared_ptr<ObjectBaseModel> ObjectBaseModel::CreateNewOrGetFromPool(const std::string& id,
                                                                         ObjectBase& owner) {
    std::shared_ptr<ObjectBaseModel> model = getFreeModel(id);
    if (model) model->init(owner);
    return model;
}

std::shared_ptr<ObjectBaseModel> ObjectBaseModel::CreateNewOrGetFromPool(const std::string& id) {
    std::shared_ptr<ObjectBaseModel> model = getFreeModel(id);
    if (model) model->init();
    return model;
}

void ObjectBaseModel::emptyPool() {
    ModelPool::instance().models.clear();
}

std::shared_ptr<ObjectBaseModel> ObjectBaseModel::getFreeModel(const std::string& url) {
    auto& free = ModelPool::instance().models[url];
    while (!free.empty()) {
        std::shared_ptr<ObjectBaseModel> model = std::move(free.back());
        free.pop_back();
        if (model->view_) return model;
    }
    if (!GameContext::resourceManager->hasAsset(url)) return nullptr;
    const LoadItem& loaded = GameContext::resourceManager->getAsset(url);
    if (loaded.request().type == ResourceType::MODEL) return loaded.data<TesselObjectBaseModel3D>().clone();
    if (loaded.request().type == ResourceType::MODEL2D) return loaded.data<TesselObjectBaseModel2D>().clone();
    return nullptr;
}

void ObjectBaseModel::release(AddToPool addToPool) {
    if (destroyed_) return;
    // Some were put together by hand, and nobody will ask for their like.
    const auto pool = ModelPool::instance().models.find(id_);
    if (addToPool == AddToPool::no || pool == ModelPool::instance().models.end()) return destroy();
    resetForPool();
    pool->second.push_back(shared_from_this());
}

void ObjectBaseModel::resetForPool() {
    destroyed_ = true;
    JXTween::killAllOf(this);
    JXTween::killAllOf(view_);
    animationPlayer().stop();
    clearFilters();
    view_->setLayer(0);
    for (const auto& part : {view_, shadow_, terrainMark_}) {
        part->setActive(false);
        part->parent()->removeChild(part);
    }
    view_->setPosition(position_);
    view_->setRotation(rotation_);
    view_->setScale(scale_);
    view_->object().getOrAdd<OwnerMark>().owner = nullptr;
}

void ObjectBaseModel::destroy() {
    destroyed_ = true;
    JXTween::killAllOf(this);
    Log::i("OBM is going to be destroyed:" + id_);
    for (const auto& part : {view_, shadow_, terrainMark_})
        if (part) part->destroy();
}

std::string ObjectBaseModel::toStringStats() {
    return fmt::format("Count in cache urls: {}", ModelPool::instance().models.size());
}

// ---- The owner ----

void ObjectBaseModel::init(ObjectBase& owner) {
    view_->object().getOrAdd<OwnerMark>().owner = owner;
    init();
}

void ObjectBaseModel::init() {
    destroyed_ = false;
    if (!std::exchange(inited_, true)) initOnce();
}

ObjectBase* ObjectBaseModel::owner() const {
    const auto* mark = view_->object().get<OwnerMark>();
    return mark ? mark->owner.get() : nullptr;
}

ObjectBase* ObjectBaseModel::rawDataToObjectBase(const tessel::Object& rawData) {
    for (const tessel::Object* object = &rawData; object; object = object->parent())
        if (const auto* mark = object->get<OwnerMark>()) return mark->owner.get();
    return nullptr;
}

void ObjectBaseModel::initOnce() {
    view_->initColliders();
    view_->recalculateBounds();
    if (const Json animations = meta_["animations"]; animations.size() > 0)
        animationPlayer().init(animations);
    loadMetaFilters();
}

void ObjectBaseModel::loadMetaFilters() {
    for (const auto& [key, settings] : meta_["filters"].members()) {
        // What follows only tells several filters of one class apart.
        const std::string className = key.substr(0, key.find('_'));
        const std::string selector = settings[selectorKey()].asText();
        if (selector.empty()) continue;
        for (const Ref<IJXObject>& child : view_->findAllChildsByName(selector)) {
            const auto part = child.as<WorldJXObject>();
            if (!part || !part->renderer()) continue;
            auto filter = ShaderFactory::getByClassName(*part->renderer(), className);
            if (!filter) continue;
            filter->readMeta(settings);
            part->changeSourceFilter(std::move(filter));
        }
    }
}

// ---- Movement ----

void ObjectBaseModel::shake(float strength, float outOfSyncTimeshift, IJXObject::Sway sway) {
    constexpr float duration = 3;
    if (const Json share = meta_["shake"]; share.exists())
        view_->shake(share.asFloat() * strength, duration, view_, outOfSyncTimeshift, sway);
}

void ObjectBaseModel::bounce(float strength, float duration) {
    if (meta_["bounce"].asBool()) view_->bounce(strength, duration, view_);
}

void ObjectBaseModel::replaceModelWithTransition(ObjectBaseModel& newModel,
                                                 std::function<void()> completeHandler) {
    clearFilters();
    newModel.clearFilters();
    show();
    if (meta_["smoothModelTransition"].asBool() && newModel.id_ != id_)
        return fadeOver(newModel, std::move(completeHandler));
    release();
    if (completeHandler) completeHandler();
}

// The new model appears in front of the old one; then that one goes, in front of the new one.
void ObjectBaseModel::fadeOver(const Handle<ObjectBaseModel>& newModel,
                               std::function<void()> completeHandler) {
    constexpr float appears = 0.4f, disappears = 0.3f;
    const int newLayer = newModel->view_->getLayer(), oldLayer = view_->getLayer();
    newModel->view_->setAlpha(0);
    newModel->view_->setLayer(oldLayer + 1);

    const auto end = [=, self = shared_from_this()] {
        if (newModel) {
            newModel->view_->setAlpha(1);
            newModel->view_->setLayer(newLayer);
        }
        self->release();
        if (completeHandler) completeHandler();
    };
    JXTween::to(this, appears + disappears)
        .onUpdate([=, this](const JXTween& tween) {
            const float seconds = tween.getTweenValue(0, appears + disappears);
            if (newModel) newModel->view_->setAlpha(std::min(seconds / appears, 1.0f));
            if (seconds <= appears) return;
            if (newModel) newModel->view_->setLayer(newLayer);
            view_->setLayer(newLayer + 1);
            view_->setAlpha(1 - (seconds - appears) / disappears);
        })
        .onComplete(end)
        .onCancel(end);
}

}  // namespace wrenholt
