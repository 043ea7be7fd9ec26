/*
 * Holds an arrow over one object and makes the houses in front of it see-through. pointAt
 * registers its listeners under a new pointing_, whose presence also tells that an arrow is up;
 * frames lead to follow, and a tap or a change of state leads to end. What follow does to the
 * houses, end takes back.
 */
#include "quests/help/lasting_arrow.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/tools/line_of_sight.h"
#include "objects/characters/character_object_base.h"
#include "objects/selection/game_object_ui.h"

namespace wrenholt {

void LastingArrow::pointAt(ObjectBase& object, float shiftX) {
    // Must come first: end still needs the former object and its houses, to hide that arrow and
    // restore them.
    end();
    object_ = object;
    pointing_ = std::make_unique<tessel::Trackable>();
    object.objectUI()->showPointArrow(shiftX);
    GameContext::framesListener->add(pointing_.get(), [this] { follow(); });
    object.onStateChanged.add(pointing_.get(), [this] { end(); });
    GameContext::eventManager->onGameFieldObjectMouseClick.add(pointing_.get(), [this](ObjectBase* tapped) {
        if (tapped == object_.get()) end();
    });
}

void LastingArrow::end() {
    // A second call, or one before any pointAt, finds null here and does nothing.
    if (!std::exchange(pointing_, nullptr)) return;
    if (object_) object_->objectUI()->hidePointArrow();
    for (const auto& house : std::exchange(glass_, {}))
        if (house) {
            house->isGlass = false;
            house->view->setAlpha(1);
        }
}

// The player may look at it from elsewhere, and a house may get its color back for other reasons.
void LastingArrow::follow() {
    constexpr float GLASS = 0.22f;
    if (!object_ || object_->inProcessRemoving) return end();
    // The houses are looked for until some are found, then that list stays until end.
    if (glass_.empty())
        for (ObjectBase* house : LineOfSight(object_->center3d(), *object_, LineOfSight::Eye::there).before)
            if (house->merge() != MergeType::ALWAYS && !dynamic_cast<CharacterObjectBase*>(house))
                glass_.push_back(house);
    for (const auto& house : glass_)
        if (house && house->view && house->view->alpha() != GLASS) {
            house->isGlass = true;
            house->view->setAlpha(GLASS);
        }
}

}  // namespace wrenholt
