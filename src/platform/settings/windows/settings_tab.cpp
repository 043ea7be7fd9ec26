/*
 * Runs the main settings page: sound, language, the player's name and the column of buttons.
 * Everything is wired once in initResources, which also decides which buttons are seen. Sound
 * switches and the sound manager follow each other through events. The language arrows only
 * browse; the change itself needs its own button and a confirmation. Each return to the scene puts
 * the browsed language back to the one in use, and a refresh renews the name and the ID.
 */
#include "platform/settings/windows/settings_tab.h"

#include "core/commands/actions_queue.h"
#include "core/commands/command.h"
#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "platform/settings/windows/links.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

namespace {

// No two alike, or the first "Yes" would seem to have done nothing.
constexpr std::string_view DELETE_USER_QUESTIONS[] = {"deleteUserAsk", "deleteUserAskAgain",
                                                      "deleteUserAskLast"};

// Those of its children that are seen, evenly from the top to the bottom.
void spreadColumn(const Ref<IJXObject>& column, float height) {
    std::vector<Ref<IJXObject>> seen = column->children();
    std::erase_if(seen, [](const Ref<IJXObject>& child) { return !child->active(); });
    // At least four places are reckoned, so a few children don't drift far apart. With a height of
    // 600 and three children the step is 150 and y starts at 375, which puts them at 225, 75 and
    // -75. Six children get a step of 100, from 250 down to -250.
    const float step = height / static_cast<float>(std::max<size_t>(seen.size(), 4));
    float y = (height + step) / 2;
    for (const Ref<IJXObject>& child : seen)
        child->setY(y -= step);
}

// Each "Yes" calls this again with the next index, and a "No" ends the chain. With three
// questions, index 3 means that all were confirmed, and only then is the command queued.
void showDeleteUserAsk(size_t question) {
    if (question == std::size(DELETE_USER_QUESTIONS)) {
        GameActionProcessor::actionsQueue().enqueueAction(Command::DESTROY_USER);
        return;
    }
    MessageBoxUtil::showWarning(
        localized(DELETE_USER_QUESTIONS[question]), localized("btnYes"),
        [question] { showDeleteUserAsk(question + 1); }, localized("btnNo"));
}

void askForFeedback() {
    MessageBoxUtil::showAsk(
        localized("giveFeedbackMessage"), localized("btnYes"),
        [] { GameContext::apiManager->platform->handlePositiveFeedBack(); }, localized("btnNo"),
        [] { GameContext::apiManager->platform->handleNegativeFeedBack(); });
}

void openSupport() {
    const ApiManager& api = *GameContext::apiManager;
    api.isJapanNetwork() ? api.platform->openCommunityPage() : api.platform->openSupportCenter();
}

}  // namespace

void SettingsTab::initResources() {
    initSound();
    initLanguages();
    setLabel("YourNameText", "settingsYourName");
    ButtonHelper::setupButton(
        getChild("ChangeNameButton"), this, [] { WindowProvider::showWindow(Windows::NameAndGenderWindow); },
        localized("change"));
    socialNetworks_.emplace(parent(), getChild("SocialNetworksPanel")).init();
    initButtons();
    // Both columns are spread last, because hidden children get no place and the steps above
    // decide what is hidden.
    spreadColumn(getChild("Rows"), movie()->height());
    spreadColumn(getChild("Buttons"), movie()->height());
}

// A language that he only looked at the last time isn't his.
void SettingsTab::onAddToScene() {
    const auto his = std::ranges::find(allLocales_, GameContext::text->getUserLocale());
    // A locale missing from the list falls back to the first. If the list is empty, showLocale
    // ignores the 0.
    showLocale(his == allLocales_.end() ? 0 : static_cast<int>(his - allLocales_.begin()));
}

void SettingsTab::onRefresh() {
    const SocialProfile& profile = player().profile();
    const auto name = getTextField("PlayerNameText");
    LanguageHelper::setCorrectNotTranslatedProperty(*name, profile.originalFullName());
    // Escaped, since the name is the player's own text and might contain markup.
    name->setText(tessel::escapeMarkup(profile.fullName()));
    getTextField("PlayerIdText")->setText(GameContext::text->getYourIDText() + " " + player().shortID);
}

void SettingsTab::setLabel(std::string_view field, std::string_view key) {
    getTextField(field)->setText(localized(key, ':'));
}

// ---- Sound and music ----

void SettingsTab::initSound() {
    SoundManager& sound = *GameContext::sound;
    setLabel("SoundText", "btnSound");
    setLabel("MusicText", "btnMusic");
    soundControl_.emplace(getChild("SoundSwitch"), sound.soundEnabled())
        .onStateChanged.add(this, [&sound](bool isOn) {
            // The comparison stops a circle: showSound sets the switch to what the manager already
            // has, and that must not be sent to the manager again.
            if (isOn != sound.soundEnabled()) sound.setSoundEnabled(isOn);
        });
    musicControl_.emplace(getChild("MusicSwitch"), sound.musicEnabled())
        .onStateChanged.add(this, [&sound](bool isOn) {
            if (isOn != sound.musicEnabled()) sound.setMusicEnabled(isOn);
        });
    // Sound can also be changed outside this page, and the switches follow it through these
    // events.
    GameContext::eventManager->onSoundVolumeChanged.add(this, &SettingsTab::showSound);
    GameContext::eventManager->onMusicVolumeChanged.add(this, &SettingsTab::showSound);
}

void SettingsTab::showSound() {
    soundControl_->setState(GameContext::sound->soundEnabled());
    musicControl_->setState(GameContext::sound->musicEnabled());
}

// ---- Language ----

void SettingsTab::initLanguages() {
    // The order of the configuration becomes the order of browsing, and currentLocaleIndex_ is a
    // position in it.
    for (const auto& [locale, names] : GameContext::dynamicConfig->availableLocales().members())
        allLocales_.push_back(locale);
    getChild("LanguagesPanel")->setActive(!allLocales_.empty());
    setLabel("LanguageText", "settingsLang");
    ButtonHelper::setupButton(getChild("LanguagesPanelLeftArrow"), this,
                              [this] { showLocale(currentLocaleIndex_ - 1); }, {}, {.quickTaps = true});
    ButtonHelper::setupButton(getChild("LanguagesPanelRightArrow"), this,
                              [this] { showLocale(currentLocaleIndex_ + 1); }, {}, {.quickTaps = true});
    setupButton("ChduruZengButton", &SettingsTab::askToChangeLocale, localized("change"));
}

void SettingsTab::showLocale(int index) {
    // The arrows pass the neighbouring index unchecked, so -1 or one past the end is dropped here.
    if (index < 0 || index >= std::ssize(allLocales_)) return;
    currentLocaleIndex_ = index;
    const std::string& locale = allLocales_[index];
    getTextField("CurrentLanguageText")
        ->setText(GameContext::dynamicConfig->availableLocales()[locale]["name"].asText());
    // Each arrow hides at its end: with three locales, index 0 shows only the right one and index
    // 2 only the left.
    getChild("LanguagesPanelLeftArrow")->setActive(index > 0);
    getChild("LanguagesPanelRightArrow")->setActive(index + 1 < std::ssize(allLocales_));
    // There is nothing to change to while the language in use is the one shown.
    getChild("ChduruZengButton")->setActive(locale != GameContext::text->getUserLocale());
}

void SettingsTab::askToChangeLocale() {
    if (isOnlyDoneAtHome(Command::CHANGE_LANGUAGE)) return;
    MessageBoxUtil::askAreYouSure(
        localized("areYouSureChangeLocale"),
        [locale = allLocales_.at(currentLocaleIndex_)] { GameContext::text->changeGameLocale(locale); });
}

// ---- Buttons ----

void SettingsTab::initButtons() {
    const ApiManager& api = *GameContext::apiManager;
    const PlatformApiWrapper& platform = *api.platform;
    const StaticConfig& build = StaticConfig::instance();
    // These portals allow nothing that leads away from them.
    const bool mayLink = api.gamePlatform() != GamePlatform::_GD_ && api.gamePlatform() != GamePlatform::_YG_;
    const bool hasAbout = platform.supportsAbout() && (platform.isMobileBuild() || platform.isLocal());

    addButton("FeedbackButton", "settingsRateTheGame", platform.supportsFeedback(), askForFeedback);
    addButton("NotificationsButton", "settingsNotifyWindowTitle",
              !build.disableIDsFriendsAdding && platform.supportsNotificationsCustomize(),
              [] { WindowProvider::showWindow(Windows::NotifySettingsWindow); });
    // An address from either the build or the dynamic configuration is enough.
    const bool hasSupport =
        !build.SUPPORT_MAIL.empty() || !GameContext::dynamicConfig->supportEmail().empty();
    addButton("SupportButton", "settingsSupport", mayLink && hasSupport, openSupport);
    addButton("AboutUsButton", "settingsAboutUsAP", mayLink && hasAbout && !build.aboutUsUrl.empty(),
              [&build] { openLink(build.aboutUsUrl); });
    addButton("PrivacyPolicyButton", "settingsPrivacyPolicy", mayLink,
              [] { openLink(GameContext::dynamicConfig->privacyPolicyUrl()); });
    addButton("UseConditionsButton", "settingsUseConditions", mayLink && !api.isJapanNetwork(),
              [] { openLink(GameContext::dynamicConfig->useConditionsUrl()); });
    addButton("DestroyUserButton", "btnDeleteUser", build.deleteUserButtonEnabled, [] {
        // Checked before the first question, so he isn't asked three times for something that
        // can't be done here.
        if (!isOnlyDoneAtHome(Command::DESTROY_USER)) showDeleteUserAsk(0);
    });
}

// A button that isn't shown is still fully set up and then made inactive, which is what
// spreadColumn goes by.
void SettingsTab::addButton(const std::string& name, std::string_view key, bool isShown,
                            std::function<void()> action) {
    const Ref<IJXObject> button = getChild(name);
    // A layout may give the button a label of its own, such as "SupportButtonText" for
    // "SupportButton"; without one the default label name is used.
    const std::string ownLabel = name + "Text";
    ButtonHelper::setupButton(button, this, std::move(action), {}, {.externalAction = true});
    ButtonHelper::setupButtonLabel(
        button, localized(key),
        button->findChildByName(ownLabel) ? ownLabel : ButtonHelper::DEFAULT_LABEL_NAME_FIELD);
    button->setActive(isShown);
}

}  // namespace wrenholt
