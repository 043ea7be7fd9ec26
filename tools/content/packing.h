// Where each made file goes: with the program, into a bundle, or on the server by itself.
#pragma once

#include <map>
#include <set>

#include "output.h"

namespace wrenholt {

class Packing {
public:
    Packing(Output& output, Faults& faults) : output_(output), faults_(faults) {}

    // Whether what lies in this folder of a feature is served, if nothing packs it.
    static bool isServed(const std::string& folder);

    void add(MadeFile file);
    // Once all files are there.
    void finish();

    // By what the game finds them.
    std::set<std::string> bareNames() const;
    // Whether a definition or a layout may name a file so. What is packed is found by its bare name, whatever
    // folder is asked for. Of the rest the folders count, too: the game puts only the first ones before them.
    bool has(const std::string& name) const;

private:
    void claim(const MadeFile& file);
    void pack(const std::string& name, const std::vector<MadeFile>& files, Json& list);

    Output& output_;
    Faults& faults_;
    std::vector<MadeFile> packaged_;
    std::map<std::string, std::vector<MadeFile>> bundles_;
    std::map<std::string, std::string> packed_;  // bare names of the game, and the sources
    std::map<std::string, std::string> served_;  // paths on the server, and the sources
};

}  // namespace wrenholt
