#pragma once
// The game as an application: where its data lie, and its end.
#include <functional>
#include <string>

namespace game {
struct Application {
    static const std::string& persistentDataPath(); // the data folder; the same for the whole run
    static void Quit();                             // with exit code 0; ends the current frame first

    struct PlayerPrefs {
        // Texts by key, each in a file of its own that is written at once.
        struct File {
            static std::string GetString(const std::string& key, const std::string& defaultValue);
            static void SetString(const std::string& key, const std::string& value);
            static void DeleteKey(const std::string& key);
            static void Save() {}
        };
    };
};
}
