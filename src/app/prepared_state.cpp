/*
 * Makes the state that new players begin with, by laying the given files over new_player.xml, and
 * keeps it in a temporary folder. The constructor writes the result there and points the options
 * at it; the destructor removes the folder, so the object must outlive whatever uses those
 * options.
 */
#include "app/prepared_state.h"

#include "app/options.h"
#include "core/data/xml_document.h"
#include "tessel/base/errors.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The sections of the answer go by their names, all below them by their ids.
XmlElement counterpart(const XmlElement& parent, const XmlElement& change) {
    if (parent.name() == "answer") return parent.getChildByName(change.name());
    for (const XmlElement& child : parent.childrens())
        if (change.hasAttribute("id") && child.get("id") == change.get("id")) return child;
    // An empty element counts as false. A change below a section without an id ends here, and so
    // is added as something new.
    return {};
}

void layOver(XmlElement& element, const XmlElement& changes) {
    for (const auto& [name, value] : changes.attributes())
        if (name != "replace") element.setAttribute(name, value);
    if (changes.childrens().empty() && !changes.text().empty()) element.setHtml(changes.html());
    for (const XmlElement& change : changes.childrens()) {
        XmlElement child = counterpart(element, change);
        const bool goes = change.hasAttribute("remove");
        // A bench with the id of a garden_bed takes its place rather than its attributes. The
        // exchange empties child, so that a fresh one is added below.
        if (child && (goes || change.hasAttribute("replace") || child.name() != change.name()))
            element.remove(std::exchange(child, {}));
        if (goes) continue;
        if (!child) child = element.addChild(change.name());
        layOver(child, change);
    }
}

void numberObjects(const XmlElement& answer) {
    XmlElement gameData = answer.getChildByName("game_data");
    std::vector<XmlElement> objects = answer.getChildByName("field").childrens();
    // Counts on from the highest number in use: with a last id of 10 and objects 3 and 14, two new
    // ones get 15 and 16, and 16 is stored.
    int last = gameData.get("last_game_item_id", 0);
    for (const XmlElement& object : objects)
        last = std::max(last, object.get("id", 0));
    for (XmlElement& object : objects)
        if (!object.hasAttribute("id")) object.setAttribute("id", ++last);
    gameData.setAttribute("last_game_item_id", last);
}

std::string stateFrom(const std::vector<std::filesystem::path>& files) {
    XmlElement state = newPlayersState();
    for (const std::filesystem::path& file : files)
        layOver(state, readState(file));
    // Once, after the last file; otherwise an id in a later file could meet a number just given
    // out.
    numberObjects(state);
    return state.toString();
}

}  // namespace

// Half a file would be read as far as it goes.
XmlElement readState(const std::filesystem::path& file) {
    const std::string text = readFile(file).value_or("");
    const XmlElement answer = XmlDocument::fromText(text).findElement("answer");
    if (!answer || text.find("</answer>") == text.npos)
        throw ArgumentError("There is no state in " + file.string());
    return answer;
}

XmlElement newPlayersState() {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    return readState(program.parent_path() / "content/served/assets/new_player.xml");
}

PreparedState::PreparedState(Options& options) {
    if (options.states.empty() && !options.isPlay) return;
    // Before the folder is made: if a file is no state this throws, and no destructor would run to
    // remove the folder.
    const std::string state = stateFrom(options.states);
    // mkdtemp writes the real name over the six X in place.
    std::string name = std::filesystem::temp_directory_path() / "wrenholt-XXXXXX";
    if (!mkdtemp(name.data())) throw ApplicationError("There is no room for a folder like " + name);
    folder_ = name;
    if (options.data.empty()) {
        options.data = folder_ / "data";
        options.keepsData = false;
    }
    options.newPlayer = folder_ / "new_player.xml";
    writeFile(options.newPlayer, state);
}

PreparedState::~PreparedState() {
    if (folder_.empty()) return;
    // With an error code remove_all reports failure without throwing, which a destructor must not
    // do.
    std::error_code ignored;
    std::filesystem::remove_all(folder_, ignored);
}

}  // namespace wrenholt
