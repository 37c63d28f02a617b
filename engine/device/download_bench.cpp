// How fast large downloads are.
//   build/download_bench
// "ours" takes 64 MB through a WebRequest, in pieces, from a server on this machine; "curl" takes the same by itself.
// "ours" reaches at least 80 % of the bytes a second of "curl". "memory" is what the process has grown by since its
// start, in bytes: far less than the download.
#include "engine/core/world.h"
#include "engine/device/web_request.h"
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;

constexpr size_t Size = 64 << 20;

// Answers every request with as many bytes, in a process of its own; ends with this one.
struct Server {
    int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    std::string url;
    pid_t child;
    Server() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        if (bind(socket, reinterpret_cast<sockaddr*>(&address), length) || listen(socket, 8) ||
            getsockname(socket, reinterpret_cast<sockaddr*>(&address), &length))
            std::abort();
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        child = fork();
        if (child == 0) serve();
    }
    ~Server() {
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }
    [[noreturn]] void serve() {
        std::string body(1 << 20, 'b');
        auto head = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(Size) + "\r\n\r\n";
        signal(SIGPIPE, SIG_IGN);
        while (true) {
            int caller = accept(socket, nullptr, nullptr);
            char request[4096];
            bool isWell = read(caller, request, sizeof request) > 0 && write(caller, head.data(), head.size()) > 0;
            for (size_t sent = 0; isWell && sent < Size;) {
                auto count = write(caller, body.data(), body.size());
                isWell = count > 0;
                sent += size_t(std::max<ssize_t>(count, 0));
            }
            close(caller);
        }
    }
};
static Server server; // before there is any other thread

static double mostMemory() { // that this process has taken so far
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return double(usage.ru_maxrss) * 1024;
}
static const double atStart = mostMemory();

static void ours(benchmark::State& state) {
    for (auto _ : state) {
        auto taken = std::make_shared<size_t>(0);
        WebRequest request({.url = server.url, .sink = [taken](std::string_view piece) {
                                *taken += piece.size();
                                return true;
                            }});
        while (!request.isDone()) {
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            world().frame(0);
        }
        if (*taken != Size) state.SkipWithError("bytes are missing");
    }
    state.SetBytesProcessed(int64_t(state.iterations() * Size));
    state.counters["memory"] = mostMemory() - atStart;
}
BENCHMARK(ours)->UseRealTime()->Unit(benchmark::kMillisecond);

static size_t count(char*, size_t size, size_t number, void* taken) {
    *static_cast<size_t*>(taken) += size * number;
    return size * number;
}
static void curl(benchmark::State& state) {
    for (auto _ : state) {
        size_t taken = 0;
        auto request = curl_easy_init();
        curl_easy_setopt(request, CURLOPT_URL, server.url.c_str());
        curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, count);
        curl_easy_setopt(request, CURLOPT_WRITEDATA, &taken);
        curl_easy_perform(request);
        curl_easy_cleanup(request);
        if (taken != Size) state.SkipWithError("bytes are missing");
    }
    state.SetBytesProcessed(int64_t(state.iterations() * Size));
}
BENCHMARK(curl)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_MAIN();
