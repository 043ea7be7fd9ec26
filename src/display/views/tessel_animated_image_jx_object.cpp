/*
 * Plays named clips one after another from a queue. playAnimation() appends an entry, and the
 * routine playEntries() works off the front until the queue is empty. Each stop raises run_, so a
 * routine that still waits from before finds its number outdated and ends without touching the new
 * queue.
 */
#include "display/views/tessel_animated_image_jx_object.h"

#include "core/data/log.h"
#include "tessel/base/jobs.h"
#include "tessel/ui/flat_model.h"

namespace wrenholt {

using namespace tessel;

void TesselAnimatedImageJXObject::added() {
    TesselUIJXObject::added();
    clips_ = object().get<ClipPlayer>();
    if (!clips_) clips_ = &object().add<ClipPlayer>(std::vector<std::shared_ptr<Clip>>());
    object().getOrAdd<FlatModel>();
}

void TesselAnimatedImageJXObject::playAnimation(const std::string& animationName, float delay, Loop loop,
                                                Begin begin) {
    ClipState* clip = clips_->find(animationName);
    if (!clip) return Log::w(fmt::format("'{}' has no animation '{}'", name(), animationName));
    // Rounds are repeated by playEntries(), which waits for playing() to turn false. A clip that
    // wrapped around by itself would hold up the queue.
    clip->wrap = ClipWrap::once;
    if (begin == Begin::atOnce) stopAnimation();
    entries_.push_back({animationName, begin == Begin::atOnce ? 0 : delay, loop});
    // With more than one entry, a routine of this run is already at work and will get to the new
    // one.
    if (entries_.size() == 1) Jobs::instance().start(*this, playEntries(run_));
}

void TesselAnimatedImageJXObject::stopAnimation() {
    run_++;
    entries_.clear();
    clips_->stop();
}

Routine TesselAnimatedImageJXObject::playEntries(int run) {
    while (run == run_ && !entries_.empty()) {
        // The delay is taken out of the entry, so a looping clip with a delay of 2 waits two
        // seconds once and then repeats without a pause.
        co_await pause(std::exchange(entries_.front().delay, 0.0f));
        if (run != run_) co_return;
        clips_->setTime(*clips_->find(entries_.front().name), 0);
        clips_->play(entries_.front().name);
        co_await until([this, run] { return run != run_ || !clips_->playing(); });
        // A looping clip gives way as soon as another entry stands behind it, at the end of its
        // current round.
        const bool again = run == run_ && entries_.front().loop == Loop::yes && entries_.size() == 1;
        if (run == run_ && !again) entries_.pop_front();
    }
}

}  // namespace wrenholt
