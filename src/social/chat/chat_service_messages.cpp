// What the chat's server wants the client to do. It can announce things, but only the game's server makes
// them true.

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "social/chat/chat_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Hands the fields on as they came, under the names GiftManager uses. Nothing is checked or added
// up here.
void announceGift(const tessel::Json& details) {
    GiftManager::instance().addGiftInfoFromChat({.GiftName = details["giftName"].asText(),
                                                 .id = details["giftId"].asInt(),
                                                 .quantity = details["quantity"].asInt(),
                                                 .itemID = details["giftItemId"].asInt(),
                                                 .comment = details["comment"].asText(),
                                                 .from_user_id = details["fromUserId"].asText(),
                                                 .is_new_gift = details["newGift"].asBool(),
                                                 .life_time = details["lifeTime"].asFloat(),
                                                 .free_gift = details["freeGift"].asBool()});
}

}  // namespace

// Does nothing unless the build's configuration allows it. The event goes through read, as the
// contents of other events can, so obey gets the content once it has been read and not the raw
// event.
void ChatManager::onReceiveServiceMessage(const tessel::Json& event) {
    if (!StaticConfig::instance().supportDynamicNotifyViaChat) return;
    read(event, [this](const tessel::Json& message) { obey(message); });
}

void ChatManager::obey(const tessel::Json& message) {
    Log::i("ChatManager->onReceiveServiceMessage");
    // The type may come as a name or as a number: "UpdateUserGifts" and "60" both lead to
    // announceGift. Any other text leaves nothing, and the message ends at the warning below.
    const auto type = enumFromWire<ServiceMessageTypes>(message["serviceMessageType"].asText());
    if (!type) return Log::w("Not correct enum type");
    const tessel::Json details = message["serviceJson"];
    // The server sends a key and the client looks up the text, so each player reads it in his own
    // language. It is looked up for every type, though only some of them show it.
    const std::string text = localized(details["messageKey"].asText());
    // Speaks as the foreman, and always in the general room, whichever tab is open. The message
    // has no id, so it is given to append directly instead of going through add. The room already
    // holds it when processNewMessage runs.
    const auto say = [&] {
        const MessagePointer said =
            MessageItemData::createServiceMessageData(message["date"].asLong(), text, generalRoom().id);
        generalRoom().append(said);
        processNewMessage(said, generalRoom());
    };
    // There is no default case: enumFromWire gives only values listed in enumNames, and each of
    // those has its case here. A new type needs both.
    switch (*type) {
        case ServiceMessageTypes::EnableUpdatingMessage:
            // The only type that does two things: it passes the time on and also tells the players
            // in the room.
            GameUpdateController::instance().onEnableUpdateMessage(details["updateSleepTime"].asInt());
            return say();
        case ServiceMessageTypes::DisableUpdatingMessage:
            return GameUpdateController::instance().onDisableUpdateMessage();
        case ServiceMessageTypes::VuzuvuDialog:
            return WindowProvider::showVuzuvuDialogWindow(text);
        case ServiceMessageTypes::ChatMessage:
            return say();
        case ServiceMessageTypes::UpdateUnionInfoMessage:
            return UnionManager::instance().updateUnionInfo();
        case ServiceMessageTypes::UpdateUserGifts:
            return announceGift(details);
    }
}

}  // namespace wrenholt
