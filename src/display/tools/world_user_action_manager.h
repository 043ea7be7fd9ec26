// Holds the tool that decides what the pointer does on the estate. There is one at a time, from the moment
// the player's estate is there:
//
//     GameContext::world3D->actionManager.setBuyAction(bench);    // the player looks for a place for it
//     GameContext::world3D->actionManager.setDefaultAction();     // and now he doesn't any more
//
// Anybody may change the tool at any time, even the tool itself in the middle of what it does: one that is
// replaced hears nothing from then on, but stays in memory until the next frame.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "tessel/base/handle.h"

namespace wrenholt {

class DragManager;
class ObjectBase;
class UserActionBase;
struct ItemMeta;

class WorldUserActionManager : public tessel::Trackable {
public:
    WorldUserActionManager();
    ~WorldUserActionManager() override;

    // Null before the first.
    UserActionBase* currentAction() const { return currentAction_.get(); }
    // A tool that can't be used on this estate changes nothing. Null is the default one.
    void setAction(std::unique_ptr<UserActionBase> action);
    // The smart tool at home, and the visitor's on the estates of others.
    void setDefaultAction();
    // Puts away what the player has in hand or has opened on the estate. False if there is nothing.
    bool goBack();

    // ---- For the shop and the shed ----
    // What the shed has of the item is placed first, for nothing.
    void setBuyAction(const ItemMeta& item);
    void setBuyByVideoAction(const ItemMeta& item);
    void setSeedBuyAction(const ItemMeta& seed);

    // ---- Modes, in which a tap on any object does the same ----
    void setMoveAction();
    void setRotateAction();
    void setSellAction();
    void setShedAction();

    // ---- For an object that is held, or in whose tooltip something was chosen ----
    void setMoveToolAction(ObjectBase& target);
    void setMultiToolForClickedObject(ObjectBase& target, const std::string& cursorName,
                                      std::function<void(ObjectBase&)> onObjectOverAction);
    void setSeedToolForClickedObject(ObjectBase& target, int cropId);
    void setClickerObjectAction(ObjectBase& target, const std::string& cursorName);
    bool isMultiToolActionActive() const;

    const std::unique_ptr<DragManager> dragDropManager;

private:
    void cleanUp();

    std::unique_ptr<UserActionBase> currentAction_;
    std::vector<std::unique_ptr<UserActionBase>> replaced_;
};

}  // namespace wrenholt
