// The hut of a helper who clears one wild object for the player, a strike in each "stage_length". What the
// strikes yield waits in his own small barn, and is the player's only once he takes it; while that barn is
// full, the helper rests. Each level of the hut is an item, and the next one takes over barn, object and
// deadline:
//
//     "woodcutter_helper": {"superClass": "factory_helper_base", "barnSize": 4, "chooseCursor": "ax_game",
//                           "produceBuild": "woodcutter_helper2", "objectStates": [{"stage_length": "60s"}]},
//     "fir": {"canBeRemovedBy": {"factories": "woodcutter_helper,woodcutter_helper2", "reward":
//     "product_wood"},
//             "canBeRemovedState": 1}
//
// Every strike is a command of the client. Those that fall due while the player is away are played by the
// server when he comes back.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class WildObjectBase;

class FactoryHelperBase final : public BuildingBase {
public:
    static constexpr Size BARN_DROP_ICON_START_SIZE{53, 54}, BARN_DROP_ICON_END_SIZE{34, 35};

    // One piece in the barn, as a window lists it.
    struct BarnData {
        int itemID = 0;
        int indexAtBarn = 0;
        tessel::Handle<FactoryHelperBase> factory;
    };

    // The "visualParams" of a command that takes all.
    struct Ways {
        std::vector<DropParams> inOrder;
    };

    using BuildingBase::BuildingBase;

    // Of all helpers on the estate, in the order in which they came.
    static std::vector<int> OBJECTS_IDS();

    // ---- What he is doing ----
    bool hasObjectForRemoving() const { return extraIntData_ > 0; }
    // Null also if it has gone meanwhile, which he finds out at his next strike.
    WildObjectBase* removingObject() const;
    bool isWorking() const { return hasObjectForRemoving() && !isBarnFull(); }
    // In milliseconds until the next strike; 0 or less if none is to come.
    int64_t getFinishStatusTime() const { return millisecondsToFinish(); }
    int currentBarnSize() const { return static_cast<int>(barnItems_.size()); }
    int maxBarnSize() const { return meta().barnSize(); }
    bool isBarnFull() const { return currentBarnSize() >= maxBarnSize(); }
    std::vector<BarnData> barnData();

    // ---- What the player asks for. What can't be done now is left undone without a word. ----
    void startRemoveWildObject(WildObjectBase& target);
    void resetRemovingObject();
    void removeFromBarn(int index, const DropParams& visualParams);
    // Pieces beyond the list fly as its last one.
    void takeAllFromBarn(std::vector<DropParams> visualParams);
    void takeAllOfType(int productTypeID, const DropParams& visualParams);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- What commands do ----
    void processLocalStartRemoveWildObject(GameAction& action);
    void processLocalResetRemovingObject(GameAction& action);
    void processLocalRemoveFromBarn(GameAction& action);
    void processLocalTakeAllFromBarn(GameAction& action);
    void processLocalTakeAllOfTypeFromBarn(GameAction& action);
    bool doTick(GameAction& action) override;
    void tryStartProduction();

    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    void replaceSelfOrRemove(GameAction& action) override;
    void inheritObjectInfo(ObjectBase& replacement) override;

    // ---- How it is seen, and what a tap does (factory_helper_look.cpp) ----
    Windows::Name openingWindowName() const override { return Windows::FactoryHelperWindow; }
    void openFactoryHelperWindow();
    void openFactoryHelperWindowWithZoom();

    std::string model3dPath() const override { return "factories/" + model3dName() + "/"; }
    void playCurrentStateAnimation() override;
    void addCurrentStateEffects() override;
    void onRemove() override { showWorkOn(nullptr, object_); }
    void updateUI() override;
    std::string actionCursor() const override { return {}; }
    ObjectBasePopupDescriptor getPopupDescriptor() const override { return ObjectBase::getPopupDescriptor(); }
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    void executeTooltipAction(const TooltipItemInfo& item) override;
    // How a product flies into the bubble over the hut, or out of it.
    enum class Income { no, yes };
    DropParams getTooltipVisualParams(Income income);

private:
    // Where the effect of his work is seen.
    struct Workplace {
        tessel::Handle<ObjectBase> object;
        std::weak_ptr<ObjectBaseModel> model;
    };

    // With a wild object as "target" he is sent there.
    void executeSmartActionInner(const ParametersCollection& parameters) override;
    void send(std::string_view command, URLVariables variables = {}, ParametersCollection clientParams = {});
    void giveUpObject();
    static void showWorkOn(ObjectBase* object, Workplace& shown);

    std::vector<int> barnItems_;   // an item's id for each piece, the oldest first
    int64_t timeLeftForNext_ = 0;  // the deadline itself ends with the hut, before its next level is there
    Workplace hut_, object_;
};

}  // namespace wrenholt
