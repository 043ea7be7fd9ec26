/*
 * Plays a named clip on several parts of a model together and reports its end once. A request
 * stops what plays, looks up the description, collects the parts that know the clip and starts
 * them; the last part to end leads on to the callback, the following clip or the next random
 * choice. Starts and stops change run_, so that late news from an earlier run is ignored. Until
 * init has been called, play, goTo and playRandom do nothing.
 */
#include "display/models/animation_player.h"

#include <climits>

#include "display/objects/ijx_object.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Parts that hang deeper in the model stand still.
constexpr int MAX_DEPTH = 3;

// Children are collected before their parent, so the order is deepest first along a branch. The
// model itself has depth 0, and objects down to depth 3 are still looked at.
void collectParts(Object& object, std::string_view clip, int depth,
                  std::vector<Handle<TesselAnimationEntity>>& parts) {
    for (size_t i = 0; i < object.childCount() && depth < MAX_DEPTH; i++)
        collectParts(object.child(i), clip, depth + 1, parts);
    if (!object.get<ClipPlayer>()) return;
    auto& part = object.getOrAdd<TesselAnimationEntity>();
    if (part.has(clip)) parts.emplace_back(part);
}

int timesToPlay(const AnimationMeta& animation, int repeat) {
    // Must come before the test for infinity, as the description may itself say -1: a repeat of -2
    // with a described -1 gives INT_MAX, with a described 3 it gives 3.
    if (repeat == AnimationPlayer::TAKE_FROM_CONFIG) repeat = animation.repeat;
    return repeat == AnimationPlayer::REPEAT_INFINITE ? INT_MAX : repeat;
}

}  // namespace

void AnimationPlayer::init(const Json& allAnimationsMeta) {
    animations_.clear();
    for (const auto& [name, meta] : allAnimationsMeta.members())
        animations_.emplace_back(name, meta);
    enabled_ = true;
}

// ---- Clips ----

const AnimationMeta* AnimationPlayer::find(std::string_view name) const {
    // The result points into animations_, so it holds until the next init at most.
    const auto found = std::ranges::find(animations_, name, &AnimationMeta::name);
    return found == animations_.end() ? nullptr : &*found;
}

std::vector<std::string> AnimationPlayer::getAnimations(std::string_view pattern) const {
    std::vector<std::string> names;
    for (const AnimationMeta& animation : animations_)
        if (animation.name.starts_with(pattern)) names.push_back(animation.name);
    return names;
}

AnimationPlayer::Parts AnimationPlayer::partsWith(std::string_view name) const {
    Parts parts;
    collectParts(object(), name, 0, parts);
    return parts;
}

// ---- Playing ----

void AnimationPlayer::play(std::string_view name, int repeat, OnComplete onComplete) {
    if (!enabled_) return;
    // Has to be asked before stopParts, which clears currentAnimation_.
    const bool same = currentAnimation_ == name;
    stopParts();
    const AnimationMeta* animation = find(name);
    if (!animation) return;
    onComplete_ = std::move(onComplete);
    const int times = timesToPlay(*animation, repeat);
    // Calling loop("walk") while it already plays gives INT_MAX times and the same name, so the
    // parts aren't reset here and the walk doesn't jump. A single play starts from the beginning
    // even if the clip is the same.
    if (times == 1 || !same)
        for (const auto& part : partsWith(name))
            part->reset(name);
    playParts(*animation, times, [this, animation] { complete(*animation); });
}

void AnimationPlayer::goTo(std::string_view name, OnComplete onComplete) {
    if (!enabled_) return;
    stopParts();
    const AnimationMeta* animation = find(name);
    if (!animation) return;
    for (const auto& part : partsWith(name))
        part->toLastFrame(name);
    onComplete_ = std::move(onComplete);
    // Nothing is waited for: the callback runs before goTo returns, and then the following clip
    // starts.
    complete(*animation);
}

void AnimationPlayer::playRandom(std::vector<std::string> names, int repeat, OnComplete onComplete) {
    if (!enabled_) return;
    std::vector<const AnimationMeta*> animations;
    for (const std::string& name : names)
        if (const AnimationMeta* animation = find(name)) animations.push_back(animation);
    if (animations.empty()) return stop();
    // A single known clip goes the way of play, so its "next" is followed; with several, "next"
    // plays no role.
    if (animations.size() == 1) return play(animations[0]->name, repeat, std::move(onComplete));

    stopParts();
    const AnimationMeta& animation = chooseOne(animations);
    repeat = timesToPlay(animation, repeat);
    onComplete_ = std::move(onComplete);
    if (repeat < 1) {
        if (const OnComplete done = std::exchange(onComplete_, nullptr)) done(animation.name);
        return;
    }
    for (const auto& part : partsWith(animation.name))
        part->reset(animation.name);
    // Each round plays one clip once and passes on the rest: 3 becomes 2, 1, then 0, which calls
    // the callback. INT_MAX is turned back into -1, so an endless series isn't counted down. The
    // callback is taken out of onComplete_ and handed on, because the next round stores it again.
    playParts(animation, 1, [this, names = std::move(names), repeat] {
        playRandom(names, repeat == INT_MAX ? REPEAT_INFINITE : repeat - 1,
                   std::exchange(onComplete_, nullptr));
    });
}

// A clip that is to be rare often leaves its turn to the first.
const AnimationMeta& AnimationPlayer::chooseOne(const std::vector<const AnimationMeta*>& animations) const {
    const AnimationMeta& chosen = *animations[randomInt(0, static_cast<int>(animations.size()))];
    // With a chance of 0.5 the limit is 0.575, so draws from 0.58 to 0.99 give way to the first
    // clip, 42 in 100. From a chance of about 0.87 on, the chosen clip always stays.
    const bool leaves = chosen.chance * 1.15f < static_cast<float>(randomInt(0, 100)) / 100;
    return leaves ? *animations.front() : chosen;
}

void AnimationPlayer::playParts(const AnimationMeta& animation, int repeat,
                                std::function<void()> onFinished) {
    parts_ = partsWith(animation.name);
    if (parts_.empty()) return;
    currentAnimation_ = animation.name;
    partsInProgress_ = static_cast<int>(parts_.size());
    auto finished = std::make_shared<bool>(true);
    // Each part gets its own copy of this function, so the verdict is shared through a pointer:
    // one part that ends for another reason than finishing keeps onFinished from being called.
    const auto onEnd = [this, run = ++run_, finished, onFinished](AnimationStopReason reason) {
        if (run != run_) return;
        *finished &= reason == AnimationStopReason::finished;
        if (--partsInProgress_ > 0) return;
        // Cleared before onFinished, so that a callback that plays the same clip again starts it
        // from the beginning.
        currentAnimation_.clear();
        if (*finished) onFinished();
    };
    using enum TesselAnimationEntity::Heard;
    for (size_t i = 0; i < parts_.size(); i++)
        parts_[i]->play(animation, repeat, i == 0 ? yes : no, whileAlive(this, onEnd));
}

void AnimationPlayer::complete(const AnimationMeta& animation) {
    // Copied first, since the callback may replace the descriptions or even remove this player.
    // Taking the callback out of onComplete_ before the call keeps a new one, set from within it,
    // from being lost.
    const std::string next = animation.next;
    if (const OnComplete done = std::exchange(onComplete_, nullptr)) done(animation.name);
    if (!next.empty() && !gone()) play(next);
}

void AnimationPlayer::stopParts() {
    // Raised before the parts are stopped, so that their news of the stop finds another run and
    // changes nothing.
    run_++;
    partsInProgress_ = 0;
    currentAnimation_.clear();
    for (const auto& part : std::exchange(parts_, {}))
        if (part) part->stop();
}

void AnimationPlayer::stop() {
    stopParts();
    onComplete_ = nullptr;
}

void AnimationPlayer::reset() {
    // parts_ keeps its parts after a clip has ended, when currentAnimation_ is already empty;
    // hence the question whether something plays.
    for (const auto& part : parts_)
        if (part && isPlaying()) part->reset(currentAnimation_);
}

}  // namespace wrenholt
