#include "guidance/dialogs/dialog_manager.h"
#include "mix.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

void seeToDialogs(std::mt19937& random) {
    if (DialogManager::instance().activeDialog())
        WindowsManager::instance().closeAll();
    else if (random() % 3 == 0)
        DialogManager::instance().startDialog(230100 + static_cast<int>(random() % 2));
}

// One that is open at the end comes again.
void noteDialogs(std::map<std::string, int64_t>&) {}

const Mix dialogsInMix(seeToDialogs, noteDialogs);

}  // namespace
}  // namespace wrenholt
