/*
 * Turns the request for a top's file into XML. A name that ends in "unions" goes on to
 * unionsTop(); any other is looked up among the players' scores, and each row becomes a "user"
 * element that Cards describes.
 */
#include "server/pages/tops_page.h"

#include "core/data/xml_element.h"
#include "server/pages/union_pages.h"
#include "server/social/cards.h"
#include "server/social/scores.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

std::string topsPage(Players& players, const tessel::HttpRequest& request) {
    constexpr int TOP_LENGTH = 300;
    constexpr std::string_view UNIONS = "unions";
    const std::string file = request.path.substr(TOPS_PATH.size());
    const std::string name = file.substr(0, file.rfind(".xml"));
    if (name.ends_with(UNIONS)) {
        // "win_cup_unions" leaves "win_cup". Plain "unions" leaves nothing: no character is found,
        // and npos + 1 is 0.
        const std::string_view top = std::string_view(name).substr(0, name.size() - UNIONS.size());
        return unionsTop(players, top.substr(0, top.find_last_not_of('_') + 1), request.header("Host"));
    }
    // A contest's score is called like all of its series.
    const std::string scoreName = name.substr(0, name.find_last_not_of("0123456789_") + 1);

    // One Cards for all rows, made for the host by which the client called.
    const Cards cards(players, request.header("Host"), 0);
    XmlElement users("game_users");
    for (const tessel::Json& row : Scores::top(players, name, TOP_LENGTH)) {
        XmlElement user = users.addChild("user");
        cards.describe(user, row);
        user.setAttribute("social_id", row["farm_id"]);
        user.setAttribute("social_platform", "LOCAL");
        user.setAttribute(scoreName, row["score"]);
    }
    return users.toString();
}

}  // namespace wrenholt
