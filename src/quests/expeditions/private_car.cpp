/*
 * Builds the truck from an item definition put together in code, and plays its standing and moving
 * animations once it has a model.
 */
#include "quests/expeditions/private_car.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/models/animation_names.h"
#include "display/models/object_base_model.h"

namespace wrenholt {

// The fixed values are set last, so they win over whatever the item's own data says.
static tessel::Json truckData() {
    tessel::Json data = ItemMeta::orNone(itemWithId(PrivateCar::TYPE_ID)).data;
    data.set("id", PrivateCar::TYPE_ID);
    data.set("itemName", PrivateCar::MODEL_NAME);
    data.set("modelName", PrivateCar::MODEL_NAME);
    data.set("modelType", PrivateCar::MODEL_TYPE);
    data.set("elevation", 0.2f);
    return data;
}

PrivateCarDefinition::PrivateCarDefinition() : definition(truckData()) {
    // The title is looked up only if the texts exist by now; otherwise the description stays as it
    // was.
    if (GameContext::text) definition.description = localized("privateCarTitle");
}

PrivateCar::PrivateCar(const ItemMeta&) : MobileObjectBase(definition) {
    rotationCorrection_ = 0;
    inertia = 1;
    simplePathFinding_ = true;
}

void PrivateCar::animateStand() {
    // Off by default, so the truck stands still until someone sets canAnimateStand.
    if (canAnimateStand && model) model->animationPlayer().playRandomWithPattern(AnimationNames::IDLE, 1);
}

void PrivateCar::animateMove() {
    if (model) model->animationPlayer().loop(ANIMATION_MOVE);
}

}  // namespace wrenholt
