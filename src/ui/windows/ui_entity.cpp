/*
 * Makes the root display object and hands it to the constructor that hides it.
 */
#include "ui/windows/ui_entity.h"

#include "display/objects/tessel_ui_jx_object.h"

namespace wrenholt {

UIEntity::UIEntity(const std::string& name) : UIEntity(IJXObject::make<TesselUIJXObject>(name + "Root")) {}

}  // namespace wrenholt
