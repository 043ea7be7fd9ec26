// The characters of the game: items whose pictures speak to the player.
// TODO(guidance/dialogs): getCharacterByMeta, taskSupplier, isCustomCharacter
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"

namespace wrenholt {

struct ItemMeta;

enum class IconType { TutorWindow, Big, TaskPanel, TaskWindow, Full };

class CharactersHelper : public Singleton<CharactersHelper> {
public:
    // Null for an unknown one.
    ItemMeta* getCharacterById(int characterId) const;
    ItemMeta* getCharacterByName(std::string_view characterName) const;
    std::vector<int> allCharactersIDS() const;

    // The address of a character's picture, as the season has it.
    std::string getCharacterIconURL(const ItemMeta& characterMeta, IconType iconType) const;
};

}  // namespace wrenholt
