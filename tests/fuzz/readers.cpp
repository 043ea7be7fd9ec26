// Feeds the readers of outside texts with whatever the fuzzer thinks of. The first letter chooses the reader.
// What crashes, hangs, leaks or doesn't read back what it wrote is a fault. `tests/fuzz/run` builds and runs
// it.

#include <cstdlib>

#include "core/data/xml_document.h"
#include "core/resources/bundle_asset.h"
#include "tessel/assets/bundle_cache.h"
#include "tessel/base/log.h"
#include "tessel/data/dates.h"
#include "tessel/data/json.h"
#include "tessel/data/numbers.h"

static void demand(bool isTrue) {
    if (!isTrue) std::abort();
}

static void readXml(const std::string& text) {
    wrenholt::XmlDocument document = wrenholt::XmlDocument::fromText(text);
    demand(document.innerXml() == text);
    std::string everything = document.toString();
    for (const wrenholt::XmlNode& node : document.find([](const auto&) { return true; })) {
        everything += node.text() + node.html();
        if (wrenholt::XmlElement element{node})
            for (const auto& [name, value] : element.attributes())
                demand(element.get(name) == value);
        if (everything.size() > 100'000) break;
    }
    if (auto roots = document.rootNodes(); !roots.empty()) roots[0].setHtml(everything);
    document.toString();
}

static void readJson(const std::string& text) {
    const tessel::Json json = tessel::Json::parse(text);
    if (json.exists()) demand(tessel::Json::parse(json.write()) == json);
}

static void readDate(const std::string& text) {
    std::optional<tessel::WrittenDate> date = tessel::readDate(text);
    if (!date) return;
    const int64_t time = date->time();
    demand(tessel::fromUtcDate(tessel::toUtcDate(time)) == time);
    const std::string written = tessel::dateText(date->date, "yyyy-MM-dd HH:mm:ss.fff");
    auto again = tessel::readDate(written);
    demand(again && again->date == date->date);
}

template <class Number>
static void readNumber(const std::string& text) {
    if (std::optional<Number> number = tessel::readNumber<Number>(text))
        demand(tessel::readNumber<Number>(tessel::numberText(*number)) == number);
}

static void readBundles(const std::string& text) {
    static tessel::BundleCache cache("bundles");
    wrenholt::BundleList::instance().collectFromJsonData(tessel::Json::parse(text));
    wrenholt::endSingletons();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const auto silent = tessel::setLogHandler([](const tessel::LogLine&) {});
    if (size == 0) return 0;
    const std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
    switch (data[0]) {
        case 'x':
            readXml(text);
            break;
        case 'j':
            readJson(text);
            break;
        case 'd':
            readDate(text);
            break;
        case 'n':
            readNumber<int>(text);
            readNumber<uint64_t>(text);
            readNumber<float>(text);
            readNumber<double>(text);
            tessel::readHex(text);
            break;
        case 'b':
            readBundles(text);
            break;
        default:
            return -1;
    }
    return 0;
}
