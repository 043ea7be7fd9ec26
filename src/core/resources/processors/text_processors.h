// Texts and what is written in them. Whatever takes time is done on the pool.
#pragma once

#include "core/resources/processors/processor_base.h"

namespace wrenholt {

// A file as it is: a text or any bytes.
class TesselTextProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

// A text that is packed with gzip.
class TesselZipTextProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

class TesselXmlProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

// Packed with gzip or not.
class JsonProcessor : public ProcessorBase {
    void parseInternal(const tessel::Asset& dataToParse, const std::string& url) override;
};

}  // namespace wrenholt
