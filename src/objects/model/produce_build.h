// What an item turns into when it is used up, as its definition says:
//
//     "cottage"               always this
//     "birch,oak"             one of them, each as likely
//     "birch,oak:0-70,71-95"  by a number from 0 to 100; from 96 on nothing
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class ProduceBuild {
public:
    explicit ProduceBuild(std::string_view text);

    const std::vector<std::string>& names() const { return names_; }
    // Draws as the server does. Empty for nothing.
    std::string choose() const;

private:
    struct Range {
        int low = 0, high = -1;
    };

    std::vector<std::string> names_;
    std::vector<Range> ranges_;  // one for each name, or none at all
};

}  // namespace wrenholt
