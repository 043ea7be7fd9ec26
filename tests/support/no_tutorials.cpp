// In tests a new player has the whole game at once. One that wants the tutorials switches them on for itself.
#include "guidance/tutorial/tutor_manager.h"

namespace wrenholt {

[[maybe_unused]] static const bool beginsWithoutTutorials =
    (TutorManager::switchTutorials(TutorManager::Tutorials::off), true);

}  // namespace wrenholt
