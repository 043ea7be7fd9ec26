// The game's event hub: one event for each kind of happening. Whoever makes something happen raises its
// event, whoever cares listens, and neither knows the other:
//
//     GameContext::eventManager->onMusicVolumeChanged.add(this, &SoundManager::changeMusicVolume);
//     GameContext::eventManager->onMusicVolumeChanged.raise(volume, previousVolume);
//
// It decides nothing and survives a reload of the game, as do the handlers of owners that do.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/base/event.h"

namespace wrenholt {

class ActionsQueue;
class GameAction;
class ObjectBase;
class UIWindow;
class UserActionBase;
enum class MessageTopic : int;
struct GameLoadingState;
struct WindowEventArgs;

class GameEventManager : public Singleton<GameEventManager> {
public:
    template <class... Args>
    using Event = tessel::Event<Args...>;

    // Start and life of the game
    Event<> onPlatformWrapperReady;
    Event<> onSocialApiIninited;
    Event<const GameLoadingState&> onGameLoadingState;
    Event<const std::string&> onLocalizationLoaded;  // the locale
    Event<> onGetUserDataLoadUpdate;                 // the player's state came from the server
    Event<int64_t> onGameWakeUp;     // milliseconds away, when the game goes on without a reload
    Event<> onGameExternallyPaused;  // by the web page around the game

    // Settings. The new volume comes first, then the previous one.
    Event<float, float> onSoundVolumeChanged;
    Event<float, float> onMusicVolumeChanged;
    Event<MessageTopic> onNotificationSettingsChanged;  // the topics that are on now

    // Windows. The first two are requests, the others tell what happened.
    Event<const WindowEventArgs&> OnOpenWindow;
    Event<const WindowEventArgs&> OnWindowClose;
    Event<const WindowEventArgs&, UIWindow&> OnWindowOpeningStarted;
    Event<const WindowEventArgs&, UIWindow&> OnWindowOpened;
    Event<const WindowEventArgs&, UIWindow&> OnWindowClosed;
    Event<> OnAllWindowsClosed;

    // Commands
    Event<ActionsQueue&> onCommandAddedToQueue;
    Event<ActionsQueue&> onCommandRemovedFromQueue;
    Event<GameAction*> onStopGameAction;  // all commands were stopped after this one failed

    // The pointer over the game's field. The object is null where there is none.
    Event<float> onMouseWheel;  // a step: 1 or -1
    Event<> onUiSceneDown;      // a press on something of the interface
    Event<> onGameFieldMouseUp;
    Event<> onGameFieldMismatchedMouseUp;  // a release without a press on the field before it
    Event<> onGameFieldMouseMouseMove;
    Event<ObjectBase*> onGameFieldObjectMouseOver;
    Event<ObjectBase*> onGameFieldObjectMouseDown;
    Event<ObjectBase*> onGameFieldObjectMouseOut;
    Event<ObjectBase*> onGameFieldObjectMouseClick;
    Event<> onGameFieldMultitouchEnable;
    Event<> onGameFieldMultitouchDisable;
    Event<> onGameFieldDragStarted;  // of the field itself
    Event<> onSomeThingDragged;      // the drag of an object ended
    Event<UserActionBase*> onUserActionChanged;

    // The estate and its objects
    Event<> onLocationLoaded;
    Event<ObjectBase&> onNewObjectBaseCreated;
    Event<ObjectBase&> onMobileObjectStop;
    Event<ObjectBase&> onCallPets;         // the pet house that calls
    Event<ObjectBase&> onCallPetsPick;     // what the pets shall pick
    Event<ObjectBase&> onAddedFoodToBowl;  // the pet house with the bowl
    Event<> onDropRemovedFromScene;
    Event<> onStorageItemsUpdate;

    // The player's progress
    Event<> onTutorLoaded;
    Event<> onBaseTutorFinished;
    Event<const std::string&> onTutorFinished;  // the name of any tutorial
    Event<> onTasksUpdated;
    Event<> taskEventBaseUpdated;
    Event<> onLevelUpCompleted;
    Event<> onVipLevelUpCompleted;

    // Other players
    Event<> onNeighboursUpdated;
    Event<> onInvitablePlayersUpdated;
    Event<const std::vector<std::string>&> onAppInstalledFriendsLoaded;  // social ids of friends who play
    Event<> onAllSocialFriednsLoaded;

    // Payments and adverts
    Event<> onPaymentsApiWrapperInitialized;
    Event<> onPayerSettingsLoaded;
    Event<> onAdsStateChanged;
    Event<> onMidrollStarted;
    Event<> onMidrollClosed;  // or failed
};

}  // namespace wrenholt
