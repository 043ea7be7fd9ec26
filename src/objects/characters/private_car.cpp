/*
 * Gives the vehicle an item definition made in code, gentle starts and stops, and its clips for
 * standing and driving.
 */
#include "objects/characters/private_car.h"

#include "core/startup/shortcuts.h"
#include "display/models/animation_names.h"
#include "display/models/animation_player.h"
#include "display/models/object_base_model.h"

namespace wrenholt {
namespace {

const ItemMeta& truckDefinition() {
    static ItemMeta truck(tessel::Json::object({{"id", PrivateCar::TYPE_ID},
                                                {"modelName", PrivateCar::MODEL_NAME},
                                                {"modelType", PrivateCar::MODEL_TYPE},
                                                {"elevation", 0.2}}));
    // Set for each new car, as the static initialiser runs just once and would keep the first
    // text.
    truck.description = localized("privateCarTitle");
    return truck;
}

}  // namespace

// The item passed in is ignored; the base class gets the definition above, which lives as long as
// the program.
PrivateCar::PrivateCar(const ItemMeta&) : MobileObjectBase(truckDefinition()) {
    inertia = 1;
    simplePathFinding_ = true;
}

void PrivateCar::animateStand() {
    if (model && canAnimateStand) model->animationPlayer().playRandomWithPattern(AnimationNames::IDLE, 1);
}

void PrivateCar::animateMove() {
    if (model) model->animationPlayer().play(ANIMATION_MOVE, AnimationPlayer::REPEAT_INFINITE);
}

}  // namespace wrenholt
