// One thing that a character says. A text may have two forms, for a player who is a woman and for a man:
// "Good morning, [sex:madam|sir]!"
#pragma once

#include <string>
#include <vector>

#include "guidance/dialogs/characters_helper.h"

namespace wrenholt {

class AvatarMessageBase {
public:
    // Of an unknown character there is only the text.
    AvatarMessageBase(std::string text, const ItemMeta* avatar);

    std::string text() const;
    const ItemMeta* avatar() const;
    std::string avatarName() const;
    std::string imageUrl(IconType iconType) const;

    bool operator==(const AvatarMessageBase&) const = default;

private:
    std::string text_;
    int avatarId_;  // definitions may be loaded anew while it is read
};

using AvatarMessages = std::vector<AvatarMessageBase>;

// How the window shows them: each alone and large, or as a conversation.
struct DialogMode {
    static constexpr int MODE_IMPORTANT_MES = 0;
    static constexpr int MODE_DIALOG = 1;
};

}  // namespace wrenholt
