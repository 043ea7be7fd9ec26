/*
 * Makes the pictures of a character out of one svg. For each season that the figure has clothes
 * for, drawFigure puts a style into the svg that hides the other clothes, draws the whole figure
 * and then sets the same dressed svg into each portrait frame.
 */
#include "figure.h"

#include <fmt/format.h>
#include <regex>
#include <stdexcept>

namespace wrenholt {
namespace {

// The viewBox, centerY and radius are in the figure's units, width and height in those of the
// picture: "_face" shows 464 x 474 units on 264 x 270.
struct PortraitFrame {
    const char* ending;
    int width, height;
    const char* viewBox;
    int centerY, radius;
};

constexpr PortraitFrame portraitFrames[] = {{"_big", 552, 608, "-44 36 552 608", 385, 236},
                                            {"_face", 264, 270, "0 38 464 474", 308, 180}};

// The clip is the circle joined with all that lies above its middle. So the head may rise over the
// ring, while the body is cut off along its lower half.
std::string framed(const std::string& figure, const std::string& ground, const PortraitFrame& frame) {
    return fmt::format(
        R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="{2}">
          <clipPath id="frame"><circle cx="232" cy="{3}" r="{4}"/><rect width="464" height="{3}"/></clipPath>
          <circle cx="232" cy="{3}" r="{4}" fill="none" stroke="#4F2D17" stroke-width="42"/>
          <circle cx="232" cy="{3}" r="{4}" fill="none" stroke="#E9B978" stroke-width="28"/>
          <circle cx="232" cy="{3}" r="{4}" fill="{5}" stroke="#9E6535" stroke-width="6"/>
          <circle cx="232" cy="{3}" r="{6}" fill="#FFFBEF" opacity="0.3"/>
          <g clip-path="url(#frame)">{7}</g>
        </svg>)svg",
        frame.width, frame.height, frame.viewBox, frame.centerY, frame.radius, ground, frame.radius - 26,
        figure);
}

// What is left at home in winter has the class "mild". In February the scarves are rosy.
struct Outfit {
    const char* season;
    const char* style;
};

constexpr Outfit outfits[] = {{"", ".winter,.spring,.valentines{display:none}"},
                              {"winter", ".mild,.spring,.valentines{display:none}"},
                              {"spring", ".winter,.valentines{display:none}"},
                              {"valentines", ".mild,.spring{display:none} .winter{color:#F0608A}"}};

// The attribute must hold this class alone; with a second class beside it, the element isn't
// found.
bool hasClothesFor(const std::string& figure, const std::string& season) {
    return season.empty() || figure.find("class=\"" + season + '"') != std::string::npos;
}

}  // namespace

std::vector<Picture> drawFigure(const std::string& name, const std::string& svg) {
    const std::string figure = svg.substr(svg.find("<svg"));
    // The root ends at the first '>', so none of its attributes may contain one. The style goes in
    // right behind it.
    const std::string root = figure.substr(0, figure.find('>'));
    std::smatch ground;
    // The space before "color" keeps attributes such as "stop-color" from matching. The match
    // points into root, which must outlive it.
    if (!std::regex_search(root, ground, std::regex(" color=\"([^\"]*)\"")))
        throw std::runtime_error("The svg of a figure needs a color");
    std::vector<Picture> pictures;
    for (const auto& [season, style] : outfits) {
        if (!hasClothesFor(figure, season)) continue;
        const std::string dressed =
            fmt::format("{}><style>{}</style>{}", root, style, figure.substr(root.size() + 1));
        const std::string ending = *season ? std::string("_") + season : "";
        pictures.push_back(drawSvg(name + ending, dressed));
        for (const PortraitFrame& frame : portraitFrames)
            pictures.push_back(drawSvg(name + frame.ending + ending, framed(dressed, ground[1], frame)));
    }
    return pictures;
}

}  // namespace wrenholt
