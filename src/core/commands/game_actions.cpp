/*
 * Fills the table of commands and makes new commands from it. The constructor hands itself to one
 * function of each feature, and these call add() for every name they know. Later getAction() looks
 * a name up, makes a fresh object of the entry's class and ties it to what holds for all commands
 * of that name.
 */
#include "core/commands/game_actions.h"

namespace wrenholt {

// Each stands in the folder of its feature.
using AddCommands = void(GameActions& commands);
// AddCommands is a function type, so these lines declare functions, not variables. A new feature
// needs a line here and a call in the constructor. With the line alone its commands stay unknown
// and getAction() gives null for them; with a call but no definition the program doesn't link.
AddCommands addAccountCommands;
AddCommands addAdvertCommands;
AddCommands addAnalyticsCommands;
AddCommands addAnimalCommands;
AddCommands addBoatCommands;
AddCommands addBuffCommands;
AddCommands addBuildingCommands;
AddCommands addCampaignCommands;
AddCommands addCharacterCommands;
AddCommands addChatCommands;
AddCommands addCheatCommands;
AddCommands addCollectionCommands;
AddCommands addCompensationCommands;
AddCommands addDialogCommands;
AddCommands addDraftsmanCommands;
AddCommands addExpeditionCommands;
AddCommands addFactoryCommands;
AddCommands addGiftCommands;
AddCommands addHelperCommands;
AddCommands addHiddenDecorCommands;
AddCommands addLocationCommands;
AddCommands addNeighbourCommands;
AddCommands addNewsCommands;
AddCommands addNotificationCommands;
AddCommands addObjectCommands;
AddCommands addOrderCommands;
AddCommands addPaymentsCommands;
AddCommands addPostCommands;
AddCommands addRatingCommands;
AddCommands addPromotionCommands;
AddCommands addSeasonPassCommands;
AddCommands addShipmentCommands;
AddCommands addRelicCommands;
AddCommands addSpeedrunCommands;
AddCommands addSpreadCommands;
AddCommands addStorageCommands;
AddCommands addTaskCommands;
AddCommands addTimedRewardCommands;
AddCommands addTransactionCommands;
AddCommands addTutorialCommands;
AddCommands addUnionCommands;
AddCommands addVipCommands;

GameActions::GameActions() {
    // The order matters only if two features add the same name: add() overwrites the entry, so the
    // later one wins without a word.
    addAccountCommands(*this);
    addAdvertCommands(*this);
    addAnalyticsCommands(*this);
    addAnimalCommands(*this);
    addBoatCommands(*this);
    addBuffCommands(*this);
    addBuildingCommands(*this);
    addCampaignCommands(*this);
    addCharacterCommands(*this);
    addChatCommands(*this);
    addCheatCommands(*this);
    addCollectionCommands(*this);
    addCompensationCommands(*this);
    addDialogCommands(*this);
    addDraftsmanCommands(*this);
    addExpeditionCommands(*this);
    addFactoryCommands(*this);
    addGiftCommands(*this);
    addHelperCommands(*this);
    addHiddenDecorCommands(*this);
    addLocationCommands(*this);
    addNeighbourCommands(*this);
    addNewsCommands(*this);
    addNotificationCommands(*this);
    addObjectCommands(*this);
    addOrderCommands(*this);
    addPaymentsCommands(*this);
    addPostCommands(*this);
    addRatingCommands(*this);
    addPromotionCommands(*this);
    addSeasonPassCommands(*this);
    addShipmentCommands(*this);
    addRelicCommands(*this);
    addSpeedrunCommands(*this);
    addSpreadCommands(*this);
    addStorageCommands(*this);
    addTaskCommands(*this);
    addTimedRewardCommands(*this);
    addTransactionCommands(*this);
    addTutorialCommands(*this);
    addUnionCommands(*this);
    addVipCommands(*this);
}

std::shared_ptr<GameAction> GameActions::getAction(std::string_view name) const {
    const auto entry = commands_.find(name);
    if (entry == commands_.end()) return nullptr;
    std::shared_ptr<GameAction> action = entry->second.make();
    // Set only after the object is made, so the constructor of a command can't ask for name() or
    // traits(). The pointer leads into the map, whose entries keep their place when others are
    // added, but the command must not outlive GameActions.
    action->meta_ = &entry->second.meta;
    return action;
}

}  // namespace wrenholt
