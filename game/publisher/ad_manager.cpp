#include "game/publisher/ad_manager.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {
void AdManager::TrackEvent(const std::string& name, const std::string& value) {
    ZqGameSdk::callSdkApi("TrackEvent", {name, value});
}
void AdManager::DoEvent(AdstoreAction action) {
    ZqGameSdk::callSdkApi("DoEvent", {AdstoreActionExt::DisplayName(action)});
}
void AdManager::SetUserProfile(const std::string& key, const std::string& value) {
    ZqGameSdk::callSdkApi("SetUserProfile", {key, value});
}
}
