// The two ways to be rid of an object: it is sold, or goes to the shed. The player is always asked first.
#pragma once

#include "display/tools/user_action_base.h"

namespace wrenholt {

// The question ends whatever tool there is. His answer counts if the object is still there.
void askToSell(ObjectBase& obj);
void askToSendToShed(ObjectBase& obj);

// Modes in which a tap on an object asks.
class DisposalTool : public UserActionBase {
public:
    bool needShowCancelMovie() const override { return true; }

protected:
    struct Way {
        std::string_view cursor;
        void (*ask)(ObjectBase& obj);
        std::string_view refusalKey;
    };
    explicit DisposalTool(const Way& way) : UserActionBase(Mark::frame), way_(way) {}

private:
    void init() override;
    void onSceneClick(const Vec3& clickPos, ObjectBase* obj) override;

    const Way way_;
};

class WrenholtUserActionSell final : public DisposalTool {
public:
    WrenholtUserActionSell();
    bool isAllowedForAction(const ObjectBase& obj) const override;
};

class WrenholtUserActionShed final : public DisposalTool {
public:
    WrenholtUserActionShed();
    bool isAllowedForAction(const ObjectBase& obj) const override;
};

}  // namespace wrenholt
