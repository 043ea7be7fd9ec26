// The five faces of an achievement's card, one for each state. Each shows the name and the picture.
#pragma once

#include "economy/rewards/achievements/windows/achievement_icons.h"
#include "ui/controls/multipart_text_field.h"

namespace wrenholt {

// Declared only, because the card's header includes this one to own the containers.
class AchievementsListItemIcon;

// The base of the faces. The card owns its containers and they refer back to it, so a container
// must not outlive its card. As an IParentPanel it is also the parent of the reward panel that
// some faces hold.
class AchievementContainer : public tessel::Trackable, public IParentPanel {
public:
    AchievementContainer(AchievementsListItemIcon& card, std::string_view viewName);

    bool isActive() const override { return view_->active(); }
    Ref<IJXObject> resourceView() const override { return view_; }
    void setActive(bool active) { view_->setActive(active); }
    // Shows its card's achievement.
    void refresh();

protected:
    // Called last in refresh, when the name and the picture are in place. A face that adds nothing
    // leaves it empty.
    virtual void onRefresh() {}

    AchievementIconData& achievement() const;
    // These two turn the card over, and back.
    void askForHelp();
    void endHelp();
    void showRewards(AchievementRewardPanel& rewards) const;
    // Called once from the constructor of a face with rewards. It ties the panel to the anchor and
    // arrows that showRewards then relies on.
    void attachRewards(AchievementRewardPanel& rewards) const;

    AchievementsListItemIcon& card_;
    Ref<IJXObject> imageAnchor_;
    ImageItem image_;

private:
    static constexpr Size ICON_IMAGE_SIZE{185, 185};

    // The child view this face lives in. The card activates the one that fits its state and
    // deactivates the others.
    Ref<IJXObject> view_;
};

// Shown for ACTIVE: progress, rewards, and a button to collect them once the count is reached.
class ActiveAchievementContainer : public AchievementContainer {
public:
    explicit ActiveAchievementContainer(AchievementsListItemIcon& card);

private:
    static constexpr std::string_view COLOR_READY = "#84a500", COLOR_NOT_READY = "#f41a05";

    void onRefresh() override;
    void collect();

    // Has two parts, the current count and the required one with its slash, so that one can be
    // coloured alone.
    MultipartTextField counter_;
    AchievementRewardPanel rewards_{*this};
};

// Shown for NEED_HELP, as the other side of the active face. It keeps its own reward panel, since
// each panel is attached to the views of one face.
class InfoAchievementContainer : public AchievementContainer {
public:
    explicit InfoAchievementContainer(AchievementsListItemIcon& card);

private:
    void onRefresh() override;
    void search();

    AchievementRewardPanel rewards_{*this};
};

class LockedAchievementContainer : public AchievementContainer {
public:
    explicit LockedAchievementContainer(AchievementsListItemIcon& card);

private:
    void onRefresh() override { image_.view()->applyGreyFilter(); }
};

// Shown for LOCKED_NEED_HELP. It writes out the reason that LockedAchievementContainer gives as a
// tooltip.
class LockedInfoAchievementContainer : public AchievementContainer {
public:
    explicit LockedInfoAchievementContainer(AchievementsListItemIcon& card);

private:
    void onRefresh() override;
};

class CompleteAchievementContainer : public AchievementContainer {
public:
    explicit CompleteAchievementContainer(AchievementsListItemIcon& card);
};

}  // namespace wrenholt
