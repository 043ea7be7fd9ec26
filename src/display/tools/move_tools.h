// The tools that give an object of the estate another place. The server hears of it by one "move", when the
// player accepts; however else they end, the object goes back to where and how it stood.
#pragma once

#include "display/tools/placing_tool.h"

namespace wrenholt {

// For an object that the player has held: its tooltip also turns it, sells it or sends it to the shed.
class WrenholtUserActionMoveTool final : public CarryingTool {
public:
    explicit WrenholtUserActionMoveTool(ObjectBase& held) : held_(held) {}

private:
    void init() override;
    void cleanUp() override;
    void onFocused() override;
    void showTooltip() override;
    void hideTooltip() override;

    void onAcceptAction();
    void trySendToShed();
    void trySellObject();

    tessel::Handle<ObjectBase> held_;
};

// One tap picks any object up, the next one puts it down.
class WrenholtUserActionMove final : public PlacingTool {
public:
    enum class Mode { move, rotate };
    explicit WrenholtUserActionMove(Mode mode) : PlacingTool(Mark::both), mode_(mode) {}

    bool needShowCancelMovie() const override { return true; }
    bool isAllowedForAction(const ObjectBase& obj) const override;

private:
    void init() override;
    void cleanUp() override;
    void onObjectOver(ObjectBase& obj) override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;

    void startMove(ObjectBase& obj);
    void finishMove();

    const Mode mode_;
};

}  // namespace wrenholt
