// Who may stand on the same tile, as the definitions of items say.
#pragma once

namespace wrenholt {

class ObjectBase;

// Whether what stands there lets `obj` share its tiles.
bool isConnectingWith(const ObjectBase& standing, const ObjectBase& obj);

}  // namespace wrenholt
