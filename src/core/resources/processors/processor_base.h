// Turns what a provider delivered into what the game works with: a text, a picture, a model. Each load has a
// processor of its own.
//
// A new one overrides parseInternal(), ends it with dispatchComplete() or dispatchError(), now or later, and
// is entered in makeProcessor().
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/resources/resource_data.h"
#include "core/resources/resource_type.h"
#include "tessel/assets/asset.h"
#include "tessel/base/handle.h"
#include "tessel/base/jobs.h"

namespace wrenholt {

class ProcessorBase : public tessel::Trackable {
public:
    using OnComplete = std::function<void(ResourceData)>;
    using OnError = std::function<void(const std::string& message)>;

    // Calls one of the two, once, whatever the data are; unless the processor is destroyed before.
    void parse(const tessel::Asset& dataToParse, const std::string& url, OnComplete onComplete,
               OnError onError);

protected:
    virtual void parseInternal(const tessel::Asset& dataToParse, const std::string& url) = 0;

    void dispatchComplete(ResourceData data);
    void dispatchError(const std::string& message);

    // For heavy work: makes the result on the pool. If that gives null, the message is the error.
    template <class Make>
    void make(Make make, std::string message) {
        tessel::Jobs::instance().run(std::move(make),
                                     whileAlive(this, [this, message = std::move(message)](auto result) {
                                         if (!result) return dispatchError(message);
                                         dispatchComplete(std::move(result));
                                     }));
    }

private:
    OnComplete onComplete_;
    OnError onError_;
};

// Null for a type that nothing processes yet.
std::unique_ptr<ProcessorBase> makeProcessor(ResourceType type);

// A file's content, whether it was delivered as a text or as bytes. Null for anything else.
std::shared_ptr<const std::string> contentOf(const tessel::Asset& asset);

}  // namespace wrenholt
