// A speech bubble with the face of whoever speaks, as high as its text needs. The player's own figure speaks
// from the right, nearly everybody else from the left.
#pragma once

#include "guidance/dialogs/avatar_message_base.h"
#include "guidance/dialogs/dialog_message_icon_orientation.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class AvatarMessageIconBase final : public GameItemIcon<AvatarMessageBase> {
public:
    AvatarMessageIconBase() : GameItemIcon("windows/QZAvatarBubble.json", "AvatarMessageIconBase") {}

    DialogMessageIconOrientation orientation() const;
    float bubbleBackHeight() const { return back_->height(); }

    tessel::Event<> onClick;

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override { onClick.raise(); }

    Ref<IJXObject> back_, character_;
    Ref<TesselTextFieldJXObject> text_;
};

}  // namespace wrenholt
