/*
 * Takes the content out of the asset with contentOf() and reports an error if there is none. A
 * plain text is passed on at once, while unpacking and reading XML or JSON go through make() to
 * the pool. What comes back from there is a shared object, or null, which make() turns into the
 * error message.
 */
#include "core/resources/processors/text_processors.h"

#include "core/data/xml_document.h"
#include "tessel/data/gzip.h"
#include "tessel/data/json.h"

namespace wrenholt {
namespace {

using Text = std::shared_ptr<const std::string>;

Text withoutMark(std::string text) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    // The mark is three bytes long and no part of the text: EF BB BF 7B 7D becomes 7B 7D, which is
    // "{}".
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    return std::make_shared<const std::string>(std::move(text));
}

Text unpacked(const Text& packed) {
    std::optional<std::string> text = tessel::gunzip(*packed);
    return text ? withoutMark(std::move(*text)) : nullptr;
}

}  // namespace

void TesselTextProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    if (Text text = contentOf(dataToParse)) return dispatchComplete(std::move(text));
    dispatchError("TesselTextProcessor-> Invalid text format: url " + url);
}

void TesselZipTextProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    const Text packed = contentOf(dataToParse);
    if (!packed) return dispatchError("TesselZipTextProcessor-> Invalid text format:" + url);
    // The job holds its own shared pointer, so the packed bytes outlive this call and the asset
    // they came from.
    make([packed] { return unpacked(packed); }, "TesselZipTextProcessor-> ::" + url + " can't be unpacked");
}

void TesselXmlProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    const std::string message = "TesselXmlProcessor-> Invalid XML format: " + url;
    const Text text = contentOf(dataToParse);
    if (!text) return dispatchError(message);
    make([text] { return std::make_shared<const XmlDocument>(XmlDocument::fromText(*text)); }, message);
}

void JsonProcessor::parseInternal(const tessel::Asset& dataToParse, const std::string& url) {
    const std::string message = "JsonProcessor-> Invalid JSON format: " + url;
    const Text text = contentOf(dataToParse);
    if (!text) return dispatchError(message);
    make(
        [text] {
            // A gzip file starts with the bytes 1F 8B, which no JSON text does, so two bytes are
            // enough to tell them apart.
            const Text plain = text->starts_with("\x1F\x8B") ? unpacked(text) : text;
            const tessel::Json json = plain ? tessel::Json::parse(*plain) : tessel::Json();
            return json.exists() ? std::make_shared<const tessel::Json>(json) : nullptr;
        },
        message);
}

}  // namespace wrenholt
