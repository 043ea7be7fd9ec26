#include "figure.h"

#include <fmt/format.h>
#include <regex>
#include <stdexcept>

namespace wrenholt {
namespace {

struct PortraitFrame {
    const char* ending;
    int width, height;
    const char* viewBox;
    int centerY, radius;
};

constexpr PortraitFrame portraitFrames[] = {{"_big", 552, 608, "-44 36 552 608", 385, 236},
                                            {"_face", 264, 270, "0 38 464 474", 308, 180}};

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

}  // namespace

std::vector<Picture> drawFigure(const std::string& name, const std::string& svg) {
    std::vector<Picture> pictures = {drawSvg(name, svg)};
    const std::string figure = svg.substr(svg.find("<svg"));
    const std::string root = figure.substr(0, figure.find('>'));
    std::smatch ground;
    if (!std::regex_search(root, ground, std::regex(" color=\"([^\"]*)\"")))
        throw std::runtime_error("The svg of a figure needs a color");
    for (const PortraitFrame& frame : portraitFrames)
        pictures.push_back(drawSvg(name + frame.ending, framed(figure, ground[1], frame)));
    return pictures;
}

}  // namespace wrenholt
