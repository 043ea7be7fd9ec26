// Reads binary glTF files: a JSON document and the bytes it points into. Files may be damaged, so whatever
// points outside is a FormatError, and no number of theirs is trusted with memory.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"
#include "tessel/math/vector.h"

namespace tessel {

class Glb {
public:
    explicit Glb(std::string_view file);  // which must stay; throws FormatError

    const Json& document() const { return document_; }
    std::string_view view(const Json& number) const;

    // The elements of an accessor. Vectors of fewer than four numbers have the rest from `missing`.
    std::vector<Vec4> vectors(const Json& accessor, const Vec4& missing = Vec4(0)) const;
    std::vector<float> floats(const Json& accessor) const;
    std::vector<uint32_t> integers(const Json& accessor) const;
    std::vector<Mat4> matrices(const Json& accessor) const;

private:
    // Where the elements of an accessor lie.
    struct Elements {
        std::string_view bytes;
        size_t count = 0;
        size_t stride = 0;
        int type = 0;  // of a number, as glTF counts them
        size_t width = 0;
        bool normalized = false;

        double number(size_t element, size_t place) const;
    };

    Elements elements(const Json& accessor) const;

    Json document_;
    std::string_view bytes_;
};

}  // namespace tessel
