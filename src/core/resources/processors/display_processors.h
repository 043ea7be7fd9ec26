// What is seen. The results are there to be cloned, and nobody sees them themselves.
#pragma once

#include "core/resources/processors/processor_base.h"

namespace wrenholt {

class ResourceManager;
struct LoadRequest;

// A picture of its own, or one of a sheet.
class TesselImageObjectProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

class TesselAnimatedImageObjectProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

class TesselJXObjectParticlesProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

// Fruit trees and seedlings stand on a place that all of them share.
class Tessel3DModelProcessor : public ProcessorBase {
public:
    // Before a model is queued: asks for what it can't be finished without.
    static void prepare(LoadRequest& request, ResourceManager& resources);

private:
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

class Tessel2DModelProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

// A layout with everything on it.
class WindowViewProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

}  // namespace wrenholt
