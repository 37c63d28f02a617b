/*
 * Collects a request's fields, keeps them on disk for requests that must survive the end of the
 * game, and turns the reply's records into one result for the callback. beginRequest() hands the
 * request to NetworkManager; when its turn comes, the queue calls prepare() and fields(), and
 * later requestCompleted(). beginRetryRequest() enters the same path with fields read from the
 * file.
 */
#include "game/net/request_base.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "game/common/helpers/common_helper.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/sealed_file.h"
#include "game/net/wire/digest.h"

namespace game {
using engine::Value;

void RequestBase::addField(std::string_view key, const Value& value) {
    std::string json;
    engine::json::write(json, value);
    addField(key, json);
}

void RequestBase::addActionField(const std::string& key, bool isGetDevice) {
    auto& device = engine::Device::get();
    addField("ac", "action");
    addField("key", key);
    addField("deviceid", isGetDevice ? device.identifier() : "");
    addField("os", isGetDevice ? device.system() : "");
    addField("ptype", isGetDevice ? device.model() : "");
    addField("userAgent", ""); // the service plug-in has none to give
    addField("usk", "");       // known when the request goes out
    addField("umk", "");
    addField("rgsid", std::to_string(DataManager::serverId));
    addField("rkchannel", CommonHelper::getRKChannel());
}

void RequestBase::beginRequest() {
    // A kept request is prepared here and once more when it leaves, so fillIn() must bear being
    // run twice. The second run overwrites the file with what is really sent.
    if (isKept()) prepare(); // the file must be there before anything can go wrong
    NetworkManager::startRequest(this);
}

void RequestBase::prepare() {
    // A resumed request goes out with its stored fields; filling it in again would mix in the
    // present state of the tables.
    if (!isResumed_) {
        fillIn();
        NetworkManager::SetBaseField(*this);
        auto& key = NetworkManager::userKey();
        // Only a request that already has this field gets it, as addActionField() provides. The
        // key itself isn't sent, just its SHA-256 in hex.
        if (texts_.contains("usk")) addField("usk", key.empty() ? "" : wire::hex(wire::sha256(key)));
    }
    if (isKept()) storeParameters();
}

wire::Fields RequestBase::fields() const {
    wire::Fields all;
    for (auto& [key, number] : numbers_) all.insert_or_assign(key, std::to_string(number));
    // Texts come second and replace a number of the same key: 5 and "7" go out as "7".
    for (auto& [key, text] : texts_) all.insert_or_assign(key, text);
    return all;
}

void RequestBase::storeParameters() {
    auto numbers = Value::dictionary(), texts = Value::dictionary();
    for (auto& [key, number] : numbers_) numbers.members().emplace_back(key, number);
    for (auto& [key, text] : texts_) texts.members().emplace_back(key, text);
    sealed::writeTwice(getParameterFileName(), Value::dictionary({{"numbers", numbers}, {"texts", texts}}));
}

bool RequestBase::beginRetryRequest(bool isRefreshTime) {
    Value stored;
    if (ManagerConfig::UseMock || !isKept() || sealed::readEither(getParameterFileName(), stored) != sealed::Result::Ok)
        return false;
    auto numbers = stored.find("numbers"), texts = stored.find("texts");
    if (!numbers || !numbers->isDictionary() || !texts || !texts->isDictionary()) return false;
    auto owner = texts->find("userId"); // another player's waits until he is back
    if (owner && owner->text() != std::to_string(NetworkManager::UserId())) return false;
    for (auto& [key, number] : numbers->members()) {
        if (number.kind() == Value::Int) addField(key, int32_t(number.asInt()));
    }
    for (auto& [key, text] : texts->members()) {
        if (text.isText()) addField(key, text.asText());
    }
    NetworkManager::SetBaseField(*this, isRefreshTime);
    isResumed_ = true;
    // beginRequest() isn't virtual, so this is the base's own and not that of ActionRequest, which
    // would write the action fields over the restored ones.
    beginRequest();
    return true;
}

std::string RequestBase::getURL() {
    auto& server = NetworkManager::getGameServerUrl();
    auto& asked = action();
    if (asked.isPath) return server + asked.key;
    return server + wire::actionPath(DataManager::serverId, NetworkManager::UserId(), asked.key);
}
float RequestBase::getTimeout() { return ManagerConfig::TIMEOUT; }

void RequestBase::requestCompleted(const ResponseList& responses) {
    for (auto record : responses) {
        if (!record->isOf(action().kind)) continue;
        if (record->isError()) break;
        // The file goes only after a success, so a refused request can be tried again. It goes
        // before succeeded(), so that an exception there doesn't cause a second sending.
        if (isKept()) sealed::remove(getParameterFileName());
        std::string result;
        try {
            result = succeeded(*record);
        } catch (const std::exception& failure) { // whoever waits hears the end all the same
            engine::log::error("the reply to " + std::string(action().key) + " can't be used: " + failure.what());
            break;
        }
        return completed(result);
    }
    failed();
}

void RequestBase::completed(const std::string& result) {
    // The callback is taken out before it runs, so a further call of completed() finds none.
    if (auto callback = std::exchange(callback_, {})) callback(result);
}

std::string successJson(const ResponseData& record) {
    std::string json;
    engine::json::write(json, record.success ? record.success : Value::dictionary());
    return json;
}
}
