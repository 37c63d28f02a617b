#pragma once
// The latest plays, for developers: a short ring of lines each for music, voices and sound effects.
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace game {
class SoundLogger final {
public:
    class Info { // a ring of lines
    public:
        explicit Info(int32_t maxNum) : buff(size_t(maxNum), "--------"), maxNum(maxNum) {}
        void add(const std::string& name);
        std::string ToString() const; // the newest first
        bool checkPlayLogLatest() const;

    private:
        std::vector<std::string> buff;
        int32_t currentIndex = -1, maxNum;
    };
    static constexpr const char* WORD_NG = ":NG"; // marks a play that failed

    static SoundLogger& Instance();
    static void addLogBgm(const std::string& cueSheet, const std::string& cueName, bool isValid);
    static void addLogVoice(const std::string& cueSheet, const std::string& cueName, bool isValid);
    static void addLogSe(const std::string& cueSheet, const std::string& cueName, bool isValid);
    static std::string getLogBgm() { return Instance().bgmLog.ToString(); }
    static std::string getLogVoice() { return Instance().voiceLog.ToString(); }
    static std::string getLogSe() { return Instance().seLog.ToString(); }
    static bool isValidLatest(const Info& info) { return info.checkPlayLogLatest(); } // it played

    Info bgmLog{2}, voiceLog{5}, seLog{16};

    // Interface sounds are in no ring. Whoever listens hears of them, too, and of cues that no sheet has.
    std::function<void(const std::string& cueSheet, const std::string& cueName, bool isValid)> listener;
    static void tell(const std::string& cueSheet, const std::string& cueName, bool isValid) {
        if (auto& listener = Instance().listener) listener(cueSheet, cueName, isValid);
    }
};
}
