// Whoever interrupts a test ends it at once. Else the window would take the signal for the wish to close the
// game, and a test that has no game to close would go on.
#include <SDL2/SDL.h>

namespace tessel {

[[maybe_unused]] static const bool endsAtOnce = SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1") == SDL_TRUE;

}  // namespace tessel
