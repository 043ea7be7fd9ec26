/*
 * Keeps one list of the elements that the features add, and works from it at three points:
 * bringSharedElements() runs before a request's commands, sharedElementsAfter() writes the
 * elements that the commands call for, and isSharedElement() recognises their names. The list is
 * built at the first call and isn't changed afterwards.
 */
#include "server/shared_elements.h"

#include "core/commands/command.h"
#include "core/data/xml_element.h"
#include "server/game_request.h"
#include "server/pages/portal_pages.h"

namespace wrenholt {

static const SharedElements& sharedElements() {
    static const SharedElements all = [] {
        SharedElements elements = {PortalPages::verificationElement()};
        addGiftsElements(elements);
        addNeighboursElements(elements);
        addRatingsElements(elements);
        addUnionsElements(elements);
        return elements;
    }();
    return all;
}

void bringSharedElements() {
    for (const SharedElement& shared : sharedElements())
        if (shared.bring) shared.bring();
}

bool isSharedElement(std::string_view name) {
    return std::ranges::count(sharedElements(), name, &SharedElement::name) > 0;
}

std::string sharedElementsAfter(const GameRequest& request) {
    const std::string command = request.command();
    const bool tellsAll = command == Command::GET_USER_DATA || command == Command::CHANGE_USER_FIELD ||
                          command == Command::REFRESH_DAY_DATA;
    std::string text;
    for (const SharedElement& shared : sharedElements()) {
        // An element that names no commands has nothing to match here, so it is told only with the
        // three commands above.
        if (!tellsAll && std::ranges::none_of(shared.commands, std::bind_front(&GameRequest::has, &request)))
            continue;
        XmlElement element(shared.name);
        shared.write(element);
        text += element.toString();
    }
    return text;
}

}  // namespace wrenholt
