// One step of a tutorial. It is made once and may be started many times. When the player has done what it
// asks for, it sends "finish_tutor_step" with its id as "stepID" and its "tutorType".
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class ITStep {
public:
    virtual ~ITStep() = default;

    // What the server remembers. It has the steps too, but asks them nothing else.
    virtual std::string_view id() const = 0;
    virtual void start() = 0;
    virtual void restart() {}
    // The game is loaded anew: it waits for nothing any more, and gives back what it has locked.
    virtual void stop() = 0;

    std::string tutorType;  // set before it starts
};

using TutorSteps = std::vector<std::unique_ptr<ITStep>>;

}  // namespace wrenholt
