// Whatever stands on an estate or walks about there. It covers `fieldWidth` by `fieldHeight` tiles from its
// place on, and its tiles on the map of the estate follow whenever it moves or turns.
//
// A kind of object is a class that says what is special about it. It keeps what the server tells of it, acts
// when its time has come, and does what commands ask; all that runs on the server as well, where there are no
// views, models and sounds:
//
//     void executeSmartAction(const ParametersCollection& parameters) override;   // it is tapped
//     void processLocalPick(GameAction& action) override;                         // and emptied
//     bool doTick(GameAction& action) override;                                   // something is ready
//
// `objects/farm/garden_bed_base.h` is a whole one, and ObjectManager tells how to add one.
#pragma once

#include <memory>
#include <span>
#include <string>

#include "core/commands/queued_action_object.h"
#include "core/data/parameters_collection.h"
#include "core/data/url_variables.h"
#include "core/time/entity_tick.h"
#include "display/objects/ijx_object.h"
#include "economy/rewards/reward_item.h"
#include "objects/model/object_type_base.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class CustomizeIconData;
class GameObjectUI;
class ObjectBaseModel;
class PseudoFogItem;
class XmlElement;

class ObjectBase : public ObjectTypeBase,
                   public IQueuedActionObject,
                   public std::enable_shared_from_this<ObjectBase> {
public:
    static constexpr std::string_view TYPE_3D = "type_3d", TYPE_2D = "type_2d";

    explicit ObjectBase(const ItemMeta& meta = ItemMeta::none());
    ~ObjectBase() override;

    // ---- Its life ----
    // Gives it its id, and what it is seen by. A new id keeps all the rest.
    void init(int objectDBID);
    // Shared with the server. What the server never hears of has a negative one.
    int objectDBID() const { return objectDBID_; }
    // Reads what the server tells of it. Attributes that are missing leave it as it is.
    virtual void loadObjectInfo(const XmlElement& element);
    // The server writes the same attributes.
    virtual void saveObjectInfo(XmlElement& element) const;
    // It is on the estate now, with all that was read.
    virtual void onFinishLoadObjectInfo() {}

    // A command puts it on the estate, with the next id that the server will know it by too.
    void processLocalMeCreate(GameAction& action);
    virtual void processCreateSelf(GameAction& action, std::optional<int> defaultState = {});
    virtual void onObjectCreated();
    // Takes it away.
    virtual void removeSelf(GameAction& action);
    // What the item turns into comes in its place.
    virtual void replaceSelfOrRemove(GameAction& action);
    // Gives what it knows to the one that comes in its place.
    virtual void inheritObjectInfo(ObjectBase& replacement) {}
    // Ends what is seen of it. Only the estate may ask for that.
    void destroy();
    virtual void onRemove() {}
    bool destroyed() const { return gone(); }
    // It will go soon, and can't be moved any more. Until then it counts like any other.
    void prepareToDestroy() { delayDestroyed_ = true; }
    bool delayDestroyed() const { return delayDestroyed_; }

    bool isInWorld = false;
    bool isGhost = false;  // shown, but not there yet
    bool moved = false;    // and the server doesn't know yet
    bool isInDrag = false;
    bool inProcessRemoving = false;  // nothing can be done with it any more
    bool isGlass = false;            // a help shows what is behind it, so the pointer goes through
    // What stood for it while it was covered by fog. Null if it never was, or has left that place.
    std::shared_ptr<PseudoFogItem> fogItem;
    // The id of the object that it belongs to, as a pet to its house.
    std::string dependencyObjectID;

    // ---- Its states ----
    void setState(int state);
    void setLevel(int level) { level_ = level; }
    tessel::Event<ObjectBase&> onStateChanged;

    // When something happens to it next: a "tick" command is sent then, which calls doTick().
    EntityTick timerForNextTick;
    // Below 1 for never. On another player's estate nothing ever happens.
    virtual void updateTick(int64_t millisecondsToTick);
    virtual void onTick();
    int64_t millisecondsToFinish() const { return timerForNextTick.evalMillisecondsToFinish(); }

    // ---- What is done with it ----
    // Its owner taps it.
    virtual void executeSmartAction(const ParametersCollection& parameters = {}) {}
    // Nobody calls this one: what a visitor's tap does, WrenholtUserFriendAction::onSceneClick() decides.
    virtual void executeFriendAction(const ParametersCollection& parameters = {}) {}
    // Whether the other object may be dropped on it.
    virtual bool acceptDrag(const ObjectBase& obj) const { return false; }
    // Whether a video may be offered for it.
    bool isVideoEnable() const;

    void processLocalSell(GameAction& action);
    virtual void processLocalMove(GameAction& action);
    void processLocalAddToShed(GameAction& action);
    void processLocalChangeCustomizeSkin(GameAction& action);

    void speedUpByPremiumCurrency();
    void speedUpBySpeedMixture();
    virtual int getSpeedUpPremiumCost() const;
    // How often its drop is charged for that, if the drop takes more than one diamond.
    virtual int getSpeedUpPremiumQuantity() const { return getSpeedUpPremiumCost(); }
    void changeCustomizeSkin(int skinIndex);
    // The variables of a "move" command, when it has been moved.
    URLVariables getMoveAction() const;
    void openCustomizeWindow();
    void openCustomizeBuildingWindow(const CustomizeIconData& customizeIconData);
    // Buys what unlocks the skin.
    void buyCustomizeSkin(const CustomizeIconData& customizeIconData);

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;
    void onActionAdded(GameAction& action) override { updateQueueFilters(); }
    void onStartProcessAction(GameAction& action) override { playAvatarAnimation(); }
    void onEndProcessAction(GameAction& action) override;
    // Whether the player's avatar comes here first.
    virtual bool isMoveCommandForObject(const GameAction& action) const;
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;

    // ---- Its place ----
    int x() const { return x_; }
    int y() const { return y_; }
    float z() const { return z_; }  // above the ground
    Point getPosition2D() const { return {x_, y_}; }
    Vec3 center3d() const { return {x_ + fieldWidth() * 0.5f, z_, y_ + fieldHeight() * 0.5f}; }
    Vec2 center2d() const { return {x_ + fieldWidth() * 0.5f, y_ + fieldHeight() * 0.5f}; }
    void setPosition(int x, int y, float z = 0);
    // Puts the view where it belongs.
    void placeView();
    tessel::Event<ObjectBase&> onPositionChanged;

    int rotation() const { return rotation_; }
    int rotationNormal() const { return (rotation_ % 360 + 360) % 360; }
    // How what lies under it is turned.
    int dirtRotation() const { return meta().rotationModels ? 0 : rotationNormal(); }
    void setRotation(int degrees);
    // To the next one that its item allows.
    void rotate();
    // How the frame around it is turned.
    virtual int selectionRotation() const { return baseWidth() == baseHeight() ? 0 : rotation_; }
    float scale() const { return scale_; }
    // Nothing becomes a dwarf or a giant: others than from 0.2 to 1.8 are ignored.
    void setScale(float scale);

    // The tiles it covers, turned by its rotation.
    int fieldWidth() const { return isTurned() ? baseHeight() : baseWidth(); }
    int fieldHeight() const { return isTurned() ? baseWidth() : baseHeight(); }
    // On opened land.
    bool isInField() const;
    // There, or where the player can touch it all the same.
    bool isInReach() const;
    bool isInClusters() const;
    bool isAccessibleByPassable() const;
    bool isAccessibleByWaterPassable() const;
    // Side by side, or corner to corner.
    bool isNeighbourToObject(const ObjectBase& obj) const;
    // Whether there is room for it in this skin.
    bool canPlace(const CustomizeMeta& skin) const;

    // For the tools that move it
    bool canBeMovedByTool() const;
    bool canBeRotatedByTool() const { return canRotate() && canBeMovedByTool(); }
    bool canBeSendToShedByTool() const;
    void savePositionState();
    bool hasPositionChanged() const;
    void restorePositionState();
    // Up, while it is dragged, and down again; drop() lets it fall.
    void lift();
    void unLift();
    void drop(std::function<void(ObjectBase&)> onComplete = {});
    bool isLifted() const { return isLifted_; }

    // ---- How it is seen. On the server there are neither view nor model. ----
    Ref<IJXObject> view;
    // Below the view; null while it isn't loaded.
    std::shared_ptr<ObjectBaseModel> model;
    tessel::Event<ObjectBase&> onModelLoaded;
    bool active() const { return view->active(); }
    void setActive(bool active) { view->setActive(active); }
    virtual bool obstacle() const { return true; }  // it hides what is behind it
    virtual bool hasBed() const { return false; }   // its model may bring soil, see bedModelName()

    // The file of its model, below the folder of all models.
    virtual std::string model3dName() const;
    virtual std::string model3dPath() const { return {}; }
    // Empty for an object without a model.
    virtual std::string modelUrl() const;
    // What is loaded before it, and the bed under it.
    virtual std::vector<std::string> dependencies() const { return {}; }
    virtual std::string bedModelName() const { return {}; }

    // After each change of its state: its model, how that moves, its effects, and what hangs over it.
    virtual void updateAll();
    virtual void updateStatus();
    virtual void updateUI();
    virtual void playCurrentStateAnimation();
    virtual void addCurrentStateEffects() {}

    // As the model's description says
    void playObjectEffect(std::string_view name);
    void removeEffect(std::string_view name);
    virtual std::string soundClick() const;
    std::string soundPut() const;
    virtual tessel::Json getTooltipAnchor() const;
    virtual tessel::Json getDropAnchor() const;

    enum class Bounce { no, yes };
    enum class Restart { no, yes };
    void playClickAnimation(Bounce bounce = Bounce::yes, Restart restart = Restart::no);
    void playAvatarAnimation();
    void playCancelAnimation();
    void playBounce();
    // It sways in the wind without being touched.
    virtual bool swaysAlways() const { return false; }
    // It moves after a touch, so that it can't be drawn together with others.
    bool isAstir() const { return !astirTimeout_.empty(); }
    // Calls back once the clip is over.
    virtual void playPickAnimation(GameAction& action, std::function<void()> onCompleteAnimation) {}
    // The pointer comes, stays a while, and goes.
    virtual void onOver();
    virtual void playOverAnimation();
    void onOut();

    static constexpr uint32_t OVER_COLOR = 0xA4A4A4, QUEUE_COLOR = 0xBFBFBF;
    void highlight(uint32_t color = OVER_COLOR);
    void clearHighlight();
    // Its own colors again, and nothing shows through it.
    void clearFilters();
    // It shines while commands for it wait.
    virtual void updateQueueFilters();

    // ---- What it tells of itself ----
    // Its frame, its tooltips, the arrow that points at it; made when first asked for. Null where nothing is
    // seen, as on the server.
    GameObjectUI* objectUI();
    virtual bool needShowHoldTooltip() const { return true; }
    // Nobody asks for this one, as its pop-up is switched off: see getClickTooltipDescriptor().
    virtual ObjectBasePopupDescriptor getPopupDescriptor() const {
        return {description(), descriptionText()};
    }
    virtual std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() { return {}; }
    std::optional<ObjectBaseSpecialTooltipDescriptor> getSpecialTooltipDescriptor() const;
    // An icon of it is tapped.
    virtual void executeTooltipAction(const TooltipItemInfo& item) {}
    // What a tap shows over it.
    virtual ObjectBaseTooltipType clickTooltipType() const { return ObjectBaseTooltipType::None; }
    virtual std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() { return {}; }
    // Ways to wait no longer. Without a title and an icon it shows what brings experience.
    ObjectBaseClickTooltipDescriptor getSpeedUpClickTooltipDescriptor(int64_t timeToComplete,
                                                                      const ItemMeta* rewardItem = nullptr);
    virtual ObjectBaseClickTooltipDescriptor getSpeedUpClickTooltipDescriptor(
        int64_t timeToComplete, const std::string& indicatorTitle, const std::string& iconName);
    // On some networks players are told that they can move things.
    std::string getCanBeMovedTooltipForJapanese(const std::string& inputText) const;

    // A text beside it, for two seconds.
    void popup(const std::string& text, uint32_t color);
    // Lets the first reward among these items fly out of the object: coins and gold, if none are named. The
    // offset moves its start to the side and up, in tiles.
    virtual void dropRewardObject(std::vector<RewardItem>& rewardItems, DropParams::DropIconType iconType,
                                  DropParams::DropIconType icon3dType,
                                  const std::vector<std::string>& resources = {"coins", "gold"},
                                  const Vec2& offset = Vec2(0));

    // The tool for it also works on others of its kind, and again and again on the same.
    virtual bool allowMultiToolApplyToSimilarObjects() const { return meta().multitoolEnabled(); }
    virtual bool allowMultiToolApplyToMeMultipleTimes() const { return false; }

    // Quantities by the names of items, of a kind that draws its reward in advance. A video for it brings
    // them again.
    tessel::Json preparedRewards;

protected:
    // On the map only, and on its ground: whoever walks moves the view by himself.
    void stepTo(const Point& tile);

    // Nothing is heard on the server.
    static void playSound(std::string_view name);
    // As the model's description names it.
    std::string soundOf(std::string_view what, std::string_view usual) const;
    // Lets every reward among these items rise from the object with its number, one after the other.
    void dropCostsOnScreen(std::span<RewardItem> rewards,
                           const std::vector<std::string>& resources = {"coins", "energy", "gold",
                                                                        "product_speed_mixture"},
                           const Vec2& offset = Vec2(0));

    int extraIntData_ = 0;  // each kind has its own use for it
    int layer_;             // in the drawing order, see World3DLayers

    // Asks for the model that it should have now, unless it has it or there is no screen.
    virtual void loadModel();
    enum class Farewell { silent, seen };
    virtual void replaceModel(const std::shared_ptr<ObjectBaseModel>& newModel, Farewell farewell);
    virtual void processLoadedModel(const std::string& modelUrl);

private:
    struct Memento {
        int x, y;
        float z;
        int rotation;
        float scale;

        bool operator==(const Memento&) const = default;
    };

    bool isTurned() const { return rotation_ % 180 != 0; }
    // Changes what decides on the covered tiles.
    template <class Change>
    void moveOnMap(Change change);
    void changeSkin(int skinIndex);
    void leaveFogPlace();
    void turnView();
    Memento position() const { return {x_, y_, z_, rotation_, scale_}; }

    // Once it is known in which state it is.
    void refreshModel() {
        if (state_ != STATE_DEFAULT) updateStatus();
    }
    void dismissModel(const std::shared_ptr<ObjectBaseModel>& old, Farewell farewell);
    void playEffects(const tessel::Json& modelMeta, std::string_view name);
    void playOnce(std::string_view animation, Restart restart = Restart::yes);
    void stir();

    int objectDBID_ = 0;
    bool delayDestroyed_ = false;
    int x_ = 0, y_ = 0;
    float z_ = 0;
    int rotation_ = 0;
    float scale_ = 1;
    std::optional<Memento> memento_;
    bool isLifted_ = false;
    bool isLiftTweened_ = false;  // it is falling

    std::string modelId_;                   // what it looks like, or will as soon as that is loaded
    tessel::Handle<ObjectBase> buildedBy_;  // whose looks it has meanwhile
    bool isHighlighted_ = false;
    std::string overTimeout_;
    std::string astirTimeout_;
    std::unique_ptr<GameObjectUI> objectUI_;
};

}  // namespace wrenholt
