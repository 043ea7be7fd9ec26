/*
 * Answers a call from the disk if its version is held there, and from the network if it isn't, if
 * the call shuns the disk or if the file won't open. Reading, checking, writing and unpacking are
 * handed to Jobs, and the results end in BundleFetch::finish(). The jobs hold the fetch weakly, so
 * one that was dropped meanwhile gets no answer. What is held is known from file names alone, with
 * no index beside them.
 */
#include "tessel/assets/bundle_cache.h"

#include "tessel/base/jobs.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/data/numbers.h"
#include "tessel/storage/files.h"

namespace tessel {

namespace fs = std::filesystem;

namespace {

// The query and fragment go first, as they may hold slashes too: "packs/cars.zip?from=a/b" gives
// "cars.zip". Without a slash the whole path is the name.
std::string lastPart(const std::string& address) {
    const std::string path = address.substr(0, address.find_first_of("?#"));
    return path.substr(path.find_last_of('/') + 1);
}

std::shared_ptr<Bundle> openFile(const std::string& name, const fs::path& file) {
    std::optional<std::string> bytes = readFile(file);
    return bytes ? Bundle::open(name, std::move(*bytes)) : nullptr;
}

// Damaged on its way, or not the version that was asked for.
bool matches(const BundleVersion& version, std::string_view bytes) {
    // The other three words aren't compared with the bytes; they just tell the files apart by
    // name.
    return version[3] == 0 || crc32(bytes) == version[3];
}

}  // namespace

// ---- What the disk holds: a folder for each name, a file for each version ----

fs::path BundleCache::folderOf(const std::string& name) const {
    // Names come from servers: no dot and no slash of theirs may lead anywhere.
    return folder_ / ("_" + percentEncoded(name, "-_"));
}

// Eight hex digits a word, padded with zeros, so that versions() can cut the name up again: {0, 0,
// 0, 0x1a2b} becomes 24 zeros and 00001a2b.
fs::path BundleCache::fileOf(const std::string& name, const BundleVersion& version) const {
    return folderOf(name) /
           fmt::format("{:08x}{:08x}{:08x}{:08x}", version[0], version[1], version[2], version[3]);
}

bool BundleCache::holds(const std::string& name, const BundleVersion& version) const {
    std::error_code ignored;
    return fs::is_regular_file(fileOf(name, version), ignored);
}

// A missing folder is no failure: given an error code, the iterator starts at its end and the list
// stays empty.
std::vector<BundleVersion> BundleCache::versions(const std::string& name) const {
    std::vector<BundleVersion> versions;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folderOf(name), ignored)) {
        const std::string digits = entry.path().filename();
        if (digits.size() != 32) continue;
        BundleVersion& version = versions.emplace_back();
        for (size_t i = 0; i < version.size(); i++)
            version[i] = readHex(digits.substr(i * 8, 8)).value_or(0);
    }
    return versions;
}

void BundleCache::remove(const std::string& name) {
    std::error_code error;
    fs::remove_all(folderOf(name), error);
    if (error) logWarning("Can't remove the bundle {}: {}", name, error.message());
}

void BundleCache::clear() {
    std::error_code error;
    fs::remove_all(folder_, error);
    if (error) logWarning("Can't clear the bundles: {}", error.message());
}

// ---- Fetching ----

std::shared_ptr<BundleFetch> BundleCache::fetch(BundleCall call, BundleFetch::Callback callback) {
    // Has to come before holds() and fileOf(), which find the folder by this name.
    if (call.name.empty()) call.name = lastPart(call.address);
    auto fetch = std::make_shared<BundleFetch>();
    fetch->callback_ = std::move(callback);
    if (!call.usesDisk || !holds(call.name, call.version)) {
        download(fetch, call);
        return fetch;
    }
    const fs::path file = fileOf(call.name, call.version);
    Jobs::instance().run([name = call.name, file] { return openFile(name, file); },
                         [this, call, file, waiting = std::weak_ptr(fetch)](std::shared_ptr<Bundle> bundle) {
                             const std::shared_ptr<BundleFetch> fetch = waiting.lock();
                             if (!fetch) return;
                             if (bundle) return fetch->finish({bundle, ""});
                             // The disk damaged it: what the server has is still good.
                             std::error_code ignored;
                             // Gone before the download starts, so that holds() doesn't find it
                             // again should the download fail.
                             fs::remove(file, ignored);
                             download(fetch, call);
                         });
    return fetch;
}

void BundleCache::download(const std::shared_ptr<BundleFetch>& fetch, const BundleCall& call) {
    // Holds copies of all it needs and never touches the fetch, which may be dropped while this
    // runs as a job.
    auto store = [name = call.name, version = call.version, usesDisk = call.usesDisk,
                  file = fileOf(call.name, call.version)](std::string bytes) -> BundleAnswer {
        const bool isAsAsked = matches(version, bytes);
        if (!isAsAsked)
            logWarning("The bundle {} isn't the version that was asked for, so it isn't kept", name);
        else if (usesDisk)
            writeFile(file, bytes);
        // The bytes are moved away here, so the file had to be written before it was known whether
        // they open. If they don't, it is taken off the disk again; that matters for versions
        // without a checksum, which matches() lets through.
        std::shared_ptr<Bundle> bundle = Bundle::open(name, std::move(bytes));
        std::error_code ignored;
        if (!bundle && usesDisk) fs::remove(file, ignored);
        return {bundle, bundle ? "" : "The bundle is damaged", isAsAsked};
    };
    // The fetch owns the request, so the callback gets a bare pointer: a shared one could keep
    // both alive through each other.
    fetch->request_ =
        Web::instance().start({.address = call.address}, [store, fetch = fetch.get()](WebAnswer& answer) {
            if (answer.failed())
                return fetch->finish({.error = answer.error, .serverIsAway = answer.serverIsAway()});
            // Counted now, because the job takes the body away.
            fetch->received_ = static_cast<int64_t>(answer.body.size());
            Jobs::instance().run(
                [store, bytes = std::move(answer.body)]() mutable { return store(std::move(bytes)); },
                [waiting = fetch->weak_from_this()](BundleAnswer answer) {
                    const std::shared_ptr<BundleFetch> fetch = waiting.lock();
                    if (fetch) fetch->finish(std::move(answer));
                });
        });
}

void BundleFetch::finish(BundleAnswer answer) {
    const std::shared_ptr<BundleFetch> self = shared_from_this();  // the callback may drop it
    answer_ = std::move(answer);
    done_ = true;
    // Emptied before the call, so it can't run twice, and what it captured is let go afterwards.
    // Inside it done() is already true.
    if (const Callback callback = std::exchange(callback_, nullptr)) callback(answer_);
}

// A fetch from the disk has no request, so it stays at 0 until it is done and then jumps to 1.
float BundleFetch::progress() const {
    return done_ ? 1 : request_ ? request_->progress() : 0;
}

int64_t BundleFetch::received() const {
    return received_ ? received_ : request_ ? request_->received() : 0;
}

}  // namespace tessel
