// Now and then, something that the player does drops the icon of a buff that would have helped him with it.
// A tap on that begins the buff's offer. The chances are the client's own: the server hears only of the tap.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/map_coords_converter.h"
#include "display/world/world.h"
#include "economy/buffs/buff_manager.h"
#include "economy/drops/drop_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/random.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// ---- The triggers ----

bool BuffManager::mayOffer() const {
    // The icons fall in the world, so nothing is offered while there is none.
    return buffsEnabled_ && GameContext::world3D;
}

// A type that isn't listed is passed over without a word, here and in offerAtObject, so a trigger
// needn't know which buffs the game has.
void BuffManager::offerAtAvatar(std::string_view type) const {
    if (BuffItemBase* buff = findBuff(type)) buff->dropBuffIconFromAvatar();
}

void BuffManager::offerAtObject(std::string_view type, int objectId) const {
    if (BuffItemBase* buff = findBuff(type)) buff->dropBuffIconFromObject(objectId);
}

void BuffManager::tryEnergyAddTrigger(int64_t added, int64_t maxEnergy) const {
    // A negative "added" is energy spent. A gain, or no change, is no occasion for an offer.
    if (!mayOffer() || added >= 0) return;
    // Spending more than the whole limit at once drops the limit's buff for sure: -30 with a limit
    // of 25 gives -5. Spending exactly the limit gives 0 and is left to chance.
    if (added + maxEnergy < 0) return offerAtAvatar(Type::ENERGY_MAX_BUFF);
    // One roll serves both buffs, so at most one icon falls: below 0.06 it is speed, from 0.06 up
    // to 0.26 the limit, and above that nothing.
    const float roll = tessel::randomShare();
    if (roll < 0.26f) offerAtAvatar(roll < 0.06f ? Type::ENERGY_SPEED_BUFF : Type::ENERGY_MAX_BUFF);
}

void BuffManager::tryEnergyOverTrigger() const {
    if (mayOffer())
        offerAtAvatar(tessel::randomShare() < 0.5f ? Type::ENERGY_SPEED_BUFF : Type::ENERGY_MAX_BUFF);
}

void BuffManager::tryTaskCompleteTrigger() const {
    if (mayOffer()) offerAtAvatar(tessel::randomShare() < 0.5f ? Type::EXP_BUFF : Type::COINS_BUFF);
}

void BuffManager::tryOrderCompleteTrigger(int objectId) const {
    if (!mayOffer()) return;
    const float roll = tessel::randomShare();
    // Again a single roll: coins below 0.5, experience from there up to 0.83, and nothing for the
    // rest.
    if (roll < 0.83f) offerAtObject(roll < 0.5f ? Type::COINS_BUFF : Type::EXP_BUFF, objectId);
}

void BuffManager::tryFactoryCollectTrigger(int objectId) const {
    if (mayOffer() && tessel::randomShare() < 0.2f) offerAtObject(Type::CRAFT_BUFF, objectId);
}

void BuffManager::tryStartCraftTrigger(int objectId) const {
    if (mayOffer()) offerAtObject(Type::ADD_CRAFT_SLOT_BUFF, objectId);
}

void BuffManager::tryBoatLoadTrigger(int boatCurrentWeight, int boatCapacity, int objectId) const {
    // The load has to be over half. Rounding down doesn't shift that: for a capacity of 5 the half
    // is 2, and 3 is the first weight that counts; for 10 it is 6.
    if (mayOffer() && boatCapacity / 2 < boatCurrentWeight) offerAtObject(Type::BOAT_CAPACITY_BUFF, objectId);
}

// ---- The icon ----

bool BuffItemBase::ckeckBuffItemLevel(const ItemMeta& item) {
    // Asked of the buff's first item before an icon drops, and of the type's own meta before an
    // offer begins.
    return player().level >= ABTestManager::instance().level(item) &&
           !LevelUpManager::instance().bringsNothing(item);
}

void BuffItemBase::dropBuffIconFromCoords(const Vec3& worldPosition) {
    const BuffManager& buffs = BuffManager::instance();
    // MAX_SESSION_BUFFS_DROPS is shared by all the buffs, so the flags of every one are counted,
    // not just this buff's.
    const auto dropped = std::ranges::count_if(
        buffs.buffItems(), [](const auto& entry) { return entry.second->triggerItemDropped_; });
    if (!isInactiveState() || triggerItemDropped_ || dropped >= MAX_SESSION_BUFFS_DROPS) return;
    // A player who could use one from his barn needs no offer.
    if (buffs.isBuffInStorage(*this) || !ckeckBuffItemLevel(ItemMeta::orNone(getBuffMetaByNum(0)))) return;
    // On a visit the offer's command would be refused.
    if (!player().isSceneOwner() || TutorManager::instance().tutorIsActive()) return;
    // Set before the wait below, not when the icon falls. Otherwise further triggers, while a
    // window is open, would each line up an icon of the same buff, and other buffs wouldn't count
    // this one towards the limit.
    triggerItemDropped_ = true;
    WindowsManager::instance().doWhenAllWindowsClosed(this, [this, worldPosition] {
        // The player may have gone visiting while the windows were open, so the earlier answer no
        // longer holds.
        if (!player().isSceneOwner()) return;
        DropManager::instance().dropObjectWaitingToClick(buffTypeName_, worldPosition,
                                                         whileAlive(this, [this] { runBuffTrigger(); }));
    });
}

// An object that has gone by now drops nothing, and the buff keeps its chance, since the flag is
// set only further on.
void BuffItemBase::dropBuffIconFromObject(int objectId) {
    if (const ObjectBase* object = GameContext::world->objects.getById(objectId))
        dropBuffIconFromCoords(MapCoordsConverter::fromMapToWorld({object->x(), object->y()}));
}

void BuffItemBase::dropBuffIconFromAvatar() {
    if (const GameAvatarBase* avatar = AvatarManager::instance().currentAvatar())
        dropBuffIconFromCoords(MapCoordsConverter::fromMapToWorld({avatar->x(), avatar->y()}));
}

// Just a picture that flies from the avatar to the panel at the top. Unlike the icons above, it
// waits for no tap, begins no offer and doesn't count towards the limit.
void BuffItemBase::dropBuffIconToBuffPanel() const {
    const GameAvatarBase* avatar = AvatarManager::instance().currentAvatar();
    if (!avatar) return;
    constexpr Size size{50, 50};
    DropManager::instance().dropPicture(typeMeta(),
                                        {.startPoint = avatar->view->getScreenCoords(),
                                         .endPoint = UIContext::instance().currentTopHUD->endPointDropBuff(),
                                         .startSize = size,
                                         .endSize = size,
                                         .needDropNotification = false});
}

// The window opens when the offer begins, which may have to wait for another command.
void BuffItemBase::runBuffTrigger() {
    using AfterClose = BuffManager::AfterClose;
    const ItemMeta& item = ItemMeta::orNone(getBuffMetaByNum(0));
    // The tap may come long after the drop. If the buff has left the inactive state by then, no
    // offer can begin, and the window opens at once instead of with the command.
    if (!BuffManager::instance().buffRunOffer(item, {{"openBuyWindow", true}}))
        BuffManager::openBuyBuffWindow(*this, AfterClose::showInListAndDropIcon);
}

// ---- The offer ----

bool BuffManager::buffRunOffer(const ItemMeta& item, ParametersCollection clientParams) {
    // Of the item only its buff type is sent, so any item of that type begins the same offer.
    URLVariables variables{{"buffTypeName", item.buffType()}};
    if (!checkBuffRunOfferParams(variables)) {
        MessageBoxUtil::showMessage(localized("cantBuffRunOffer"));
        return false;
    }
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::BUFF_RUN_OFFER, this, std::move(variables), std::move(clientParams));
    return true;
}

// The answers are ignored: a buff that can't be offered brings its message, and the loop goes on
// to the next.
void BuffManager::runOfferForAll() {
    for (const auto& [type, buff] : buffItems_)
        buffRunOffer(buff->typeMeta());
}

bool BuffManager::checkBuffRunOfferParams(const URLVariables& variables) const {
    // An unknown type answers false here, and that is why processLocalBuffRunOffer may use what
    // findBuff gives it without a check of its own.
    const BuffItemBase* buff = findBuff(variables["buffTypeName"]);
    return buff && buff->isInactiveState() && BuffItemBase::ckeckBuffItemLevel(buff->typeMeta());
}

void BuffManager::processLocalBuffRunOffer(GameAction& action) {
    // Checked again, since the buff may have changed while the action was in the queue. Of two
    // offers queued for one type, the first makes the buff offered and the second is skipped.
    if (!checkBuffRunOfferParams(action.urlVars)) return action.skip();
    BuffItemBase& buff = *findBuff(action.urlVars["buffTypeName"]);
    // The wait is given in minutes and kept in seconds: 30 becomes 1800. The item on offer is the
    // second in the type's list, index 1.
    buff.change({.state = std::string(BuffItemBase::BUFF_STATE_OFFERED),
                 .seconds = buff.typeMeta().offerWaitTime() * int64_t{60},
                 .itemName = buff.typeMeta().buffItems()[1].asText(),
                 .offerCallbackStep = 0},
                action.urlVars);
    // Only after the change, since the window is for a buff that is already offered. An offer from
    // runOfferForAll lacks this parameter and opens nothing.
    if (action.clientParams.contains("openBuyWindow"))
        openBuyBuffWindow(buff, AfterClose::showInListAndDropIcon);
}

}  // namespace wrenholt
