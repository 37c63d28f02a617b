#pragma once
// Puts new master data in the place of the old ones, and reads what is installed. Any thread can run it.
//
// The data and their version are two files that must change together. New ones are first written beside them; once the
// new version file is there they count, and whatever ends the game in between, the next start finishes the work.
#include <functional>
#include <string>

namespace game {
struct MasterDataInstall {
    std::string data, version;   // the two files
    std::string newData = {};    // a file with new ones, which goes; empty when there are none
    std::function<std::string(std::string_view data)> newVersion = {}; // what their version file will hold

    std::string run() const; // gives the data; a failure when there are none, or no room for them
    void finish() const;     // what an earlier run was cut off in
};
}
