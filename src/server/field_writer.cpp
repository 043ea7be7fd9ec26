#include "server/field_writer.h"

#include "core/config/dynamic_config.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "objects/model/object_base.h"
#include "objects/model/pseudo_fog_item.h"

namespace wrenholt {

void writeField(XmlElement& field) {
    // An item may be missing from the definitions for a while; the player has his things back when it
    // returns.
    std::string asBefore;
    for (const XmlElement& element : field.childrens())
        if (!GameContext::dynamicConfig->getItemMetaByName(element.name())) asBefore += element.toString();
    for (const auto& [id, item] : GameContext::world->objects.objectsFogItems)
        asBefore += item->toldAs();
    field.setHtml(asBefore);
    for (const auto& [id, object] : GameContext::world->objects.objects) {
        if (id < 0) continue;                     // every client makes these by itself
        if (object->inProcessRemoving) continue;  // it is only still seen
        XmlElement element = field.addChild(object->itemName());
        element.setAttribute("id", id);
        object->saveObjectInfo(element);
        // What was covered holds up the land behind it for as long as it stands.
        if (object->fogItem) element.setAttribute("is_fog_object", "true");
    }
}

}  // namespace wrenholt
