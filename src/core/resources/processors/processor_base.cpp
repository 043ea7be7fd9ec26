/*
 * Stores the callbacks, runs parseInternal() and passes its outcome on; contentOf() gives the
 * processors one view of texts and bytes.
 */
#include "core/resources/processors/processor_base.h"

#include "tessel/base/log.h"

namespace wrenholt {

void ProcessorBase::parse(const tessel::Asset& dataToParse, const std::string& url, OnComplete onComplete,
                          OnError onError) {
    onComplete_ = std::move(onComplete);
    onError_ = std::move(onError);
    try {
        parseInternal(dataToParse, url);
    } catch (...) {
        dispatchError(fmt::format("{}: {}", url, tessel::textOf(std::current_exception())));
    }
}

void ProcessorBase::dispatchComplete(ResourceData data) {
    // The callback is emptied before it is called, so a second dispatchComplete() finds nothing to
    // call.
    if (onComplete_) std::exchange(onComplete_, nullptr)(std::move(data));
}

void ProcessorBase::dispatchError(const std::string& message) {
    if (onError_) std::exchange(onError_, nullptr)(message);
}

std::shared_ptr<const std::string> contentOf(const tessel::Asset& asset) {
    if (const auto* text = std::get_if<std::shared_ptr<const tessel::TextAsset>>(&asset))
        return {*text, &(*text)->text};
    if (const auto* bytes = std::get_if<std::shared_ptr<const tessel::BytesAsset>>(&asset))
        return {*bytes, &(*bytes)->bytes};
    return nullptr;
}

}  // namespace wrenholt
