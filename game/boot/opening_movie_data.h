#pragma once
// A movie that opens a war or the game: downloads it and says where it lies.
#include <cstdint>
#include <functional>
#include <string>

namespace game {
class OpeningMovieData {
public:
    using Ready = std::function<void(const std::string& path, bool isCanSkip)>;
    OpeningMovieData(int32_t warId, bool isCanSkip) : warId(warId), isCanSkip(isCanSkip) {}
    OpeningMovieData(std::string movieFileName, bool isCanSkip)
        : movieFileName(std::move(movieFileName)),
          isCanSkip(isCanSkip) {}

    static int32_t GetPrologueWarId(int32_t idx); // of a chapter; -1: none
    static int32_t GetFirstWarId();
    std::string GetMaterialString() const;     // its name in the archive
    void OnStart(Ready action) const;          // the war's; nothing happens when there is no such movie
    void OnStartBootMovie(Ready action) const; // the named one

private:
    void load(const std::string& name, Ready action) const;
    int32_t warId = 0;
    std::string movieFileName;
    bool isCanSkip;
};
}
