// The auth server: it knows which farm belongs to which login, and gives the key with which the game server
// takes the player's commands.
//
// Each request is tried again every second, ten times, and calls one of its two callbacks, once, in a later
// frame. If the server never gave an answer that makes sense, the next request goes to the next server. No
// secret is ever logged, and none stands in a message. An estate server gets a LoginProof in its place.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/startup/singleton.h"
#include "platform/login/credentials.h"
#include "platform/wrappers/game_platform.h"
#include "platform/wrappers/payment_platform.h"
#include "tessel/data/json.h"

namespace wrenholt {

class PlatformApiWrapper;
class URLVariables;

struct LoginInfo {
    std::string farmID;
    std::string authKey;
    bool isNewRegistration = false;

    // Proves to the chat's server who speaks, and opens nothing else.
    std::string chatKey() const;
};

// A farm that the player may choose.
struct FarmInfo {
    std::string farmID;
    int level = 0;
    int64_t gold = 0;
    int64_t coins = 0;
    int exp = 0;
    int64_t lastUpdatedAtMs = 0;
    std::function<void()> onSelect = {};
    std::string name = {};  // what to call it in the window

    bool operator==(const FarmInfo& other) const { return farmID == other.farmID; }
};

class ServerAuth : public Singleton<ServerAuth> {
public:
    using OnComplete = std::function<void()>;
    using OnLogin = std::function<void(const LoginInfo&)>;
    using OnFarm = std::function<void(const std::optional<FarmInfo>&)>;
    using OnError = std::function<void(const std::string& message)>;

    // Why the last login failed, if the server has words for the player.
    const std::string& notice() const { return notice_; }

    void login(const Credentials& credentials, PaymentPlatform paymentPlatform, GamePlatform gamePlatform,
               OnLogin onComplete, OnError onError);
    void adminLogin(const Credentials& credentials, const PlatformApiWrapper& platform, OnLogin onComplete,
                    OnError onError);
    // The farm that the credentials lead to, if there is one.
    void check(const Credentials& credentials, OnFarm onComplete, OnError onError);
    // From now on the new credentials lead to the farm.
    void bind(const std::string& farmID, const Credentials& oldCredentials, const Credentials& newCredentials,
              OnComplete onComplete, OnError onError);
    // Tells the server more about the player's device, in JSON.
    void updateCredentials(const Credentials& credentials, const std::string& serverCredentials,
                           OnComplete onComplete, OnError onError);

private:
    using OnAnswer = std::function<void(const tessel::Json&)>;

    static void sendAuthRequest(const std::string& method, const URLVariables& params, OnAnswer onComplete,
                                OnError onError);

    std::string notice_;
};

}  // namespace wrenholt
