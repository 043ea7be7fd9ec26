/*
 * Puts a walking figure together from several models and keeps it dressed as its type, sex and
 * season ask. loadModel compares the models called for now with those in modelParts_, orders a
 * batch if they differ, and onAllPartsLoaded hangs the loaded parts on one empty body, which takes
 * the place of the old model. modelParts_ is thus both the record of what he wears and the list of
 * what must be released when he changes or goes.
 */
#include "objects/characters/game_avatar_base.h"

#include <sstream>

#include "core/data/safe_string.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "display/models/object_base_model.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

// Also serves as the ending by which onAllPartsLoaded picks the shadow out of the full URLs.
constexpr const char* SHADOW_URL = "avatar/avatar_sh.fbx";

// "hat, coat" gives "hat" and " coat": the blank stays here and is trimmed by the caller. An empty
// text gives no names.
std::vector<std::string> namesIn(const std::string& text) {
    std::vector<std::string> names;
    std::istringstream list(text);
    for (std::string name; std::getline(list, name, ',');)
        names.push_back(name);
    return names;
}

// Order and number count too, so a part that could not be made leaves the lists unequal, and the
// next loadModel tries again.
bool areWorn(const std::vector<std::string>& urls,
             const std::vector<std::shared_ptr<ObjectBaseModel>>& parts) {
    return std::ranges::equal(urls, parts, {}, {}, &ObjectBaseModel::id);
}

}  // namespace

// ---- Who he is ----

void GameAvatarBase::loadObjectInfo(const XmlElement& element) {
    isSelected_ = element.get("current_hero") == "true";
    // The fallback is worked out even if the attribute is there, so the scene must have an owner
    // by now.
    ownerId_ = element.get("farm_id", UserManager::instance().sceneOwner()->farmID());
    // Without one he isn't called like the neighbour any more whom he stood for on a visit.
    if (const std::string name = element.get("avatar_name"); name.empty() || SafeString::isSafe(name))
        name_ = name;
    skin_.load(element, meta());
    CharacterObjectBase::loadObjectInfo(element);
}

void GameAvatarBase::saveObjectInfo(XmlElement& element) const {
    element.setAttribute("id", typeId());
    element.setAttribute("current_hero", isSelected_ ? "true" : "false");
    element.setAttribute("farm_id", ownerId_);
    element.setAttribute("sex", skin_.sex);
    if (!name_.empty()) element.setAttribute("avatar_name", name_);
    CharacterObjectBase::saveObjectInfo(element);
}

bool GameAvatarBase::isPlayerAvatar() const {
    return ownerId_ == UserManager::instance().player()->farmID();
}

GameUser* GameAvatarBase::ownerUser() const {
    return GameUser::getByFarmIdOrReturnNull(ownerId_);
}

std::string GameAvatarBase::avatarName() const {
    if (!name_.empty()) return name_;
    // Null if no user is known by that farm, and then the name stays empty.
    const GameUser* owner = ownerUser();
    return owner ? owner->profile().fullName() : "";
}

// ---- What he looks like ----

std::vector<std::string> GameAvatarBase::getCurrentBodyPartUrl() const {
    // A type other than the default has a single list for both sexes; the default avatar has one
    // for men and a seasonal one for women. The folder goes by sex in either case: "hat" on a
    // woman becomes avatar/female/hat.fbx.
    const std::vector<std::string> parts =
        typeId() != AvatarManager::DEFAULT_AVATAR_ID ? namesIn(meta().skin())
        : skin_.isMale()                             ? namesIn(meta().skinM())
                         : SeasonsManager::instance().giveCorrectCharactersSkin(meta());
    std::vector<std::string> urls;
    for (const std::string& part : parts)
        urls.push_back(ResourcePaths::get3dModelUrl(
            fmt::format("avatar/{}/{}.fbx", skin_.isMale() ? "male" : "female", tessel::trimmed(part))));
    urls.push_back(ResourcePaths::get3dModelUrl(SHADOW_URL));
    return urls;
}

// In another season, or as a woman, he is dressed anew.
void GameAvatarBase::loadModel() {
    if (!view || areWorn(getCurrentBodyPartUrl(), modelParts_)) return;
    GameContext::resourceManager->loadBatch(ResourceBatch(getCurrentBodyPartUrl(), ResourceType::MODEL), this,
                                            [this](const LoadItemBatch& parts) {
                                                // If the server is away, loadModel runs again from
                                                // its start on the next try, so the clothes are
                                                // chosen by what holds then.
                                                if (!parts.serverIsAway) return onAllPartsLoaded();
                                                GameContext::resourceManager->onTryAgain.addOnce(
                                                    this, [this] { loadModel(); });
                                            });
}

void GameAvatarBase::onAllPartsLoaded() {
    // Two loads can be under way at once, as modelParts_ isn't filled before this point; the later
    // one finds him dressed and leaves him alone.
    if (areWorn(getCurrentBodyPartUrl(), modelParts_)) return;
    const bool isFirstTime = !model;
    for (const auto& part : std::exchange(modelParts_, {}))
        part->release();
    const auto body =
        GameContext::gameObjectProvider->create3DEmptyModel("GameAvatarBase_" + itemName(), skin_.meta);
    for (const std::string& url : getCurrentBodyPartUrl()) {
        const auto part = ObjectBaseModel::CreateNewOrGetFromPool(url, *this);
        // He appears without a part that can't be made, rather than not at all.
        if (!part) continue;
        body->view()->addChild(part->view());
        part->view()->setPosition(0, 0, 0);
        part->view()->setRotation(0, 0, 0);
        part->show();
        modelParts_.push_back(part);
        if (url.ends_with(SHADOW_URL)) shadow_ = part;
    }
    body->processModelOnce();
    body->init(*this);
    replaceModel(body, Farewell::silent);
    setRotation(45);
    playCurrentStateAnimation();
    onModelLoaded.raise(*this);
    // The listener is added with the first body; otherwise each change of clothes would add it
    // again.
    if (isFirstTime && animated())
        GameContext::framesListener->add(this, &GameAvatarBase::checkBugWithAnimationStand);
    onAvatarLoaded.raise(*this);
}

// He never stands like a statue, whatever clip has ended.
void GameAvatarBase::checkBugWithAnimationStand() {
    if (model && !model->animationPlayer().isPlaying()) playCurrentStateAnimation();
}

void GameAvatarBase::onRemove() {
    CharacterObjectBase::onRemove();
    // The shadow is one of the parts, held a second time; this hold goes first.
    shadow_.reset();
    for (const auto& part : std::exchange(modelParts_, {}))
        part->release();
}

// ---- What he does ----

// Unless he has work to do.
void GameAvatarBase::makeOnCollideAction(std::function<void()> onComplete, const ObjectBase& target) {
    const AvatarManager& avatars = AvatarManager::instance();
    if (avatars.currentAvatar() == this && avatars.hasAvatarActionInQueue()) return;
    // One more than the longer side: a target of 2 by 3 tiles gives 4.
    const int radius = std::max(target.baseWidth(), target.baseHeight()) + 1;
    const auto place = GameContext::world->map.getOutwardFreePosAroundPoint(x(), y(), radius, this);
    // With no free place he stays where he is, and onComplete isn't called.
    if (!place) return;
    setSpeed(runSpeed());
    // A walk that fails or is broken off isn't passed on; onComplete hears of an arrival alone.
    const auto onMoved = [onComplete = std::move(onComplete)](bool success, const Point&) {
        if (success && onComplete) onComplete();
    };
    moveToPosition(*place, onMoved, Occupied::goBeside, Collision::yes);
}

std::optional<ObjectBaseTooltipIconsDescriptor> GameAvatarBase::getTooltipIconsDescriptor() {
    if (!tooltipItemMeta) return CharacterObjectBase::getTooltipIconsDescriptor();
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = tooltipItemMeta, .relatedObject = *this, .index = -1}},
        .isFrozen = true,
        .type = ObjectBaseIconsTooltipType::Reward};
}

std::string GameAvatarBase::descriptionText() const {
    return tessel::formatText(GameContext::text->get("uiGameAvatarVipTitle"),
                              VipManager::instance().currentLevelEntity().titleText());
}

void GameAvatarBase::executeSmartAction(const ParametersCollection&) {
    CheatManager::instance().onFieldMisclickHandler();
}

}  // namespace wrenholt
