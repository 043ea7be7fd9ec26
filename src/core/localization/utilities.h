// Persian texts for a renderer that draws every line from left to right: joined letters in the order in which
// they are seen, and Persian digits. Players type and servers keep them as they are read; only what is shown
// goes through here.
#pragma once

#include <string>
#include <string_view>

namespace tessel {
class Text;
}

namespace wrenholt {

class Utilities {
public:
    // Whether there are letters that are read from right to left.
    static bool HasRtl(std::string_view text);
    static std::string Persian(std::string_view text);
    // The same with a line feed wherever this component has to break a line: it would put the first words
    // last. Words joined by "_" stay together, and are shown with a blank.
    static std::string PersianLines(std::string_view text, const tessel::Text& component);
};

}  // namespace wrenholt
