/*
 * Holds the player's texts by key and brings them in for the chosen locale. loadAndInit picks the
 * copy on the device or a download; both go through read, which parses in a background job, and
 * take, which checks the revision, fills texts_ and calls onInit. A device copy that take turns
 * down leads to a download, while a bad download ends in fail. Lookups then go through find,
 * either quietly or by way of get, which reports missing keys. The rest picks the locale, sends
 * single texts to outside services and converts Persian digits.
 */
#include "core/localization/localization_manager.h"

#include "core/commands/actions_queue.h"
#include "core/commands/command.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/localization/loader_captions.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/frame_sheduler.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/tasks/task_meta.h"
#include "tessel/base/jobs.h"
#include "tessel/data/coding.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::Json;

// A file of texts, as it is read in the background.
struct LocalizationManager::File {
    // True when the JSON was an object, even one without texts.
    bool valid = false;
    // Taken from "localization_revision" in the file. When it is empty, take has nothing to
    // compare and accepts the file.
    std::string revision;
    Texts texts;
};

namespace {

// Translators write a line break as "\n", with the backslash.
std::string withLineBreaks(std::string_view text) {
    return StringHelper::replaceAll(text, "\\n", "\n");
}

// What the copy on this device is marked with. It is of one language, and the device may change that.
std::string newestVersion() {
    // Revision 57 in English gives "57 en_US", so a change of either part makes the copy count as
    // old. The space is there even if both parts are empty, so the mark never equals "".
    return fmt::format("{} {}", GameContext::dynamicConfig->l10nRevision(),
                       GameContext::text->getUserLocale());
}

// Both the platform and the build have to agree. It is asked before reading the copy as well as
// before writing it.
bool mayKeepCopy() {
    return GameContext::apiManager->platform->isEnabledStorage() &&
           StaticConfig::instance().LOADER_PARAMS.saveDataConfigToLocalStore;
}

}  // namespace

// The quiet lookup: a missing key gives the shared empty string and no report. The reference
// points into texts_, so it holds until take clears the map for another language; keep a copy for
// longer use.
const std::string& LocalizationManager::find(std::string_view key) const {
    static const std::string none;
    const auto found = texts_.find(key);
    return found == texts_.end() ? none : found->second;
}

const std::string& LocalizationManager::get(std::string_view key) {
    // Asks whether the key exists, not whether its text has any letters: a key with an empty text
    // is not reported.
    if (!texts_.contains(key)) reportMissing(key);
    return find(key);
}

std::vector<std::string> LocalizationManager::missingKeys() const {
    return {trackedTranslateErrors_.begin(), trackedTranslateErrors_.end()};
}

// Once for each key. Where there are no texts at all, as on the server, none is missing.
void LocalizationManager::reportMissing(std::string_view key) {
    // loadedLocale_ stays empty until take has run, so lookups before the first load are not
    // reported either. Keys with "tab_top_" anywhere in them may lack a text.
    if (loadedLocale_.empty() || key.empty() || key.find("tab_top_") != key.npos) return;
    // The set does two jobs: a failed insert means the key was reported before, and missingKeys
    // returns its contents.
    if (!trackedTranslateErrors_.emplace(key).second) return;
    const std::string text = fmt::format("Key: {} is empty of locale {}", key, getUserLocale());
    Log::w(text, LogTag::L10N);
    Analytics::trackUntranslatedKey(text);
}

std::vector<std::string> LocalizationManager::getSequence(std::string_view key, int defaultCountsKey) const {
    std::vector<std::string> texts;
    for (int number = 1;; number++) {
        const std::string& text = find(fmt::format("{}{}", key, number));
        // Gaps count as empty texts up to the minimum, and beyond it the first gap ends the list.
        // With a minimum of 3 and texts for 1, 2, 4 and 6, the result has four entries, the third
        // one empty; 6 is not reached.
        if (number > defaultCountsKey && text.empty()) return texts;
        texts.push_back(text);
    }
}

std::string LocalizationManager::get(std::string_view key, int number) const {
    // Text 4 and later ones are found only if those from 4 up to it have no gap; 1 to 3 may be
    // missing without hiding the others. A number outside the list, 0 included, gives an empty
    // text.
    const std::vector<std::string> texts = getSequence(key, 3);
    return number >= 1 && number <= static_cast<int>(texts.size()) ? texts[number - 1] : "";
}

void LocalizationManager::addItemToText(const std::string& key, const std::string& value) {
    texts_.try_emplace(key, value);
}

void LocalizationManager::translateItem(ItemMeta& item) const {
    // For an item named "egg" the keys are "egg:description" and so on. Using find keeps items
    // without some of these texts out of the missing keys; those fields become empty.
    auto text = [&](std::string_view kind) { return find(item.itemName + ':' + std::string(kind)); };
    item.description = text("description");
    item.descriptionText = text("descriptionText");
    item.descriptionAcc = text("descriptionAcc");
    item.descriptionAcc2 = text("descriptionAcc2");
    item.descriptionAcc5 = text("descriptionAcc5");
    item.descriptionTextLocked = text("descriptionTextLocked");
    item.descriptionTextInprogress = text("descriptionTextInprogress");
    item.descriptionTextScroll = text("descriptionTextScroll");
}

void LocalizationManager::translateTask(TaskMeta& task) const {
    task.name = find(task.qname + ":name");
    task.descriptionText = find(task.qname + ":descriptionText");
    task.hint = find(task.qname + ":hint");
    task.completeText = find(task.qname + ":completeText");
    translateTaskGoals(task);
}

void LocalizationManager::translateTaskGoals(TaskMeta& task) const {
    if (!task.goal.exists()) return;
    if (!task.goal.isArray()) {
        Log::w(fmt::format("Task with id = '{0}': goals has incorrect format. Expected array.", task.id));
        return;
    }
    // The goals are rebuilt in a new array, which replaces the old one at the end.
    Json goals = Json::array();
    for (size_t i = 0; i < task.goal.size(); i++) {
        Json goal = task.goal[i];
        if (goal.isObject()) {
            // Keys count goals from 0, the log below from 1: the first goal of "q1" takes its desc
            // from "q1:goal_0_desk".
            goal.set("desc", find(fmt::format("{0}:goal_{1}_desk", task.qname, i)));
            goal.set("tip", find(fmt::format("{0}:goal_{1}_tip", task.qname, i)));
        } else {
            Log::w(fmt::format("Task with id = '{0}': goal #{1} has incorrect format. Expected object.",
                               task.id, i + 1));
        }
        // A goal of the wrong format is added unchanged, so those after it keep their index and
        // with it their keys.
        goals.add(std::move(goal));
    }
    task.goal = std::move(goals);
}

// A stored choice that is no longer among the available locales is passed over. The build's
// default is taken without that check, and the device is asked only if the build names none.
std::string LocalizationManager::getUserLocale() const {
    if (GameContext::localStorageProvider) {
        const auto chosen = GameContext::localStorageProvider->userLocale();
        if (chosen && isLocaleAvailable(*chosen)) return *chosen;
    }
    const std::string& ofBuild = StaticConfig::instance().defaultClientLocale;
    return ofBuild.empty() ? localeOfDevice() : ofBuild;
}

// Says in the log how the locale was chosen, the first time.
std::string LocalizationManager::localeOfDevice() const {
    auto tell = [this](std::string_view text, const std::string& locale) {
        // The exchange sets the flag and returns its old value, so one line is logged however
        // often the locale is asked for. The flag is mutable because this method is const.
        if (!std::exchange(logIsInited_, true)) Log::i(fmt::format("{}{}", text, locale), LogTag::L10N);
        return locale;
    };
    if (GameContext::apiManager && GameContext::apiManager->platform) {
        const std::string locale = GameContext::apiManager->platform->systemLanguage();
        if (isLocaleAvailable(locale)) return tell("Using system locale: ", locale);
    }
    return tell("Using default locale: ", "en_US");
}

bool LocalizationManager::isLocaleAvailable(std::string_view locale) {
    return std::ranges::count(StaticConfig::instance().availableLocalesKeys, locale) > 0;
}

std::string LocalizationManager::getPlatformLocale(GamePlatform platform) {
    using enum GamePlatform;
    if (platform == _MB_ || platform == _MBWG_ || platform == _MXWG_) return "ja_JP";
    return platform == _CB_ ? "ar_DZ" : "";
}

bool LocalizationManager::needLoadLocalization() const {
    // Needs the storage and the dynamic config to be there already. The mark covers the language
    // too, so a new choice of locale also gives true.
    return GameContext::localStorageProvider->lastLocalizationRev() != newestVersion();
}

void LocalizationManager::loadAndInit(std::function<void()> onInit, OnText onFailed) {
    onInit_ = std::move(onInit);
    onFailed_ = std::move(onFailed);
    // Replacing the old object drops the callbacks of a load still under way. It has to come
    // before read and download, which tie their own callbacks to the new one.
    loading_ = std::make_unique<tessel::Trackable>();

    showState(0, "start_load_localization");
    if (mayKeepCopy() && !needLoadLocalization()) {
        if (auto copy = GameContext::localStorageProvider->localizationData()) {
            Log::i("Localization load: taking old from divice", LogTag::SYSTEM);
            return read(std::make_shared<const std::string>(std::move(*copy)), From::device);
        }
    }
    download();
}

void LocalizationManager::download() {
    const std::string url = ResourcePaths::getLocalizationUrl(getUserLocale() + "/text.gz");
    Log::i("Localization load:" + url, LogTag::SYSTEM);
    LoadItem& item = GameContext::resourceManager->loadZipText(
        url, loading_.get(),
        [this](const std::shared_ptr<const std::string>& json) { read(json, From::server); }, Force::yes);
    item.onError.add(loading_.get(), [this](const std::string& error) { fail(error); });
    item.onProgress.add(loading_.get(), [this](const LoadProgress& loaded) {
        const int64_t size = GameContext::dynamicConfig->l10nSize();
        // With 200,000 bytes expected, 50,000 loaded show as 25. The share is capped at 1 in case
        // the file is larger than the config says, and without a size no progress is shown.
        if (size > 0) showState(100 * std::min(1.0f, float(loaded.bytesDownloaded) / size));
    });
}

void LocalizationManager::read(std::shared_ptr<const std::string> json, From from) {
    // The job captures the shared text and not this, so it touches no member from the background.
    // The result reaches take only while the loading_ of this load still exists.
    tessel::Jobs::instance().run(
        [json] {
            const Json data = Json::parse(*json);
            File file{data.isObject(), data["localization_revision"].asText(), {}};
            // Line breaks are converted on each read, since the copy on the device is stored as
            // raw JSON.
            for (const auto& [key, text] : data.members())
                file.texts.try_emplace(key, withLineBreaks(text.asText()));
            return file;
        },
        whileAlive(loading_.get(), [this, from, json](File file) { take(file, from, *json); }));
}

void LocalizationManager::take(File& file, From from, const std::string& json) {
    const std::string& revision = GameContext::dynamicConfig->l10nRevision();
    // Revisions are compared only where the platform has storage and the file names one; otherwise
    // the file is accepted as it is.
    const bool isStale = GameContext::apiManager->platform->isEnabledStorage() && !file.revision.empty() &&
                         file.revision != revision;
    // Has to come before the two failures below: a bad copy is no error yet. The download returns
    // here as From::server, so this can't go round in circles.
    if (from == From::device && (!file.valid || isStale)) return download();
    if (!file.valid) return fail("Localization loading->failed, the file holds no texts");
    if (isStale) return fail("Localizazation loading->failed, not corrected revision on loaded locales");

    if (mayKeepCopy() && from == From::server && GameContext::apiManager->mayKeepFiles()) {
        GameContext::localStorageProvider->setLocalizationData(json);
        GameContext::localStorageProvider->setLastLocalizationRev(newestVersion());
    }
    // The player may have chosen another language since the last load.
    if (!loadedLocale_.empty() && loadedLocale_ != getUserLocale()) texts_.clear();
    // Moves over just the keys that texts_ lacks. What addItemToText or an earlier load in the
    // same language put there stays.
    texts_.merge(file.texts);
    loadedLocale_ = getUserLocale();
    GameContext::eventManager->onLocalizationLoaded.raise(loadedLocale_);
    // Moved out before the call, so that onInit may start another load, which assigns onInit_,
    // without replacing the function that is running. It must not be empty, as calling an empty
    // std::function throws.
    const auto onInit = std::move(onInit_);
    onInit();
}

void LocalizationManager::fail(const std::string& error) {
    // Moved out first for the same reason as onInit_ in take, and likewise must not be empty.
    const OnText onFailed = std::move(onFailed_);
    onFailed(error);
}

void LocalizationManager::showState(float percent, const std::string& analyticsEventName) const {
    GameContext::eventManager->onGameLoadingState.raise(
        {getLoaderLoadingResourceString(), percent, analyticsEventName});
}

void LocalizationManager::changeGameLocale(const std::string& locale) {
    if (!isLocaleAvailable(locale))
        return MessageBoxUtil::showMessage(tessel::formatText(get("locale_not_supported"), locale));
    // Only queues the command; the stored locale and the texts in memory are untouched here.
    GameActionProcessor::actionsQueue().enqueueAction(Command::CHANGE_LANGUAGE, {{"user_lang", locale}});
}

void LocalizationManager::processLocalChangeGameLocale(const std::string& locale) {
    Log::i("Changing user locale to " + locale, LogTag::L10N);
    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    storage.setUserLocale(locale);
    // An empty mark matches no version, so the next loadAndInit downloads the texts instead of
    // taking the copy in the old language.
    storage.setLastLocalizationRev("");
    storage.save();
}

void LocalizationManager::translateWithGoogleApi(std::string_view initialText, std::string_view fromCulture,
                                                 std::string_view toCulture, OnText translateSuccess,
                                                 OnText translateError) {
    // "en_US" gives "en"; a culture without an underscore is used whole.
    auto language = [](std::string_view culture) { return culture.substr(0, culture.find('_')); };
    const std::string url =
        fmt::format("{}get?q={}&langpair={}|{}", StaticConfig::instance().translationServer,
                    tessel::percentEncoded(initialText), language(fromCulture), language(toCulture));
    // The list keeps the request alive until it has answered; the plain pointer serves to find it
    // there again.
    TesselDataDownloader* request =
        translations_.emplace_back(std::make_shared<TesselDataDownloader>()).get();
    const auto ending = [this, request](OnText tell) {
        return [this, request, tell](const std::string& answer) {
            // The request is still running this callback, so removing it at once could destroy it
            // in the middle of its own call. The next frame does it.
            FrameSheduler::instance().executeAfterFrames(
                [this, request] {
                    std::erase_if(translations_, [&](const auto& one) { return one.get() == request; });
                },
                1);
            if (tell) tell(answer);
        };
    };
    request->load({.url = url, .retries = 0, .ownErrorTracker = true}, ending(translateSuccess),
                  ending(translateError));
}

void LocalizationManager::checkProfanity(const std::string& text, OnText onComplete) {
    const auto take = [text, onComplete = std::move(onComplete)](const std::string& answer) {
        // If nothing is left of the text, the player gets a message, and onComplete is still
        // called with the empty answer.
        if (answer.empty())
            MessageBoxUtil::showMessage(text, GameContext::text->getBtnOkText(), {},
                                        GameContext::text->get("uiNotAvailableUpperCase"));
        onComplete(answer);
    };
    FrameSheduler::instance().executeAfterFrames(
        [text, take] { GameContext::apiManager->social()->checkProfanity(text, take, {}); }, 1);
}

bool LocalizationManager::getSpecificArabWord(std::string_view name) {
    constexpr std::string_view SPECIFIC_PERSIAN_TEXT_FIELDS[] = {
        "TextLevelNotEnough",    "TextItemTitle",    "TimeToDayUpdateCounter",
        "DescriptionTextView",   "description_text", "TaskText",
        "time_limited_text",     "TextMessage",      "ObjectTextTitle",
        "TextDescriptionGender", "TextField1"};
    // The whole name has to match, capitals included.
    return std::ranges::count(SPECIFIC_PERSIAN_TEXT_FIELDS, name) > 0;
}

// The digits U+06F0 to U+06F9 are written in two bytes, of which the first is always this one.
constexpr char persianStart = '\xDB';
// Second byte of the zero; the other digits follow in order, up to B9 for nine.
constexpr char persianZeroByte = '\xB0';

std::string LocalizationManager::PersianToEnglish(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); i++) {
        const bool isDigit = text[i] == persianStart && i + 1 < text.size() &&
                             text[i + 1] >= persianZeroByte && text[i + 1] <= persianZeroByte + 9;
        // A digit takes two bytes, and ++i steps over the second: DB B4 DB B2 becomes "42". Other
        // letters that begin with DB fail the range check and are copied byte by byte.
        result += isDigit ? static_cast<char>('0' + (text[++i] - persianZeroByte)) : text[i];
    }
    return result;
}

std::string LocalizationManager::EnglishToPersian(std::string_view text) {
    std::string result;
    for (char letter : text) {
        // Working byte by byte is enough in UTF-8, since no byte of a longer character falls
        // between '0' and '9'.
        if (letter < '0' || letter > '9') {
            result += letter;
            continue;
        }
        result += persianStart;
        result += static_cast<char>(persianZeroByte + (letter - '0'));
    }
    return result;
}

std::string LocalizationManager::getLoaderRandomFunString() const {
    const auto captions = loaderCaptions(getUserLocale());
    // Relies on at least one caption for the locale.
    return std::string(captions[tessel::randomInt(0, static_cast<int>(captions.size()))]);
}

}  // namespace wrenholt
