/*
 * Steps through a list of messages, either as one big panel whose text and picture are replaced or
 * as bubbles handed to an AvatarMessagesPanel. The button, the panel, the bubbles and the shadow
 * all lead to the same handler, which moves currentMessageIndex_ on. The callbacks are read from
 * the parameters before the window shows and are given up when it leaves the scene.
 */
#include "guidance/dialogs/windows/avatar_message_window.h"

#include <sstream>

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "guidance/dialogs/dialog_base_item.h"
#include "objects/model/item_meta.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

constexpr float CHARACTER_BIG_IMAGE_WIDTH = 414, CHARACTER_BIG_IMAGE_HEIGHT = 456;
constexpr float BUBBLE_BACK_MIN_HEIGHT = 190, BUBBLE_BORDERS_HEIGHT = 60;
constexpr float IMAGE_Y_CORRECTION = 50;

// Splits the names at commas and keeps blanks as they are, so "A,B" gives two names. A dialog
// without an item, such as the default id -1 may be, gives none.
std::vector<std::string> windowsThatStayVisible(const DialogBaseItem& dialog) {
    std::vector<std::string> names;
    std::istringstream list(dialog.meta() ? dialog.meta()->hideWinExclusionNames() : "");
    for (std::string name; std::getline(list, name, ',');)
        names.push_back(name);
    return names;
}

}  // namespace

AvatarMessageWindow::AvatarMessageWindow()
    : UIWindow({.resourcePath = "windows/QZAvatarMessageWindow.json",
                .cacheable = false,
                .needPlaySoundClose = false,
                .needHideOtherWindowsOnShow = true}) {}

void AvatarMessageWindow::initWindowResources() {
    continueButton_ = setupButton("ContinueButton", &AvatarMessageWindow::buttonContinueHandler,
                                  GameContext::text->get("btnContinue"));
    continuePin_.pin(continueButton_, loadedView(), ElementHorizontalPosition::RightCorner,
                     ElementVerticalPosition::BottomCorner);
    getChild("MessagePanel")->onMouseClick.add(this, &AvatarMessageWindow::buttonContinueHandler);
    bubbles_.emplace(getChild("AvatarBubbleMessageAnchor"), continueButton_->height());
    bubbles_->onClick.add(this, &AvatarMessageWindow::buttonContinueHandler);
}

void AvatarMessageWindow::initBeforeShow() {
    const ParametersCollection& given = parameters();
    // Parameters that are not given leave mode_ and dialogID_ at their defaults: the bubbles, and
    // -1 for no dialog.
    messages_ = given.get<AvatarMessages>("messages");
    mode_ = given.get("mode", mode_);
    dialogID_ = given.get("dialogID", dialogID_);
    completeCallback_ = given.get<std::function<void(int)>>("completeCallback");
    continueCallback_ = given.get<std::function<void()>>("continueCallback");
    closeCallback_ = given.get<std::function<void()>>("closeCallback");
    settings_.hideWindowsExclusionNames = windowsThatStayVisible({dialogID_});

    currentMessageIndex_ = 0;
    getChild("BigMessagePanel")->setActive(mode_ == DialogMode::MODE_IMPORTANT_MES);
    showNextMessage();
}

void AvatarMessageWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    continuePin_.alignInSafeArea();
}

void AvatarMessageWindow::buttonContinueHandler() {
    // Called through a copy, because the callback may close the window, and
    // onWindowRemoveFromScene() clears the member while it would still be running. For the same
    // reason the next line looks whether the window is still open.
    if (const std::function<void()> onContinue = continueCallback_) onContinue();
    if (isOpened() && !isClosing()) showNextMessage();
}

void AvatarMessageWindow::showNextMessage() {
    // With two messages the index goes to 1 on opening and to 2 on the first tap, and the second
    // tap closes the window. An empty list closes it at once.
    const bool hasMore = currentMessageIndex_ < messages_.size();
    loadedView()->setActive(hasMore);
    if (!hasMore) return closeWindow();
    // The index moves only when a message is really shown. A tap while a bubble loads or slides is
    // dropped, and the message waits for the next tap.
    if (mode_ == DialogMode::MODE_IMPORTANT_MES)
        showBigMessage(messages_[currentMessageIndex_++]);
    else if (bubbles_->canPush())
        bubbles_->push(messages_[currentMessageIndex_++]);
}

void AvatarMessageWindow::showBigMessage(const AvatarMessageBase& message) {
    const auto text = getTextField("MessageText");
    text->setText(message.text());
    text->setHeight(text->boundsMaxSize().y);
    // A text 100 high gives 160 and is raised to 190; one 200 high gives 260. The picture then
    // sits at (260 - 456) / 2 + 50 = -48.
    const float height = std::max(text->height() + BUBBLE_BORDERS_HEIGHT, BUBBLE_BACK_MIN_HEIGHT);
    getChild("MessagePanel")->setHeight(height);

    bigPicture_.show(message.imageUrl(IconType::Big), getChild("CharacterAnchor"),
                     {CHARACTER_BIG_IMAGE_WIDTH, CHARACTER_BIG_IMAGE_HEIGHT});
    const Ref<IJXObject> character = getChild("CharacterPanel");
    character->setY((height - CHARACTER_BIG_IMAGE_HEIGHT) / 2 + IMAGE_Y_CORRECTION);
    setTooltip(character, message.avatarName());
}

void AvatarMessageWindow::onWindowRemoveFromScene() {
    // Empties the panel but keeps it, as this is the panel's reset() and not that of the optional.
    bubbles_->reset();
    continueCallback_ = nullptr;
    // Everything is taken out of the members before anything is called, so a callback that leads
    // back here finds nothing to run a second time. Completion comes before closing.
    const int dialogID = std::exchange(dialogID_, -1);
    const auto onComplete = std::exchange(completeCallback_, nullptr);
    const auto onClose = std::exchange(closeCallback_, nullptr);
    if (onComplete) onComplete(dialogID);
    if (onClose) onClose();
}

}  // namespace wrenholt
