/*
 * Keeps one avatar for each item id and puts it into the 3D world. Server data and the task
 * supplier go the same way: an XML element names the id, the avatar is found or made, shown, and
 * then filled from the element. The map avatars_ owns them, while currentAvatar_ and
 * taskSupplierAvatar_ only point into it, so their entries must not be erased while these are in
 * use.
 */
#include "objects/characters/avatar_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "objects/characters/avatar_actions_queue.h"
#include "objects/model/object_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

// The estate may stay a little longer.
AvatarManager::~AvatarManager() {
    for (GameAvatarBase* avatar : getAllAvatars())
        if (GameContext::world3D) GameContext::world3D->removeAvatar(*avatar);
}

void AvatarManager::loadState(const GameAction& action) {
    // removeAllAvatars takes them out of the world but leaves them in the map; here they come
    // back, even if the answer doesn't list them.
    for (GameAvatarBase* avatar : {currentAvatar_, taskSupplierAvatar_})
        if (avatar) show(*avatar);
    for (const XmlElement& hero : action.xml.findElement("heroes").childrens()) {
        GameAvatarBase* avatar = createNewAvatar(hero);
        if (avatar && avatar->typeId() == DEFAULT_AVATAR_ID) currentAvatar_ = avatar;
    }
    // After a reload it may be another season, or he may be a woman.
    const bool isSeen = GameContext::world3D && UserManager::instance().sceneOwner()->isPlayer();
    if (currentAvatar_ && isSeen) currentAvatar_->updateStatus();
}

void AvatarManager::writeState(XmlElement& heroes) const {
    heroes.clear();
    for (const auto& [id, avatar] : avatars_) {
        if (avatar.get() == taskSupplierAvatar_) continue;  // only the client knows of him
        XmlElement hero = heroes.addChild(avatar->itemName());
        avatar->saveObjectInfo(hero);
    }
}

GameAvatarBase* AvatarManager::createNewAvatar(const XmlElement& element) {
    const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaById(element.get("id", 0));
    GameAvatarBase* avatar = meta ? createInstAvatar(*meta) : nullptr;
    if (!avatar) {
        Log::w("Skipping an unknown avatar: " + element.toString(), LogTag::WORLD);
        return nullptr;
    }
    avatar->loadObjectInfo(element);
    return avatar;
}

GameAvatarBase* AvatarManager::createInstAvatar(const ItemMeta& baseMeta) {
    // The index makes an empty entry for a new id. If no avatar comes of it the entry must go
    // again, as getAllAvatars and writeState use the avatars without a null check.
    std::shared_ptr<GameAvatarBase>& avatar = avatars_[baseMeta.id];
    if (!avatar) {
        avatar = std::dynamic_pointer_cast<GameAvatarBase>(ObjectManager::createNewObjectBase(baseMeta));
        if (!avatar) {
            avatars_.erase(baseMeta.id);
            return nullptr;
        }
        avatar->init(baseMeta.id);
    }
    show(*avatar);
    return avatar.get();
}

GameAvatarBase* AvatarManager::createTaskSupplierAvatar() {
    if (taskSupplierAvatar_) return taskSupplierAvatar_;
    XmlElement hero("task_supplier");
    hero.setAttribute("id", TASK_SUPPLIER_AVATAR_ID);
    hero.setAttribute("sex", AvatarSkin::MALE);
    hero.setAttribute("farm_id", TASK_SUPPLIER_AVATAR_ID);
    hero.setAttribute("x", -100);
    hero.setAttribute("y", -100);
    // If creation fails this stays null, and the next call tries again.
    return taskSupplierAvatar_ = createNewAvatar(hero);
}

// ---- On the estate ----

// On the server nobody walks, so nobody is in the way.
void AvatarManager::show(GameAvatarBase& avatar) {
    if (GameContext::world3D && !avatar.isInWorld) GameContext::world3D->addAvatar(avatar);
}

void AvatarManager::placeOnDefaultPosition() {
    placeAt(LocationManager::instance().currentLocation().defaultPosition);
}

void AvatarManager::placeAt(const Vec3& place) {
    if (!currentAvatar_ || !GameContext::world3D) return;
    const int x = static_cast<int>(place.x), y = static_cast<int>(place.y);
    // An old walk must end before he is set down, or it could carry him off again. resetState
    // comes after the new position, since its setTool asks whether he is on water.
    currentAvatar_->forceStop();
    currentAvatar_->setPosition(x, y, GameContext::world->map.getTotalElevation(x, y));
    currentAvatar_->resetState();
    currentAvatar_->setRotation(45);
    // He stands below the middle, so that the bars at the top leave the sight of what lies before him.
    TesselCameraManager& camera = GameContext::world3D->camera;
    camera.centerCameraOnObject(*currentAvatar_, {.seconds = 0});
    // Builds on the view the first call left, with him in the middle, so the order counts. For a
    // centre of (400, 300) the point is (400, 384).
    camera.centerCameraOnPos(TesselCameraManager::getScreenCenterPosition() * Vec2(1, 1.28f), {.seconds = 0});
}

// Returns a list of its own, so callers can take avatars out of the world while they go through
// it.
std::vector<GameAvatarBase*> AvatarManager::getAllAvatars() const {
    std::vector<GameAvatarBase*> avatars;
    for (const auto& [id, avatar] : avatars_)
        if (avatar->isInWorld) avatars.push_back(avatar.get());
    return avatars;
}

void AvatarManager::removeAllAvatars() {
    for (GameAvatarBase* avatar : getAllAvatars()) {
        avatar->forceStop();
        VisualEffectManager::instance().removeAllEffectsFromObject(*avatar);
        if (avatar->model) avatar->model->animationPlayer().stop();
        GameContext::world3D->removeAvatar(*avatar);
    }
}

bool AvatarManager::hasAvatarActionInQueue() const {
    // Null if another kind of queue is in use, and then the answer is false.
    const auto* queue = dynamic_cast<AvatarActionsQueue*>(&GameActionProcessor::actionsQueue());
    return queue && queue->hasAvatarCommandsQueue();
}

}  // namespace wrenholt
