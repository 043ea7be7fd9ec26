/*
 * Plays clips: it moves the time of the current state on, calls the handlers of events on the way
 * and writes the values of the tracks into the descendants. update() cuts a frame into stretches
 * that end at a moment with events or at the end of a pass, and advance() goes through one of
 * them. Handlers may call play(), stop() and setTime() in the middle of this, so advance() keeps
 * time_, due_ and ended_ right before it calls them. Targets are looked up by play() and
 * setTime(), not in each frame.
 */
#include "tessel/scene/clips.h"

#include <glm/gtc/quaternion.hpp>

#include "tessel/scene/object.h"

namespace tessel {
namespace {

// However short a clip is, one frame never runs through more moments with events than this.
constexpr int mostMomentsAFrame = 1000;

// The first descendant at this path. Names may hold slashes themselves.
Object* findAt(Object& object, std::string_view path) {
    if (path.empty()) return &object;
    for (size_t i = 0; i < object.childCount(); i++) {
        Object& child = object.child(i);
        if (!path.starts_with(child.name())) continue;
        const std::string_view rest = path.substr(child.name().size());
        if (rest.empty()) return &child;
        // The name "leg" also begins the path "legs/foot", so a slash has to follow.
        if (rest[0] != '/') continue;
        // A failed try doesn't end the search: for "a/b/c", a child "a" without a "b" gives way to
        // its sibling "a/b".
        if (Object* found = findAt(child, rest.substr(1))) return found;
    }
    return nullptr;
}

Vec4 turnBetween(const Vec4& from, Vec4 to, float share) {
    float closeness = glm::dot(from, to);
    if (closeness < 0) {  // the same turn, the short way round
        to = -to;
        closeness = -closeness;
    }
    // Close together, the sine below nears 0, and a closeness rounded above 1 would turn acos()
    // into NaN. A normalized straight mix is near enough here.
    if (closeness > 0.99f) return glm::normalize(glm::mix(from, to, share));
    const float angle = std::acos(closeness);
    return (from * std::sin((1 - share) * angle) + to * std::sin(share * angle)) / std::sin(angle);
}

// `key` is where the track was read last; time mostly goes on by little from there.
Vec4 valueAt(const ClipTrack& track, float time, uint32_t& key) {
    const std::vector<float>& times = track.times;
    while (key > 0 && times[key] > time)
        key--;
    // Of several keys at the same time this stops at the last one, so the value jumps there.
    while (key + 1 < times.size() && times[key + 1] <= time)
        key++;
    const bool between = key + 1 < times.size() && time > times[key];
    if (track.jumps || !between) return track.values[key];
    const Vec4 &from = track.values[key], &to = track.values[key + 1];
    if (from == to) return from;
    // Never divides by 0, as the time lies strictly after this key and before the next. Keys at 1
    // and 3 give 0.25 at time 1.5.
    const float share = (time - times[key]) / (times[key + 1] - times[key]);
    return track.moves == ClipTrack::Moves::turn ? turnBetween(from, to, share) : glm::mix(from, to, share);
}

void apply(Object& object, ClipTrack::Moves moves, const Vec4& value) {
    switch (moves) {
        case ClipTrack::Moves::position:
            return object.transform().setPosition(Vec3(value));
        case ClipTrack::Moves::angles:
            return object.transform().setRotation(Vec3(value));
        case ClipTrack::Moves::turn:
            return object.transform().setRotation(
                anglesFrom(glm::mat4_cast(glm::quat(value.w, value.x, value.y, value.z))));
        case ClipTrack::Moves::scale:
            return object.transform().setScale(Vec3(value));
        case ClipTrack::Moves::active:
            if (object.active() != (value.x != 0)) object.setActive(value.x != 0);
    }
}

// valueAt() reads both lists with one index and needs at least one key. pose() passes over tracks
// that fail this.
bool sound(const ClipTrack& track) {
    return !track.times.empty() && track.times.size() == track.values.size();
}

// Calls `visit` with the times within a pass at which an event comes: ping-pong meets most of them twice.
template <class Visit>
void forEachMoment(const ClipEvent& event, float length, float passLength, Visit visit) {
    // With a length of 2, a ping-pong pass takes 4: an event at 0.5 comes at 0.5 and 3.5, one at 0
    // only at 0, and one at 2 or later only at 4.
    if (event.time >= length) return visit(passLength);
    const float time = std::max(event.time, 0.0f);
    visit(time);
    if (passLength > length && time > 0) visit(passLength - time);
}

}  // namespace

ClipPlayer::ClipPlayer(const std::vector<std::shared_ptr<Clip>>& clips) : Component(Steps::clips) {
    for (const auto& clip : clips)
        states_.emplace_back(clip);
}

// Time, targets and keys are left out on purpose: the targets are descendants of the other object,
// and current_ would point into the other player's list.
ClipPlayer::ClipPlayer(const ClipPlayer& other) : Component(other) {
    for (const ClipState& state : other.states_) {
        ClipState& own = states_.emplace_back(state.clip_);
        own.speed = state.speed;
        own.wrap = state.wrap;
    }
}

ClipState* ClipPlayer::find(std::string_view name) {
    auto found = std::ranges::find(states_, name, &ClipState::name);
    return found == states_.end() ? nullptr : &*found;
}

bool ClipPlayer::play(std::string_view name) {
    ClipState* state = find(name);
    if (!state) return false;
    if (state->time_ >= state->passLength()) {
        state->time_ = 0;
        state->due_ = true;
    }
    findTargets(*state);
    current_ = state;
    playing_ = true;
    // When a handler calls this at the end of a pass, advance() must not finish that pass any
    // more, or it would stop or rewind what was just started.
    ended_ = false;
    return true;
}

void ClipPlayer::stop() {
    playing_ = false;
    ended_ = false;
}

void ClipPlayer::setTime(ClipState& state, float time) {
    state.time_ = std::clamp(time, 0.0f, state.passLength());
    // Events at exactly this time come once the clip plays on from here.
    state.due_ = true;
    if (&state == current_) ended_ = false;
    findTargets(state);
    pose(state);
}

void ClipPlayer::update(float frameTime) {
    if (!playing_) return;
    float left = frameTime;
    // Looks again after each stretch, as a handler may have stopped the clip or switched the
    // object off. With a length of 1, looping at speed 1, a frame of 2.5 seconds takes stretches
    // of 1, 1 and 0.5. Time left over at the limit is dropped, so the clip lags but skips no
    // event.
    for (int moments = 0; playing_ && activeInTree() && left > 0 && moments < mostMomentsAFrame; moments++)
        left = advance(left);
    if (playing_) pose(*current_);
}

// Goes on to the next moment with events, or to the end of the frame. Gives what is left of the frame.
float ClipPlayer::advance(float seconds) {
    ClipState& state = *current_;
    // Written this way round, it also stops for a speed that is NaN.
    if (!(state.speed > 0)) return 0;
    const float end = state.passLength();
    float next = end;
    for (const ClipEvent& event : state.clip_->events)
        forEachMoment(event, state.clip_->length, end, [&](float moment) {
            if (moment > state.time_ || (moment == state.time_ && state.due_)) next = std::min(next, moment);
        });

    const float needed = std::max(next - state.time_, 0.0f) / state.speed;
    // At time 1 and speed 2, a moment at 2 is 0.5 seconds away: a frame of 0.1 ends at time 1.2,
    // while one of 0.8 reaches the moment and has 0.3 left.
    if (needed > seconds) {
        state.time_ = std::min(state.time_ + seconds * state.speed, next);
        state.due_ = state.time_ == next;  // rounding brought it there too early
        return 0;
    }
    // Set to the moment itself rather than added up, because fireEvents() compares for equality.
    // All flags are settled before the handlers run, so that what those change stays changed.
    state.time_ = next;
    state.due_ = false;
    ended_ = next >= end;
    pose(state);  // a handler may stop the clip, and then this is what stays
    fireEvents(state);
    if (ended_) finishPass(state);
    // A clip without length would go round for ever.
    return end > 0 ? seconds - needed : 0;
}

void ClipPlayer::fireEvents(ClipState& state) {
    // The handlers may add events and change the time.
    std::vector<ClipEvent> due;
    for (const ClipEvent& event : state.clip_->events)
        forEachMoment(event, state.clip_->length, state.passLength(), [&](float moment) {
            if (moment == state.time_) due.push_back(event);
        });
    for (const ClipEvent& event : due)
        object().call(event.handler, event.text);
}

void ClipPlayer::finishPass(ClipState& state) {
    ended_ = false;
    if (state.wrap != ClipWrap::loop) return stop();
    // The next pass starts in the same frame if time is left, and its events at 0 are due again.
    state.time_ = 0;
    state.due_ = true;
}

void ClipPlayer::findTargets(ClipState& state) {
    const std::vector<ClipTrack>& tracks = state.clip_->tracks;
    state.targets_.clear();
    state.keys_.resize(tracks.size());
    for (size_t i = 0; i < tracks.size();) {
        const size_t first = i;
        // Neighbouring tracks with the same path share one search and one target.
        while (i < tracks.size() && tracks[i].path == tracks[first].path)
            i++;
        if (Object* object = findAt(this->object(), tracks[first].path))
            state.targets_.push_back({object, first, i});
    }
}

void ClipPlayer::pose(ClipState& state) {
    const std::vector<ClipTrack>& tracks = state.clip_->tracks;
    const float length = state.clip_->length;
    // Folds the way back of a ping-pong: with a length of 2, time 3.5 reads the tracks at 0.5.
    const float time = state.time_ > length ? 2 * length - state.time_ : state.time_;
    for (const ClipState::Target& target : state.targets_) {
        Object* object = target.object.get();
        if (!object) continue;
        for (size_t i = target.firstTrack; i < target.endTrack; i++)
            if (sound(tracks[i])) apply(*object, tracks[i].moves, valueAt(tracks[i], time, state.keys_[i]));
    }
}

}  // namespace tessel
