// The post between players. A gift is a row of the table "gifts" from the command that sends it to the one
// that accepts it, and both change the barn in the same transaction. Only neighbours and members of the same
// union get anything.
//
// The group's present is kept until it is taken. The server hands out none by itself: whoever runs it puts
// one into a player's state.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/gifts/gift_manager.h"
#include "economy/gifts/group_link_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/model/item_meta.h"
#include "server/limits.h"
#include "server/quests/order_goods.h"
#include "server/shared_elements.h"
#include "server/social/doorstep.h"
#include "server/social/residents.h"
#include "server/social/scores.h"
#include "server/social/ties.h"
#include "server/social/unions.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr int64_t FREE_GIFT_SECONDS = 14 * 24 * 3600;

// After these the client reads the mail and the day's limits.
const std::vector<std::string_view> mailCommands = {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD,
                                                    Command::REFRESH_DAY_DATA, Command::SAVE_GAME,
                                                    Command::SEND_REQUEST};

// ---- The mail ----

void listMail(XmlElement& element) {
    Turn& turn = Turn::current();
    element.setAttribute("all", "true");
    for (const Json& row :
         turn.players.run("SELECT * FROM gifts WHERE farm_id = ? ORDER BY id", {turn.farmID()})) {
        const ItemMeta* item = itemWithId(row["item_id"].asInt());
        if (!item) continue;  // it waits until its definition returns
        XmlElement gift = element.addChild(item->itemName);
        for (const char* name : {"id", "item_id", "quantity"})
            gift.setAttribute(name, row[name]);
        if (row["sender_id"].isNumber()) gift.setAttribute("from_user_id", row["sender_id"]);
        if (!row["ends_at"].isNumber()) continue;
        gift.setAttribute("free_gift", "true");
        gift.setAttribute("life_time", row["ends_at"].asLong() - TimeManager::instance().gameTime());
    }
}

void writeMail(XmlElement& element) {
    GiftManager::instance().saveState(element);
    listMail(element);
}

void bringMail() {
    XmlElement element("gifts_data");
    listMail(element);
    GiftManager::instance().loadMail(element);
}

// Only when the client hears of it, so that both judge his next command alike.
void renewMail(GameAction&) {
    Turn& turn = Turn::current();
    turn.players.run("DELETE FROM gifts WHERE farm_id = ? AND ends_at <= ?",
                     {turn.farmID(), TimeManager::instance().gameTime()});
    GiftManager::instance().beginDay(Period::runningNow(1).number);
}

void takeFromMail(GameAction& action) {
    Turn& turn = Turn::current();
    Scores scores(turn.players, TimeManager::instance().gameTime());
    const auto take = [&](const Json& id) {
        for (const Json& gift : turn.players.run("DELETE FROM gifts WHERE farm_id = ? AND id = ? RETURNING *",
                                                 {turn.farmID(), id})) {
            const bool isParcel = !gift["ends_at"].isNumber();
            const ItemMeta& item = ItemMeta::orNone(itemWithId(gift["item_id"].asInt()));
            if (isParcel)
                scores.passOn(gift["sender_id"].isNumber() ? gift["sender_id"].asText() : "", turn.farmID(),
                              worthOf(item) * gift["quantity"].asLong());
        }
    };
    if (action.name() == Command::ACCEPT_USER_GIFT) return take(action.urlVars.get("giftID", 0));
    for (const std::string& id : StringHelper::splitList(action.urlVars["gift_ids"]))
        take(id);
}

// ---- Sending ----

bool isFellow(const std::string& farmID) {
    Turn& turn = Turn::current();
    const std::string ownUnion = Unions::keyOf(turn.players, turn.farmID());
    return !ownUnion.empty() && ownUnion == Unions::keyOf(turn.players, farmID);
}

bool isNeighbour(const std::string& farmID) {
    Turn& turn = Turn::current();
    return Ties(turn.players, turn.farmID()).with(farmID) == NeighbourStatus::ACTIVE;
}

bool mayGetGifts(const std::string& farmID) {
    return Turn::current().cards.has(farmID) && (isNeighbour(farmID) || isFellow(farmID));
}

Doorstep doorstepOf(const std::string& farmID) {
    return {Turn::current().players, farmID, Period::runningNow(1).number};
}

// What has ended while he was away takes no room. But he may be playing, and not have heard of it yet.
bool hasRoom(const std::string& receiver) {
    constexpr int64_t day = 24 * 3600;
    Players& players = Turn::current().players;
    players.run("DELETE FROM gifts WHERE farm_id = ? AND ends_at <= ?",
                {receiver, TimeManager::instance().gameTime() - day});
    const auto mail = players.run("SELECT count(*) AS count FROM gifts WHERE farm_id = ?", {receiver});
    return mail.front()["count"].asInt() < limits::mailHolds;
}

// If he is playing, he sees it come.
void announceTo(const std::string& receiver) {
    Turn& turn = Turn::current();
    const Json gift = turn.players.run("SELECT * FROM gifts WHERE id = last_insert_rowid()").at(0);
    const ItemMeta* item = itemWithId(gift["item_id"].asInt());
    if (!item) return;
    const bool isFree = gift["ends_at"].isNumber();
    turn.players.tell(
        {receiver, "UpdateUserGifts",
         Json::object(
             {{"giftId", gift["id"]},
              {"giftItemId", gift["item_id"]},
              {"giftName", item->itemName},
              {"quantity", gift["quantity"]},
              {"lifeTime", isFree ? gift["ends_at"].asLong() - TimeManager::instance().gameTime() : 0},
              {"fromUserId", gift["sender_id"].asText()},
              {"comment", ""},
              {"freeGift", isFree},
              {"newGift", true}})});
}

void postFreeGift(const std::string& sender, const std::string& receiver, int itemID) {
    Turn::current().players.run(
        "INSERT INTO gifts (farm_id, sender_id, item_id, quantity, ends_at) VALUES (?, ?, ?, 1, ?)",
        {receiver, sender, itemID, TimeManager::instance().gameTime() + FREE_GIFT_SECONDS});
    announceTo(receiver);
}

void postParcel(const std::string& receiver, int itemID, int quantity) {
    Turn& turn = Turn::current();
    turn.players.run("INSERT INTO gifts (farm_id, sender_id, item_id, quantity) VALUES (?, ?, ?, ?)",
                     {receiver, turn.farmID(), itemID, quantity});
    announceTo(receiver);
}

// The setting of this name lists what residents give. Each has another of them each day.
void giveBack(const std::string& resident, std::string_view setting) {
    const Json names = GameContext::dynamicConfig->giftsConfig()[setting];
    const size_t turn = Period::runningNow(1).number + Json::parse(resident).asInt();
    if (const ItemMeta* item = itemNamed(names[turn % std::max<size_t>(names.size(), 1)].asText()))
        postFreeGift(resident, Turn::current().farmID(), item->id);
}

void carryFreeGift(const std::string& receiver, const GameAction& action) {
    if (!mayGetGifts(receiver)) return;
    const bool isOfUnion = NumberHelper::BoolParse(action.urlVars["is_union_gift"]) && isFellow(receiver);
    if (Residents::has(receiver))
        return giveBack(receiver, isOfUnion ? "residents_union_gifts" : "residents_gifts");
    if (hasRoom(receiver) && doorstepOf(receiver).takes("gifts", 1, limits::giftsADay))
        postFreeGift(Turn::current().farmID(), receiver, action.urlVars.get("giftItemId", 0));
}

void carryFreeGifts(GameAction& action) {
    if (action.name() == Command::SEND_HIDDEN_GIFT_TO_USER)
        return carryFreeGift(action.urlVars["friendID"], action);
    // All of them have left a moment ago.
    if (!action.urlVars.hasItem("friendIDs")) return Turn::current().tell("friend_has_left");
    for (const std::string& receiver : StringHelper::splitList(action.urlVars["friendIDs"]))
        carryFreeGift(receiver, action);
}

// Whatever is asked of a neighbour comes out of his garden, whether he is at home or not.
void fetchFromNeighbour(GameAction& action) {
    const Json request = NotifyManager::gameRequests()[action.urlVars["requestName"]];
    const ItemMeta* item = itemNamed(request["item"].asText());
    const std::string& neighbour = action.urlVars["friendID"];
    if (item && item->requestable() && Turn::current().cards.has(neighbour) && isNeighbour(neighbour))
        postFreeGift(neighbour, Turn::current().farmID(), item->id);
}

// Once a day, for something that he has wished for.
void thankForParcel(const std::string& resident, int itemID) {
    const Json wishes = Residents::all()[resident]["wishes"];
    if (std::ranges::count(wishes, Json(itemWithId(itemID)->itemName)) == 0) return;
    Turn& turn = Turn::current();
    const std::vector<Json> firstOfDay = turn.players.run(
        R"(INSERT INTO thanks VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET day = ?3 WHERE day < ?3 RETURNING day)",
        {turn.farmID(), resident, Period::runningNow(1).number});
    if (!firstOfDay.empty()) giveBack(resident, "residents_thanks");
}

bool hasRoomForParcel(const std::string& receiver, int64_t value) {
    const Doorstep doorstep = doorstepOf(receiver);
    return hasRoom(receiver) && doorstep.takes("parcels", 1, limits::parcelsADay) &&
           doorstep.takes("value of parcels", value, limits::parcelValueADay);
}

// The other may have left the circle a moment ago, or have had enough for today. Then it comes back into the
// sender's own mail, and into his barn if that is full, too.
void carryParcel(GameAction& action) {
    const std::string& receiver = action.urlVars["friendID"];
    const int itemID = action.urlVars.get("itemID", 0), quantity = action.urlVars.get("quantity", 0);
    const auto sendBack = [&](std::string_view reason) {
        Turn& turn = Turn::current();
        if (hasRoom(turn.farmID())) {
            postParcel(turn.farmID(), itemID, quantity);
            return turn.tell(reason);
        }
        StorageManager::instance().addItemToStorage(*itemWithId(itemID), quantity);
        turn.overrule("action_failed");
    };
    if (!mayGetGifts(receiver)) return sendBack("friend_has_left");
    if (Residents::has(receiver)) return thankForParcel(receiver, itemID);
    if (!hasRoomForParcel(receiver, GiftManager::itemMailCost(*itemWithId(itemID), quantity)))
        return sendBack("mailbox_is_full");
    postParcel(receiver, itemID, quantity);
}

}  // namespace

void addGiftsShare(StateWriters& writers) {
    constexpr auto write = savedBy<GiftManager>;
    writers.push_back({"gifts_data", write, mailCommands, renewMail});
    writers.push_back({"gifts_data", write, {Command::SEND_GIFT_FROM_BARN}, carryParcel});
    writers.push_back({"gifts_data",
                       write,
                       {Command::SEND_FREE_GIFT_TO_USER, Command::SEND_HIDDEN_GIFT_TO_USER},
                       carryFreeGifts});
    writers.push_back(
        {"gifts_data", write, {Command::ACCEPT_USER_GIFT, Command::ACCEPT_USER_ALL_GIFT}, takeFromMail});
    writers.push_back({"gifts_data", write, {Command::SEND_REQUEST}, fetchFromNeighbour});
    writers.push_back({"group_bonus_data", savedBy<GroupLinkManager>});
}

void addGiftsElements(SharedElements& elements) {
    elements.push_back({"gifts_data", writeMail, mailCommands, bringMail});
}

}  // namespace wrenholt
