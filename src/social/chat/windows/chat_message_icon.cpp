/*
 * Draws one chat message and answers the clicks on it. A refresh hides what the previous message
 * left, lets the kind of the message choose one of four looks, fills it from top to bottom through
 * a column, and keeps the total height for the list to read. Ids and invitations use the look of a
 * text, and so does a sticker that can't be found. One icon shows message after message, so
 * whatever is answered later, a question or a translation, must hold on to its own message.
 */
#include "social/chat/windows/chat_message_icon.h"

#include "core/commands/done_at_home.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/localization/utilities.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "social/chat/chat_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/data/dates.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "tessel/font/markup.h"
#include "ui/controls/column.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::escapeMarkup;
using tessel::formatText;

namespace {

constexpr float MESSAGE_PADDING = 16, NEXT_MESSAGE_PADDING = 8;  // around a message, both sides together
constexpr float TOP_BORDER_OFFSET = 8, BOTTOM_BORDER_OFFSET = 14;
constexpr float LINE_OFFSET = 2;  // between name, text and button

// These are indexes into looks_, so their order must be that of the names in initResourcesIcon.
enum Looks { MY_TEXT, FRIEND_TEXT, MY_STICKER, FRIEND_STICKER };

// What the author of an invitation has written: whose union it is, which, and its name.
struct Invitation {
    // The first two commas divide the text, and later ones belong to the name: "12,7,Hill, Dale"
    // gives 12, 7 and "Hill, Dale". With fewer than two commas all three stay empty, and isValid
    // says no.
    explicit Invitation(std::string_view text) {
        const size_t first = text.find(','), second = text.find(',', first + 1);
        if (first == text.npos || second == text.npos) return;
        creatorId = text.substr(0, first);
        unionId = text.substr(first + 1, second - first - 1);
        name = text.substr(second + 1);
    }
    bool isValid() const { return !creatorId.empty() && !unionId.empty() && !name.empty(); }

    std::string creatorId, unionId, name;
};

// Escapes the text itself, so callers hand it over raw.
std::string marked(std::string_view key, const std::string& text) {
    return fmt::format("{} <b>{}</b>", localized(key, ':'), escapeMarkup(text));
}

}  // namespace

ChatMessageIcon::Look::Look(const Ref<IJXObject>& view)
    : view(view),
      stickerAnchor(view->findChildByName("StickerAnchor")),
      avatar(view->findChildByName("FriendAvatarContainer")),
      name(view->getChild<TesselTextFieldJXObject>("PlayerNameText")),
      time(view->getChild<TesselTextFieldJXObject>("MessageTimeText")) {
    // The rest is for texts only. An avatar marks the view as that of somebody else, whose
    // backgrounds have names of their own.
    if (stickerAnchor) return;
    text = view->getChild<TesselTextFieldJXObject>("MessageText");
    nextText = view->getChild<TesselTextFieldJXObject>("NextMessageText");
    background = view->getChild(avatar ? "FriendMessageBackgroundImage" : "MyMessageBackgroundImage");
    nextBackground =
        view->getChild(avatar ? "FriendNextMessageBackgroundImage" : "MyNextMessageBackgroundImage");
}

void ChatMessageIcon::initResourcesIcon() {
    for (const char* name : {"MessageFromMeContainer", "MessageFromFriendContainer",
                             "StickerMessageFromMeContainer", "StickerMessageFromFriendContainer"})
        looks_.emplace_back(getChild(name));
    date_ = getChild("DateMessageContainer");
    button_ = getChild("FriendMessageButton");
    translation_ = getChild("TranslateTooltipContainer");
    translateIcon_ = getChild("TranslateTooltipIcon");
    for (const Look& look : looks_)
        if (look.avatar)
            ButtonHelper::setupButton(look.avatar, this, &ChatMessageIcon::openUserActions, {},
                                      {.sound = Sounds::none});
    ButtonHelper::setupButton(translateIcon_, this, &ChatMessageIcon::translate);
}

// The height goes to 0 here, so whoever still needs it must read it before, as the list does.
void ChatMessageIcon::free() {
    endTranslation();
    removeFromParent();
    desetup();
    messageHeight_ = 0;
}

// ---- How it looks ----

void ChatMessageIcon::onRefresh() {
    endTranslation();
    // The button and the translate sign stay hidden unless showText gets one of them to put below
    // the text.
    button_->setActive(false);
    translation_->setActive(false);
    Column column;
    date_->setActive(data()->needShowDay);
    if (data()->needShowDay) {
        getTextField("DateMessageText")
            ->setText(Date::weekdayAndDay(tessel::toLocalDate(data()->messageDate)));
        column.skip(MESSAGE_PADDING / 2);
        column.add(date_, date_->height());
    }
    const Look* shown = showMessage();
    for (const Look& look : looks_)
        look.view->setActive(&look == shown);
    if (shown) {
        // Half goes above and half below: 8 and 8 for the first of a row, 4 and 4 for those that
        // follow. Between a first message and its follower there are thus 12, and between two
        // followers 8.
        const float padding = isFirst() ? MESSAGE_PADDING : NEXT_MESSAGE_PADDING;
        column.skip(padding / 2);
        column.add(shown->view, shown->view->height());
        column.skip(padding / 2);
    }
    messageHeight_ = column.place();
}

// Null for a kind that this client doesn't know.
const ChatMessageIcon::Look* ChatMessageIcon::showMessage() {
    const MessageItemData& message = *data();
    // Comes before the kind is looked at, so a sticker or an invitation of a blocked user is
    // replaced as well. A message that is drawn already keeps its look until the next refresh.
    if (!message.isMessageFromMe() && ChatManager::instance().isUserBlocked(message.user->farmID()))
        return &showText(localized("chat_blocked_user_message"));
    switch (message.messageType) {
        case ChatMessageTypes::TEXT:
            return &showText(escapeMarkup(message.messageText), translateButton());
        case ChatMessageTypes::SMILE:
            return &showSticker();
        case ChatMessageTypes::ID:
            return &showId();
        case ChatMessageTypes::UNION:
            return &showUnion();
        default:
            return nullptr;
    }
}

const ChatMessageIcon::Look& ChatMessageIcon::showText(const std::string& markup,
                                                       const Ref<IJXObject>& below) {
    const Look& look = looks_[data()->isMessageFromMe() ? MY_TEXT : FRIEND_TEXT];
    Column column;
    if (look.avatar && isFirst()) column.beside(look.avatar, look.avatar->height());
    column.skip(TOP_BORDER_OFFSET);
    showTime(look, column);
    showAuthor(look, column);
    // Both fields belong to the same view, one for the first message of a row and one for those
    // that follow. write sets the height of the field, so it must run before that height is added.
    const auto& text = isFirst() ? look.text : look.nextText;
    write(text, markup);
    column.add(text, text->height());
    if (below) {
        below->setActive(true);
        column.skip(LINE_OFFSET);
        column.add(below, below->height());
    }
    column.skip(BOTTOM_BORDER_OFFSET);

    const auto& background = isFirst() ? look.background : look.nextBackground;
    // The column is complete only now. The view takes the same height, since onRefresh adds the
    // view to a column of its own.
    background->setHeight(column.place());
    look.view->setHeight(background->height());
    look.text->setActive(isFirst());
    look.nextText->setActive(!isFirst());
    look.background->setActive(isFirst());
    look.nextBackground->setActive(!isFirst());
    return look;
}

const ChatMessageIcon::Look& ChatMessageIcon::showSticker() {
    // The message carries the id of the sticker as text. If that is no number, or no item has the
    // id, a text stands in place of the picture.
    const auto id = tessel::readNumber<int>(data()->messageText);
    const ItemMeta* item = id ? itemWithId(*id) : nullptr;
    if (!item) return showText(localized("unknown_sticker_text"));
    const Look& look = looks_[data()->isMessageFromMe() ? MY_STICKER : FRIEND_STICKER];
    Column column;
    if (look.avatar && isFirst()) column.beside(look.avatar, look.avatar->height());
    showTime(look, column);
    showAuthor(look, column);
    // The player's own ones stand at the right, as the time does.
    if (!look.avatar && !isFirst()) column.skip(look.time->height());
    column.add(look.stickerAnchor, STICKER_SIZE.height);
    look.view->setHeight(column.place());
    sticker_.show(ResourcePaths::getItemBundleSpecificUrl(item->iconName), look.stickerAnchor, STICKER_SIZE);
    return look;
}

const ChatMessageIcon::Look& ChatMessageIcon::showId() {
    const std::string text = marked("id_message", data()->messageText);
    return data()->isMessageFromMe()
               ? showText(text)
               : showText(text, messageButton("chat_add_neighbour_button", &ChatMessageIcon::addFriend));
}

const ChatMessageIcon::Look& ChatMessageIcon::showUnion() {
    const Invitation invitation(data()->messageText);
    // What can't be split into the three parts is shown as it was written, without a button.
    if (!invitation.isValid()) return showText(escapeMarkup(data()->messageText));
    const std::string text = marked("union_message", "\"" + invitation.name + "\"");
    return data()->isMessageFromMe() ? showText(text)
                                     : showText(text, messageButton("chat_connect_to_union_button",
                                                                    &ChatMessageIcon::connectToUnion));
}

// A message that follows another by the same author gets neither name nor photo, and they take no
// room in the column. Both are switched each time, as the icon may have shown a first message
// before.
void ChatMessageIcon::showAuthor(const Look& look, Column& column) {
    look.name->setActive(isFirst());
    if (look.avatar) look.avatar->setActive(isFirst());
    if (!isFirst()) return;
    look.name->setText(escapeMarkup(data()->user->fullName()));
    column.add(look.name, look.name->height());
    column.skip(LINE_OFFSET);
    if (look.avatar)
        avatar_.show(data()->user->profile().photoUrl(), look.avatar->getChild("FriendAvatarAnchor"),
                     AVATAR_SIZE);
}

void ChatMessageIcon::showTime(const Look& look, Column& column) {
    look.time->setText(tessel::dateText(tessel::toLocalDate(data()->messageDate), "H:mm"));
    column.beside(look.time, look.time->height());
}

// One button serves ids and invitations, so its label and handler are set each time. It stays
// hidden until showText adds it.
Ref<IJXObject> ChatMessageIcon::messageButton(std::string_view labelKey, void (ChatMessageIcon::*onClick)()) {
    ButtonHelper::setupButton(button_, this, onClick, localized(labelKey));
    return button_;
}

Ref<IJXObject> ChatMessageIcon::translateButton() {
    return !data()->isMessageFromMe() && data()->canBeTranslated() ? translation_ : nullptr;
}

// Each in the font of its own language, and from the side that it is read from.
void ChatMessageIcon::write(const Ref<TesselTextFieldJXObject>& field, const std::string& markup) const {
    // Font and alignment go in before the text is measured. Without the new height the column
    // would be built from that of an earlier message.
    TextFormat format = field->textFormat();
    LanguageHelper::getChatFontForLocale(data()->lang, format, data()->messageText);
    format.align = Utilities::HasRtl(markup) ? Align::UpperRight : Align::UpperLeft;
    field->setTextFormat(format);
    field->setText(markup);
    field->setHeight(field->boundsMaxSize().y);
}

// ---- What can be done with it ----

void ChatMessageIcon::openUserActions() {
    if (!data()->user->isTutor()) ChatManager::openUserActionsWindow(*data());
}

void ChatMessageIcon::addFriend() {
    if (isOnlyDoneAtHome(Command::SEND_NEIGHBOURHOOD_REQUEST)) return;
    // Kept for the answer. The icon may have moved on to another message while the question is
    // open, and data() would then name somebody else.
    const MessagePointer message = data();
    MessageBoxUtil::askAreYouSure(
        formatText(localized("chat_add_neighbour_text"), escapeMarkup(message->user->fullName())),
        [message] { ChatManager::instance().sendNeighbourhoodRequest(*message); });
}

void ChatMessageIcon::connectToUnion() {
    if (!UnionManager::checkUnionsAvailable() || isOnlyDoneAtHome(Command::CONNECT_UNION)) return;
    const Invitation invitation(data()->messageText);
    MessageBoxUtil::askAreYouSure(
        formatText(localized("chat_connect_to_union_text"), escapeMarkup(invitation.name)), [invitation] {
            // Asked again at the time of the answer, as the player may have joined a union while
            // the question was open.
            if (player().hasUnion())
                return MessageBoxUtil::showMessage(localized("unionAlreadyConnectedMsg"));
            UnionManager::instance().sendConnect(invitation.creatorId, invitation.unionId,
                                                 UnionManager::AsRequest::yes);
        });
}

// ---- Translation ----

void ChatMessageIcon::translate() {
    if (std::exchange(isTranslating_, true)) return;
    GameContext::framesListener->add(this, &ChatMessageIcon::turnTranslateButton);
    // Say the icon is asked to translate A, then shows B and is asked again. When the text of A
    // arrives, isTranslating_ is true but the message differs, so the text is dropped. If B was
    // not asked for, isTranslating_ is false, and that alone drops it.
    const auto show = [this, message = data()](const std::string& text) {
        // By now the icon may show another one.
        if (!isTranslating_ || data() != message) return;
        endTranslation();
        constexpr size_t LINE_LENGTH = 30;
        UIContext::instance().showNotification(
            StringHelper::createMultiLineString(escapeMarkup(text), LINE_LENGTH), 0, 3);
    };
    data()->translateToMyLocale(data()->messageText, whileAlive(this, show));
}

void ChatMessageIcon::turnTranslateButton(float seconds) {
    constexpr float DEGREES_A_SECOND = 225;
    // A full turn takes 360 / 225 = 1.6 seconds at any frame rate, and fmod keeps the angle below
    // 360.
    translateIcon_->setRotationZ(std::fmod(translateIcon_->rotationZ() + DEGREES_A_SECOND * seconds, 360.0f));
}

void ChatMessageIcon::endTranslation() {
    // onRefresh and free call this without knowing whether a translation runs; if none does,
    // nothing happens. The angle goes back to 0 so that the next message finds the sign upright.
    if (!std::exchange(isTranslating_, false)) return;
    GameContext::framesListener->remove(this, &ChatMessageIcon::turnTranslateButton);
    translateIcon_->setRotationZ(0);
}

}  // namespace wrenholt
