// Small files of all kinds, and damaged ones of them.
#pragma once

#include <map>
#include <random>
#include <string>
#include <zip.h>

#include "support/temporary_folder.h"
#include "tessel/assets/png_file.h"
#include "tessel/storage/files.h"

namespace tessel {

inline std::string samplePng(int width, int height, const Color& color = {}) {
    TemporaryFolder folder;
    writePng(folder / "picture.png", Bitmap::filled(width, height, color));
    return readFile(folder / "picture.png").value();
}

inline std::string sampleZip(const std::map<std::string, std::string>& files) {
    TemporaryFolder folder;
    const std::string path = folder / "files.zip";
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    for (const auto& [name, content] : files)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    zip_close(zip);
    return readFile(path).value();
}

// A binary glTF file of a document and its bytes.
inline std::string sampleGlb(std::string document, std::string bytes) {
    auto number = [](size_t value) {
        const auto word = static_cast<uint32_t>(value);
        return std::string(reinterpret_cast<const char*>(&word), sizeof word);
    };
    document.resize((document.size() + 3) / 4 * 4, ' ');
    bytes.resize((bytes.size() + 3) / 4 * 4);
    return "glTF" + number(2) + number(28 + document.size() + bytes.size()) + number(document.size()) +
           "JSON" + document + number(bytes.size()) + std::string("BIN\0", 4) + bytes;
}

// Calls `visit` with the file cut off at many places, and with some of its bits turned round.
template <class Visit>
void forEachDamage(const std::string& file, Visit visit) {
    for (size_t i = 0; i < 60; i++)
        visit(file.substr(0, file.size() * i / 60));
    std::minstd_rand random(7);
    for (int i = 0; i < 500; i++) {
        std::string damaged = file;
        for (int flips = 1 + i % 3; flips > 0; flips--)
            damaged[random() % file.size()] ^= static_cast<char>(1 << random() % 8);
        visit(damaged);
    }
}

}  // namespace tessel
