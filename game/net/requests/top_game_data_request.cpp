/*
 * Asks for the current versions and, where the master data differ, fetches them before the caller
 * gets the result. requestCompleted takes the first usable record, stores its settings in
 * DataManager and then either completes at once or starts the download as a task. That streams
 * into a file, commits it and hands it to DataManager. After a failure it waits for the go-ahead
 * to try again and begins a new request, whose result completes the first one.
 */
#include "game/net/requests/top_game_data_request.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/common/helpers/aside.h"
#include "game/common/manager_config.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/ui/common/busy_sign.h"

namespace game {
// 256 times 1048576 bytes, or 256 MiB; the download's sink refuses whatever goes beyond.
static constexpr size_t LargestDownload = 256u << 20;

void TopGameDataRequest::beginRequest(bool isComplete) {
    isComplete_ = isComplete;
    addField("version", DataManager::getMasterDataVersion());
    send();
}
float TopGameDataRequest::getTimeout() { return ManagerConfig::TIMEOUT_GAMEDATA; }

void TopGameDataRequest::requestCompleted(const ResponseList& responses) {
    for (auto record : responses) {
        if (!record->isOf(action().kind) || record->isError()) continue;
        takeSettings(*record);
        auto version = record->text("version");
        // Any difference counts, not only a higher number. Without "master" in the reply, or with
        // isComplete_ off, there is no download.
        bool isNew =
            isComplete_ && record->find("master") && version != std::to_string(DataManager::getMasterDataVersion());
        if (!isNew) break;
        auto manager = engine::world().find<NetworkManager>();
        if (!manager) engine::throwMissing("network manager in the boot scene");
        manager->run(download(this, version));
        // The request is not completed here; download() does that when it ends.
        return;
    }
    OkRequest::requestCompleted(responses);
}

// Only what the reply has is taken over.
void TopGameDataRequest::takeSettings(const ResponseData& record) {
    // The present value is the fallback, so a missing key leaves it as it is.
    auto takeText = [&](const char* key, std::string& into) { into = record.text(key, into); };
    auto takeNumber = [&](const char* key, int32_t& into) { into = int32_t(record.number(key, into)); };
    takeText("assetStorageVersion", DataManager::assetStorageVersion);
    takeText("isCloseSvtGetEffect", DataManager::isCloseSvtGetEffect);
    takeText("bandAidVer", DataManager::bandAidVer);
    takeNumber("voiceLabelSet", DataManager::VoiceLabelSet);
    takeNumber("npVoiceLabelSet", DataManager::NpVoiceLabelSet);
    if (DataManager::VoiceLabelSet == 0) OptionManager::SetVoiceLabel(false);
    if (DataManager::NpVoiceLabelSet == 0) OptionManager::SetNpVoiceLabel(false);
    if (record.find("serverControlFlag")) DataManager::serverControlFlag(int32_t(record.number("serverControlFlag")));

    auto servants = record.text("closeAttackHaveMoreBUff");
    // The list is built anew with each reply, not added to.
    DataManager::closeAttackHaveMoreBUff = List<int32_t>::empty();
    // For "12,x,7" the loop starts at 0, 3 and 5 and adds 12 and 7, as x is no number. After the
    // last comma find() gives npos; without the cut to the size, adding 1 would wrap to 0 and the
    // loop would never end.
    for (size_t at = 0; at < servants.size(); at = std::min(servants.find(',', at), servants.size()) + 1) {
        int32_t id = 0;
        if (std::from_chars(servants.data() + at, servants.data() + servants.size(), id).ec == std::errc())
            DataManager::closeAttackHaveMoreBUff.add(id);
    }
    // Code that is downloaded is never run.
    if (record.find("FixVersion_Android"))
        engine::log::info("a hot patch is out: " + record.text("FixVersion_Android"));
}

// Both parameters are values because a coroutine can outlive the call that started it, and
// references to the caller's variables would dangle.
engine::Task TopGameDataRequest::download(engine::Ref<TopGameDataRequest> request, std::string version) {
    auto path = DataManager::getCachePath() + "/download.new"; // what is left of it, the next start clears
    auto file = std::make_shared<engine::files::Writer>(path);
    auto url = NetworkManager::getDataServerUrl() + "MasterDataCachesOutput/" + version + "/data.bin";
    engine::WebRequest::Order order{.url = url, .silence = ManagerConfig::TIMEOUT_GAMEDATA};
    order.sink = [file, size = size_t(0)](std::string_view piece) mutable {
        // Counted before writing, so the piece that crosses the limit doesn't reach the file; the
        // count lasts from piece to piece in the closure.
        size += piece.size();
        return size <= LargestDownload && file->write(piece);
    };
    BusySign busy(ConnectMark::Mode::LOAD);
    engine::WebRequest web(std::move(order));
    co_await engine::until([&] { return web.isDone(); });
    std::string fault; // as it is called in the list that the player is shown
    // A timeout gives 02, any other failed transfer or a failed commit 01.
    if (!web.isSuccess())
        fault = web.isTimeOut() ? "02" : "01";
    else if (!file->commit())
        fault = "01";
    else
        try {
            // Unpacking takes seconds; nobody else asks for the versions while the game starts.
            Aside taking([=] { DataManager::setMasterData(std::stoi(version), std::stoll(version), path); });
            co_await engine::until([&taking] { return taking.isDone(); });
            taking.result();
        } catch (const std::exception&) {
            // A file that could not be taken over must not stay behind.
            engine::files::remove(path);
            fault = "03"; // damaged
        }
    busy = {};
    if (fault.empty()) co_return request->completed(Done);
    engine::log::warn("the master data could not be downloaded: " + fault + " " + web.error());
    auto mayTryAgain = std::make_shared<bool>(false); // the answer may come when nobody waits any more
    auto again = [mayTryAgain] { *mayTryAgain = true; };
    NetworkUi::current().tryNextDataServer(fault, again);
    co_await engine::until([mayTryAgain] { return *mayTryAgain; });
    // By now there may be newer ones, and these gone.
    NetworkManager::getRequest<TopGameDataRequest>([request](auto& result) {
        // The caller still waits for the first request, so the result of the new one is passed on
        // to it.
        request->completed(result);
    })->beginRequest();
}
}
