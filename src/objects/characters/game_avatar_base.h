// A player as he walks about on the estate: the owner himself, or whoever the game sends to him. He is put
// together from the parts of his skin.
#pragma once

#include "display/models/animation_names.h"
#include "objects/characters/avatar_skin.h"
#include "objects/characters/character_object_base.h"

namespace wrenholt {

class GameUser;

class GameAvatarBase final : public CharacterObjectBase {
public:
    using CharacterObjectBase::CharacterObjectBase;

    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;

    const AvatarSkin& skin() const { return skin_; }
    // What his player has said of himself; seen once its models are loaded anew.
    void dressAs(int sex) { skin_.sex = sex; }
    bool isPlayerAvatar() const;
    const std::string& ownerUserID() const { return ownerId_; }
    GameUser* ownerUser() const;
    // The one that he was given, or else that of his owner.
    std::string avatarName() const;

    // Hangs over him.
    const ItemMeta* tooltipItemMeta = nullptr;
    tessel::Event<GameAvatarBase&> onAvatarLoaded;

    void playLikeAnimation() { playOwnTimes(AnimationNames::LIKE); }
    void playLevelUpAnimation() { playLikeAnimation(); }
    void playLevelUpCompleteAnimation() { playOwnTimes(AnimationNames::JUMP); }
    void playSitAnimation() { playOwnTimes(AnimationNames::SIT_WORK1); }

    std::string descriptionText() const override;
    // A tap on him is a tap on nothing.
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void makeOnCollideAction(std::function<void()> onComplete, const ObjectBase& target) override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    float soundAmbientChance() const override { return skin_.isMale() ? 0.45f : 0.85f; }
    void onRemove() override;

    // The models of his parts, and his shadow last.
    std::vector<std::string> getCurrentBodyPartUrl() const;

protected:
    int teleportThreshold() const override { return 15; }
    void loadModel() override;

private:
    void onAllPartsLoaded();
    void checkBugWithAnimationStand();
    void playOwnTimes(std::string_view clip) { animate(clip, AnimationPlayer::TAKE_FROM_CONFIG); }

    AvatarSkin skin_;
    std::string ownerId_, name_;
    bool isSelected_ = false;
    std::vector<std::shared_ptr<ObjectBaseModel>> modelParts_;
};

}  // namespace wrenholt
