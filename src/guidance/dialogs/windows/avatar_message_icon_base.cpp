/*
 * Lays out one speech bubble in three steps: the speaker decides the side, the text decides the
 * height of the bubble, and that height decides where the face sits. AvatarMessagesPanel reuses
 * bubbles, so each refresh sets all of this anew.
 */
#include "guidance/dialogs/windows/avatar_message_icon_base.h"

#include "objects/model/item_meta.h"

namespace wrenholt {

DialogMessageIconOrientation AvatarMessageIconBase::orientation() const {
    // A message without an avatar is looked up as id 0.
    switch (data().avatar() ? data().avatar()->id : 0) {
        case CharactersHelper::DEFAULT_CHARACTER_FEMALE_ID:
        case CharactersHelper::DEFAULT_CHARACTER_MALE_ID:
        case CharactersHelper::DEFAULT_CHARACTER_ID:
        case CharactersHelper::WINTER_RIZOD_ID:
            return DialogMessageIconOrientation::RIGHT;
        default:
            return DialogMessageIconOrientation::LEFT;
    }
}

void AvatarMessageIconBase::initResourcesIcon() {
    back_ = getChild("FirstMessagePanel");
    text_ = getTextField("FirstMessageText");
    character_ = getChild("CharacterPanel");
    setImageHolder(getChild("CharacterAnchor"));
    setMouseOverObject(loadedView());
    // With a hint of its own, the face keeps its clicks from the bubble.
    character_->onMouseClick.add(this, [this] {
        if (!isClickWasSuppressedFor(character_)) sendMouseClick();
    });
}

void AvatarMessageIconBase::onRefresh() {
    constexpr float IMAGE_CORRECTION = 30, BUBBLE_BORDERS = 30, BUBBLE_MIN_HEIGHT = 150;
    constexpr float outline = 20;  // of the bubble's picture, with its shadow
    // The bubble is mirrored, and its text once more.
    const float side = orientation() == DialogMessageIconOrientation::RIGHT ? -1.0f : 1.0f;
    // The 1 for the left is written too, since a reused bubble may still be mirrored from its last
    // speaker.
    view()->setScaleX(side);
    text_->setScaleX(side);
    text_->setText(data().text());
    text_->setHeight(text_->boundsMaxSize().y);
    // A text 60 high gives 60 + 30 + 20 = 110 and is raised to 150; one 200 high gives 250.
    back_->setHeight(std::max(text_->height() + BUBBLE_BORDERS + outline, BUBBLE_MIN_HEIGHT));

    loadImage(data().imageUrl(IconType::TutorWindow), {220, 226});
    character_->setY((back_->height() - imageHolder()->height()) / 2 + IMAGE_CORRECTION);
    setTooltip(character_, data().avatarName(), {Align::LowerLeft, 1});
}

}  // namespace wrenholt
