#include "app/old_estate.h"

#include <cstdio>

#include "app/client.h"
#include "app/options.h"
#include "core/localization/localization_manager.h"
#include "core/storage/local_storage_provider.h"
#include "server/missing_estate.h"

namespace wrenholt {
namespace {

std::filesystem::path dataOf(const Options& options) {
    return tessel::Folders(settingsFrom(options).folders).data();
}

// The player's own choice, if he has made one.
std::string languageIn(const std::filesystem::path& data) {
    const tessel::Preferences preferences(data / "preferences");
    return LocalStorageProvider().userLocale().value_or(tessel::Device::language());
}

std::string told(const std::string& notice, const std::string& language) {
    std::string text = LocalizationManager::getNoticeString(notice, language);
    std::fprintf(stderr, "%s\n", text.c_str());
    return text;
}

}  // namespace

bool mayPlay(const Options& options) {
    const std::filesystem::path data = dataOf(options);
    const bool playsHere = bringsServer(options);
    std::string notice = playsHere ? missingFileIn(data) : "";
    if (notice.empty()) notice = missingKeyIn(data, playsHere ? Plays::here : Plays::elsewhere);
    if (notice.empty()) return true;
    const std::string language = languageIn(data);
    const LocalizationManager::Question question = LocalizationManager::getNewEstateQuestion(language);
    const std::string text = told(notice, language) + "\n\n" + question.text;
    return tessel::askInMessageBox("Wrenholt", text, question.yes, question.no);
}

bool mayServe(const Options& options) {
    const std::filesystem::path data = dataOf(options);
    const std::string notice = missingFileIn(data);
    if (!notice.empty()) told(notice, languageIn(data));
    return notice.empty();
}

}  // namespace wrenholt
