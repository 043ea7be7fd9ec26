// Answers of several megabytes are read while the player waits, so the parser is held against a quick one.

#include <chrono>
#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "core/data/xml_document.h"

// An estate as the server sends it, of about five megabytes.
static std::string makeAnswer() {
    std::string text =
        "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<game_data level=\"48\" exp=\"1203\">\n<field>\n";
    for (int i = 0; i < 38'000; ++i)
        text += fmt::format(
            "  <garden_bed id=\"{}\" x=\"{}\" y=\"{}\" rotate=\"0\" crop=\"wheat\" "
            "planted_at=\"17040672{:02}\" "
            "state='{{\"stage\":{},\"water\":true}}'><worker id=\"{}\"/></garden_bed>\n",
            100'000 + i, i % 200, i / 200, i % 100, i % 4, i % 7);
    return text + "</field>\n</game_data>\n";
}

template <class Work>
static double secondsOf(Work work) {
    double best = 1e9;
    for (int i = 0; i < 15; ++i) {
        auto start = std::chrono::steady_clock::now();
        work();
        best =
            std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

// A benchmark for the release build: --gtest_also_run_disabled_tests. The aim is twice the other's time.
TEST(XmlSpeed, DISABLED_isNearAQuickParser) {
    const std::string text = makeAnswer();
    double ours = secondsOf([&] { wrenholt::XmlDocument::fromText(text); });
    double quick = secondsOf([&] { pugi::xml_document().load_buffer(text.data(), text.size()); });

    double megabytes = text.size() / 1e6;
    fmt::print("{:.1f} MB: ours {:.0f} MB/s, the other one {:.0f} MB/s\n", megabytes, megabytes / ours,
               megabytes / quick);
}
