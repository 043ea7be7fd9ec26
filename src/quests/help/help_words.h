// What the foreman says before a help, or in place of it:
//
//     Tip::of(goal).then([] { showTheBarn(); });   // once it is read; at once if there is nothing new in it
//     say(goal.tip);                               // and that is all the help there is
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace wrenholt {

struct TaskGoal;

struct Tip {
    std::string text;
    // Whether it may hold up the help. Where words are all that is left, they are said anyway.
    bool withMessageBox = true;

    static Tip of(const TaskGoal& goal);
    static Tip none() { return {"", false}; }

    Tip withText(std::string other) const { return {std::move(other), withMessageBox}; }
    void then(std::function<void()> action) const;
};

// Without a text he says that he has nothing to show.
void say(const std::string& text);
// The text of this key, with a name in it.
void explain(std::string_view key, const std::string& name = {});
// For what belongs to the estate at home: true, with a word from him, if the player is somewhere else.
bool explainIfAway();
// The same on another player's estate only. Whoever looks for something there asks first: it is none of his.
bool explainIfVisiting();
// Rises in the middle of the screen, and holds nothing up.
void remark(std::string_view key, const std::string& name);

}  // namespace wrenholt
