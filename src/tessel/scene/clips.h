// Clips move the descendants of an object over time. A clip is made once and shared by all copies of a
// model; each copy has a ClipPlayer with a state of its own for every clip.
//
//     player.play("walk");
//     player.find("walk")->speed = 2;
//
// A clip's events call handlers on the components of the player's object. None is ever skipped or called
// twice, however long a frame was, and handlers may stop and start clips.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/math/vector.h"
#include "tessel/scene/component.h"

namespace tessel {

enum class ClipWrap { once, loop, pingPong };  // ping-pong runs to the end and back, once

// One value of one descendant. Between two keys it goes straight from one to the other, or stays.
struct ClipTrack {
    enum class Moves { position, angles, turn, scale, active };

    std::string path;  // names from the player's object down, "body/leg"; empty for the object itself
    Moves moves = Moves::position;
    bool jumps = false;        // keeps the value of the last key until the next one
    std::vector<float> times;  // seconds, rising
    std::vector<Vec4> values;  // one for each time; a turn is the quaternion (x, y, z, w), active is x != 0
};

struct ClipEvent {
    float time = 0;  // at the length of the clip or beyond: at the end of each pass, after the way back
    std::string handler;
    std::string text;
};

struct Clip {
    std::string name;
    float length = 0;  // seconds
    float frameRate = 30;
    ClipWrap wrap = ClipWrap::once;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;  // in any order; may grow at any time
};

// How one player plays one clip.
class ClipState {
public:
    explicit ClipState(std::shared_ptr<Clip> clip) : wrap(clip->wrap), clip_(std::move(clip)) {}

    float speed = 1;
    ClipWrap wrap;

    const std::string& name() const { return clip_->name; }
    Clip& clip() const { return *clip_; }
    float time() const { return time_; }  // on the way back of a ping-pong it counts on beyond the length

private:
    friend class ClipPlayer;

    // A descendant and the tracks that move it, which stand side by side.
    struct Target {
        Handle<Object> object;
        size_t firstTrack = 0;
        size_t endTrack = 0;
    };

    float passLength() const { return wrap == ClipWrap::pingPong ? 2 * clip_->length : clip_->length; }

    std::shared_ptr<Clip> clip_;
    float time_ = 0;
    bool due_ = true;  // whether events at exactly this time are still to come
    std::vector<Target> targets_;
    std::vector<uint32_t> keys_;  // for each track, where it was read last
};

class ClipPlayer : public Component {
public:
    explicit ClipPlayer(const std::vector<std::shared_ptr<Clip>>& clips);
    ClipPlayer(const ClipPlayer& other);  // stopped, at the beginning of all clips

    // All states, in the order of the clips. They stay where they are.
    std::span<ClipState> states() { return states_; }
    ClipState* find(std::string_view name);

    // Goes on where the clip stands, or at its beginning when its last pass has ended. Whatever descendant
    // of a track isn't there now stays out of it. False for an unknown name.
    bool play(std::string_view name);
    void stop();  // the pose stays
    bool playing() const { return playing_; }
    ClipState* current() const { return current_; }  // the one played last, if any
    // Poses the object at once and calls no handler.
    void setTime(ClipState& state, float time);

    std::shared_ptr<Component> copy() const override { return std::make_shared<ClipPlayer>(*this); }

protected:
    void update(float frameTime) override;

private:
    float advance(float seconds);
    void fireEvents(ClipState& state);
    void finishPass(ClipState& state);
    void findTargets(ClipState& state);
    void pose(ClipState& state);

    std::vector<ClipState> states_;
    ClipState* current_ = nullptr;
    bool playing_ = false;
    bool ended_ = false;  // the pass is over and its last handlers are being called
};

}  // namespace tessel
