/*
 * Packs and enciphers test files, serves them from a test server and runs the world's frames until
 * the storage has taken them in. A test calls publish for each file, then setUp, which writes the
 * list from what was published and starts the storage; load then fetches an entry by its name.
 * Files are on the server as soon as they are published, but the list changes only in publishList,
 * so a later publish stays unknown until the list is written and read again.
 */
#pragma once
// For tests: the asset storage with a data server of its own, whose list and files a test makes up.
#include "engine/device/files.h"
#include "game/assets/asset_list.h"
#include "game/assets/asset_manager.h"
#include "game/assets/test_disk.h"
#include "game/masterdata/data_manager.h"
#include "game/net/test_client.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include <zip.h>

namespace game {
using Contents = std::vector<std::pair<std::string, std::string>>; // by file name

// As the tools make them, before they are enciphered.
inline std::string bundleOf(const Contents& contents) {
    zip_error_t failure;
    auto source = zip_source_buffer_create(nullptr, 0, 0, &failure);
    auto archive = zip_open_from_source(source, ZIP_TRUNCATE, &failure);
    // zip_close gives up its hold on the source, so this extra reference keeps the written bytes
    // readable afterwards; zip_source_free drops it.
    zip_source_keep(source);
    // The buffers aren't copied: libzip reads them during zip_close, so the contents must live
    // until then.
    for (auto& [name, content] : contents)
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    zip_close(archive);
    zip_source_open(source);
    zip_source_seek(source, 0, SEEK_END);
    std::string bytes(size_t(zip_source_tell(source)), '\0');
    zip_source_seek(source, 0, SEEK_SET);
    zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    zip_source_free(source);
    // The archive's length goes in front as four bytes, lowest first: 300 bytes give 44, 1, 0, 0.
    std::string length;
    for (int32_t shift = 0; shift < 32; shift += 8) length += char(uint32_t(bytes.size()) >> shift);
    return length + bytes;
}

struct StorageTest : testing::Test {
    struct Published {
        std::string name, attrib, version, bytes, keyType;
        uint32_t crc;
    };
    RecordedUi ui;
    TestServer server{"", [](const wire::Fields&) { return Value(); }};
    AssetManager* assets = nullptr;
    std::vector<Published> published;
    std::string masterVersion = "1";

    StorageTest() {
        NetworkManager::Initialize();
        NetworkManager::setRedirectAddress("", "", "", "");
        AssetManager::SetOnlineStatus();
        NetworkManager::SetServerSetting("TEST", false, server.address(), server.address(), "");
        DataManager::assetStorageVersion = "";
        assets = &world().addRoot(new GameObject("Managers")).add<AssetManager>();
        assets->Initialize();
    }
    ~StorageTest() override {
        if (assets) assets->Initialize();
        world().clear();
    }

    static std::string pathOf(const std::string& file) { return "/NewResources/Android/" + file; }
    // The next list names it. A name without an ending is a bundle.
    void publish(const std::string& name, const std::string& content, const std::string& attrib = "GAME",
                 const std::string& keyType = "") {
        bool isBundle = name.find('.') == name.npos;
        auto key = keyType.empty() ? "" : DidAviZerevEvoz::GetAssetbundleKey(keyType).value();
        auto bytes = isBundle ? DidAviZerevEvoz::CatGame4(content, key) : content;
        // Made from name and bytes, so changed content gets another version and with it another
        // path. The first two digits also name the folder.
        auto version = wire::hex(wire::sha1(name + bytes)).substr(0, 12);
        // A name stands in the list once; publishing it again replaces the earlier entry.
        std::erase_if(published, [&](auto& each) { return each.name == name; });
        published.push_back({name, attrib, version, bytes, keyType, Crc32::Compute(bytes)});
        server.file(pathOf(version.substr(0, 2) + "/" + version + ".bin"), bytes);
    }
    void publishList() {
        // Size and CRC are those of the bytes as served, after enciphering, and the order of the
        // columns must stay as the list's reader expects it.
        std::string body = "@" + masterVersion + ",day\n";
        for (auto& each : published) {
            body += each.version + "," + each.attrib + "," + std::to_string(each.bytes.size()) + "," +
                    std::to_string(each.crc) + "," + each.name + "," + each.keyType + "\n";
        }
        server.file(pathOf("AssetStorage.txt"), DidAviZerevEvoz::CatGame3(AssetDataListInfo::withChecksum(body)));
    }
    // As after a new start of the game.
    void setUp() {
        publishList();
        setUpAgain();
    }
    // Starts the storage over against the list that the server already has.
    void setUpAgain() {
        assets->Initialize();
        assets->InitializeAssetStorage();
        runUntil([&] { return assets->IsInitializeAssetStorage(); });
    }

    // Sleeps a little in real time between frames, because the deadline and the server don't
    // follow the world's clock. When ten seconds are over, ASSERT_LT fails the test but leaves
    // only this function: the caller goes on, so it must cope with a condition that never came
    // true.
    template<class F> void runUntil(F isDone) {
        auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!isDone()) {
            world().frame(0.01);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "it never ends";
        }
    }
    // Loads it and waits; nothing when it isn't known.
    Ref<AssetData> load(const std::string& name) {
        Ref<AssetData> loaded;
        if (AssetManager::loadAssetStorage(name, [&](auto& entry) { loaded = entry; }))
            runUntil([&] { return bool(loaded); });
        return loaded;
    }
    size_t downloads() const { return server.requests().size(); }
};
}
