/*
 * Takes the messages out of a server answer and turns them into a text box, a window, a log line
 * or the end of the session. loadState walks them in the order of the answer and hands them to
 * show, which first sorts out the malformed ones, then those that end the session, and then picks
 * a window or a text. Texts come from the table below by code, or from the message itself; a bonus
 * gets a window, described by a parameter collection.
 */
#include "core/commands/messages_manager.h"

#include <map>

#include "core/data/json_extensions.h"
#include "core/data/log.h"
#include "core/localization/language_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The keys of their texts.
const std::map<std::string_view, std::string_view> keys = {
    {"multy_session", "multy_session_message"},
    {"unexpected_error", "multy_session_message"},
    {"banned", "banned_message"},
    {"ban_description", "ban_description_message"},
    {"user_disabled", "user_disabled_message"},
    {"destroy_user", "user_was_destroyed_message"},
    {"server_error", "specific_error"},
    {"action_failed", "action_failed"},
    {"item_not_processed", "itemNorProcessedMessage"},
    {"daily_gift", "daily_gift_message"},
    {"sending_the_present", "msgSendingPresent"},
    {"transfer_voices", "msgPaymentSuccessful"},
    {"market_item_already_purchaised", "marketItemAlreadyPurchaised"},
    {"market_item_was_changed", "marketItemWasChanged"},
    {"neighbour_request_sent", "invitation_sent"},
    {"neighbour_request_cancelled", "invitation_was_cancelled"},
    {"neighbour_request_accepted", "added_to_neighbors"},
    {"neighbour_id_not_found", "player_not_found"},
    {MessagesManager::HOST_HAS_MOVED, "neighbourHasMovedMsg"},
    {"unable_self_invite", "unable_self_invite"},
    {"union_name_not_uniq", "unionNameNotUniqMsg"},
    {"union_settings_was_update", "unionWasUpdatedOkMsg"},
    {"union_not_founded", "unionWasNotFounded"},
    {"union_already_connected", "unionAlreadyConnectedMsg"},
    {"union_user_friends_already_connected", "unionUserFriendsAlreadyConnectedMsg"},
    {"union_request_not_processed", "unionRequestNotPrecessed"},
    {"union_request_processed", "unionRequestProcessed"},
    {"union_request_already_canceled", "unionRequestAlreadyCanceledMsg"},
    {"union_level_not_enough", "unionLevelNotEnough"},
    {"union_not_enough_rights", "unionNotEnoughRights"},
    {"union_connect_as_request_processed", "unionConnectAsRequestProcessed"},
    {"you_have_not_union", "youHaveNotUnionMsg"},
    {"union_not_enough_space", "unionNotEnoughSpace"},
    {"union_user_friends_already_in_your_union", "unionUserFriendsAlreadyInYourUnionMsg"},
    {"union_user_friends_not_enough_level", "unionUserFriendsNotEnoughLevelMsg"},
    {"union_user_friends_block_union_invitation", "unionUserFriendsBlockUnionInvitationMsg"},
    {"union_user_friends_already_invited_to_this_union", "unionUserFriendsAlreadyInvitedToThisUnionMsg"},
    {"union_invitation_sent", "unionInvitationSentMsg"},
    {"union_user_friends_id_not_found", "player_not_found"},
    {"union_user_friends_already_send_request", "unionUserFriendsAlreadySendRequestMsg"},
    {"turned_down_lately", "turnedDownLatelyMsg"},
    {"asked_by_many", "askedByManyMsg"},
    {"mailbox_is_full", "mailboxIsFullMsg"},
    {"friend_has_left", "friendHasLeftMsg"},
};

// After these the server listens to this client no more.
constexpr std::string_view ends[] = {"multy_session", "banned",       "user_disabled",
                                     "server_error",  "destroy_user", "unexpected_error"};

// Both codes lead to the same window in getWindowParams. They have no entry in keys, so their text
// is empty.
bool isBonus(std::string_view code) {
    return code == "invitation_accepting" || code == "visit_friend";
}

// Only whether the type can be read matters here; its value is dropped. getWindowParams reads both
// fields again, with a fallback of 0 for the type, and relies on show having asked this first.
bool describesBonus(const XmlElement& message) {
    int type;
    return message.read("type", type) && message.get<tessel::Json>("rewards").isObject();
}

}  // namespace

// Stops at the first message that ends the session: after "banned", a "daily_gift" behind it is
// not shown.
void MessagesManager::loadState(const XmlDocument& answer) {
    for (const XmlElement& message : answer.findElement("messages").getChildsByName("message"))
        if (!show(message)) return;
}

bool MessagesManager::tells(const XmlDocument& answer, std::string_view code) {
    return std::ranges::any_of(answer.findElement("messages").getChildsByName("message"),
                               [&](const XmlElement& message) { return message.get("code") == code; });
}

bool MessagesManager::show(const XmlElement& message) {
    const std::string code = message.get("code");
    if (code.empty()) {
        Log::e("Invalid message from server, 'code' attribute missing", LogTag::SYSTEM);
        // True here and for a malformed bonus, so that one bad message doesn't keep the ones after
        // it from the player.
        return true;
    }
    if (isBonus(code) && !describesBonus(message)) {
        Log::e(fmt::format("Invalid message from server, code={} ({})", code, message.innerText()),
               LogTag::SYSTEM);
        return true;
    }
    // Handled before a text is looked up: the session ends with an empty reason, the login stays,
    // and no analytics event is sent.
    if (code == STATE_IS_OLD) {
        Game::instance().endSession({}, Game::Login::stays);
        return false;
    }
    const std::string text = getTextMessage(message);
    if (std::ranges::find(ends, code) != std::end(ends)) {
        // The other four endings are reported, "banned" as "server:banned" for instance; these two
        // end the session without an event.
        if (code != "destroy_user" && code != "unexpected_error")
            Analytics::newErrorEvent(ErrorSeverity::Debug, "server:" + code, Analytics::WithUserID::yes);
        // Where somebody else is logged in, coming back takes a new login.
        Game::instance().endSession(text.empty() ? code : text,
                                    code == "multy_session" ? Game::Login::anew : Game::Login::stays);
        return false;
    }
    Log::i(fmt::format("Message of the server: {}", text.empty() ? code : text), LogTag::COMMANDS);
    const ParametersCollection window = getWindowParams(message);
    // A window goes before a text. A code with neither shows a box to developers alone; for other
    // players the log line above is all that remains of it.
    if (!window.empty())
        WindowProvider::showWindow(window.get("wnd"), window);
    else if (!text.empty())
        MessageBoxUtil::showMessage(text);
    else if (UserManager::instance().player()->isDeveloper)
        MessageBoxUtil::showMessage("Invalid message code: " + code);
    return true;
}

// Two codes are answered before the table: "raw_text" carries its text with it, and
// "already_received_gift" needs the friend's sex and name filled in.
std::string MessagesManager::getTextMessage(const XmlElement& message) {
    const std::string code = message.get("code");
    if (code == "raw_text") return message.get("text");
    if (code == "already_received_gift") {
        // The forms for the gender are settled before the name goes in, so that nothing in a name
        // can be taken for a selector.
        const std::string text = LanguageHelper::replaceSelectorForGender(
            GameContext::text->get("msgAlreadyReceivedGift"), message.get("friend_sex", 0));
        return tessel::formatText(text, tessel::escapeMarkup(message.get("friend_name")));
    }
    const auto key = keys.find(code);
    // An unknown code is no error here: on the empty text, show falls back to the code itself for
    // the reason or the log.
    return key == keys.end() ? "" : GameContext::text->get(key->second);
}

ParametersCollection MessagesManager::getWindowParams(const XmlElement& message) {
    const std::string code = message.get("code");
    if (!isBonus(code)) return {};
    // "wnd" is what show passes to showWindow as the name; the whole collection, "wnd" included,
    // goes along as parameters.
    ParametersCollection result{{"wnd", "VisitFriendBonusWindow"},
                                {"user", UserManager::instance().sceneOwner()},
                                {"type", message.get("type", 0)},
                                {"rewards", toIntDictionary(message.get<tessel::Json>("rewards"))}};
    if (code == "visit_friend") result.set("imaginary", message.get("imaginary", 0));
    return result;
}

}  // namespace wrenholt
