/*
 * Moves the name and gender between the profile and the input controls, and writes them back.
 * Loading fills the controls; while he types, handlers cut the name to two words and keep the
 * boxes exclusive. The caller reads sex() and name() and passes them to saveProfileData, which is
 * static and needs no form. That stores the profile on the device, and then decides whether the
 * game has to reload and whether the server is told.
 */
#include "platform/settings/windows/profile_form.h"

#include <sstream>

#include "core/commands/game_action_processor.h"
#include "core/commands/get_user_data.h"
#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "objects/characters/avatar_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/base/log.h"
#include "tessel/font/markup.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// The profile has a first and a last name, and loses what comes after them.
static std::string withoutThirdWord(const std::string& text) {
    // "Ann Mary Lee" gives position 9, so "Ann Mary " is kept with its last blank and he can see
    // where he was. With fewer than three words the stream reaches its end, tellg() gives -1 and
    // the text stays as typed.
    std::istringstream typed(text);
    std::string word;
    typed >> word >> word >> std::ws;
    const auto third = typed.tellg();
    return third < 0 ? text : text.substr(0, third);
}

ProfileForm::ProfileForm(const Views& views)
    : views_(views),
      nameInput_(views.input, views.placeholder, views.clearButton, 0),
      maleCheckbox_(views.male),
      femaleCheckbox_(views.female) {
    nameInput_.onClear.add(this, [this] {
        // Shows the name that saving an empty field would restore.
        views_.placeholder->setText(tessel::escapeMarkup(player().profile().defaultFullName()));
    });
    nameInput_.onValueChanged.add(this, [this](const std::string& text) {
        const std::string name = withoutThirdWord(text);
        // Also ends the round if setText reports its own change, because a text already cut isn't
        // cut again.
        if (name == text) return;
        nameInput_.setText(name);
        UIContext::instance().showNotification(localized("settingsYourNameTwoWords"), 0, 2,
                                               UIContext::Repeated::left);
    });
    maleCheckbox_.onValueChanged.add(this, [this](bool ticked) {
        // Only a tick acts on the other box. Both can therefore be empty, which sex() reports as
        // undefined.
        if (ticked) femaleCheckbox_.setValue(false);
    });
    femaleCheckbox_.onValueChanged.add(this, [this](bool ticked) {
        if (ticked) maleCheckbox_.setValue(false);
    });
}

void ProfileForm::load() {
    const SocialProfile& profile = player().profile();
    femaleCheckbox_.setValue(profile.sex == SocialProfile::SEX_FEMALE);
    maleCheckbox_.setValue(profile.sex == SocialProfile::SEX_MALE);
    LanguageHelper::setCorrectNotTranslatedProperty(*views_.input, profile.originalFullName());
    // Without a first name the field stays empty, so the placeholder can be seen.
    nameInput_.setText(profile.firstName().empty() ? "" : profile.fullName());
    views_.placeholder->setText(localized("settingsYourNamePlaceholder"));
}

int ProfileForm::sex() const {
    if (femaleCheckbox_.value()) return SocialProfile::SEX_FEMALE;
    return maleCheckbox_.value() ? SocialProfile::SEX_MALE : SocialProfile::SEX_UNDEFINED;
}

// With one blank between its words: the profile takes a second one for the end of the name.
std::string ProfileForm::name() const {
    const std::string name = StringHelper::withSingleBlanks(nameInput_.text());
    return name.empty() ? name : LanguageHelper::getCorrectEditTextForSave(name);
}

void ProfileForm::saveProfileData(SocialProfile& profile, int sex, const std::string& name) {
    tessel::logInfo("updating player profile");
    // Taken before any change, to tell at the end whether the name is a new one.
    const std::string formerName = profile.originalFullName();
    const auto restore = [&](std::string_view field) { profile.restoreDefaultState({&field, 1}); };
    if (sex == SocialProfile::SEX_UNDEFINED)
        restore("sex");
    else
        profile.sex = sex;
    name.empty() ? restore("fullName") : profile.setFullName(name);
    GameContext::localStorageProvider->setUserProfile(profile.dumpJSON());
    GameContext::localStorageProvider->save();
    // The game's server hears of it when the game is loaded, and dresses the farmer for that.
    const GameAvatarBase* farmer = AvatarManager::instance().currentAvatar();
    // A reload is needed only if the gender is known and differs from that of the farmer on the
    // scene.
    if (farmer && profile.sex > SocialProfile::SEX_NONE && profile.sex != farmer->skin().sex)
        Game::reloadAtLeisure("the farmer's clothes");
    // A change of gender alone ends here and sends nothing.
    if (profile.originalFullName() == formerName) return;
    URLVariables introduction;
    introducePlayer(introduction);
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME, introduction);
}

}  // namespace wrenholt
