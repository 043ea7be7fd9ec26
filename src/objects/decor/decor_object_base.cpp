/*
 * Decides what a tap on a decoration does and where its model lies. One that can't be walked on
 * shows its description in a window; a passable one sends the current avatar to its middle through
 * the action queue. The tooltip methods both ask isOnOwnEstate, so that type and contents agree.
 */
#include "objects/decor/decor_object_base.h"

#include "core/commands/game_action_processor.h"
#include "guidance/tutorial/tutor_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/characters/avatar_manager.h"
#include "platform/users/user_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// Cuts at the first underscore before a digit: "lamp_2_red" gives "lamp" too, while "lamp_old"
// stays whole.
std::string decorFolderOf(const std::string& modelName) {
    const auto number = std::ranges::adjacent_find(
        modelName, [](char sign, char next) { return sign == '_' && next >= '0' && next <= '9'; });
    return {modelName.begin(), number};
}

bool isOnOwnEstate() {
    return UserManager::instance().sceneOwner()->isPlayer();
}

void DecorObjectBase::executeSmartAction(const ParametersCollection&) {
    if (!passable())
        return WindowProvider::showVuzuvuDialogWindow(
            getCanBeMovedTooltipForJapanese(description() + "\n" + descriptionText()));
    GameAvatarBase* avatar = AvatarManager::instance().currentAvatar();
    // Without an avatar, or before the base tutorial is done, a tap on a path does nothing.
    if (!avatar || !TutorManager::instance().isCompletedBaseTutor()) return;
    // A path 3 tiles wide at x 10 sends him to x 11.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::AVATAR_MOVE, avatar,
                                                                {{"avatar_id", avatar->objectDBID()},
                                                                 {"x", x() + (fieldWidth() - 1) / 2},
                                                                 {"y", y() + (fieldHeight() - 1) / 2}});
}

std::string DecorObjectBase::model3dPath() const {
    const std::string name = model3dName();
    return name.empty() ? "" : "decor/" + decorFolderOf(name) + "/";
}

ObjectBaseTooltipType DecorObjectBase::clickTooltipType() const {
    return isOnOwnEstate() ? ObjectBaseTooltipType::None : ObjectBaseTooltipType::ClickTooltip;
}

std::optional<ObjectBaseClickTooltipDescriptor> DecorObjectBase::getClickTooltipDescriptor() {
    if (isOnOwnEstate()) return {};
    return HiddenDecorGameManager::instance().getDecorClickTooltipDescriptor(*this);
}

}  // namespace wrenholt
