// Where every part of the game finds the services that there is one of. The loader fills it once at the
// start; a reload of the game replaces nothing. It owns nothing: the loader, the game and the singletons do.
// Whoever builds a service adds its field here.
#pragma once

#include "tessel/base/event.h"

namespace wrenholt {

class AnimationFactory;
class ApiManager;
class DynamicConfig;
class FrameSheduler;
class GameEventManager;
class LocalizationManager;
class LocalStorageProvider;
class LogKeeper;
class ResolutionProvider;
class ResourceManager;
class SoundManager;
class TesselGameObjectProvider;
class TesselUrlTransportProvider;
class World;
class World3D;

struct GameContext {
    static inline LogKeeper* logKeeper = nullptr;
    // Raised once a frame with the frame's time in seconds.
    static inline tessel::Event<float>* framesListener = nullptr;
    // Raised once a frame when lines can be drawn over the world.
    static inline tessel::Event<>* renderListener = nullptr;
    static inline FrameSheduler* frameSheduler = nullptr;
    static inline GameEventManager* eventManager = nullptr;
    static inline LocalStorageProvider* localStorageProvider = nullptr;
    static inline ResolutionProvider* resolutionProvider = nullptr;
    static inline TesselUrlTransportProvider* transportProvider = nullptr;
    static inline ResourceManager* resourceManager = nullptr;
    static inline ApiManager* apiManager = nullptr;
    static inline DynamicConfig* dynamicConfig = nullptr;
    static inline LocalizationManager* text = nullptr;
    static inline SoundManager* sound = nullptr;
    static inline TesselGameObjectProvider* gameObjectProvider = nullptr;
    static inline AnimationFactory* animationFactory = nullptr;
    // The estate, and the same as it is seen. Null before the game starts for the first time; the server
    // never sees it.
    static inline World* world = nullptr;
    static inline World3D* world3D = nullptr;
};

}  // namespace wrenholt
