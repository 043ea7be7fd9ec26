// Every text that the player reads, by its key, in the player's language:
//
//     title_->setText(GameContext::text->get("uiShopTitle"));
//     title_->setText(formatText(GameContext::text->get("uiItemsLeft"), count));
//
// A key without a text gives an empty one. The texts are fetched when the game starts; those that are needed
// before that, or when it fails, are built in and have functions of their own.
//
// Locales are language and country: "en_US". That of the Persian texts is "ar_DZ".
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/startup/singleton.h"
#include "platform/wrappers/game_platform.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta;
struct TaskMeta;
class TesselDataDownloader;

class LocalizationManager : public Singleton<LocalizationManager> {
public:
    using OnText = std::function<void(const std::string&)>;

    const std::string& get(std::string_view key);
    // The texts of "KEY1", "KEY2" and so on: at least so many, and all that follow.
    std::vector<std::string> getSequence(std::string_view key, int defaultCountsKey) const;
    // One of them, counted from 1.
    std::string get(std::string_view key, int number) const;
    // Those that were asked for in vain.
    std::vector<std::string> missingKeys() const;
    // The first text of a key stays.
    void addItemToText(const std::string& key, const std::string& value);

    void translateItem(ItemMeta& item) const;
    void translateTask(TaskMeta& task) const;

    // The player's choice, the build's, the device's or English, whichever comes first.
    std::string getUserLocale() const;
    static bool isLocaleAvailable(std::string_view locale);
    // The only locale of some portals. Empty for all others.
    static std::string getPlatformLocale(GamePlatform platform);
    bool isPersianLanguage() const { return getUserLocale() == "ar_DZ"; }
    bool isJapaneseLanguage() const { return getUserLocale() == "ja_JP"; }
    // That of the texts that have come. Empty before, and on the server.
    const std::string& loadedLocale() const { return loadedLocale_; }

    // Fetches the texts, or takes the copy on this device. Calls one of the two in a later frame.
    void loadAndInit(std::function<void()> onInit, OnText onFailed);
    // Whether the server has others than this device.
    bool needLoadLocalization() const;

    void changeGameLocale(const std::string& locale);
    void processLocalChangeGameLocale(const std::string& locale);

    // Has a foreign text translated by the build's translation service, if it has one. Answers in JSON:
    // {"responseData": {"translatedText": "..."}}.
    void translateWithGoogleApi(std::string_view initialText, std::string_view fromCulture,
                                std::string_view toCulture, OnText translateSuccess, OnText translateError);

    // Lets the player's network clean a text that others will read. Calls back with what is left of it, which
    // may be nothing; never where the network has no such check.
    void checkProfanity(const std::string& text, OnText onComplete);

    // Names of text fields that stand on the right in Persian.
    static bool getSpecificArabWord(std::string_view name);
    static std::string PersianToEnglish(std::string_view text);
    static std::string EnglishToPersian(std::string_view text);

    // Built-in texts
    std::string getLoaderLoadingResourceString() const;
    std::string getLoaderCheckUpdateString() const;
    std::string getLoaderGoString() const;
    std::string getLoaderRandomFunString() const;
    std::string getPreloadAssetToMemoryString() const;
    std::string getPreloadWindowToMemoryString() const;
    std::string getSpaceIsNotEnoughtString(int64_t notEnoughtBytes) const;
    std::string getConnectionToTheServerString() const;
    std::string getServerErrorMessageString() const;
    std::string getSlowInternetString() const;
    std::string getUpdatingMessageString() const;
    std::string getNewUpdatesMessageString() const;
    std::string getNewUpdatesButtonText() const;
    std::string getIssueOnPurchaseMessage() const;
    // What the server says where it can't do its work. It names trouble with a file by a word and the file.
    std::string getNoticeString(const std::string& notice) const;
    std::string getUnsavedMovesString(const std::string& reason) const;
    // Before there is a game, for a locale or a language as the device names it.
    static std::string getNoticeString(const std::string& notice, std::string_view language);
    static std::string getLockedFolderString(const std::string& folder, std::string_view language);
    struct Question {
        std::string text, yes, no;
        std::string ifUnseen;  // for a terminal without a display
    };
    static Question getNewEstateQuestion(std::string_view language);
    std::string getVersionString(int version) const;
    std::string getMessageString() const;
    std::string getCloseAppString() const;
    std::string getBtnOkText() const;
    std::string getBtnNoText() const;
    std::string getBtnPlayText() const;
    std::string getCopiedMessage() const;
    std::string getYourIDText() const;
    std::string getClickToCopy() const;

    // What to call a player without a name.
    std::string getUnknownCharacterName() const;
    static std::string getFarmerCharacterName(std::string_view md5DeviceId, std::string_view userLocale);
    static std::string getPlayerCharacterName(std::string_view md5DeviceId, std::string_view userLocale);
    static std::string getWarriorCharacterName(std::string_view md5DeviceId, std::string_view userLocale);

private:
    friend class Singleton<LocalizationManager>;
    LocalizationManager() = default;

    struct Translations;
    struct File;
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    using Texts = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;
    enum class From { server, device };

    std::string inUserLocale(const Translations& translations) const;
    const std::string& find(std::string_view key) const;
    void reportMissing(std::string_view key);
    std::string localeOfDevice() const;
    void translateTaskGoals(TaskMeta& task) const;

    void download();
    void read(std::shared_ptr<const std::string> json, From from);
    void take(File& file, From from, const std::string& json);
    void fail(const std::string& error);
    void showState(float percent, const std::string& analyticsEventName = {}) const;

    Texts texts_;
    std::string loadedLocale_;
    std::unordered_set<std::string, Hash, std::equal_to<>> trackedTranslateErrors_;
    mutable bool logIsInited_ = false;

    // Callbacks of a load fall silent when the next one begins.
    std::unique_ptr<tessel::Trackable> loading_;
    std::function<void()> onInit_;
    OnText onFailed_;
    std::vector<std::shared_ptr<TesselDataDownloader>> translations_;  // on their way
};

}  // namespace wrenholt
