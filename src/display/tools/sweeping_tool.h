// The tools that the player takes out of an object's tooltip. They last as long as he keeps the pointer down,
// and the map stays where it is meanwhile.
#pragma once

#include <optional>
#include <set>
#include <string>

#include "display/tools/user_action_base.h"

namespace wrenholt {

class HeldTool : public UserActionBase {
protected:
    HeldTool(ObjectBase& initialObject, std::string cursorName, Mark hoverMark = Mark::highlight);

    void init() override;
    void cleanUp() override;
    void onSceneClick(const Vec3&, ObjectBase*) override {}
    void onFrame() override;
    virtual void onRelease() { stopTool(); }
    void hideStaticTooltips();

    // Whose tooltip it was in
    const tessel::Handle<ObjectBase> initialObject_;

private:
    const std::string cursorName_;
};

// It treats every object that it is for, as the pointer sweeps over it. If the player lets go before there
// was any, it treats the one whose tooltip it was in.
class SweepingTool : public HeldTool {
public:
    bool isAllowedForAction(const ObjectBase& obj) const override;

protected:
    using HeldTool::HeldTool;

    void init() override;
    void cleanUp() override;

    // The last word before it is treated; if not, the player is told why.
    virtual bool confirm(ObjectBase& obj) { return true; }
    virtual void treat(ObjectBase& obj) = 0;
    virtual bool treatsAgain() const { return false; }

private:
    void onObjectOver(ObjectBase& obj) override;
    void onFrame() override;
    void onRelease() override;
    void sweep(ObjectBase& obj);

    std::optional<Vec2> restsAt_;   // the pointer, until it begins to sweep
    std::set<int> processObjects_;  // the ids of those that were treated
};

// Does what was chosen in a click tooltip, to objects of the same kind and state: a sickle, for one.
class WrenholtUserActionMultiToolBase final : public SweepingTool {
public:
    WrenholtUserActionMultiToolBase(ObjectBase& initialObject, std::string cursorName,
                                    std::function<void(ObjectBase&)> onObjectOverAction);

    bool allowMultiTouch() const override { return false; }
    bool isAllowedForAction(const ObjectBase& obj) const override;

private:
    void init() override;
    void cleanUp() override;
    void treat(ObjectBase& obj) override;
    bool treatsAgain() const override { return allowMultiSelectSameObject_; }

    const std::function<void(ObjectBase&)> onObjectOverAction_;
    // As the first object was when the tool began
    const int initialObjectState_;
    const std::string initialObjectSuperClass_;
    const bool allowApplyToSimilarObjects_, allowMultiSelectSameObject_, useSingleModeMultiTool_;
};

}  // namespace wrenholt
