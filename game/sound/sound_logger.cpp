/*
 * Turns each logged play into one line, puts it into the ring of its kind and then tells the
 * listener. The rings live in a single logger that is made on first use.
 */
#include "game/sound/sound_logger.h"

namespace game {
void SoundLogger::Info::add(const std::string& name) {
    // The index starts at -1, so the first line lands in place 0; a ring of 2 then fills 0, 1, 0
    // and overwrites its oldest.
    currentIndex = (currentIndex + 1) % maxNum;
    buff[size_t(currentIndex)] = name;
}
std::string SoundLogger::Info::ToString() const {
    if (currentIndex < 0) return "--------";
    std::string text;
    // Walks back from the newest; adding maxNum keeps the place from going negative: (0 - 1 + 2) %
    // 2 = 1.
    for (int32_t i = 0; i < maxNum; ++i)
        text += (i == 0 ? ">" : " ") + buff[size_t((currentIndex - i + maxNum) % maxNum)] + "\n";
    return text;
}
bool SoundLogger::Info::checkPlayLogLatest() const {
    // A ring without any play counts as not valid.
    return currentIndex >= 0 && buff[size_t(currentIndex)].find(WORD_NG) == std::string::npos;
}

static std::string lineOf(const std::string& cueSheet, const std::string& cueName, bool isValid) {
    return cueSheet + "/" + cueName + " " + (isValid ? "" : SoundLogger::WORD_NG);
}
SoundLogger& SoundLogger::Instance() {
    static SoundLogger logger;
    return logger;
}
void SoundLogger::addLogBgm(const std::string& cueSheet, const std::string& cueName, bool isValid) {
    Instance().bgmLog.add(lineOf(cueSheet, cueName, isValid));
    tell(cueSheet, cueName, isValid);
}
void SoundLogger::addLogVoice(const std::string& cueSheet, const std::string& cueName, bool isValid) {
    Instance().voiceLog.add(lineOf(cueSheet, cueName, isValid));
    tell(cueSheet, cueName, isValid);
}
void SoundLogger::addLogSe(const std::string& cueSheet, const std::string& cueName, bool isValid) {
    Instance().seLog.add(lineOf(cueSheet, cueName, isValid));
    tell(cueSheet, cueName, isValid);
}
}
