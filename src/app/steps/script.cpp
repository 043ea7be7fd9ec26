/*
 * Reads a file of steps into a list of lines, each with a function that runs later on a session;
 * reading itself plays nothing. Settings are accepted only until the first line is stored. A row
 * or a "repeat" opens a block and shares its list of steps with the function already stored, so
 * the indented lines that follow still reach it.
 */
#include "app/steps/script.h"

#include <fmt/ranges.h>
#include <sstream>

#include "app/milestone.h"
#include "app/steps/session.h"
#include "app/steps/values.h"
#include "app/steps/window_bench.h"
#include "app/steps/window_row.h"
#include "app/steps/words.h"
#include "tessel/base/errors.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"
#include "tessel/storage/files.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The table is made of the rows of all plays in the file's folder.
void checkTable(const std::filesystem::path& file, PlaySession& session) {
    // Begins with all names in the catalogue and strikes out each that has a row somewhere; what
    // remains is warned of.
    session.waitForEstate();
    std::vector<std::string> missing = WindowProvider::instance().names();
    // A bare file name has an empty parent path, which is no folder to search, hence the absolute
    // path.
    for (const std::filesystem::path& play : playsIn(std::filesystem::absolute(file).parent_path()))
        for (const Script::Line& line : Script(play, {}).lines)
            std::erase(missing, line.window);
    for (const std::string& name : missing)
        logWarning("{} is in the catalogue, but has no row in the table of windows", name);
}

// Where there is no such file yet, it is written: so a chain of plays is made, one after the other.
void compareWithMilestone(const std::filesystem::path& file, PlaySession& session) {
    // Commands still in the queue could change what he has, so they are waited for before the
    // state is written or compared.
    session.waitForCommands();
    if (!std::filesystem::exists(file)) return writeMilestone(file);
    const std::vector<std::string> missing = missingFrom(file);
    if (!missing.empty()) throw StepFailed(fmt::format("he lacks {}", fmt::join(missing, ", ")));
}

class ScriptReader {
public:
    ScriptReader(Script& script, const std::filesystem::path& file) : script_(script), file_(file) {}

    // False at "quit".
    bool read(const std::string& text) {
        // Counted before anything else, so that empty lines and settings count too and the number
        // fits the file.
        where_ = fmt::format("{}:{}", file_.filename().string(), ++number_);
        try {
            Words words(text);
            // An empty line returns here and so doesn't close a block. After the first stored line
            // a word such as "size" is no longer a setting and is read as a step.
            if (words.empty() || (script_.lines.empty() && readBeginning(words))) return true;
            // Comes before the look at the indentation, so "quit" also ends the reading from
            // within a block.
            if (words.take("quit")) return false;
            if (text[0] != ' ' && text[0] != '\t') indented_.reset();
            // Everything in a block is read as a plain step. A "window" or "repeat" is not looked
            // for there, so blocks can't be nested this way.
            if (indented_)
                indented_->push_back(readStep(words));
            else if (words.take("window"))
                readRow(words, text);
            else if (words.take("repeat"))
                readRepeat(words, text);
            else if (words.take("reaches"))
                script_.lines.push_back(
                    {where_, std::string(trimmed(text)),
                     std::bind_front(compareWithMilestone, file_.parent_path() / words.rest())});
            else if (words.take("catalogue"))
                script_.lines.push_back({where_, "catalogue", std::bind_front(checkTable, file_)});
            else
                script_.lines.push_back({where_, std::string(trimmed(text)), readStep(words)});
            return true;
        } catch (const ArgumentError& error) {
            throw ArgumentError(fmt::format("{}: {}", where_, error.what()));
        }
    }

private:
    bool readBeginning(Words& words) {
        if (words.take("size")) {
            readSize(script_.options, words.word());
        } else if (words.take("state")) {
            // Paths count from the script's own folder, not from where the program was started.
            // Several states add up in the order of their lines.
            script_.options.states.push_back(file_.parent_path() / words.rest());
        } else if (words.take("developer")) {
            script_.options.developer = true;
        } else if (words.take("surprises")) {
            script_.options.undisturbed = false;
        } else if (words.take("tutorials")) {
            script_.options.tutorials = true;
        } else if (words.take("shaken")) {
            script_.options.shakenClock = static_cast<int>(words.number());
        } else if (words.take("date")) {
            // The added "Z" makes it a time in UTC, whatever the zone of the machine.
            const std::optional<WrittenDate> date = readDate(words.rest() + "Z");
            if (!date) words.refuse();
            script_.date = date->time();
        } else {
            return false;
        }
        return true;
    }

    void readRow(Words& words, const std::string& text) {
        const std::string name = words.word();
        const auto rows = std::ranges::count(script_.lines, name, &Script::Line::window);
        // Counts the rows stored so far, this one not among them: the first for ShopWindow is
        // pictured as ShopWindow, the second as ShopWindow.2.
        const std::string picture = rows == 0 ? name : fmt::format("{}.{}", name, rows + 1);
        indented_ = std::make_shared<std::vector<Step>>();
        const Step open = [name, values = words.pairs(), steps = indented_](PlaySession& session) {
            session.waitForEstate();
            // Asked when the row is played, as the block is still empty while this line is read. A
            // row with steps of its own must open the window through them; the values are then not
            // used.
            if (steps->empty()) openWindow(name, values);
            for (const Step& step : *steps)
                step(session);
        };
        const Step row = [=](PlaySession& session) {
            if (session.options().benchWindows) return measureWindow(session, name, open);
            tryWindow(session, name, open, picture);
        };
        script_.lines.push_back({where_, std::string(trimmed(text)), row, name});
    }

    // The list is new for each "repeat" and filled by the lines after it. With a count of 0 the
    // steps are read but never run.
    void readRepeat(Words& words, const std::string& text) {
        indented_ = std::make_shared<std::vector<Step>>();
        const Step all = [times = words.number(), steps = indented_](PlaySession& session) {
            for (int time = 0; time < times; time++)
                for (const Step& step : *steps)
                    step(session);
        };
        script_.lines.push_back({where_, std::string(trimmed(text)), all});
    }

    Script& script_;
    std::filesystem::path file_;
    int number_ = 0;
    std::string where_;
    std::shared_ptr<std::vector<Step>> indented_;  // below a row, or a "repeat"
};

}  // namespace

// The given options are in place before the reading begins, so what the file sets replaces them or
// adds to them. The reader works on the script while it is still being built.
Script::Script(const std::filesystem::path& file, Options given) : options(std::move(given)) {
    const std::optional<std::string> content = readFile(file);
    if (!content) throw ArgumentError("Can't read the steps in " + file.string());
    ScriptReader reader(*this, file);
    std::istringstream stream(*content);
    for (std::string line; std::getline(stream, line) && reader.read(line);) {
    }
}

// The set sorts the paths, so plays run in the same order on every machine, which a chain of
// milestones relies on. A path that is no folder is returned unchecked; if it can't be read,
// Script throws.
std::set<std::filesystem::path> playsIn(const std::filesystem::path& path) {
    if (!std::filesystem::is_directory(path)) return {path};
    std::set<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(path))
        if (file.path().extension() == ".play") files.insert(file.path());
    return files;
}

}  // namespace wrenholt
