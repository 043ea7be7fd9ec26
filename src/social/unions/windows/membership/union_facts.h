// What the player sees of a union at a glance: its emblem, its language's flag, its score, how many are in it
// and who may join, its name and what it says of itself. A tap on a figure explains it.
//
//     facts_.attach(movie());   // once
//     facts_.show(*found, found->membersCount);
#pragma once

#include "social/unions/windows/union_looks.h"

namespace wrenholt {

class UnionFacts : public tessel::Trackable {
public:
    static constexpr UnionEmblemPictures::Sizes LARGE_EMBLEM{{220, 236}, {156, 172}, {156, 172}, {196, 190}};

    explicit UnionFacts(const UnionEmblemPictures::Sizes& emblemSizes) : emblem_(emblemSizes) {}

    // What the layout calls the elements. `score` is the start of "UnionScoreContainer" and "UnionScoreText".
    struct Names {
        std::string score, name, description;
    };
    void attach(const Ref<IJXObject>& view,
                const Names& names = {"UnionTopPlace", "UnionNameText", "UnionDescriptionText"});
    void show(const Union& unionModel, int64_t membersCount);

private:
    void explains(std::string_view element, const char* textKey);

    Ref<IJXObject> view_;
    Ref<TesselTextFieldJXObject> score_, name_, description_;
    UnionEmblemPictures emblem_;
    ImageItem flag_;
    std::string languageDescription_;
};

}  // namespace wrenholt
