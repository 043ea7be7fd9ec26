// The course of an advert at any network of the phones: asked for, loaded, shown, and ended once.
#pragma once

#include "platform/adverts/ad_channel.h"
#include "platform/adverts/mobile/mobile_ad_network.h"

namespace wrenholt {

class MobileAdvert : public tessel::Trackable {
public:
    using Notice = MobileAdNetwork::Notice;

    MobileAdNetwork network;
    bool isReady = false, isShowing = false;

protected:
    // The name is the provider's, for the log.
    MobileAdvert(std::string name, std::string networkName, std::string loadFailure);

    virtual void query(IAdProvider::OnResponse onResponse);
    void begin(IAdProvider::Action onSuccess, IAdProvider::OnFail onFail);
    // Without a reason it is a success.
    void end(const std::string& failure = {});
    // Runs it when the network has had time to say all it has to say, unless this show is over by then.
    void settle(std::function<void()> judge) { judgeIn(0.5f, std::move(judge)); }

    virtual void onShow() {}
    // All but those about what is loaded come only during a show.
    virtual void onNotice(Notice notice) = 0;

    std::string zone_;
    float limitSeconds_ = AdChannel::VIDEO_LIMIT_SECONDS - 1;
    bool isCompleted_ = false;  // of this show

private:
    void take(Notice notice);
    void answerQuery(bool isLoaded);
    void judgeIn(float seconds, std::function<void()> judge);

    std::string name_, loadFailure_;
    IAdProvider::OnResponse queryIsReadyCallback_;
    IAdProvider::Action currentAdOnCompleteCallback_;
    IAdProvider::OnFail currentAdOnFailCallback_;
    int shows_ = 0;
};

template <class Interface>
class MobileAdProvider : public Interface, public MobileAdvert {
public:
    bool isSupported() const override { return true; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override { query(std::move(onResponse)); }
    void show(IAdProvider::Action onSuccess, IAdProvider::OnFail onFail) override {
        begin(std::move(onSuccess), std::move(onFail));
    }

protected:
    using MobileAdvert::MobileAdvert;
};

}  // namespace wrenholt
