// The configuration that the servers keep: it fetches the client configuration, and is it. Four files come
// one after the other: the loader file says where the servers are, the revisions say what is new, then come
// the list of bundles and the client configuration itself, of which a copy stays on this device until there
// is a newer one.
//
// A configuration is never replaced while the game runs. When the game reloads and the server has a newer
// one, the whole application starts anew.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "core/config/client_config.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class LoadItem;

class DynamicConfig : public Singleton<DynamicConfig>, public ClientConfig {
public:
    using OnInit = std::function<void(bool freshConfigLoading)>;
    using OnFailed = std::function<void(const std::string& error)>;

    // Calls one of the two in a later frame, or neither if the application has to start anew. A second call
    // silences the first one.
    void loadAndInit(OnInit onInit, OnFailed onFailed);

    // So a test needs no server to have one.
    void setClientConfig(ClientConfig config);

    // Whether all bundles on this device are to be fetched again.
    bool isForseBundleAssetNeeded() const;

    // The versions of everything on the servers
    const Json& revisions() const { return revisions_; }
    const std::string& configRevision() const { return configRevision_; }
    const std::string& assetRevision() const { return assetRevision_; }
    const std::string& assetBundleForceRevision() const { return assetBundleForceRevision_; }
    const std::string& l10nRevision() const { return l10nRevision_; }
    int64_t l10nSize() const { return l10nSize_; }  // in bytes; 0 if unknown

    // Whether the server saw this installation for the first time. Every answer of it tells.
    bool newInstall = false;

private:
    friend class Singleton<DynamicConfig>;
    DynamicConfig() = default;

    struct File;
    enum class From { server, device };
    using Next = void (DynamicConfig::*)(const Json& file);

    void loadLoaderParams();
    void loadRevision(const Json& loaderParams);
    void loadBundlesInfo(const Json& revisions);
    void loadGameConfig(const Json& bundles);
    void takeRevisions();
    void downloadGameConfig();
    void readGameConfig(std::shared_ptr<const std::string> text, From from);
    void onConfigLoaded(File& file, From from);

    void loadJson(const std::string& url, float percent, Next next);
    void showState(float percent, const std::string& analyticsEventName = {}) const;
    bool isUnchanged() const;
    void finish(bool fresh);
    void fail(const std::string& error);

    bool isLoaded_ = false;
    Json revisions_;
    std::string configRevision_;
    std::string clientConfigRevision_;
    std::string assetRevision_ = "none1";
    std::string assetBundleForceRevision_ = "0";
    std::string l10nRevision_ = "none3";
    int64_t l10nSize_ = 0;

    // The run through the files. Its callbacks fall silent when the next one begins.
    std::unique_ptr<tessel::Trackable> run_;
    OnInit onInit_;
    OnFailed onFailed_;
};

}  // namespace wrenholt
