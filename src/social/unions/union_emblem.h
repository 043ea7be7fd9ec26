// The emblem of a union: a frame, a background and a picture, each picked by its number.
#pragma once

#include <string>

namespace wrenholt {

class UnionEmblem {
public:
    UnionEmblem() = default;
    // As the server told them; only what the player picks is kept within what there is.
    UnionEmblem(int border, int background, int image)
        : borderIndex_(border), backgroundIndex_(background), imageIndex_(image) {}

    int borderIndex() const { return borderIndex_; }
    int backgroundIndex() const { return backgroundIndex_; }
    int imageIndex() const { return imageIndex_; }
    void setBorderIndex(int index);
    void setBackgroundIndex(int index);
    void setImageIndex(int index);

    // The addresses of its pictures, which lie in "gui/unions/".
    std::string borderUrl() const;
    std::string maskUrl() const;  // each frame has a shape of its own
    std::string backgroundUrl() const;
    std::string bottomImageUrl() const;  // within the mask
    std::string topImageUrl() const;     // over it

private:
    void checkSet();

    int borderIndex_ = 0, backgroundIndex_ = 0, imageIndex_ = 0;
};

}  // namespace wrenholt
