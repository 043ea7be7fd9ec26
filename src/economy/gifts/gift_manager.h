// What players give each other. A free gift costs nothing, and goes to each friend once a day; a parcel comes
// out of the barn, and uses up some of the day's mail value. Both wait in the receiver's mail until he
// accepts them. The player's wish list is here too.
//
//     if (!gifts.canSendFreeGiftErrorMessage(wheat)) gifts.sendFreeGiftToUser(&wheat, {ben.farmID()});
//     for (const giftStoredData& parcel : gifts.sortedPostGifts()) gifts.onAcceptGift(parcel.id);
//
// Only the server begins a new day and fills the mail.
#pragma once

#include <optional>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/data/geometry.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameUser;
class XmlElement;
struct DropParams;
struct ItemMeta;

// A gift in the mail.
struct giftStoredData {
    std::string GiftName;
    int id = 0;
    int quantity = 0;
    int itemID = 0;
    std::string comment = {};
    std::string from_user_id = {};
    bool is_new_gift = false;
    float life_time = 0;     // the seconds that it had left when the server last told
    bool free_gift = false;  // else it is a parcel
    // Anybody can announce a gift in the chat. It can be accepted once the server has listed it.
    bool isConfirmed = true;

    const ItemMeta& item() const;
    // A nameless friend, if the client knows nobody of that id.
    GameUser& sender() const;
};

class GiftManager : public Singleton<GiftManager>, public tessel::Trackable, public IQueuedActionObject {
public:
    using Gifts = std::vector<giftStoredData>;
    enum class Circle { friends, ownUnion };

    static constexpr std::string_view INFO_CUR_MAIL_VALUE_ATTR = "cmv";
    static constexpr std::string_view INFO_GIFTS_ATTR = "gfs";
    static constexpr std::string_view INFO_SPECIAL_GIFTS_ATTR = "sp";
    static constexpr std::string_view INFO_RANDOM_GIFT_ID_ATTR = "rg";
    static constexpr std::string_view INFO_USERS_RECEIVED_GIFTS_ATTR = "usrg";
    static constexpr std::string_view INFO_WISH_LIST_ATTR = "wla";

    // Reads "gifts_data".
    void loadState(const GameAction& action);
    // Without the mail, which the server keeps apart.
    void saveState(XmlElement& element) const;
    // An element without children changes nothing, unless it says all="true".
    void loadMail(const XmlElement& element);
    // For the server: all limits begin anew, if this day is later than theirs.
    void beginDay(int64_t day);

    // ---- The mail, in the order in which it came ----
    int giftCount() const { return static_cast<int>(giftStored_.size()); }
    Gifts sortedFreeGifts() const;
    Gifts sortedPostGifts() const;
    // Whether what he sends waits until the player has given him something. Never so with somebody to whom
    // nothing can be given.
    bool doesUserNeedGift(const GameUser& sender) const;
    static bool isFromOneUnion(const GameUser& user);
    void addGiftInfoFromChat(giftStoredData gift);

    // ---- Free gifts. The lists are of items' ids ----
    static std::vector<int> giftsData();
    static std::vector<int> unionGiftsData();
    static int giftSortHelper(int one, int other);
    static bool isGiftAvailableOnCurrentLocation(const ItemMeta& item);
    static bool isSpecial(const ItemMeta& item);
    // Of a special gift in a day, for all friends together.
    static int getMaxQuantity(int giftID);
    int getSentQuantity(int giftID) const;
    int getAvailableGiftsCount(int giftID) const { return getMaxQuantity(giftID) - getSentQuantity(giftID); }
    // Whether he has had today's from the player. True of nobody.
    bool userHasFreeGift(const GameUser* user) const;
    void updateUsersGiftInfo();
    bool canSendFreeGift(const ItemMeta& item) const;
    // Why not, for the player. Nothing if it may be given.
    std::optional<std::string> canSendFreeGiftErrorMessage(const ItemMeta& item) const;
    static std::string playDaysText(const ItemMeta& item);
    static int buffSpecialPresentsLevel() { return 0; }

    // ---- Parcels ----
    int64_t currentMailCount = 0;  // the mail value that is used today
    static int64_t maxMailsCount();
    static int64_t itemMailCost(const ItemMeta& item, int quantity);
    bool isEnoughMailValue(const ItemMeta& item, int quantity) const;
    static bool isGifted(const ItemMeta& item);
    static bool isGiftedItemOnCurrentLocation(const ItemMeta& item);
    // And so be wished for.
    static bool canBeMailed(const ItemMeta& item);

    // ---- Commands (gift_commands.cpp) ----
    void sendFreeGiftToUser(const ItemMeta* item, const std::vector<std::string>& friendIds,
                            Circle circle = Circle::friends) const;
    void sendGiftFromBarn(const ItemMeta& item, const GameUser& user, int quantity);
    void sendHiddenGiftToUser(const ItemMeta* item, const std::string& friendId) const;
    void onAcceptGift(int giftID);
    void onAcceptGiftAll();
    void onAcceptPostAll();
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    void processLocalSendFreeGiftToUser(GameAction& action);
    void processLocalSendGiftFromBarn(GameAction& action);
    void processLocalSendHiddenGiftToUser(GameAction& action);
    void processLocalAcceptUserGift(GameAction& action);
    void processLocalAcceptUserAllGift(GameAction& action);

    // ---- The wish list (wish_list.cpp): items' ids, with GameUser::NO_ITEM in the empty slots ----
    const std::vector<int>& wishItems() const { return wishItems_; }
    bool itemIsOnWishList(const ItemMeta& item) const;
    void addWishItem(const ItemMeta& item, int wishPos) const;
    void deleteWishItem(int wishPos) const;

    void processLocalAddToWishList(GameAction& action);
    void processLocalRemoveFromWishList(GameAction& action);

    // ---- For windows ----
    static void openSendGiftFreeWindow(const ItemMeta* item, GameUser* user, bool isOpenFromUnion);
    static void openSendGiftWindow(const ItemMeta* item, GameUser* user, bool isOpenFromUnion);
    static void openGiftsHelpWindow();
    bool shouldShowUnionPlayers = false;  // as the last opener of the free gifts chose

    // How the next gift flies. A window says so before it gives the command.
    std::optional<Vec3> startPoint, endPoint;
    std::optional<Size> startSize, endSize;

private:
    void loadDay(const tessel::Json& data);
    void setUsersReceivedGift(std::vector<std::string> farmIDs);
    void showGiftCount() const;

    DropParams flight(float duration, std::string_view noticeKey = {}) const;
    std::vector<std::string> recipientsAmong(const std::vector<std::string>& farmIDs) const;
    const giftStoredData* findAcceptable(int giftID) const;
    int* wishSlot(const GameAction& action);

    tessel::OrderedMap<int, giftStoredData> giftStored_;
    int64_t day_ = 0;  // of the limits, as the server counts
    int randomGiftToday_ = 0;
    tessel::OrderedMap<int, int> specialGiftsTable_;  // how many of each were given today
    std::vector<std::string> usersReceivedGift_;
    std::vector<int> wishItems_;
};

}  // namespace wrenholt
