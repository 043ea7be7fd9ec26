/*
 * Takes an advert from request to end at one network. A query is answered at once if something is
 * loaded; otherwise it waits while the network loads, and take() answers it from the network's
 * notice. begin() goes through the same query, so a show starts only after a positive answer.
 * isShowing guards the course: while it is set, queries are refused and a second begin() is
 * ignored, until end() clears it and hands the result to one of the two callbacks.
 */
#include "platform/adverts/mobile/mobile_advert.h"

#include "core/data/log.h"
#include "core/time/timer_helper.h"

namespace wrenholt {

MobileAdvert::MobileAdvert(std::string name, std::string networkName, std::string loadFailure)
    : network(std::move(networkName)), name_(std::move(name)), loadFailure_(std::move(loadFailure)) {
    network.onNotice.add(this, &MobileAdvert::take);
}

void MobileAdvert::query(IAdProvider::OnResponse onResponse) {
    if (!onResponse) onResponse = [](bool) {};
    if (isShowing) return onResponse(false);
    Log::i(fmt::format("{}->queryIsReady isReady:{}", name_, isReady ? "True" : "False"));
    if (isReady || network.isAvailable()) return onResponse(true);
    // Only one waits, but whoever is put out hears so.
    if (const auto older = std::exchange(queryIsReadyCallback_, std::move(onResponse))) older(false);
    // The callback is stored before load(), so a notice that arrives during the call already finds
    // whom to answer.
    network.load(zone_);
}

void MobileAdvert::answerQuery(bool isLoaded) {
    isReady = isLoaded;
    // The slot is emptied before the call, so a callback that queries again doesn't have its new
    // request wiped.
    if (const auto waiting = std::exchange(queryIsReadyCallback_, nullptr)) waiting(isLoaded);
}

void MobileAdvert::begin(IAdProvider::Action onSuccess, IAdProvider::OnFail onFail) {
    if (isShowing) return;
    Log::i(fmt::format("{}->show isReady:{}", name_, isReady ? "True" : "False"));
    query(firstAnswer(this, [=, this](bool isLoaded) {
        if (!isLoaded) return onFail ? onFail(loadFailure_) : void();
        isReady = isCompleted_ = false;
        isShowing = true;
        shows_++;
        currentAdOnCompleteCallback_ = onSuccess;
        currentAdOnFailCallback_ = onFail;
        onShow();
        judgeIn(limitSeconds_, [this] { end("The network has never ended it."); });
        network.show();
    }));
}

void MobileAdvert::take(Notice notice) {
    const bool isOfLoading = notice == Notice::available || notice == Notice::unavailable;
    if (isOfLoading || isShowing) onNotice(notice);
    if (isOfLoading && !isShowing) answerQuery(notice == Notice::available);
    if (notice == Notice::completed) isCompleted_ = true;
}

void MobileAdvert::judgeIn(float seconds, std::function<void()> judge) {
    TimerHelper::setTimeout(whileAlive(this,
                                       [this, judge, show = shows_] {
                                           // The number of the show is captured with the timer. If
                                           // show 3 has ended and show 4 is running when the timer
                                           // of 3 fires, 3 == 4 fails and show 4 goes on
                                           // undisturbed.
                                           if (isShowing && show == shows_) judge();
                                       }),
                            seconds);
}

// The callback may begin the next show.
void MobileAdvert::end(const std::string& failure) {
    // All state of the show is cleared before a callback runs, so a second end() finds both
    // callbacks empty and calls nobody.
    isShowing = false;
    const auto onSuccess = std::exchange(currentAdOnCompleteCallback_, nullptr);
    const auto onFail = std::exchange(currentAdOnFailCallback_, nullptr);
    if (failure.empty() && onSuccess) onSuccess();
    if (!failure.empty() && onFail) onFail(failure);
}

}  // namespace wrenholt
