#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/device/seal.h"
#include "engine/device/web_request.h"
#include <chrono>
#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/resource.h>
#include <thread>

using namespace engine;

TEST(Files, AreWrittenWholeOrNotAtAll) {
    auto file = files::dataFolder() / "a/b.txt";
    EXPECT_TRUE(files::write(file, "old"));
    {
        files::Writer cut(file);
        EXPECT_TRUE(cut.write("new"));
    }
    EXPECT_EQ(files::read(file), "old");
    EXPECT_TRUE(files::write(file, std::string(100000, 'x')));
    EXPECT_EQ(files::read(file)->size(), 100000u);
    EXPECT_EQ(files::list(file.parent_path(), "*").size(), 1u); // nothing is left over
    EXPECT_FALSE(files::write("/proc/none/x", "a"));
    EXPECT_GT(files::modifiedAt(file), 0);
    EXPECT_EQ(files::read(file.parent_path()), std::nullopt);
}

TEST(Files, WhatAKilledProgramHadHalfWrittenGoes) {
    auto folder = files::dataFolder() / "killed";
    std::filesystem::create_directories(folder);
    for (auto name : {"list.new123-4", "list.new", "list"}) std::ofstream(folder / name) << "x";
    files::Writer running(folder / "other");
    EXPECT_EQ(files::list(folder, "list*").size(), 2u) << "nobody else has names like that";
    EXPECT_TRUE(files::write(folder / "third", "x"));
    EXPECT_TRUE(running.write("x") && running.commit()) << "what is being written stays";
}

TEST(Files, AFolderIsNoFile) {
    EXPECT_FALSE(files::Reader(files::dataFolder()).isOpen());
    EXPECT_EQ(files::read(files::dataFolder()), std::nullopt);
    auto place = files::dataFolder() / "place", fresh = files::dataFolder() / "fresh";
    std::filesystem::create_directories(place / "something");
    EXPECT_FALSE(files::rename(fresh, place)) << "there is nothing to put there";
    EXPECT_TRUE(std::filesystem::is_directory(place / "something")) << "so it stays";
    EXPECT_TRUE(files::write(fresh, "x") && files::rename(fresh, place)) << "it keeps no file from its place";
    EXPECT_EQ(files::read(place), "x");
}

TEST(Files, NamesStayInTheirFolder) {
    for (auto name : {"", "/etc/passwd", "../x", "a/../../x", ".."})
        EXPECT_EQ(files::inside("/data", name), "") << name;
    EXPECT_EQ(files::inside("/data", "a/b..c"), "/data/a/b..c");
}

TEST(Preferences, GoOnFromTheLastTimeWhenTheirFileIsDamaged) {
    for (auto store : {&Preferences::plain(), &Preferences::sealed()}) {
        auto file = files::dataFolder() / (store == &Preferences::plain() ? "preferences.json" : "preferences.sealed");
        for (int32_t i : {1, 2, 3}) store->setInt("value", i), store->save();
        for (auto damage : {"", "half a fi", "folder"}) {
            files::remove(file);
            if (std::string_view(damage) == "folder")
                std::filesystem::create_directories(file / "something");
            else
                files::write(file, damage);
            store->reread();
            EXPECT_EQ(store->getInt("value"), 2) << damage;
            EXPECT_TRUE(store->save()) << "they are whole again";
            store->reread();
            EXPECT_EQ(store->getInt("value"), 2) << damage;
            store->setInt("value", 3);
            EXPECT_TRUE(store->save());
        }
        for (int32_t i : {4, 5}) { // quickly: what was saved stays beside them
            store->setInt("value", i);
            EXPECT_TRUE(store->jot());
            store->reread();
            EXPECT_EQ(store->getInt("value"), i);
        }
        files::write(file, "");
        store->reread();
        EXPECT_EQ(store->getInt("value"), 3);
    }
    takeLog();
}
TEST(Preferences, WhatAKilledGameDidNotSaveNeverBecomesTheirCopy) {
    auto& store = Preferences::plain();
    auto file = files::dataFolder() / "preferences.json";
    for (int32_t i : {1, 2}) store.setInt("value", i), store.save();
    files::write(file, R"({"value":3})"); // jotted, then killed: it may never reach the disk
    store.reread();
    EXPECT_EQ(store.getInt("value"), 3);
    store.setInt("value", 4);
    EXPECT_TRUE(store.jot());
    files::write(file, "");
    store.reread();
    EXPECT_EQ(store.getInt("value"), 1);
    takeLog();
}
TEST(Preferences, OnAFullDiskTheirOnlyWholeCopyStays) {
    auto& store = Preferences::plain();
    for (int32_t i : {1, 2}) store.setInt("kept", i), store.save();
    files::write(files::dataFolder() / "preferences.json", "");
    store.reread();
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{}, full{};
    getrlimit(RLIMIT_FSIZE, &usual);
    full.rlim_max = usual.rlim_max;
    setrlimit(RLIMIT_FSIZE, &full);
    store.removeAllBut({"kept"}); // another player signs in
    setrlimit(RLIMIT_FSIZE, &usual);
    store.reread(); // killed, and started anew
    EXPECT_EQ(store.getInt("kept"), 1);
    takeLog();
}
TEST(Preferences, LastFromSaveOnAndHoldOneKind) {
    files::write(files::dataFolder() / "preferences.json", R"({"silent":0,"loud":1,"half":0.5})"); // of the last start
    for (auto [name, value] : {std::pair("silent", 0.0f), {"loud", 1.0f}, {"half", 0.5f}})
        EXPECT_EQ(Preferences::plain().getFloat(name, 0.7f), value) << name;
    for (auto store : {&Preferences::plain(), &Preferences::sealed()}) {
        store->setInt("n", 5000000000);
        store->setFloat("f", 0.5f);
        store->setText("t", "字");
        EXPECT_TRUE(store->save());
        EXPECT_EQ(store->getInt("n"), 5000000000);
        EXPECT_EQ(store->getInt("t", 3), 3);
        EXPECT_EQ(store->getText("t"), "字");
        store->remove("n");
        EXPECT_FALSE(store->has("n"));
    }
    auto sealed = *files::read(files::dataFolder() / "preferences.sealed");
    EXPECT_EQ(sealed.find("字"), sealed.npos);
    EXPECT_NE(seal::open(sealed), std::nullopt);
    sealed[40] ^= 1;
    EXPECT_EQ(seal::open(sealed), std::nullopt);
    EXPECT_EQ(seal::open("short"), std::nullopt);
}

struct Requests : testing::Test {
    httplib::Server server;
    int port = 0;
    std::thread thread;
    Requests() {
        server.Get("/big", [](auto&, auto& answer) { answer.set_content(std::string(3 << 20, 'b'), "text/plain"); });
        server.Get("/busy", [](auto&, auto& answer) { answer.status = 503; });
        server.Get("/trickle", [](auto&, auto& answer) {
            answer.set_content_provider(5, "text/plain", [](size_t, size_t, auto& sink) {
                std::this_thread::sleep_for(std::chrono::milliseconds(60));
                return sink.write("t", 1);
            });
        });
        server.Get("/slow", [](auto&, auto&) { std::this_thread::sleep_for(std::chrono::milliseconds(400)); });
        server.Post("/form", [](auto& request, auto& answer) {
            answer.set_content(request.get_param_value("a") + request.get_header_value("X-Own"), "text/plain");
        });
        server.set_keep_alive_max_count(1);
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
    }
    ~Requests() override {
        server.stop();
        thread.join();
    }
    WebRequest::Order order(const std::string& path) {
        return {.url = "http://127.0.0.1:" + std::to_string(port) + path, .silence = 10};
    }
    static void wait(const WebRequest& request) {
        while (!request.isDone()) {
            world().frame(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};

TEST_F(Requests, AnswersAndFailures) {
    auto form = order("/form");
    form.form = "a=1%26";
    form.headers = {"X-Own: x"};
    auto place = files::dataFolder() / "a 字#%20?.txt";
    files::write(place, "here");
    WebRequest post(form), busy(order("/busy")), file({.url = WebRequest::fileAddress(place.string())}),
        bad({.url = "ftp://127.0.0.1/"});
    auto slowly = order("/slow");
    slowly.silence = 0.1;
    WebRequest slow(slowly);
    auto steadily = order("/trickle"), tooBig = order("/big");
    steadily.silence = 0.2;
    tooBig.largest = 1 << 20;
    WebRequest steady(steadily), endless(tooBig);
    EXPECT_TRUE(world().clock.isHeld());
    for (auto each : {&post, &busy, &file, &bad, &slow, &steady, &endless}) wait(*each);
    EXPECT_EQ(post.bytes(), "1&x");
    EXPECT_EQ(post.header("content-type"), "text/plain");
    EXPECT_EQ(busy.status(), 503);
    EXPECT_FALSE(busy.isSuccess());
    EXPECT_EQ(file.bytes(), "here");
    EXPECT_FALSE(bad.isSuccess());
    EXPECT_TRUE(slow.isTimeOut());
    EXPECT_EQ(steady.bytes(), "ttttt") << "slow, but never silent";
    EXPECT_FALSE(endless.isSuccess()) << "more than anybody wants";
    EXPECT_FALSE(world().clock.isHeld());
}

TEST_F(Requests, StreamInPiecesAndCanBeDropped) {
    auto sum = std::make_shared<size_t>(0);
    auto big = order("/big");
    big.sink = [sum](std::string_view piece) {
        *sum += piece.size();
        return true;
    };
    WebRequest request(big);
    wait(request);
    EXPECT_EQ(*sum, size_t(3 << 20));
    EXPECT_EQ(request.progress(), 1);
    EXPECT_TRUE(request.bytes().empty());
    big.sink = [](std::string_view) { return false; };
    WebRequest refused(big);
    wait(refused);
    EXPECT_FALSE(refused.isSuccess());
    {
        WebRequest dropped(order("/slow"));
    }
    while (world().clock.isHeld()) {
        world().frame(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FALSE(world().clock.isHeld());
}

TEST_F(Requests, AreAnsweredLateOnASlowLine) {
    world().isStepped = true;
    WebRequest::lateness = 0.5;
    auto place = files::dataFolder() / "near.txt";
    files::write(place, "here");
    auto asked = world().clock.realTime;
    WebRequest answer(order("/slow")), failure(order("/busy")), file({.url = WebRequest::fileAddress(place.string())});
    auto dropped = std::make_unique<WebRequest>(order("/busy"));
    wait(file);
    while (world().clock.isHeld()) world().frame(0.01);
    EXPECT_EQ(world().clock.realTime, asked) << "however long the server really takes";
    EXPECT_EQ(WebRequest::awaited().size(), 3);
    EXPECT_EQ(failure.status(), 0);
    dropped.reset();
    wait(answer);
    EXPECT_NEAR(world().clock.realTime, asked + 0.5, 0.011);
    EXPECT_EQ(failure.status(), 503);
    EXPECT_TRUE(WebRequest::awaited().empty());
}

TEST(Devices, AreKnownAgain) {
    EXPECT_EQ(Device::get().identifier(), Device::get().identifier());
    auto known = Device::get().identifier();
    EXPECT_EQ(known.size(), 32u);
    auto changed = known;
    changed[5] ^= 1;
    for (auto name : {"device.id", "device.id.sealed"}) {
        for (auto damaged : {changed, std::string("half"), std::string()}) {
            files::write(files::dataFolder() / name, damaged);
            EXPECT_EQ(Device::get().identifier(), known) << name << " holds " << damaged;
        }
    }
    Device::get().openUrl("file:///etc/passwd");
    EXPECT_EQ(takeLog(), "not a web address: file:///etc/passwd\n");
}
