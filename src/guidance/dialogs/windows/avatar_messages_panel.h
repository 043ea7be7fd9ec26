// A conversation as a column of speech bubbles around the middle of the screen. A new one comes in below and
// pushes the others up; those near the top turn pale, and the oldest leave when the column no longer fits.
// The newest always stays.
#pragma once

#include "guidance/dialogs/windows/avatar_message_icon_base.h"

namespace wrenholt {

class AvatarMessagesPanel final : public UIEntity {
public:
    // The column keeps clear of the button below it.
    AvatarMessagesPanel(const Ref<IJXObject>& anchor, float continueButtonHeight);

    // Not while a bubble loads or moves.
    bool canPush() const;
    void push(const AvatarMessageBase& message);
    void reset();

    tessel::Event<> onClick;  // on any bubble

private:
    using Bubble = AvatarMessageIconBase;

    Bubble& getFreeDialogView();
    void freeIcon(Bubble& bubble);

    void alignIcons();
    void dismissOldest();
    void showNewest(Bubble& bubble);
    float iconsCurrentHeight() const;
    // The upper edge of the screen, less so many units, as the panel measures it.
    float belowScreenTop(float units) const;

    float continueButtonHeight_;
    std::vector<std::unique_ptr<Bubble>> allIcons_;
    std::vector<Bubble*> column_;  // the oldest first
    std::vector<Bubble*> cashedIcons_;
};

}  // namespace wrenholt
