// The server's time: the device's clock and what the last reply said it was off by.
#include "engine/core/world.h"
#include "game/masterdata/balance_config.h"
#include "game/net/network_manager.h"
#include <cstdlib>
#include <ctime>

namespace game {
namespace {
constexpr int64_t Hour = 3600, Day = 24 * Hour;
constexpr int64_t ServerZone = 8 * Hour;

struct ServerTime {
    int64_t offset = 0;   // server less device
    int64_t last = 0;     // as the last reply said
    uint64_t frame = 0;   // in which `now` was asked for
    int64_t now = 0;      // of the present frame; 0: not asked yet
    bool isWrong = false; // the limit was passed; holds until the next start
};
ServerTime state;

int64_t deviceTime() { return engine::world().clock.date(); }
int64_t toLocal(int64_t time) { // what the player's calendar shows, counted as if it were UTC
    std::time_t seconds = time;
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return time + parts.tm_gmtoff;
}
NetworkManager::Date date(int64_t seconds) { return NetworkManager::Date(std::chrono::seconds(seconds)); }
}

int64_t serverTime() { return NetworkManager::getTime(); }

int64_t NetworkManager::getTime() {
    auto frame = engine::world().clock.frame;
    if (!state.now || state.frame != frame) state.now = deviceTime() + state.offset;
    state.frame = frame;
    return state.now;
}
int64_t NetworkManager::getTime(Date date) { return date.time_since_epoch().count(); }

NetworkManager::Date NetworkManager::getDateTime() { return date(getTime()); }
NetworkManager::Date NetworkManager::getDateTime(int64_t time) { return date(time); }
NetworkManager::Date NetworkManager::getLocalDateTime() { return date(getLocalTime()); }
NetworkManager::Date NetworkManager::getLocalDateTime(int64_t time) { return date(toLocal(time)); }
int64_t NetworkManager::getLocalTime() { return toLocal(deviceTime()) + state.offset; }
NetworkManager::Date NetworkManager::getServerDateTime() { return getServerDateTime(getTime()); }
NetworkManager::Date NetworkManager::getServerDateTime(int64_t time) { return date(time + ServerZone); }

// Rules ask which day it is on the server, wherever the player lives.
static int64_t trueMoment(std::chrono::local_seconds shown) { return NetworkManager::getTime(shown) - ServerZone; }

int64_t NetworkManager::getTodayStartTime() {
    return trueMoment(std::chrono::floor<std::chrono::days>(getServerDateTime()));
}
int64_t NetworkManager::getNextDayTime() { return getTodayStartTime() + Day; }
int64_t NetworkManager::getNextDayTime(int32_t hour) {
    auto next = getTodayStartTime() + hour * Hour;
    return getTime() >= next ? next + Day : next;
}
int64_t NetworkManager::getNextMonthTime() {
    using namespace std::chrono;
    year_month_day today(floor<days>(getServerDateTime()));
    return trueMoment(local_days((today.year() / today.month() + months(1)) / 1));
}

int64_t NetworkManager::GetLastServerTime() { return state.last; }
void NetworkManager::setServerTime(int64_t serverTime) {
    state.last = serverTime;
    state.offset = serverTime - deviceTime();
    state.now = 0;
}
void NetworkManager::forgetServerTimeError() { state.isWrong = false; }

bool NetworkManager::CheckServerLimitTime() {
    if (state.isWrong) return false;
    if (!IsLogin()) return true;
    if (std::abs(getTime() - state.last) <= BalanceConfig::ServerTimeOverLimit) return true;
    state.isWrong = true;
    GoToTitleDialog();
    return false;
}
}
