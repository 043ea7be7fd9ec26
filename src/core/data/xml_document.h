// An XML text as a tree of nodes: what the game's server answers, and lists among the resources. It takes
// whatever comes and makes the best of it: no namespaces, no types, tags that aren't closed or don't match.
//
//     XmlDocument answer = XmlDocument::fromText(body);
//     if (XmlElement energy = answer.findElement("energy")) energy.read("value", energy_);
//
// Copies mean the same document.
#pragma once

#include <filesystem>

#include "core/data/xml_element.h"

namespace wrenholt {

class XmlDocument {
public:
    XmlDocument() = default;  // without any nodes

    // A text with a tag that has the same attribute twice can't be read: it is logged and gives no nodes.
    static XmlDocument fromText(std::string text);
    static XmlDocument fromFile(const std::filesystem::path& path);

    // The text as it was given.
    std::string_view innerXml() const { return innerXml_; }
    std::string toString() const { return root_.html(); }

    // Elements of any depth, in the order in which they open. The case of letters doesn't matter here.
    XmlElement findElement(std::string_view tagName) const;  // the first one; empty if there is none
    bool hasElementWithTag(std::string_view tagName) const { return !!findElement(tagName); }
    std::vector<XmlElement> getAllElementsWithTagName(std::string_view tagName) const;
    // For an element that must be there: throws ArgumentError if it isn't.
    XmlElement getFirstElementWithTagName(std::string_view tagName) const;

    std::vector<XmlNode> rootNodes() const { return root_.children(); }
    // Nodes of any depth that pass the test.
    std::vector<XmlNode> find(const std::function<bool(const XmlNode&)>& test) const;

private:
    XmlElement root_;  // holds the nodes, and is none itself
    std::string_view innerXml_;
};

}  // namespace wrenholt
