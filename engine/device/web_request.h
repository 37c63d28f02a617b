#pragma once
// One request to a web server, sent and received by another thread. What it brought can be read from the start of a
// later frame on. Destroying it ends it, also in the middle.
//
// "http", "https" (certificates are checked) and "file" addresses are taken; what was asked for over https never goes
// on in the clear. Any number may run at once. However long one takes, only silence ends it.
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class WebRequest {
public:
    // Takes the body as it comes, in order, on the other thread: it may use only what belongs to it. False ends the
    // request as a failure.
    using Sink = std::function<bool(std::string_view piece)>;
    struct Order {
        std::string url;
        std::string form;                 // sent by POST when there is any
        std::vector<std::string> headers; // "Name: value"
        double silence = 90;              // seconds without a byte after which it fails
        size_t largest = 64u << 20;       // bytes of a body that is kept; a longer one is a failure
        Sink sink;                        // without one the body is kept, see bytes()
    };
    static std::string fileAddress(std::string_view path); // whatever its folders are called

    explicit WebRequest(Order order);
    WebRequest(const WebRequest&) = delete;
    ~WebRequest();

    bool isDone() const;
    bool isSuccess() const;           // done, and the server's status is no error
    int32_t status() const;           // the server's, such as 200 or 503; 0 without an answer
    const std::string& error() const; // empty after a success
    bool isTimeOut() const;
    const std::string& bytes() const;
    std::string header(std::string_view name) const; // of the answer; empty when it had none
    int64_t received() const;                        // these two move on while it runs
    float progress() const;                          // 0 to 1; 0 while the length is unknown

    // A slow line, for tests: whatever a server answers, or fails to, is there so many seconds of the clock's real time
    // after it was asked for. What it still keeps back is told by its address.
    static inline double lateness = 0;
    static std::vector<std::string> awaited();

    struct State;

private:
    std::shared_ptr<State> state_;
};
}
