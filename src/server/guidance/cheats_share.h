// What the server does for a developer's "developer_cheat". That nobody else gets so far is the command's own
// rule. A feature's cheat is a row in the table of cheats_share.cpp; whatever it changes, the answer tells.
#pragma once

namespace wrenholt {

class GameAction;
class XmlElement;

// Some change the estate as it is stored. The client sees that when it is loaded anew.
using FieldEdit = void (*)(XmlElement& field, const XmlElement& firstField);
// Null for every other command.
FieldEdit fieldEditOf(const GameAction& action);

}  // namespace wrenholt
