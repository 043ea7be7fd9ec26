/*
 * Decides which chat rooms the player belongs to, keeps their data and the counts of unread
 * messages, and sends what he writes. Language and room type make the id of the general room, his
 * union gives the second, and followPlayer() joins and leaves until ownRooms_ agrees with them.
 * The socket is optional: loadState() makes it when the chat is first available, and until then
 * joining and leaving change only the data kept here. Rooms are made when first asked for and live
 * in roomsData_ until leaveRoom() removes them, so no reference to one may be kept beyond that.
 */
#include "social/chat/chat_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/data/xml_document.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "platform/login/api_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Stands in the saved state for a setting the player hasn't chosen. language() and roomType()
// replace it each time they are asked, so the result follows the locale and the configuration.
constexpr std::string_view chosenByLocale = "default";

}  // namespace

// ---- The state ----

void ChatManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("chat_manager_data");
    // Read before the rooms are looked at, as the language and room type in it decide the general
    // room's id.
    if (element) readState(element.get<Json>("value"));
    if (socket_)
        followPlayer();
    else if (element && UIContext::exists() && isChatSupported())  // the game's server has no chat
        initSocketConfig();
}

void ChatManager::readState(const Json& data) {
    // Anything but an object leaves the present settings untouched, while an object replaces all
    // three.
    if (!data.isObject()) return;
    blockedUsers_.clear();
    for (const Json& farmID : data[INFO_BLOCKED_USERS_ATTR])
        if (!farmID.asText().empty()) blockedUsers_.push_back(farmID.asText());
    language_ = data[INFO_CHAT_LANGUAGE_ATTR].asText();
    roomType_ = data[INFO_ROOM_TYPE_ATTR].asText();
}

void ChatManager::saveState(XmlElement& element) const {
    Json data = Json::object();
    data.set(INFO_BLOCKED_USERS_ATTR, Json::array(blockedUsers_));
    // An empty language is written as the marker, so after the next load language() goes by the
    // locale instead of returning an empty text. The room type below is treated alike.
    data.set(INFO_CHAT_LANGUAGE_ATTR, language_.empty() ? std::string(chosenByLocale) : language_);
    data.set(INFO_ROOM_TYPE_ATTR, roomType_.empty() ? std::string(chosenByLocale) : roomType_);
    element.setAttribute("value", data);
}

// ---- Settings ----

Json ChatManager::chatConfig() {
    return GameContext::dynamicConfig->ChatSettings();
}

int ChatManager::requiredLevel() {
    const std::string ofPlatform =
        "required_level" + std::string(tessel::enumText(GameContext::apiManager->gamePlatform()));
    // The platform's own entry goes before the general one. With neither the result is -1, which a
    // player of any level from 0 up reaches.
    return chatConfig()[ofPlatform].orElse(chatConfig()["required_level"]).orElse(-1).asInt();
}

bool ChatManager::isChatSupported() {
    const Json networks = chatConfig()["disabled_on_networks"];
    // The list of networks is consulted only if there is one. A network on it rules the chat out
    // whatever the player's level.
    if (networks.exists() && SocialNetworksHelper::isAvailableOnNetworks(networks)) return false;
    return player().level >= requiredLevel();
}

std::string ChatManager::language() const {
    // A chosen language is returned as it is, even if empty; generalRoomId() deals with that case.
    if (language_ != chosenByLocale) return language_;
    const std::string language = chatConfig()["languages"][GameContext::text->getUserLocale()].asText();
    // A locale without an entry in the configuration shares the room of "International".
    return language.empty() ? "International" : language;
}

std::string ChatManager::roomType() const {
    return roomType_ == chosenByLocale ? chatConfig()["room_types"][0].asText() : roomType_;
}

// ---- Rooms ----

template <class Room>
Room& ChatManager::roomWithId(const std::string& id, std::string_view limitKey) {
    // The room is made at the first request and found again later. One id must always be asked for
    // with the same Room type, because the cast at the end isn't checked.
    if (!roomsData_.contains(id)) {
        constexpr int USUAL_LIMIT = 100;
        const int limit = chatConfig()[limitKey].asInt();
        // A limit of 0 or less counts as not configured, and the room then keeps 100 messages. The
        // map holds a pointer, so the room stays where it is when others are added.
        roomsData_.set(id, std::make_unique<Room>(id, limit > 0 ? limit : USUAL_LIMIT));
    }
    return static_cast<Room&>(**roomsData_.find(id));
}

std::string ChatManager::generalRoomId() const {
    const std::string language = this->language(), type = roomType();
    // The two parts are simply joined: "International" and a type "Trade" give
    // "InternationalTrade". If either is empty, the fixed id is used, so that no room is named by
    // half an id.
    return language.empty() || type.empty() ? std::string(GENERAL_ROOM_ID) : language + type;
}

RoomData& ChatManager::generalRoom() {
    return roomWithId<GeneralRoomData>(generalRoomId(), "general_chat_max_message");
}

RoomData& ChatManager::unionRoom() {
    // Callers get a room in any case. whyNoMessages() knows this one by its address, and it never
    // enters roomsData_.
    if (!player().hasUnion()) return fakeUnionRoom_;
    return roomWithId<UnionRoomData>(player().uniqUnionID(), "union_chat_max_message");
}

void ChatManager::onChangeChatTab(std::string_view tab) {
    currentTab_ = tab;
    UIContext::instance().currentBottomHUD->updateGuiPanelsOnAction();
}

void ChatManager::joinToRoom(const std::string& roomId) {
    if (socket_) socket_->emit("joinRoom", Json::object({{"room", roomId}}));
}

void ChatManager::leaveRoom(const std::string& roomId) {
    if (socket_) socket_->emit("leaveRoom", Json::object({{"room", roomId}}));
    // Must come before the removal: the room's unread messages would otherwise stay in the total,
    // with no room left to take them off.
    if (const auto* room = roomsData_.find(roomId)) markRead(**room);
    roomsData_.remove(roomId);
}

// The player may have joined a union, left one, or been sent away; he may talk elsewhere, or be another
// player by now.
void ChatManager::followPlayer() {
    // The server knows the connection by the player announced on it, so another player needs a new
    // one. isAnnounced_ is set only by an opened socket, which is why socket_ isn't tested here.
    if (isAnnounced_ && announcedAs_ != player().farmID()) {
        socket_->close();
        socket_->connect();
    }
    std::vector<RoomData*> rooms{&generalRoom()};
    if (player().hasUnion()) rooms.push_back(&unionRoom());
    // The old list is kept for comparison while the new one is built. For a player who goes from
    // union A to union B, the general room is in both and left alone, B is joined, and A is left
    // at the end.
    const std::vector<std::string> former = std::exchange(ownRooms_, {});
    for (RoomData* room : rooms) {
        ownRooms_.push_back(room->id);
        if (std::ranges::count(former, room->id) > 0) continue;
        // The new room shows this text until onMeJoinRoom() brings its archive.
        room->showOnly(localized("chat_can_not_connect_message"));
        joinToRoom(room->id);
    }
    for (const std::string& id : former)
        if (std::ranges::count(ownRooms_, id) == 0) leaveRoom(id);
}

// ---- What is new ----

void ChatManager::resetNewMessages() {
    // Only the total is set back; each room keeps its own count until markRead().
    chatNewMessages_ = 0;
    showNewMessages();
}

void ChatManager::showNewMessages() {
    UIContext::instance().updateGuiPanelsOnAction();
    onNewMessageNotificationUpdate.raise();
}

void ChatManager::markRead(RoomData& room) {
    // The total may already be 0 while the room still counts its messages: after a reset, 0 less 3
    // would give -3, so it stops at 0.
    chatNewMessages_ = std::max(chatNewMessages_ - room.newMessages, 0);
    room.newMessages = 0;
}

// ---- Writing ----

std::optional<std::string> ChatManager::whyNoMessages() {
    // Empty if the player may write. The reasons are tried in order and the first one is shown, so
    // a lost connection hides a block or a timeout.
    RoomData& room = currentRoom();
    if (!isUserConnected()) return localized("chat_can_not_connect_message");
    if (&room == &fakeUnionRoom_) return localized("youHaveNotUnionMsg");
    if (room.isChatBlocked()) return localized("chat_blocked_text");
    if (room.chatInTimeout())
        return tessel::formatText(
            localized("chat_timeout_text"),
            Date::getFormattedTimeTickString(player().endOfChatTimeoutTick.evalSecondsToFinish()));
    return {};
}

bool ChatManager::sendMessage(const std::string& text, ChatMessageTypes type) {
    // whyNoMessages() has to give a reason whenever there is no socket, as socket_ is used below
    // without a test.
    if (text.empty() || whyNoMessages()) return false;
    return socket_->emit("messageSendToServer", Json::object({{"room", currentRoom().id},
                                                              {"message", text},
                                                              {"messageType", tessel::enumText(type)},
                                                              {"lang", GameContext::text->getUserLocale()}}));
}

bool ChatManager::sendStickerMessage(const StickerItemData& sticker) {
    // A sticker travels as an ordinary message whose text is its item id, such as "512", and the
    // type tells the receiver to read it so. It is therefore held back for the same reasons as
    // text.
    const bool isSent = sendMessage(std::to_string(sticker.itemID()), ChatMessageTypes::SMILE);
    if (isSent) onStickerSent.raise();
    return isSent;
}

void ChatManager::sendNeighbourhoodRequest(const MessageItemData& message) const {
    NeighborsManager::instance().sendNeighbourhoodRequest(message.messageText);
}

void ChatManager::shareTranslation(const MessageItemData& message, const std::string& locale) {
    // The translation for the locale must already be in the message, as at() throws if it isn't.
    if (!socket_ || message.messageId.empty()) return;
    socket_->emit("translationSendToServer",
                  Json::object({{"messageId", message.messageId},
                                {"room", message.roomId},
                                {"lang", locale},
                                {"translation", message.translations.at(locale)}}));
}

// ---- Stickers ----

bool StickerItemData::isLockSticker() const {
    return !UnlockManager::instance().hasUnlock(itemID());
}

std::optional<RewardItem> StickerItemData::costItem() const {
    const ResourceRequirements requirements = GameShopUtils::getResourceRequirements(*itemMeta);
    const RewardItem* cost = requirements.getFirstMoneyCost();
    // Returned as a copy, because the pointer leads into requirements, which ends with this
    // method. Empty if the sticker costs no money.
    return cost ? std::optional(*cost) : std::nullopt;
}

const std::vector<StickerItemData>& ChatManager::stickersConfigData() {
    // Filled at the first call and kept. Ids without an item are left out, and if none remains,
    // the next call tries again.
    if (stickers_.empty())
        for (const Json& id : GameContext::dynamicConfig->stickerItems)
            if (const ItemMeta* item = itemWithId(id.asInt())) stickers_.emplace_back(*item);
    return stickers_;
}

bool ChatManager::buySticker(const StickerItemData& sticker) {
    return GameShopUtils::buyPseudoItem(*sticker.itemMeta);
}

// ---- Windows ----

void ChatManager::openChatWindow(std::string_view tab) {
    WindowProvider::showWindow(Windows::ChatWindow, {{"tab", std::string(tab)}});
}

void ChatManager::openUserActionsWindow(const MessageItemData& message) {
    WindowProvider::showWindow(Windows::ChatUserActionsWindow, {{"user", message.user}});
}

void ChatManager::openBuyStickersWindow(const StickerItemData& sticker) {
    WindowProvider::showWindow(Windows::BuyStickersWindow, {{"stickerItemData", sticker}});
}

}  // namespace wrenholt
