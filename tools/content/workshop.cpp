/*
 * Keeps what was made in folders named by a digest of what it was made from, so the same inputs
 * find the same folder. When there is none, folderOf lets make fill a draft and renames it into
 * place. Each later use renews the folder's time, by which tidy tells what to remove. inParallel
 * spreads jobs over threads, and a lock guards the list of names made.
 */
#include "workshop.h"

#include <atomic>
#include <cstdlib>
#include <fstream>
#include <openssl/evp.h>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

namespace wrenholt {

std::string digest(const std::vector<std::string_view>& texts) {
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(context.get(), EVP_sha256(), nullptr);
    for (std::string_view text : texts) {
        // The lengths keep "ab", "c" apart from "a", "bc".
        uint64_t length = text.size();
        EVP_DigestUpdate(context.get(), &length, sizeof length);
        EVP_DigestUpdate(context.get(), text.data(), text.size());
    }
    unsigned char bytes[EVP_MAX_MD_SIZE];
    EVP_DigestFinal_ex(context.get(), bytes, nullptr);
    std::string result;
    // Twenty of the 32 bytes of SHA-256 give 40 digits, the high half of each byte first: 0xa7
    // becomes "a7".
    for (int i = 0; i < 20; i++) {
        result += "0123456789abcdef"[bytes[i] >> 4];
        result += "0123456789abcdef"[bytes[i] & 15];
    }
    return result;
}

std::string readFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error("Can't read " + file.string());
    return {std::istreambuf_iterator<char>(stream), {}};
}

void writeFile(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so a full disk may show only here.
    stream.close();
    if (!stream) throw std::runtime_error("Can't write " + file.string());
}

Workshop::Workshop(fs::path cache) : cache_(std::move(cache)) {}

fs::path Workshop::folderOf(const std::string& name, const std::vector<std::string_view>& from,
                            const Make& make) {
    std::vector<std::string_view> all{name};
    all.insert(all.end(), from.begin(), from.end());
    // Whatever else changes the result of make has to be in from, or an outdated folder is handed
    // out.
    std::string key = digest(all);
    fs::path folder = cache_ / key.substr(0, 2) / key.substr(2);
    std::error_code none;
    // Nothing that is made is empty, but what a machine wrote just before it lost its power may be.
    const fs::recursive_directory_iterator files(folder, none);
    if (std::any_of(begin(files), end(files), [&](const auto& file) { return fs::is_empty(file, none); }))
        fs::remove_all(folder, none);
    if (fs::exists(folder)) {
        fs::last_write_time(folder, fs::file_time_type::clock::now(), none);
        return folder;
    }

    // Complete or not there at all, whoever else makes the same at this moment. The draft is a new folder,
    // so nothing is in it that a build left when it was cut off.
    fs::create_directories(cache_);
    std::string draft = cache_ / "draft-XXXXXX";
    if (!mkdtemp(draft.data())) throw std::runtime_error("Can't write " + draft);
    try {
        for (const BuiltFile& file : make())
            writeFile(fs::path(draft) / file.name, file.bytes);
    } catch (...) {
        fs::remove_all(draft, none);
        throw;
    }
    fs::create_directories(folder.parent_path());
    // If another has put the same folder there meanwhile, its files make the rename fail; the
    // draft goes and the other's folder serves. Failures of other kinds are caught by the check
    // below.
    fs::rename(draft, folder, none);
    if (none) fs::remove_all(draft);
    if (!fs::exists(folder)) throw std::runtime_error("Can't write " + folder.string());

    std::lock_guard guard(lock_);
    made_.push_back(name);
    return folder;
}

std::vector<std::string> Workshop::made() const {
    std::lock_guard guard(lock_);
    return made_;
}

void Workshop::tidy() const {
    auto old = fs::file_time_type::clock::now() - std::chrono::days(60);
    std::error_code none;
    for (const auto& group : fs::directory_iterator(cache_, none)) {
        for (const auto& folder : fs::directory_iterator(group, none)) {
            // On an error last_write_time returns the earliest time there is, which would count as
            // old; !none keeps such a folder.
            if (folder.last_write_time(none) < old && !none) fs::remove_all(folder, none);
        }
    }
}

// The caller works too, so 3 jobs on 8 cores start 2 threads, and where hardware_concurrency gives
// 0 it does all alone. The threads are joined on return, so no job outlasts the call. An exception
// that leaves a job in a started thread ends the program.
void inParallel(size_t count, const std::function<void(size_t)>& job) {
    std::atomic<size_t> next = 0;
    auto work = [&] {
        for (size_t i; (i = next++) < count;)
            job(i);
    };
    std::vector<std::jthread> threads;
    for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); i++) {
        threads.emplace_back(work);
    }
    work();
}

}  // namespace wrenholt
