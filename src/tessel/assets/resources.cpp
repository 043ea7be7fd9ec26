/*
 * Ties a Package to a folder on disk, with a reader that logs a file it can't read and holds its
 * own copy of the folder.
 */
#include "tessel/assets/resources.h"

#include "tessel/base/log.h"
#include "tessel/storage/files.h"

namespace tessel {

Resources::Resources(const std::filesystem::path& folder)
    : folder_(folder), package_([folder](const std::string& file) {
          std::optional<std::string> content = readFile(folder / file);
          if (!content) logError("The packaged file {} can't be read", file);
          return content;
      }) {}

}  // namespace tessel
