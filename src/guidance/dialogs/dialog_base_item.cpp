/*
 * Reads a dialog's item from the config at each call and turns its list into localized messages
 * with their speakers.
 */
#include "guidance/dialogs/dialog_base_item.h"

#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {

const ItemMeta* DialogBaseItem::meta() const {
    // Ids of 0 and below mean no dialog and are not looked up.
    return dialogID > 0 ? GameContext::dynamicConfig->getItemMetaById(dialogID) : nullptr;
}

AvatarMessages DialogBaseItem::messages() const {
    AvatarMessages messages;
    if (!meta()) return messages;
    // A message whose character is unknown is still added, with its text alone.
    for (const tessel::Json& message : meta()->messages())
        messages.emplace_back(GameContext::text->get(message["text_key"].asText()),
                              CharactersHelper::instance().getCharacterByName(message["character"].asText()));
    return messages;
}

bool DialogBaseItem::isBig() const {
    return meta() && meta()->bigDialog();
}

}  // namespace wrenholt
