// Lets the characters speak one at a time, be it in a dialog or in the windows that show rewards and offer
// videos. Whoever wants one of these while another is there waits for his turn, so no line and no callback is
// lost.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class DialogStage : public Singleton<DialogStage>, public tessel::Trackable {
public:
    struct Turn {
        std::function<void()> openWindow;
        // In place of what the window does when it goes, if it never came: it was closed while it loaded, has
        // no layout, or the game was loaded anew.
        std::function<void()> onMissed = {};
        // Of a window that changes its form: only the last that was asked for waits.
        std::string_view replaces = {};
    };

    DialogStage();

    void takeTurn(Turn turn);
    // Opens the AvatarMessageWindow with these parameters. What is said while the player sees rewards is
    // about them, and doesn't wait for their window to close.
    void show(ParametersCollection parameters);
    // For a game that is loaded anew. All who wait miss their turn, and nothing follows on words that nobody
    // has read to their end.
    void clear();

    // That of the DialogManager, if there is one. However often it is asked for, it is shown once.
    void showActiveDialogWindow();
    bool showsActiveDialog() const { return showsActiveDialog_; }
    // It is another one now, or none. A window that still shows the former completes nothing.
    void forgetActiveDialog();

private:
    void nextTurn();
    void begin(Turn turn);
    void showDialogWindow();
    void completeActiveDialog();

    std::deque<Turn> waiting_;
    std::function<void()> onMissed_;                 // of the turn whose window is on its way
    std::unique_ptr<tessel::Trackable> activeTurn_;  // from when it was asked for; its callbacks end with it
    bool showsActiveDialog_ = false;
    std::unique_ptr<tessel::Trackable> game_ =
        std::make_unique<tessel::Trackable>();  // until the next clear()
};

}  // namespace wrenholt
