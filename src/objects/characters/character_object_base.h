// People and animals. They walk or run, cross water on a raft, hold a tool while they work, and may live a
// life of their own:
//
//     farmer->setTool(CharacterAnimations::AX, CharacterAnimations::HACK, tree);
//     hen->setAi(std::make_shared<AnimalAi>(*hen));
#pragma once

#include "display/models/animation_player.h"
#include "objects/characters/character_animations.h"
#include "objects/characters/mobile_object_base.h"

namespace wrenholt {

class AiBase;

class CharacterObjectBase : public MobileObjectBase {
public:
    // Seconds for a tile
    static constexpr float SPEED_RUN = 0.2f, SPEED_WALK = 0.3f, SPEED_WATER = 0.75f;
    // How they move; on a raft it is also the state of the object.
    static constexpr int STATE_RUN = 1, STATE_RAWING = 2, STATE_JUMP_ON_RAFT = 3, STATE_JUMP_FROM_RAFT = 4,
                         STATE_IDLE = 5, STATE_WALK = 6;
    static constexpr const char* DEFAULT_WATER_TOOL = CharacterAnimations::RAFT;

    explicit CharacterObjectBase(const ItemMeta& meta = ItemMeta::none());
    ~CharacterObjectBase() override;

    float walkSpeed() const { return meta().walkSpeed() > 0 ? meta().walkSpeed() : SPEED_WALK; }
    float runSpeed() const { return meta().runSpeed() > 0 ? meta().runSpeed() : SPEED_RUN; }
    float speed() const override { return isWaterPos() ? SPEED_WATER : MobileObjectBase::speed(); }
    int moveState() const { return moveState_; }
    bool isWaterPos() const { return isAccessibleByWaterPassable(); }

    void stop() override;
    void forceStop() override;
    void resetState();

    // Shows the tool, and plays a clip with it. Without a name it is put away; on water there is always the
    // raft. A tool that is there already changes nothing.
    void setTool(std::string_view name, std::string_view animation = {}, const ObjectBase* target = nullptr);
    // Puts it away, if it isn't needed to stay above water.
    void checkTool();

    bool hasAnimation(std::string_view name) const;
    void animate(std::string_view action, int repeat, const ObjectBase* target = nullptr,
                 AnimationPlayer::OnComplete onComplete = {});
    // Any clip whose name begins like this.
    void animateWithPattern(std::string_view pattern, int repeat);
    void playCurrentStateAnimation() override;
    void setShadowActive(bool active);
    void faceToCamera();

    // Starts nothing: AiBase::run() does.
    void setAi(std::shared_ptr<AiBase> ai);
    const std::shared_ptr<AiBase>& ai() const { return ai_; }

    // An object is being put down where it stands. Calls back once it has made room, if it does.
    virtual void makeOnCollideAction(std::function<void()> onComplete, const ObjectBase& target);
    tessel::Event<ObjectBase&> onDragCollide;

    // Where the item says that it appears
    Point getDefaultPosition2D() const;
    Vec3 getDefaultPosition3D() const;  // with the height as y

    bool passable() const override { return true; }
    bool obstacle() const override { return true; }
    std::string soundClick() const override { return randomSound(meta().clickSounds()); }
    std::string soundWork() const { return randomSound(meta().workSounds()); }
    std::string soundAmbient() const override { return randomSound(meta().ambientSounds()); }
    bool hasAmbientSounds() const override { return true; }
    float soundAmbientChance() const override { return 0.5f; }

protected:
    int teleportThreshold() const override { return 100; }
    void startMoving() override;
    void animateStand() override;
    void animateMove() override;

    // Of whoever is put together from parts.
    std::shared_ptr<ObjectBaseModel> shadow_;

private:
    int moveStateFor(const Point& destination) const;
    void changeAnimation(std::string_view clip, std::string_view tool = {});
    void showTool();
    void attachTool(const std::string& url);
    void releaseTool();
    static std::string randomSound(const std::string& names);

    int moveState_ = STATE_WALK;
    std::string tool_, toolAnimation_;
    std::shared_ptr<ObjectBaseModel> toolModel_;
    std::shared_ptr<AiBase> ai_;
};

}  // namespace wrenholt
