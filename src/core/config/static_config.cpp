/*
 * Reads the build's settings once, lays any overrides on top, and answers typed lookups from the
 * result. The member initializers in the header call these readers during construction, so
 * settings_ must be complete before them.
 */
#include "core/config/static_config.h"

#include "tessel/platform/folders.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json settingsOnTheirWay;  // only within makeWith()

Json settingsOfBuild() {
    if (!tessel::Folders::running()) return {};
    const auto text = tessel::readFile(tessel::Folders::instance().content() / "tilvane/settings.json");
    return text ? Json::parse(*text) : Json();
}

}  // namespace

void StaticConfig::makeWith(const Json& otherSettings) {
    settingsOnTheirWay = otherSettings;
    // Construction runs readSettings(), the only reader of settingsOnTheirWay, so the overrides
    // must be in place before this call and can be dropped after it.
    instance();
    settingsOnTheirWay = {};
}

Json StaticConfig::readSettings() {
    Json settings = settingsOfBuild();
    for (const auto& [name, value] : settingsOnTheirWay.members())
        settings.set(name, value);
    return settings;
}

void StaticConfig::setAnalyticsKeys(std::string gameKey, std::string secretKey) {
    GAGameKey = std::move(gameKey);
    GASecretKey = std::move(secretKey);
    // Worked out again because the initializer saw only the build's key. NATIVE_ANALYTICS_ENABLED
    // is const and keeps its first value.
    JS_ANALYTICS_ENABLED = flag("JS_ANALYTICS_ENABLED", false) && !GAGameKey.empty();
}

LoaderParams StaticConfig::readLoaderParams() const {
    LoaderParams params;
    params.update(settings_);
    params.staticProxyServers = texts("static_proxy_servers", {});
    return params;
}

std::vector<std::string> StaticConfig::texts(const char* name, std::vector<std::string> ifMissing) const {
    // An empty array in the settings counts as present and gives an empty list, not the default.
    if (!settings_[name].isArray()) return ifMissing;
    std::vector<std::string> result;
    for (const Json& text : settings_[name])
        result.push_back(text.asText());
    return result;
}

bool StaticConfig::serviceIsOn(const std::string& name, bool ifMissing) const {
    return flag((name + "_ENABLED").c_str(), ifMissing) && !settings_[name + "_SETTINGS"].empty();
}

}  // namespace wrenholt
