// Lets the characters speak one at a time. Whoever wants the dialog window while it is open waits for his
// turn, so no line and no callback is lost.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class DialogStage : public Singleton<DialogStage>, public tessel::Trackable {
public:
    DialogStage();

    // Opens the AvatarMessageWindow with these parameters.
    void show(ParametersCollection parameters);
    // Nobody waits any more.
    void clear() { waiting_.clear(); }

    // That of the DialogManager, if there is one. However often it is asked for, it is shown once.
    void showActiveDialogWindow();
    bool showsActiveDialog() const { return showsActiveDialog_; }
    // It is another one now, or none. A window that still shows the former completes nothing.
    void forgetActiveDialog();

private:
    void takeTurn(std::function<void()> speak);
    void nextTurn();
    void showDialogWindow();

    std::deque<std::function<void()>> waiting_;
    std::unique_ptr<tessel::Trackable> activeTurn_;  // from when it was asked for; its callbacks end with it
    bool showsActiveDialog_ = false;
};

}  // namespace wrenholt
