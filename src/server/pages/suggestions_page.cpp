#include "server/pages/suggestions_page.h"

#include "core/data/xml_element.h"
#include "server/players.h"
#include "tessel/data/gzip.h"

namespace wrenholt {

std::string suggestionsPage(Players& players, const tessel::HttpRequest&) {
    XmlElement users("game_users");
    for (const tessel::Json& card :
         players.run("SELECT farm_id FROM cards WHERE can_be_invited ORDER BY seen_at DESC LIMIT 500"))
        users.addChild("user").setAttribute("farm_id", card["farm_id"]);
    return tessel::gzip(users.toString());
}

}  // namespace wrenholt
