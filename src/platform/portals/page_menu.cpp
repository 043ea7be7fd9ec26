// The buttons that the page has around the game.
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "economy/gifts/group_link_manager.h"
#include "platform/login/api_manager.h"
#include "platform/portals/page.h"
#include "platform/portals/tessel_webgl_platform_wrapper.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The language changes after the player agrees. An empty locale or the one already in use brings
// up no question.
void offerLocale(const std::string& locale) {
    if (locale.empty() || locale == GameContext::text->getUserLocale()) return;
    MessageBoxUtil::askAreYouSure(localized("areYouSureChangeLocale"),
                                  [locale] { GameContext::text->changeGameLocale(locale); });
}

}  // namespace

void TesselWebglPlatformWrapper::initIframeCallbacks() {
    Log::i("Registering callbacks for iframe buttons.", LogTag::PLATFORM);
    page_->call("show_menu");
    // The menu is there long before the estate is.
    const auto inGame = [this](const char* name, Page::OnResult action) {
        // The check is made when the button is pressed, not here, so the callbacks can be
        // registered before there is a player. A press that comes too early, or while the splash
        // is up, is dropped and not kept for later.
        page_->addCallback(name, [this, action](const Json& value) {
            if (UserManager::instance().player() && !isSplashActive()) action(value);
        });
    };
    // A value that is neither text nor number becomes empty here, and offerLocale ignores that.
    inGame("setupGameLocale", [](const Json& locale) { offerLocale(Page::textOf(locale).value_or("")); });
    inGame("showGiftWindow",
           [](const Json&) { GiftManager::openSendGiftFreeWindow(nullptr, nullptr, false); });
    inGame("showInviteWindow", [this](const Json&) {
        // Nobody is chosen beforehand; the type tells where the invitation was started from.
        social()->showInviteGameInterface({}, std::string(ApiManager::INVITE_FROM_IFRAME));
    });
    inGame("showMoneyWindow",
           [this](const Json&) { payments()->showGamePaymentWindow(PaymentType::PREMIUM_CURRENCY); });
    inGame("amazonClick", [](const Json&) { GroupLinkManager::instance().amazonButtonClick(); });
    // Sound and music work without a player, so these four don't go through inGame.
    page_->addCallback("toggleSound", [](const Json&) { GameContext::sound->toggleSound(); });
    page_->addCallback("toggleMusic", [](const Json&) { GameContext::sound->toggleMusic(); });
    // The argument runs against the name of the button: false for "on", true for "off".
    page_->addCallback("allSoundsOn", [](const Json&) { GameContext::sound->adsSoundChangeCall(false); });
    page_->addCallback("allSoundsOff", [](const Json&) { GameContext::sound->adsSoundChangeCall(true); });
}

void TesselWebglPlatformWrapper::updateIframeButtons() {
    // The page keeps its own picture of these buttons, so the state is read afresh and sent whole,
    // not just what has changed. It has to be called again after a change for the page to follow.
    const bool sound = GameContext::sound->soundEnabled(), music = GameContext::sound->musicEnabled();
    const std::string locale = GameContext::text->getUserLocale();
    // The page gets a language even when the game has none yet.
    const std::string language = locale.empty() ? "en_US" : locale;
    Log::i(fmt::format("updating iframe buttons: soundEnabled={0}, musicEnabled={1}, lang={2}", sound, music,
                       language),
           LogTag::PLATFORM);
    // The outer array is the list of arguments: updateButtons gets one object with three members.
    page_->call("updateButtons",
                Json::array({Json::object(
                    {{"soundEnabled", sound}, {"musicEnabled", music}, {"currentLang", language}})}));
}

}  // namespace wrenholt
