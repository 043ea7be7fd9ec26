// A phone's push messages: its token, and the topics that it hears of, which are the player's language and
// the kinds that he allows. The same service takes some of the game's reports.
#pragma once

#include <optional>

#include "core/storage/message_topic.h"
#include "platform/services/firebase_service.h"

namespace wrenholt {

class PlatformApiWrapper;

class FirebaseWrapper : public Singleton<FirebaseWrapper>, public tessel::Trackable {
public:
    using OnComplete = std::function<void()>;
    using OnText = std::function<void(const std::string&)>;

    // It goes on by itself: only a second call completes, and only a build without it fails.
    void initFirebase(const PlatformApiWrapper& platform, const OnComplete& onComplete,
                      const OnText& onError);
    bool isInitialized() const { return isInitialized_; }
    // At once if there is one, and with every later one, until somebody else asks. It is a secret.
    void getMessagingToken(OnText onComplete);
    // Calls nobody before it is initialized.
    void updateSubscriptions(MessageTopic topics, OnComplete onComplete = {}, OnText onError = {});

    tessel::Event<> onMessageReceived;

private:
    class Core;

    void onDependenciesAvailable(const std::string& userID);
    void subscribeFirst();

    FirebaseService service_;
    bool initCalled_ = false, isInitialized_ = false, isLanguageKnown_ = false;
    std::optional<std::string> messageToken_;
    OnText onMessageTokenReceived_;
};

}  // namespace wrenholt
