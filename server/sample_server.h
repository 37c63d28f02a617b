#pragma once
// The other end of the game's protocol on a real socket, for a first run and for tests. It listens to this machine
// alone, on a free port unless told another.
//
//     SampleServer server;
//     NetworkManager::SetServerSetting("TEST", false, server.address(), server.address(), "");
//     server.failNext(SampleServer::Fault::LostReply);
//
// Requests are answered in threads of its own, one at a time.
#include "server/world.h"
#include <atomic>
#include <mutex>

namespace server {
class SampleServer {
public:
    enum class Fault : uint8_t { None, LostReply, Status500, CutBody, WrongSign, BadBase64, BadJson };

    explicit SampleServer(Options options = {}, int32_t port = 0);
    ~SampleServer();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }

    // ---- what goes wrong. The action is carried out all the same, but for a refusal.
    void failNext(Fault fault, int32_t times = 1);
    void failDownloads(Fault fault, int32_t times = 1); // LostReply, CutBody or Status500, which is a 503 there
    void delay(std::chrono::milliseconds time) { delay_ = time; } // of every reply
    void refuseNext(const std::string& action, const std::string& title = "", const std::string& detail = "",
                    std::vector<std::string> domains = {});
    void calmDown();                           // what was to fail or to be refused no longer is
    void maintenance(const std::string& text); // an empty text ends it
    void clockOffset(int64_t seconds);
    void publish(); // what has changed in the folder of its data, while people play

    int32_t requests() const { return requests_; }   // for actions, repeated ones too
    int32_t downloads() const { return downloads_; } // of lists, master data and bundles

    // Looks into the world, or changes it, while no request is answered. Hand out numbers and texts only: values count
    // their holders without a lock.
    template<class F> auto look(F f) {
        std::scoped_lock lock(mutex_);
        return f(world_);
    }

private:
    struct Http;
    void route();
    std::string serverList() const;
    std::string control(const std::string& what, const std::function<std::string(const char*)>& parameter);

    std::mutex mutex_;
    World world_;
    std::deque<Fault> faults_, downloadFaults_;
    std::atomic<std::chrono::milliseconds> delay_{std::chrono::milliseconds(0)};
    std::atomic<int32_t> requests_ = 0, downloads_ = 0;
    int32_t port_ = 0;
    std::unique_ptr<Http> http_;
};
}
