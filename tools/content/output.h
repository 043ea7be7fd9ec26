// All that a build puts out, by its name in the output's folder: "served/assets/...", "packaged/...".
#pragma once

#include <map>

#include "package.h"
#include "workshop.h"

namespace wrenholt {

class Output {
public:
    Output(Workshop& workshop, Faults& faults) : workshop_(workshop), faults_(faults) {}

    // Two files can't have one name.
    void add(const std::string& name, const MadeFile& file);
    // Packages and tables, which are made of other files: of the texts that `from` holds.
    const MadeFile& make(const std::string& name, std::vector<std::string_view> from,
                         const Workshop::Make& make);
    const MadeFile& makeText(const std::string& name, const std::string& text);
    const MadeFile& makeZipped(const std::string& name, const std::string& text);

    const std::map<std::string, MadeFile>& files() const { return files_; }
    // Copies what differs from the last time, and drops what nothing makes any more.
    void writeTo(const std::filesystem::path& folder) const;

private:
    Workshop& workshop_;
    Faults& faults_;
    std::map<std::string, MadeFile> files_;
};

}  // namespace wrenholt
