/*
 * Turns a short layout node into its full form, and its children after it. completeLayout first
 * resolves the node's part, then colors and defaults, and at last places each child by the size of
 * its finished parent. A child's part is merged before it is placed, because the part may bring
 * the size or the edge distances that placing needs.
 */
#include "layout.h"

#include <stdexcept>

namespace wrenholt {
namespace {

Json withPart(const Json& node, const Json& parts, int depth = 0);

Json changed(Json part, const Json& node) {
    for (const auto& [key, value] : node.items()) {
        if (key == "use") continue;
        // Merged member by member, so a node can change one thing about the text and keep the rest
        // of the part's format.
        if (key == "textFormat" && part.contains(key)) {
            part[key].merge_patch(value);
        } else if (key == "childs" && part.contains(key)) {
            for (const Json& child : value) {
                Json* same = nullptr;
                // The two fallbacks differ, so children without names don't count as the same. A
                // changed child keeps the "use" of the part's child; that is resolved when the
                // child is completed.
                for (Json& other : part[key]) {
                    if (other.value("resourceName", "") == child.value("resourceName", "-")) same = &other;
                }
                if (same) {
                    *same = changed(*same, child);
                } else {
                    part[key].push_back(child);
                }
            }
        } else {
            part[key] = value;
        }
    }
    return part;
}

Json withPart(const Json& node, const Json& parts, int depth) {
    if (!node.contains("use")) return node;
    std::string name = node["use"];
    if (!parts.contains(name)) throw std::runtime_error("There is no part \"" + name + "\"");
    // A ring of parts would recurse without end; 20 steps are taken as proof of one.
    if (depth > 20) throw std::runtime_error("The part \"" + name + "\" uses itself");
    return changed(withPart(parts[name], parts, depth + 1), node);
}

void nameColors(Json& value, const Json& palette) {
    for (auto& [key, member] : value.items()) {
        if (member.is_object()) nameColors(member, palette);
        bool color = key == "color" || key == "startColor" || key == "endColor";
        if (color && member.is_string() && palette.contains(member)) {
            member = palette[member.get<std::string>()];
        }
    }
}

// On one axis, for a node whose pivot is its middle.
void keepToEdges(Json& node, const Json& parent, const char* place, const char* size, const char* low,
                 const char* high) {
    // Positions count from the parent's middle. With a parent 100 wide, left 10 and right 20, the
    // width becomes 70, slack is 15 and x is 10 - 15 = -5. With right 20 alone and a width of 30,
    // slack is 35 and x is 15.
    const bool hasLow = node.contains(low), hasHigh = node.contains(high);
    if (!hasLow && !hasHigh) return;
    const double room = parent.value(size, 0.0), before = node.value(low, 0.0), after = node.value(high, 0.0);
    if (hasLow && hasHigh) node[size] = room - before - after;
    const double slack = (room - node.value(size, 0.0)) / 2;
    node[place] = hasLow ? before - slack : slack - after;
    node.erase(low);
    node.erase(high);
}

Json placedIn(const Json& parent, Json node) {
    keepToEdges(node, parent, "x", "width", "left", "right");
    keepToEdges(node, parent, "y", "height", "bottom", "top");
    node.erase("use");
    return node;
}

}  // namespace

Json completeLayout(const Json& source, const Json& parts, const Json& palette) {
    Json node = withPart(source, parts);
    if (!node.contains("resourceName")) throw std::runtime_error("A node has no \"resourceName\"");
    // Colors must be named before the dump, after which the format is only a string.
    if (node.contains("textFormat")) {
        nameColors(node["textFormat"], palette);
        node["textFormat"] = node["textFormat"].dump();
    }
    // Taken out so that the list starts anew with finished children; an empty one leaves no
    // member.
    Json childs = node.value("childs", Json::array());
    node.erase("childs");
    nameColors(node, palette);
    for (auto& [key, usual] : {std::pair{"scale", "1:1:1"}, {"pivot", "0.5:0.5"}, {"rotation", "0:0:0"}}) {
        if (!node.contains(key)) node[key] = usual;
    }
    if (!childs.empty()) {
        for (const Json& child : childs)
            node["childs"].push_back(completeLayout(placedIn(node, withPart(child, parts)), parts, palette));
    }
    return node;
}

}  // namespace wrenholt
