// How a building is seen, what the avatar does at it, and what it tells the player.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/sound/sounds.h"
#include "core/startup/shortcuts.h"
#include "display/models/animation_names.h"
#include "display/models/object_base_model.h"
#include "objects/buildings/building_base.h"
#include "objects/selection/game_object_ui.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

// All stages of a building lie in the folder of the finished one.
std::string BuildingBase::model3dPath() const {
    // A marker that isn't in the name leaves it whole, since substr() then runs to the end.
    // "mill_building1" gives "buildings/mill/", "mill_old" gives "factories/mill/" and plain
    // "mill" gives "buildings/mill/". A path from the definition goes before either folder, so it
    // has to be tested ahead of "_old".
    const std::string name = ObjectBase::model3dName();
    const auto before = [&](std::string_view marker) { return name.substr(0, name.find(marker)) + "/"; };
    if (name.empty()) return "buildings/";
    if (!meta().modelPath().empty()) return meta().modelPath() + "/" + before("_building");
    if (name.find("_old") != name.npos) return "factories/" + before("_old");
    return "buildings/" + before("_building");
}

void BuildingBase::updateUI() {
    // The object's UI is asked for only if the definition names a tooltip item.
    if (GameObjectUI* ui = meta().tooltipItem().empty() ? nullptr : objectUI()) ui->showIconsTooltip();
    ObjectBase::updateUI();
}

std::string BuildingBase::actionCursor() const {
    const std::string own = meta().pickCursor();
    return own.empty() ? PredefinedActionCursors::HUMMER : own;
}

ObjectBasePopupDescriptor BuildingBase::getPopupDescriptor() const {
    // A finished building has no next step to tell of, so it falls back to the usual popup.
    if (isBuildFinished()) return ObjectBase::getPopupDescriptor();
    return {description(), descriptionText() + "\n" + getBuildingStepString()};
}

std::optional<ObjectBaseTooltipIconsDescriptor> BuildingBase::getTooltipIconsDescriptor() {
    const ItemMeta* item = itemNamed(meta().tooltipItem());
    // Reached both when no item is named and when the name is unknown.
    if (!item) return ObjectBase::getTooltipIconsDescriptor();
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = item, .relatedObject = *this, .index = -1}},
        .isFrozen = meta().dontHideTooltip(),
        .type = ObjectBaseIconsTooltipType::Reward};
}

// Work that goes on isn't begun again: sails would jump.
void BuildingBase::showWorkAnimation(bool isAtWork) {
    if (!model) return;
    AnimationPlayer& player = model->animationPlayer();
    if (!isAtWork) return player.stop();
    // Several animations may start with the work name, and one is picked at random. Any of them
    // counts as work going on, while a different animation is replaced.
    if (!player.isPlaying() || !player.currentAnimation().starts_with(AnimationNames::WORK))
        player.playRandomWithPattern(AnimationNames::WORK, AnimationPlayer::REPEAT_INFINITE);
}

// ---- The avatar ----

bool BuildingBase::isMoveCommandForObject(const GameAction& action) const {
    // The definition's switch comes first, so it holds for completing a build too.
    if (meta().avatarMoveAnimationDisabled()) return false;
    return action.name() == Command::COMPLETE_BUILD || ObjectBase::isMoveCommandForObject(action);
}

std::optional<CharacterAnimations> BuildingBase::getAvatarAnimation(const GameAction& action) const {
    if (action.name() == Command::UPGRADE_BUILD) return CharacterAnimations{CharacterAnimations::HAMMERING};
    if (action.name() == Command::COMPLETE_BUILD) return CharacterAnimations{CharacterAnimations::WORK};
    return ObjectBase::getAvatarAnimation(action);
}

std::string BuildingBase::getAvatarSound(const GameAction& action) const {
    return action.name() == Command::COMPLETE_BUILD ? std::string(Sounds::somethingImprove) : "";
}

float BuildingBase::getAvatarTimeForAction(const GameAction& action) const {
    // Hammering for an upgrade lasts 2, the work on completion 1, and other actions take no time.
    // An action given an animation above needs its time here as well.
    if (action.name() == Command::UPGRADE_BUILD) return 2;
    return action.name() == Command::COMPLETE_BUILD ? 1 : 0;
}

// ---- The texts of its window ----

std::string BuildingBase::titled(std::string_view excavations, std::string_view usual,
                                 std::string_view ending) const {
    // Excavations win over a custom title. Otherwise a customTitle of "mill" with the ending
    // "_title" looks up "building_mill_title", so each custom title needs a text for every ending
    // in use.
    if (meta().isExcavationsTitle()) return localized(excavations);
    const std::string custom = meta().customTitle();
    return custom.empty() ? localized(usual) : localized(fmt::format("building_{}{}", custom, ending));
}

std::string BuildingBase::getBuildingTitle() const {
    return titled("uiExcavationsBuildingTitle", "uiBuildingTitle", "_title");
}

std::string BuildingBase::getMaterialBuildingTitle() const {
    return titled("UIExcavationsBuildingMaterialRequied", "UIBuildingMaterialRequied", "_materialTitle");
}

std::string BuildingBase::getBuildinfWindowStepString() const {
    // The steps come from the definition, not from the virtual currentBuildStep() and
    // finalBuildStep(). A building that counts for itself has to override this method.
    return tessel::formatText(titled("buildingExcavationsStep", "buildingStep", "_stepStr"),
                              meta().currentBuildStep(), meta().finalBuildStep());
}

std::string BuildingBase::getBuildingStepString() const {
    // Named with its class on purpose of the call: an override of the window's text doesn't reach
    // the popup.
    return BuildingBase::getBuildinfWindowStepString() + "\n" +
           titled("UIExcavationsBuildingTip", "UIBuildingTip", "_stepTip");
}

std::string BuildingBase::getCompleteButtonText() const {
    // A button that can be pressed before the materials are there just closes the window, so it
    // gets a neutral label instead of the one for building.
    return isReadyToBuild() ? getDisabledCompleteButtonText() : localized("btnGood");
}

std::string BuildingBase::getDisabledCompleteButtonText() const {
    const std::string custom = meta().customTitle();
    // A customTitle of "mill" gives "building_mill_btnText". The excavations flag plays no part
    // here.
    return localized(custom.empty() ? "btnBuild" : "building_" + custom + "_btnText");
}

}  // namespace wrenholt
