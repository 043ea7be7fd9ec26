#include "platform/portals/networks/vk_js_api.h"

#include "platform/analytics/analytics.h"

namespace wrenholt {

using tessel::Json;

VKJsApi::VKJsApi() : VkKindJsApi("vk", LogTag::VK) {
    addListeners();
    onVkCallback.add([this](const std::string& name) {
        if (name == "onRequestSuccess") endRequest("");
        if (name == "onRequestCancel") endRequest("request cancelled");
        if (name == "onRequestFail") endRequest("request failed");
    });
}

void VKJsApi::addListeners() {
    Log::i("adding listeners for vk events", LogTag::VK);
    IExternalInterface& page = Page::bridge();
    page.addCallback("onWindowFocus", [this](const Json&) { onWindowFocus.raise(); });
    page.addCallback("onSettingsChanged", [this](const Json& mask) {
        userSettings = mask.asInt();
        onSettingsChanged.raise(userSettings);
        onVkCallback.raise("onSettingsChanged", mask);
    });
    page.addCallback("onBalanceChanged", [this](const Json&) { onBalanceChanged.raise(); });
    page.addCallback("onApplicationAdded", [this](const Json&) { onApplicationAdded.raise(); });
    for (const char* name : {"onOrderSuccess", "onSubscriptionSuccess"})
        page.addCallback(name, [this, name](const Json& value) {
            onBalanceChanged.raise();
            onVkCallback.raise(name, value);
        });
    for (const char* name :
         {"onWallPostSave", "onWallPostCancel", "onRequestSuccess", "onRequestCancel", "onRequestFail"})
        page.addCallback(name, [this, name](const Json& value) { onVkCallback.raise(name, value); });
}

void VKJsApi::invokeClientApi(const std::string& method, const Json& arguments, Page::OnError onError) {
    const auto send = [method, arguments] {
        Log::i(fmt::format("invoking vk_call_method({0})", Page::masked(arguments)), LogTag::VK);
        Page::call("vk_call_method", Json::array({method, arguments}));
    };
    initialize(send, std::move(onError));
}

void VKJsApi::invokePaymentClientApi(Page::OnResult onSuccess, const Json& arguments, Page::OnError onError) {
    const auto send = [=] {
        Log::i(fmt::format("invoking vk_payment_call_method({0})", Page::masked(arguments)), LogTag::VK);
        Page::call("vk_payment_call_method", Json::array({arguments}), onSuccess, onError);
    };
    initialize(send, onError);
}

void VKJsApi::getFriendIds(FriendState state, OnIds onIds, Page::OnError onError) {
    const auto take = [onIds = std::move(onIds)](const Json& answer) { onIds(Page::idsIn(answer)); };
    if (state == FriendState::PLAYING) return invokeApi("friends.getAppUsers", Json::object(), take, onError);
    invokeApi("friends.get", Json::object({{"order", "hints"}}), take, onError);
}

void VKJsApi::wallPost(const std::string& wallType, int64_t owner, const std::string& text,
                       const std::string& photoID, OnDone onDone, Page::OnError onError) {
    const auto take = [=](const Json& answer) {
        Analytics::trackWallAds(wallType, answer.has("post_id") ? "post_send" : "post_reject", 1);
        answer.has("post_id") ? answerTo(onDone) : answerTo(onError, "post rejected");
    };
    const Json post = Json::object({{"owner_id", owner},
                                    {"message", text},
                                    {"attachments", "photo" + photoID},
                                    {"services", "twitter, facebook"}});
    invokeApi("wall.post", post, take, onError, Wait::yes, Queue::no);
}

void VKJsApi::showRequestBox(int64_t userID, const std::string& text, const std::string& key, OnIds onDone,
                             Page::OnError onError) {
    Log::i(fmt::format("showRequestBox, {0}, {1}, {2}", userID, text, key), LogTag::VK);
    request_ = Request{std::to_string(userID), std::move(onDone), std::move(onError)};
    invokeClientApi("showRequestBox", Json::array({userID, text, key}),
                    [this](const std::string&) { endRequest("request failed"); });
}

void VKJsApi::endRequest(const std::string& error) {
    const std::optional<Request> request = std::exchange(request_, {});
    if (!request) return;
    error.empty() ? answerTo(request->onDone, Page::Ids{request->userID}) : answerTo(request->onError, error);
}

void VKJsApi::showOrderBox(const std::string& item, OnDone onDone, Page::OnError onError) {
    const auto take = [this, onDone = std::move(onDone)](const Json&) {
        answerTo(onDone);
        onBalanceChanged.raise();
    };
    invokePaymentClientApi(take, Json::array({Json::object({{"type", "item"}, {"item", item}})}),
                           std::move(onError));
}

void VKJsApi::showSubscriptionBox(const std::string& action, const std::string& productID) {
    invokeClientApi("showSubscriptionBox", Json::array({action, Json::object({{"item", productID}})}));
}

void VKJsApi::showSettingsBox(int mask) {
    if (mask & userSettings) return Log::i("settings are correct already", LogTag::VK);
    invokeClientApi("showSettingsBox", Json::array({mask}));
}

}  // namespace wrenholt
