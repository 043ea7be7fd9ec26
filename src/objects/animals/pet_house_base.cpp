/*
 * Keeps two counts for a pet house, pets at home and bowls with food, and stores both with the
 * object. Feeding goes in two steps: a tap sends a command, and the command's local handler then
 * pays out its rewards and raises the food count. Each step checks for full bowls itself.
 */
#include "objects/animals/pet_house_base.h"

#include "core/commands/actions_queue.h"
#include "core/data/xml_element.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/object_commands.h"
#include "platform/users/user_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"

namespace wrenholt {

// Either count is 0 if its attribute is missing. The names must stay the same as in
// saveObjectInfo().
void PetHouseBase::loadObjectInfo(const XmlElement& element) {
    petsInHome_ = element.get("pets_in_home", 0);
    bowlsWithFood_ = element.get("bowls_with_food", 0);
    ObjectBase::loadObjectInfo(element);
}

void PetHouseBase::saveObjectInfo(XmlElement& element) const {
    ObjectBase::saveObjectInfo(element);
    element.setAttribute("pets_in_home", petsInHome_);
    element.setAttribute("bowls_with_food", bowlsWithFood_);
}

// The action's name isn't looked at: one queued quantity command on this house holds back all its
// actions alike.
bool PetHouseBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return !inProcessRemoving && queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- Its pets ----

void PetHouseBase::openPetsShop() {
    WindowProvider::showWindow(Windows::PetsShopWindow, {{"target", static_cast<ObjectBase*>(this)}});
}

void PetHouseBase::callPets() {
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, Sounds::whistle);
    GameContext::eventManager->onCallPets.raise(*this);
}

// ---- Its bowls ----

Ref<IJXObject> PetHouseBase::getBowlViewByNumber(int bowlNumber) const {
    // With 4 bowls, 3 gives "dog_house_original_food3", while 7 or -1 gives
    // "dog_house_original_food1". The house must have its view by then.
    if (bowlNumber < 0 || bowlNumber > maxBowls()) bowlNumber = 1;
    return view->getChild(fmt::format("dog_house_original_food{}", bowlNumber));
}

void PetHouseBase::onAddFoodAction() {
    foolFood() ? tellThatBowlsAreFull() : sendCommand(Command::PETS_ADD_FOOD_TO_BOWL, *this);
}

void PetHouseBase::processLocalOnAddFoodAction(GameAction& action) {
    // Checked again here, since the bowls may have filled up after the command was sent.
    if (foolFood()) {
        tellThatBowlsAreFull();
        return action.skip();
    }
    RewardManager::instance().processActionRewards(&meta(), defaultDropRoot(), action.name(), action);
    dropRewardObject(action.rewards, DropParams::icon2dType4, DropParams::icon3dTypeUndefined,
                     {"product_pet_food"});
    // Raised before the event, so that listeners see the new count. With 3 bowls and 2 filled it
    // becomes 3, and the next attempt is refused.
    bowlsWithFood_++;
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, Sounds::objectHarvest);
    GameContext::eventManager->onAddedFoodToBowl.raise(*this);
}

void PetHouseBase::removeFoodFromBowl() {
    // Does nothing for empty bowls, which keeps the count from falling below 0.
    if (!destroyed() && hasFood()) bowlsWithFood_--;
}

void PetHouseBase::tellThatBowlsAreFull() {
    if (view) popup(localized("all_bowls_are_full"), 0xff0000);
}

// ---- What it tells ----

ObjectBaseTooltipType PetHouseBase::clickTooltipType() const {
    const bool isOwn = UserManager::instance().sceneOwner()->isPlayer();
    return isOwn ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> PetHouseBase::getClickTooltipDescriptor() {
    // The tooltip may outlast the house, hence whileAlive().
    const auto tool = [this](std::string cursor, void (PetHouseBase::*act)()) {
        return ObjectBaseClickTooltipItemInfo{{.showLabel = false, .iconCursorName = std::move(cursor)},
                                              whileAlive(this, [this, act](ObjectBase&) { (this->*act)(); })};
    };
    return ObjectBaseClickTooltipDescriptor{
        {tool(actionCursor(), &PetHouseBase::openPetsShop), tool(whistleCursor(), &PetHouseBase::callPets)}};
}

}  // namespace wrenholt
