/*
 * Decides whether the program may start although the estate's file or key is missing. mayPlay and
 * mayServe look in the folder from dataOf and get a notice; an empty one lets the start go on, any
 * other goes to mayBeginAnew, which prints it and asks the player in his language.
 */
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

bool mayBeginAnew(const std::string& notice, const Options& options) {
    const std::string language = languageIn(dataOf(options));
    const std::string text = LocalizationManager::getNoticeString(notice, language);
    const LocalizationManager::Question question = LocalizationManager::getNewEstateQuestion(language);
    // Printed before the test below, so that a run without a window still leaves the reason on the
    // terminal.
    std::fprintf(stderr, "%s\n%s\n", text.c_str(), question.ifUnseen.c_str());
    if (options.offscreen) return false;  // nobody would see the question
    return tessel::askInMessageBox("Wrenholt", text + "\n\n" + question.text, question.yes, question.no);
}

}  // namespace

bool mayPlay(const Options& options) {
    const std::filesystem::path data = dataOf(options);
    const bool playsHere = bringsServer(options);
    std::string notice = playsHere ? missingFileIn(data) : "";
    // A missing file is told first; the key is looked for only if there is no such notice.
    if (notice.empty()) notice = missingKeyIn(data, playsHere ? Plays::here : Plays::elsewhere);
    return notice.empty() || mayBeginAnew(notice, options);
}

bool mayServe(const Options& options) {
    const std::string notice = missingFileIn(dataOf(options));
    return notice.empty() || mayBeginAnew(notice, options);
}

}  // namespace wrenholt
