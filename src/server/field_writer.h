// Writes what stands on the player's estate, and what still waits there under the fog.
#pragma once

namespace wrenholt {

class XmlElement;

void writeField(XmlElement& field);

}  // namespace wrenholt
