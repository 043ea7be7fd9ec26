/*
 * Makes the zipped configuration and texts and then the plain list of revisions. A revision is the
 * start of a digest, so equal contents give equal revisions. Each is taken before it is written
 * into the data that it describes, and the list comes last, as it needs the revisions and sizes of
 * the others.
 */
#include "tables.h"

namespace fs = std::filesystem;

namespace wrenholt {
namespace {

const std::string configFolder = "served/assets/tilvane/config/";

std::string revisionOf(const std::vector<std::string_view>& texts) {
    return digest(texts).substr(0, 12);
}

std::string revisionOfTexts(const std::map<std::string, Json>& languages) {
    // The dumped texts must outlive the views that revisionOf gets, so they are kept here.
    std::vector<std::string> tables;
    for (const auto& [language, table] : languages)
        tables.push_back(table.dump());
    return revisionOf({tables.begin(), tables.end()});
}

std::string revisionOfFiles(const std::map<std::string, MadeFile>& files) {
    // A file counts by its name and the path of what was made; its bytes aren't read here.
    std::vector<std::string_view> assets;
    for (const auto& [name, file] : files) {
        assets.push_back(name);
        assets.push_back(file.file.native());
    }
    return revisionOf(assets);
}

}  // namespace

// The configuration and the texts carry the revision that the list of revisions names.
void writeTables(Json config, std::map<std::string, Json> languages, Output& output) {
    const std::string configRevision = revisionOf({config.dump()});
    config["config_file_revision"] = configRevision;
    // The reference is read again below, after more files are made, so Output has to keep it valid
    // until then.
    const MadeFile& client = output.makeZipped(configFolder + "client.qzgp.prod.gz", config.dump());

    const std::string textRevision = revisionOfTexts(languages);
    std::map<std::string, uintmax_t> sizes;
    for (auto& [language, table] : languages) {
        table["localization_revision"] = textRevision;
        const std::string name = "served/assets/tilvane/localization/" + language + "/text.gz";
        sizes[language] = fs::file_size(output.makeZipped(name, table.dump()).file);
    }

    const std::string assetRevision = revisionOfFiles(output.files());
    // Without a table for en_US, its size is told as 0 instead of failing.
    const Json revisions = {{"config", revisionOf({configRevision, textRevision, assetRevision})},
                            {"clientConfig", configRevision},
                            {"clienConfigSize", fs::file_size(client.file)},
                            {"l10n", textRevision},
                            {"l10nSize", sizes["en_US"]},
                            {"assets", assetRevision},
                            {"bundles_force_rev", "1"}};
    output.makeText(configFolder + "revisions.qzgp.prod.json", revisions.dump(1));
}

}  // namespace wrenholt
