// The characters of the game: items whose pictures speak to the player. One without a sex or a picture of its
// own stands for the player: looked up, it is the woman or the man, as he has chosen.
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
    static constexpr int DEFAULT_CHARACTER_FEMALE_ID = 190001;
    static constexpr int DEFAULT_CHARACTER_MALE_ID = 190012;
    static constexpr int DEFAULT_CHARACTER_ID = 190013;
    static constexpr int TASK_SUPPLIER_ID = 100001;
    static constexpr int ARCHEOLOGIST_ID = 190014;
    static constexpr int TED_CHARACTER_ID = 190039;
    static constexpr int TRAVELER_CHARACTER_ID = 190053;
    static constexpr int RURERODED_CHARACTER_ID = 190037;
    static constexpr int WINTER_RIZOD_ID = 190058;

    // Null for an unknown one.
    ItemMeta* getCharacterById(int characterId) const;
    ItemMeta* getCharacterByName(std::string_view characterName) const;
    ItemMeta* getCharacterByMeta(ItemMeta* meta) const;
    ItemMeta* taskSupplier() const;
    bool isCustomCharacter(const ItemMeta& meta) const;
    std::vector<int> allCharactersIDS() const;

    // The address of a character's picture, as the season has it.
    std::string getCharacterIconURL(const ItemMeta& characterMeta, IconType iconType) const;
};

}  // namespace wrenholt
