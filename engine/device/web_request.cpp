/*
 * Runs web requests on one background thread with libcurl's multi interface and hands the results
 * to the main thread. The constructor gives a shared State to send(); the thread starts the
 * transfer in begin(), the callbacks fill the State, and finish() posts arrive(), which sets
 * isDone or leaves that to bringLate(). The State is shared so that it outlives a WebRequest
 * destroyed in mid-transfer; the thread learns of that from isDropped.
 */
#include "engine/device/web_request.h"
#include "engine/core/world.h"
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <curl/curl.h>
#include <map>
#include <mutex>
#include <strings.h>
#include <thread>

namespace engine {
struct WebRequest::State {
    Order order;
    // Written by the thread, read by the main thread once isDone is set there.
    std::string bytes, error;
    std::vector<std::string> answer; // header lines
    int32_t status = 0;
    bool isSuccess = false, isTimeOut = false, isDone = false;
    double dueAt = 0; // on a slow line
    std::atomic<int64_t> received = 0, total = 0;
    std::atomic<bool> isDropped = false;
    std::chrono::steady_clock::time_point heardAt; // of the thread alone
};

namespace {
using Time = std::chrono::steady_clock;
using Shared = std::shared_ptr<WebRequest::State>;

// A result other than the size of the piece makes curl break off the transfer, which is how a
// dropped request, a refusing sink and too long a body end.
size_t takeBody(char* data, size_t size, size_t count, void* of) {
    auto& state = *static_cast<WebRequest::State*>(of);
    std::string_view piece(data, size * count);
    if (state.isDropped) return 0;
    state.received += int64_t(piece.size());
    if (state.order.sink) {
        bool isTaken = state.order.sink(piece);
        state.heardAt = Time::now(); // it may have waited for the disk
        return isTaken ? piece.size() : 0;
    }
    state.heardAt = Time::now();
    // Exactly the largest size still passes: with a limit of 10 and 8 bytes kept, a piece of 2 is
    // taken and one of 3 fails the request.
    if (state.bytes.size() + piece.size() > state.order.largest) return 0;
    state.bytes += piece;
    return piece.size();
}
size_t takeHeader(char* data, size_t size, size_t count, void* of) {
    auto& state = *static_cast<WebRequest::State*>(of);
    std::string line(data, size * count);
    state.heardAt = Time::now();
    if (line.starts_with("HTTP/")) state.answer.clear(); // of the last answer, after redirections
    state.answer.push_back(std::move(line));
    return size * count;
}
// A result other than 0 ends the transfer. Curl calls this also while no data comes, so a dropped
// request ends on a silent line too. The total is 0 while the length is unknown.
int watch(void* of, curl_off_t total, curl_off_t, curl_off_t, curl_off_t) {
    auto& state = *static_cast<WebRequest::State*>(of);
    state.total = total;
    return state.isDropped;
}

// What a slow line still keeps back; of the main thread alone. It is looked at in each frame.
std::vector<Shared> late;
// Posts itself again as long as something is kept back; a dropped request leaves the list without
// waiting for its time.
void bringLate() {
    std::erase_if(late, [](auto& state) {
        state->isDone = state->isDropped || world().clock.realTime >= state->dueAt;
        return state->isDone;
    });
    if (!late.empty()) world().post(bringLate);
}
void arrive(const Shared& state) {
    // Gives back the hold that the constructor took, also when the request failed or was dropped.
    world().clock.release();
    state->isDone = world().clock.realTime >= state->dueAt;
    if (state->isDone) return;
    // A list that isn't empty already has a bringLate() posted; another would run beside it.
    if (late.empty()) world().post(bringLate);
    late.push_back(state);
}

// The thread that all requests share. It ends with the process.
class Courier {
public:
    static Courier& get() {
        static Courier one;
        return one;
    }
    void send(Shared state) {
        {
            std::lock_guard lock(lock_);
            fresh_.push_back(std::move(state));
        }
        // Ends the poll in work() early. A wake-up that comes before the poll isn't lost: the next
        // poll returns at once.
        curl_multi_wakeup(multi_);
    }

private:
    struct Transfer {
        Shared state;
        curl_slist* headers = nullptr;
    };
    Courier() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        thread_ = std::thread([this] { work(); });
    }
    ~Courier() {
        isEnding_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        // The thread has ended, so its transfers can be freed here without a lock; finish() isn't
        // called for them.
        for (auto& [easy, transfer] : transfers_) end(easy, transfer);
        curl_multi_cleanup(multi_);
    }
    void begin(Shared state) {
        auto easy = curl_easy_init();
        auto& order = state->order;
        auto& transfer = transfers_[easy];
        // Curl gets bare pointers to the State and to the form, which it doesn't copy; this
        // reference keeps them alive until finish() erases the transfer.
        transfer.state = state;
        // Silence counts from here, so connecting is part of it.
        state->heardAt = Time::now();
        for (auto& line : order.headers) transfer.headers = curl_slist_append(transfer.headers, line.c_str());
        curl_easy_setopt(easy, CURLOPT_URL, order.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https,file");
        bool isSafe = strncasecmp(order.url.c_str(), "https:", 6) == 0;
        // An https address may lead on to https alone, another to http as well, and neither to a
        // file.
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isSafe ? "https" : "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
        if (!order.form.empty()) {
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, order.form.data());
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, long(order.form.size()));
        }
        // A silence of 90 gives 91000 milliseconds. Left unset, curl's own limit of 300 seconds
        // would cut a longer silence short.
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, long(order.silence * 1000) + 1000); // silence ends it first
        // Keeps curl from using signals for time-outs, which don't go with threads.
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        // Makes a status of 400 or above a failure; finish() still reads the status itself.
        curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
        curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, 256L << 10);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, takeBody);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, state.get());
        curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, takeHeader);
        curl_easy_setopt(easy, CURLOPT_HEADERDATA, state.get());
        curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, watch);
        curl_easy_setopt(easy, CURLOPT_XFERINFODATA, state.get());
        // Progress is off by default, and watch() would then not be called.
        curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
        curl_multi_add_handle(multi_, easy);
    }
    void end(CURL* easy, Transfer& transfer) {
        curl_multi_remove_handle(multi_, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(transfer.headers);
    }
    // Called for curl's own messages and by endSilent(). The results are written before the post,
    // and the main thread reads them after it, so they need no lock.
    void finish(CURL* easy, CURLcode result) {
        auto found = transfers_.find(easy);
        auto state = found->second.state;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        state->status = int32_t(status);
        state->isSuccess = result == CURLE_OK;
        state->isTimeOut = result == CURLE_OPERATION_TIMEDOUT;
        if (result != CURLE_OK) state->error = curl_easy_strerror(result);
        // Frees the handle, so the status had to be read before.
        end(easy, found->second);
        transfers_.erase(found);
        state->order.sink = nullptr; // lets go of what it held before anybody reads the result
        world().post([state] { arrive(state); });
    }
    void work() {
        while (!isEnding_) {
            std::vector<Shared> fresh;
            {
                std::lock_guard lock(lock_);
                // Taken out in one swap, so that send() needn't wait while transfers are set up.
                fresh.swap(fresh_);
            }
            for (auto& state : fresh) begin(std::move(state));
            int running = 0, left = 0;
            curl_multi_perform(multi_, &running);
            while (auto message = curl_multi_info_read(multi_, &left)) {
                if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
            }
            curl_multi_poll(multi_, nullptr, 0, endSilent(), nullptr);
        }
    }
    int endSilent() { // says after how many milliseconds to look again
        int next = 1000;
        std::vector<CURL*> silent;
        for (auto& [easy, transfer] : transfers_) {
            std::chrono::duration<double> heard = Time::now() - transfer.state->heardAt;
            double left = transfer.state->order.silence - heard.count();
            if (left <= 0) silent.push_back(easy);
            // With half a second left this gives 501 milliseconds; the extra one keeps the poll
            // from ending just too early.
            next = std::min(next, int(std::max(left, 0.0) * 1000) + 1);
        }
        // Done after the loop, because finish() erases from the map that the loop walks.
        for (auto easy : silent) finish(easy, CURLE_OPERATION_TIMEDOUT);
        return next;
    }

    CURLM* multi_;
    std::mutex lock_;
    std::vector<Shared> fresh_;
    std::map<CURL*, Transfer> transfers_;
    std::atomic<bool> isEnding_ = false;
    std::thread thread_;
};
}

std::string WebRequest::fileAddress(std::string_view path) {
    std::string address = "file://";
    for (char c : path) {
        char encoded[4]{c};
        if (!std::isalnum(uint8_t(c)) && !std::strchr("/-_.~", c))
            std::snprintf(encoded, sizeof encoded, "%%%02X", unsigned(uint8_t(c)));
        address += encoded;
    }
    return address;
}

WebRequest::WebRequest(Order order) : state_(std::make_shared<State>()) {
    state_->order = std::move(order);
    if (lateness > 0 && !state_->order.url.starts_with("file:")) state_->dueAt = world().clock.realTime + lateness;
    world().clock.hold();
    Courier::get().send(state_);
}
// Doesn't wait for the thread: a sink may still be taking a piece when this returns.
WebRequest::~WebRequest() { state_->isDropped = true; }
std::vector<std::string> WebRequest::awaited() {
    std::vector<std::string> addresses;
    // Lists what has come in but is kept back, not what is still being transferred.
    for (auto& state : late) addresses.push_back(state->order.url);
    return addresses;
}

bool WebRequest::isDone() const { return state_->isDone; }
// Until isDone is set the thread may still be writing the result, so this and the getters below
// give a default without reading it.
bool WebRequest::isSuccess() const { return state_->isDone && state_->isSuccess; }
int32_t WebRequest::status() const { return state_->isDone ? state_->status : 0; }
const std::string& WebRequest::error() const {
    static const std::string none;
    return state_->isDone ? state_->error : none;
}
bool WebRequest::isTimeOut() const { return state_->isDone && state_->isTimeOut; }
const std::string& WebRequest::bytes() const {
    static const std::string none;
    return state_->isDone ? state_->bytes : none;
}
std::string WebRequest::header(std::string_view name) const {
    if (!state_->isDone) return {};
    for (auto& line : state_->answer) {
        // The colon must follow the name directly, so "Content" doesn't match a line
        // "Content-Type: text/html". Case doesn't matter, and the first line that fits is taken.
        if (line.size() <= name.size() || line[name.size()] != ':') continue;
        if (strncasecmp(line.data(), name.data(), name.size()) != 0) continue;
        auto value = std::string_view(line).substr(name.size() + 1);
        auto first = value.find_first_not_of(' '), last = value.find_last_not_of(" \r\n");
        return first == value.npos ? std::string() : std::string(value.substr(first, last + 1 - first));
    }
    return {};
}
int64_t WebRequest::received() const { return state_->received; }
float WebRequest::progress() const {
    // A success counts as 1 even when the length was unknown.
    if (isSuccess()) return 1;
    int64_t total = state_->total;
    return total > 0 ? float(double(state_->received) / double(total)) : 0;
}
}
