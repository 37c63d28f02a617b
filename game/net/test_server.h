/*
 * Serves one connection after another on a loopback port: run accepts, read collects the request,
 * reply chooses the body, and a fault spoils it on the way out. Tests steer it from their own
 * thread through setters that share mutex_ with run. A fault holds for a single request, while
 * files, signing and cache stay until changed. Records are kept by signature, which is how a
 * repeated form gets its first answer without raising carriedOut.
 */
#pragma once
// For tests: the other end of the protocol in its barest form, on a real socket with a thread of its own. It carries
// each signed form out once and answers a repeated one as before, and it can fail in every way that a network does.
#include "game/net/wire/form.h"
#include "game/net/wire/reply.h"
#include <arpa/inet.h>
#include <atomic>
#include <mutex>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace game {
class TestServer {
public:
    enum class Fault : uint8_t { None, LostReply, Silence, Status500, CutBody, WrongSign, BadBase64, BadJson };
    struct Request {
        std::string head;
        wire::Fields fields;
    };
    // Gives the record that answers the fields; called in the server's thread.
    using Answer = std::function<engine::Value(const wire::Fields& fields)>;

    // The port is left at 0, so the system picks a free one and getsockname tells which; tests can
    // run side by side. The thread starts last, when the listener is ready, and clients that
    // connect earlier wait in the queue.
    TestServer(std::string secretKey, Answer answer) : secretKey_(std::move(secretKey)), answer_(std::move(answer)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof place;
        listener_ = socket(AF_INET, SOCK_STREAM, 0);
        bind(listener_, reinterpret_cast<sockaddr*>(&place), length);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &length);
        listen(listener_, 8);
        port_ = ntohs(place.sin_port);
        thread_ = std::thread([this] { run(); });
    }
    // The shutdown makes the waiting accept fail, which ends the loop in run. The descriptor is
    // closed after the join, so the thread can't use a number that has been given away again.
    ~TestServer() {
        shutdown(listener_, SHUT_RDWR);
        thread_.join();
        close(listener_);
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }
    int32_t carriedOut() const { return carriedOut_; }

    void failNext(Fault fault) {
        std::scoped_lock lock(mutex_);
        fault_ = fault;
    }
    void answerNext(engine::Value record) { // instead of carrying out
        std::scoped_lock lock(mutex_);
        next_.clear();
        engine::json::write(next_, record);
    }
    void file(const std::string& path, std::string content) { // to download
        std::scoped_lock lock(mutex_);
        files_[path] = std::move(content);
    }
    void isSigning(bool value) {
        std::scoped_lock lock(mutex_);
        isSigning_ = value;
    }
    void cache(engine::Value value) { // copied as text, since values count their holders without a lock
        std::scoped_lock lock(mutex_);
        cache_.clear();
        engine::json::write(cache_, value);
    }
    // A copy, because the server's thread may append while the test still reads.
    std::vector<Request> requests() const {
        std::scoped_lock lock(mutex_);
        return requests_;
    }

private:
    void run() {
        // Closing stands in the loop's step, so the `continue` of a lost reply closes the
        // connection as well.
        for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0; close(connection)) {
            auto request = read(connection);
            // Taken after reading, so a slow client doesn't hold up the test. It stays held while
            // answer_ runs and through the pause of Silence: setters wait that long, and an Answer
            // that calls a locking method of this server would block itself.
            std::scoped_lock lock(mutex_);
            requests_.push_back(request);
            auto fault = std::exchange(fault_, Fault::None);
            // Built before the fault is looked at. With LostReply the form has been carried out
            // and its record kept, but the client never hears of it, and its repetition must get
            // the same answer.
            auto body = reply(request, fault);
            if (fault == Fault::LostReply) continue;
            if (fault == Fault::Silence) std::this_thread::sleep_for(std::chrono::milliseconds(300));
            // Promises twice what is sent: a body of 40 bytes is announced as 80, and then the
            // connection closes.
            auto length = fault == Fault::CutBody ? body.size() * 2 : body.size();
            auto answer = std::string(fault == Fault::Status500 ? "HTTP/1.1 500 Error" : "HTTP/1.1 200 OK") +
                          "\r\nConnection: close\r\nSet-Cookie: login=" + std::to_string(requests_.size()) +
                          "; Path=/\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" + body;
            // MSG_NOSIGNAL turns a client that hung up into an error; a SIGPIPE would end the
            // whole test program.
            send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }

    // Reads until the head is complete and the announced length has followed. A head of 200 bytes
    // and a form of 50 need 254, with 4 for the blank line between them. The loop also ends when
    // the client closes.
    static Request read(int connection) {
        std::string all;
        std::array<char, 4096> piece;
        size_t head = std::string::npos, length = 0; // of the form; a download has none
        while (head == std::string::npos || all.size() < head + 4 + length) {
            auto count = recv(connection, piece.data(), piece.size(), 0);
            if (count <= 0) break;
            all.append(piece.data(), size_t(count));
            // Goes on reading if the head was known before or is still incomplete. Just the piece
            // that completes it gets to the length below.
            if (head != std::string::npos || (head = all.find("\r\n\r\n")) == std::string::npos) continue;
            // 15 is the length of "Content-Length:", and atoi skips the space after it.
            if (all.starts_with("POST")) length = size_t(std::atoi(all.c_str() + all.find("Content-Length:") + 15));
        }
        return {all.substr(0, head), wire::readForm(std::string_view(all).substr(std::min(head + 4, all.size())))};
    }

    // The order matters: downloads come first and are untouched by the faults for bad bodies, and
    // a prepared answer goes out before any signature is checked.
    std::string reply(const Request& request, Fault fault) {
        auto& fields = request.fields;
        for (auto& [path, content] : files_) {
            if (request.head.starts_with("GET " + path + " ")) return content;
        }
        if (fault == Fault::BadBase64) return "<html>no game server here</html>";
        if (fault == Fault::BadJson) return "bm8ganNvbg==";
        if (!next_.empty()) {
            auto response = engine::Value::array({engine::json::parse(std::exchange(next_, {}))});
            return wire::packReply(response, {});
        }
        auto code = fields.find(wire::AuthCode);
        // A form with a wrong signature gets an empty body and is not carried out.
        if (code != fields.end() && !wire::isSigned(fields, secretKey_)) return "";
        // A signature not seen before yields an empty record here, which means that the form still
        // has to be carried out. An unsigned form is carried out each time.
        std::string record = code == fields.end() ? "" : answered_[code->second];
        if (record.empty()) {
            ++carriedOut_;
            auto answer = answer_(fields);
            engine::json::write(record, answer);
            // Refusals are not kept, so the same form sent again is carried out anew and may
            // succeed.
            if (code != fields.end() && !answer.find("fail")) answered_[code->second] = record;
        }
        auto response = engine::Value::array({engine::json::parse(record)});
        auto cache = engine::json::parse(cache_);
        if (!isSigning_) return wire::packReply(response, cache);
        // WrongSign has an effect only while signing is on, since an unsigned reply has left
        // above.
        return wire::packSignedReply(response, cache, fault == Fault::WrongSign ? "another key" : secretKey_);
    }

    std::string secretKey_;
    Answer answer_;
    std::string cache_ = "{}", next_;
    bool isSigning_ = false;
    // Atomic because carriedOut() reads it without the lock.
    std::atomic<int32_t> carriedOut_ = 0;
    Fault fault_ = Fault::None;
    std::map<std::string, std::string> answered_; // records by signature
    std::map<std::string, std::string> files_;
    std::vector<Request> requests_;
    mutable std::mutex mutex_;
    int listener_ = -1, port_ = 0;
    std::thread thread_;
};
}
