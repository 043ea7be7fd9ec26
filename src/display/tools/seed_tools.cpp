/*
 * Sows a crop in one bed after another and checks before each whether the player can pay. The tool
 * from the tooltip leaves the sweeping to its base class and supplies confirm() and treat(). The
 * one from the shop leads hovering, pressing and clicking into processSeedObject(). Both ask for
 * the money before they look at the dirt, so a player who can't pay is not told to dig.
 */
#include "display/tools/seed_tools.h"

#include "core/startup/game_settings.h"
#include "display/input/world_3d_controller.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/farm/garden_bed_base.h"

namespace wrenholt {
namespace {

// A dirty one too, so that the player learns what it needs.
bool isEmptyBed(const ObjectBase& obj) {
    const auto* bed = dynamic_cast<const GardenBedBase*>(&obj);
    return bed && !bed->isGhost && (bed->isWait() || bed->isDirty());
}

GardenBedBase& asBed(ObjectBase& obj) {
    // For beds only: a reference cast throws on anything else.
    return dynamic_cast<GardenBedBase&>(obj);
}

bool canPayFor(const ItemMeta& crop) {
    // The check itself is asked to show the message, so the callers just stop.
    return GameShopUtils::isEnoughToBuy(crop, Command::CREATE, ShowMessage::yes);
}

}  // namespace

// ---- From a tooltip ----

WrenholtUserActionCropBuyTool::WrenholtUserActionCropBuyTool(ObjectBase& bed, const ItemMeta& crop)
    : SweepingTool(bed, crop.pickCursor(), Mark::frame), cropMeta_(crop) {}

bool WrenholtUserActionCropBuyTool::isAllowedForAction(const ObjectBase& obj) const {
    return isEmptyBed(obj) && SweepingTool::isAllowedForAction(obj);
}

void WrenholtUserActionCropBuyTool::init() {
    SweepingTool::init();
    lockField();
    if (!canPayFor(cropMeta_)) stopTool();
}

bool WrenholtUserActionCropBuyTool::confirm(ObjectBase& obj) {
    if (!canPayFor(cropMeta_))
        stopTool();
    else if (asBed(obj).isDirty())
        refuse(obj, "msgNeedToDig");
    // The branches above do not return, so a tool that has ended by now has to say no here, even
    // if the bed is waiting.
    return !destroyed() && asBed(obj).isWait();
}

void WrenholtUserActionCropBuyTool::treat(ObjectBase& obj) {
    asBed(obj).seedPlant(cropMeta_);
}

// ---- From the shop ----

bool WrenholtUserActionSeedBuy::isAllowedForAction(const ObjectBase& obj) const {
    return isEmptyBed(obj) && isOpenToPlayer(obj);
}

void WrenholtUserActionSeedBuy::init() {
    UserActionBase::init();
    addActionCursor(seed_.pickCursor());
}

void WrenholtUserActionSeedBuy::onObjectOver(ObjectBase& obj) {
    UserActionBase::onObjectOver(obj);
    if (multyToolEnabled_ && isPointerHeld() && currentOverObject_) processSeedObject();
}

// The pointer may have been over the bed before the tool came.
void WrenholtUserActionSeedBuy::onMouseDown(ObjectBase* obj) {
    // A new press may come to the same beds again, while a further tap keeps the list.
    if (!isFurtherTap()) processObjects_.clear();
    if (obj) UserActionBase::onObjectOver(*obj);
    multyToolEnabled_ = GameSettings::instance().multibuyEnabled && currentOverObject_;
    if (!multyToolEnabled_) return;
    controller().stopSceneDrag();
    processSeedObject();
}

void WrenholtUserActionSeedBuy::onSceneClick(const Vec3&, ObjectBase*) {
    multyToolEnabled_ = false;
    // After a press that sowed, the bed is already in the list and nothing more happens. Without
    // multibuy, this is where it gets sown.
    processSeedObject();
}

void WrenholtUserActionSeedBuy::processSeedObject() {
    if (!currentOverObject_) return stopTool();
    GardenBedBase& bed = asBed(*currentOverObject_);
    // Noted before the checks, so that a dirty bed is refused once and not again whenever the
    // pointer crosses it.
    if (!processObjects_.insert(bed.objectDBID()).second) return;
    if (!canPayFor(seed_)) return stopTool();
    if (bed.isDirty()) return refuse(bed, "msgNeedToDig");
    bed.seedPlant(seed_);
}

}  // namespace wrenholt
