// What of an object is drawn together with others, put where it belongs. Null while there is nothing, or
// while the object is drawn by itself.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase;

Ref<IJXObject> shadowOf(ObjectBase& obj);
Ref<IJXObject> terrainMarkOf(ObjectBase& obj);
Ref<IJXObject> bedOf(ObjectBase& obj);
// The object itself. It isn't seen any more, until showBody().
Ref<IJXObject> bodyOf(ObjectBase& obj);
void showBody(ObjectBase& obj);

}  // namespace wrenholt
