// One text or file below content/, as a person wrote it.
#pragma once

#include <string>
#include <vector>

namespace wrenholt {

struct Source {
    std::string path;     // "crops/items/crops/wheat.svg"
    std::string feature;  // "crops"
    std::string place;    // "items/crops/wheat.svg"
    std::string bytes;
};

// What is wrong with the content, in the order of finding. All of it is told at once.
class Faults {
public:
    void add(const std::string& path, const std::string& fault) { lines_.push_back(path + ": " + fault); }
    const std::vector<std::string>& lines() const { return lines_; }

private:
    std::vector<std::string> lines_;
};

}  // namespace wrenholt
