// A page for the desktop, which plays every portal. It shows nothing: each dialog ends well at once, each
// advert is watched, and a purchase is paid with nothing. Its settings, under "standIns" and "page":
//
//     {"launch": {"socialPlatform": "VK"}, "troubles": {"api_vk_init": ["fails", "late"]}}
//
// "launch" is laid over its launch parameters. "troubles" tell what becomes of the next calls of a function,
// or of a method behind one.
#pragma once

#include <deque>
#include <map>

#include "platform/portals/iexternal_interface.h"
#include "tessel/base/enums.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class StandInPage : public IExternalInterface, public tessel::Trackable {
public:
    using Json = tessel::Json;
    // With the first two, nothing is done. With the others it is, but the answer is wrong.
    enum class Trouble { none, fails, garbage, silent, late, twice };
    static constexpr int LATE_SECONDS = 3;

    explicit StandInPage(const Json& settings);

    void call(const std::string& function, const Json& arguments, OnResult onResult,
              OnError onError) override;
    void addAnsweringCallback(const std::string& name, Callback callback) override;

    // Calls the game.
    Json raise(const std::string& name, const Json& value = {});
    void addTrouble(const std::string& name, Trouble trouble) { troubles_[name].push_back(trouble); }
    // The function and the arguments of the last call of this function or method; missing if there was none.
    Json lastCall(const std::string& name) const { return lastCalls_[name]; }
    // Those that the game hasn't consumed. They outlast a restart.
    Json keptPurchases() const;

private:
    struct Call {
        std::string function, name;  // the method's, if the function has several
        Json value;                  // the argument, or the method's
        OnResult answer;
        OnError fail;
    };

    Trouble nextTrouble(const std::string& name);
    Call troubled(Call call, Trouble trouble);

    // stand_in_portals.cpp: what the portals answer
    Json launchParams() const;
    void play(const Call& call);
    Json dataFor(const Call& call) const;
    Json user(const std::string& id) const;
    Json users(const Json& ids) const;
    bool playAdvert(const std::string& name);
    bool playPurchase(const Call& call);
    void pay(const Call& call, const std::function<void(const Json& purchase)>& onPaid);
    void keepPurchases(const Json& purchases);

    Json launch_, lastCalls_;
    std::string viewerID_;
    std::map<std::string, Callback> callbacks_;
    std::map<std::string, std::deque<Trouble>> troubles_;
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::StandInPage::Trouble> = [] {
    using enum wrenholt::StandInPage::Trouble;
    return std::to_array<tessel::EnumName<wrenholt::StandInPage::Trouble>>({{none, "none"},
                                                                            {fails, "fails"},
                                                                            {garbage, "garbage"},
                                                                            {silent, "silent"},
                                                                            {late, "late"},
                                                                            {twice, "twice"}});
}();
