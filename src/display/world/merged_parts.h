// What of an object is drawn together with others, put where it belongs. Null while there is nothing, or
// while the object is drawn by itself.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase;

Ref<IJXObject> shadowOf(ObjectBase& obj);
Ref<IJXObject> terrainMarkOf(ObjectBase& obj);
Ref<IJXObject> bedOf(ObjectBase& obj);
// The object itself, which is hidden while a mesh shows it.
Ref<IJXObject> bodyOf(ObjectBase& obj);
void hideBody(ObjectBase& obj);
void showBody(ObjectBase& obj);

}  // namespace wrenholt
