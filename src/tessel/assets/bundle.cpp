/*
 * Opens a zip in memory as a package whose read function holds the zip too, so the zip lives as
 * long as that function.
 */
#include "tessel/assets/bundle.h"

#include "tessel/assets/zip_file.h"

namespace tessel {

std::shared_ptr<Bundle> Bundle::open(std::string name, std::string bytes) {
    std::shared_ptr<ZipFile> zip = ZipFile::open(name, std::move(bytes));
    if (!zip) return nullptr;
    Package package([zip](const std::string& file) { return zip->read(file); });
    return std::shared_ptr<Bundle>(new Bundle(std::move(name), std::move(package)));
}

}  // namespace tessel
