// Messages in other languages: what other players have had translated is there already, all else the build's
// translation service is asked for. Without one nothing leaves this machine.

#include "core/config/static_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "social/chat/message_item_data.h"
#include "tessel/base/log.h"

namespace wrenholt {

// The foreman's texts are localized already, and without a known language there is nothing to
// translate from. A translation that is already there counts even if the build has no service.
bool MessageItemData::canBeTranslated() const {
    const std::string locale = GameContext::text->getUserLocale();
    if (user->isTutor() || lang.empty() || lang == locale) return false;
    return translations.contains(locale) || !StaticConfig::instance().translationServer.empty();
}

// Tries the cheap answers first: the text itself, then a known translation. Only after these is
// the callback kept and the service asked.
void MessageItemData::translateToMyLocale(const std::string& text, OnText onTranslate) {
    const std::string locale = GameContext::text->getUserLocale();
    if (lang == locale) return onTranslate(text);
    if (const auto known = translations.find(locale); known != translations.end())
        return onTranslate(known->second);
    // Has to come before the check for a running request. If a second window asks while the first
    // waits, its callback replaces the former one and no second request is sent.
    onTranslate_ = std::move(onTranslate);
    if (std::exchange(translationInProgress_, true)) return;
    if (StaticConfig::instance().translationServer.empty()) return failTranslation("there is no service");
    // The message may have left its room and the windows before the answer comes, so both
    // callbacks are bound to its life.
    GameContext::text->translateWithGoogleApi(
        text, lang, locale, whileAlive(this, [this](const std::string& answer) { takeTranslation(answer); }),
        whileAlive(this, [this](const std::string& error) { failTranslation(error); }));
}

// Anything but a text at that place in the answer counts as a failure, so the one who waits still
// hears something. A good answer is stored before it is shared and told, and the next request for
// that locale finds it in translations.
void MessageItemData::takeTranslation(const std::string& answer) {
    const tessel::Json text = tessel::Json::parse(answer)["responseData"]["translatedText"];
    if (!text.isText())
        return failTranslation("Coultd not translate, responce data is not incorrect" + answer);
    const std::string locale = GameContext::text->getUserLocale();
    translations[locale] = text.asText();
    ChatManager::instance().shareTranslation(*this, locale);
    endTranslation(text.asText());
}

void MessageItemData::failTranslation(const std::string& error) {
    tessel::logWarning("Could not translate text:{}", error);
    endTranslation(localized("translate_error_message"));
}

// Both outcomes end here. The flag and the callback are reset before the call, so the callback may
// ask for a translation again without being taken for a second asker, and it can't be called
// twice.
void MessageItemData::endTranslation(const std::string& text) {
    translationInProgress_ = false;
    if (const OnText tell = std::exchange(onTranslate_, {})) tell(text);
}

}  // namespace wrenholt
