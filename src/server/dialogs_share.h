// The order of dialogs is the server's.
#pragma once

namespace wrenholt {

class GameAction;

void bringNextDialog(GameAction& action);

}  // namespace wrenholt
