// Two players deal with each other by the buttons of the unions' windows alone.

#include <gmock/gmock.h>

#include "guidance/cheats/cheat_manager.h"
#include "social/unions/union_manager.h"
#include "support/two_players.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

struct MembersWindows : TwoPlayers {
    // This grows the first player only. Whoever comes by playAs() for the first time has to grow
    // on his own.
    MembersWindows() { grow(); }

    void grow() {
        CheatManager::instance().performCustomCommand("setUserLevel", {"10"});
        CheatManager::instance().performCustomCommand("addItem", {"coins", "5000"});
        settle();
    }
    static UnionPointer own() { return UnionManager::instance().playerUnion(); }
    // Climbs to the root and stops at the first view that isn't active, so a hidden parent hides
    // all that is in it. An empty view counts as shown, so this doesn't tell whether a view
    // exists.
    static bool isShown(Ref<IJXObject> view) {
        while (view && view->active())
            view = view->parent();
        return !view;
    }
    // Once it is there and shown. Of a row of a list, if it is named.
    void tap(Windows::Name window, std::string_view name, std::string_view row = {}) {
        Ref<IJXObject> button;
        game.runUntil([&] {
            // The window may still be opening. Until it is there the game just runs on.
            UIWindow* opened = WindowsManager::instance().getOpenedWindowInstance(window);
            if (!opened) return false;
            const Ref<IJXObject> view = opened->loadedView();
            // A window can hold several views of one name, of which hidden ones are passed over.
            // If more than one is shown, the last is taken.
            for (const Ref<IJXObject>& found :
                 (row.empty() ? view : view->findChildByName(row))->findAllChildsByName(name))
                if (isShown(found)) button = found;
            return static_cast<bool>(button);
        });
        // The click is raised on the button itself and doesn't go through the mouse. That
        // isShown() held is all that says a player could have pressed it.
        button->onMouseClick.raise(*button, 0, 0);
        game.run(0.5);
        settle();
    }
    // The union window has to be open already, as nothing here waits for it.
    static Ref<IJXObject> inUnionWindow(std::string_view name) {
        return WindowsManager::instance()
            .getOpenedWindowInstance(Windows::UnionWindow)
            ->loadedView()
            ->findChildByName(name);
    }
    static void openTab(const char* tab) { UnionManager::instance().openUnionWindow({{"tab", tab}}); }
};

TEST_F(MembersWindows, letPeopleAskVoteAcceptPromoteAndRemove) {
    openTab("create_union");
    tap(Windows::UnionWindow, "UnionTypeRightArrow");
    tap(Windows::UnionWindow, "EmblemImageRightArrow");
    tap(Windows::UnionWindow, "CreateUnionButton");
    ASSERT_TRUE(own());
    EXPECT_TRUE(own()->isClosedUnion());
    // One tap on an arrow is one step: from the open type to the closed one, and to the image with
    // index 1.
    EXPECT_EQ(own()->emblem.imageIndex(), 1);
    EXPECT_EQ(own()->unionDescription(), "") << "the hint is none";
    // Kept as plain strings, because player() and own() mean somebody else after playAs().
    const std::string ann = player().farmID(), id = own()->unionId;

    const std::string ben = playAs("Ben");
    grow();
    // The numbers are how many requests he must have after each round. The union is closed, so he
    // can't simply enter, and asking twice leaves one request.
    for (const size_t requests : {1, 1}) {  // the second time he is only told so
        UnionManager::instance().getUnionInfo(id, ann);
        tap(Windows::UnionInfoWindow, "SendRequestButton");
        game.run(1);
        EXPECT_EQ(UnionManager::instance().mailRequestsData.size(), requests);
    }

    playAs("Ann");
    openTab("union_candidates");
    tap(Windows::UnionWindow, "CandidateLikeButton");
    EXPECT_EQ(GameUser::get(ben).unionLike, 1);
    // The first name has a space of its own. The line may break between the two names but not
    // there.
    GameUser::get(ben).profile().setFirstName("Mary Ann");
    GameUser::get(ben).profile().setLastName("Smith");
    // The window doesn't follow a change made straight in the profile, so it is told to read the
    // names again.
    WindowsManager::instance().refreshOpened();
    EXPECT_EQ(inUnionWindow("CandidateNameText").as<TesselTextFieldJXObject>()->text(), "Mary Ann\nSmith");
    tap(Windows::UnionWindow, "CandidateAcceptButton");
    EXPECT_TRUE(GameUser::get(ben).isUnionBeginner());

    openTab("union_info");
    // The taps below find Ben by the row with index 1, which holds only while he is the last of
    // two.
    ASSERT_EQ(own()->unionActiveUsers().back()->farmID(), ben);
    tap(Windows::UnionWindow, "MemberRoleAnchor", "UnionMembersListItemIcon1");
    EXPECT_TRUE(isShown(inUnionWindow("ChangeUnionRoleContainer")));
    // The members are ordered by score. With 1000 Ben moves above Ann and with 0 below her again,
    // and each time the open choice of roles has to close, or it would apply to whoever is in that
    // row now.
    for (const int score : {1000, 0}) {  // he overtakes the owner, and falls back
        GameUser::get(ben).unionScore = score;
        WindowsManager::instance().refreshOpened();
        EXPECT_FALSE(isShown(inUnionWindow("ChangeUnionRoleContainer"))) << "over somebody else's row";
    }
    tap(Windows::UnionWindow, "MemberRoleAnchor", "UnionMembersListItemIcon1");
    // The row with index 2 is the role of CEO, as the check below shows.
    tap(Windows::UnionWindow, "UnionRolesListItemIcon2");
    game.run(1);
    EXPECT_EQ(own()->getCeoId(), ben);

    playAs("Ben");
    // Ben's game has started anew, so he knows of his role from the server and not from what Ann
    // did in her window.
    EXPECT_TRUE(player().isUnionCeo());
    playAs("Ann");
    openTab("union_info");
    tap(Windows::UnionWindow, "DeleteMemberFromUnionButton", "UnionMembersListItemIcon1");
    game.run(1);
    EXPECT_EQ(own()->unionActiveUsers().size(), 1);
    playAs("Ben");
    EXPECT_FALSE(player().hasUnion());
}

TEST_F(MembersWindows, offerWhateverWayThereIsIntoAUnion) {
    using Names = std::set<std::string>;
    // The player is at level 10 and a union holds 12. Level 10 is enough for a minimum of 10,
    // while 11 leaves just the disabled button. In the third case all 12 places are taken, and he
    // is offered to ask although the union is open.
    const struct {
        UnionType type;
        int minimumLevel, members;
        Names buttons;
    } cases[] = {
        {UnionType::OPEN_UNION_TYPE, 8, 3, {"EnterButton"}},
        {UnionType::OPEN_UNION_TYPE, 11, 3, {"DisableEnterButton"}},
        {UnionType::OPEN_UNION_TYPE, 10, 12, {"EnterButton", "SendRequestButton"}},
        {UnionType::CLOSE_UNION_TYPE, 10, 3, {"SendRequestButton"}},
        {UnionType::CLOSE_UNION_TYPE, 11, 3, {"DisableSendRequestButton"}},
    };
    for (const auto& [type, minimumLevel, members, buttons] : cases) {
        // The union is made by hand and given to the window, so no server has to have one like it.
        const auto offered = std::make_shared<Union>("4711", "1");
        offered->unionType = type;
        offered->unionMemberMinLevel = minimumLevel;
        offered->membersCount = members;
        offered->maxMembers = 12;
        UnionManager::instance().openUnionInfoWindow(offered);
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::UnionInfoWindow); });
        const UIWindow& window =
            *WindowsManager::instance().getOpenedWindowInstance(Windows::UnionInfoWindow);
        // All four names are looked up and the sets compared, so a button too many fails the test
        // as well as one that is missing.
        Names shown;
        for (const char* name :
             {"EnterButton", "DisableEnterButton", "SendRequestButton", "DisableSendRequestButton"})
            if (isShown(window.loadedView()->getChild(name))) shown.insert(name);
        EXPECT_EQ(shown, buttons) << minimumLevel << " " << members;
    }
}

}  // namespace
}  // namespace wrenholt
