// One thing of some item: the item's definition, and in which state, on which level and in which skin this
// one is. It answers for its size, its times and what it gives. The objects of the estate are such things,
// and so are the pieces of mini-games.
//
// What a command does to it is a method here, which a kind of object overrides: processLocalPick() and the
// like. They run on the server, too.
#pragma once

#include <optional>

#include "core/data/geometry.h"
#include "objects/model/customize_meta.h"
#include "objects/model/item_meta.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameAction;

// Objects that stay as they are for a long time are drawn together.
enum class MergeType { NONE, NOT_OPENED, ALWAYS, FOG };

class ObjectTypeBase : public tessel::Trackable {
public:
    static constexpr int STATE_DEFAULT = -1, LEVEL_DEFAULT = -1;

    explicit ObjectTypeBase(const ItemMeta& meta = ItemMeta::none()) : meta_(&meta) {}

    const ItemMeta& meta() const { return *meta_; }
    int typeId() const { return meta_->id; }
    const std::string& itemName() const { return meta_->itemName; }
    const std::string& description() const { return meta_->description; }
    virtual std::string descriptionText() const { return meta_->descriptionText; }
    const std::vector<std::string>& taskTagsAsList() const { return meta_->taskTagsAsList; }

    virtual int state() const { return state_; }
    virtual int level() const { return level_; }
    // While it changes, the state before; else the same.
    int previousState() const { return previousState_; }

    // Null without skins, and for a number that none of them has.
    const CustomizeMeta* currentCustomizeSkin() const { return skin_ ? &*skin_ : nullptr; }
    int currentSkinIndex() const { return currentSkinIndex_; }
    void setSkinIndex(int skinIndex);

    // ---- Its place ----
    static Size getSizeObject(const ItemMeta& meta, const CustomizeMeta* skin);
    virtual int baseWidth() const { return static_cast<int>(getSizeObject(*meta_, skin()).width); }
    virtual int baseHeight() const { return static_cast<int>(getSizeObject(*meta_, skin()).height); }
    virtual bool passable() const { return meta_->passable; }
    virtual bool canMove() const;
    virtual bool canSell() const;
    bool canRotate() const { return !allowedRotation().empty() && allowedRotation() != "0"; }
    // A list of angles "0,90", steps "s90" or a single angle; empty or "0" for none.
    const std::string& allowedRotation() const;

    // ---- Its looks ----
    virtual MergeType merge() const { return static_cast<MergeType>(meta_->merge); }
    virtual bool hasShadow() const { return meta_->hasShadow; }
    virtual bool hasDirt() const { return meta_->hasTerrainMark; }
    virtual bool hasGrass() const { return meta_->hasGrass; }
    virtual bool animated() const { return meta_->animated; }
    // What is drawn with others can't shine by itself.
    bool needHighlightOnOver() const { return meta_->highlightOnOver && merge() != MergeType::ALWAYS; }
    bool needHighlightOnQueue() const { return meta_->highlightOnQueue && merge() != MergeType::ALWAYS; }
    float liftOnDragHeight() const { return meta_->liftHeight() > 0 ? meta_->liftHeight() : 1; }
    // How long it stays to be seen when it is removed, in seconds.
    virtual float removeFadeoutTime() const { return 0.8f; }

    // Under the pointer. Some are hit by their whole box, and not by what is drawn.
    bool isAllowedForSelect() const { return meta_->selectable; }
    virtual bool needHitTest() const { return true; }
    // Pictures of the cursor for its main action; empty for the usual one.
    virtual std::string actionCursor() const { return {}; }
    virtual std::string multiActionCursor() const { return {}; }

    // Whether it can be heard by itself from time to time: how likely, from 0 to 1, and with which sound.
    virtual bool hasAmbientSounds() const { return false; }
    virtual float soundAmbientChance() const { return 0; }
    virtual std::string soundAmbient() const { return {}; }

    // ---- Its states ----
    tessel::Json stateParams() const { return meta_->objectStates[state()]; }
    // In milliseconds
    int64_t timeForState(int state) const;
    virtual int64_t timeForCurrentState() const { return timeForState(state()); }
    // What commands give and cost, in its first state and in the one it is in.
    virtual tessel::Json defaultDropRoot() const { return meta_->objectStates[0]["drop"]; }
    virtual tessel::Json defaultDropRootByState() const {
        return meta_->objectStates[std::max(state(), 0)]["drop"];
    }

    // ---- What commands do ----
    virtual void processLocalPick(GameAction& action) {}
    virtual void processLocalRemoveBuild(GameAction& action) {}
    virtual void processLocalCompleteBuild(GameAction& action) {}
    virtual void processLocalSpeedUpByPremium(GameAction& action) {}
    virtual void processLocalSpeedUpBySpeedMixture(GameAction& action) {}
    virtual void processLocalGetReward(GameAction& action) {}
    // Its time has come. False if there is nothing to do.
    virtual bool doTick(GameAction& action) { return false; }

protected:
    int state_ = STATE_DEFAULT;
    int previousState_ = STATE_DEFAULT;
    int level_ = LEVEL_DEFAULT;

private:
    const CustomizeMeta* skin() const { return currentCustomizeSkin(); }
    std::optional<CustomizeMeta> skinAt(int index) const;

    const ItemMeta* meta_;
    int currentSkinIndex_ = 0;
    std::optional<CustomizeMeta> skin_ = skinAt(0);
};

}  // namespace wrenholt
