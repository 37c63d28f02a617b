/*
 * Sends one form by HTTP POST through libcurl without blocking the caller. The constructor sets up
 * the transfer and queues it, but bytes move only inside isDone(), so the owner has to keep
 * calling that until it gives true. Meanwhile libcurl's callbacks append the body and the cookies
 * to strings in the shared Transfer, and isDone() notes the result there for isSuccess().
 */
#include "game/net/web_post.h"
#include <curl/curl.h>

namespace game {
// libcurl keeps raw pointers to the strings in here, so they must stay at one address until both
// handles are gone. The destructor's body runs before the strings are destroyed.
struct WebPost::Transfer {
    CURLM* loop = curl_multi_init();
    CURL* easy = curl_easy_init();
    std::string form, text, cookie;
    bool isDone = false, isSuccess = false;
    ~Transfer() {
        // The easy handle has to leave the loop before either is cleaned up; this also drops a
        // transfer that is still running.
        curl_multi_remove_handle(loop, easy);
        curl_easy_cleanup(easy);
        curl_multi_cleanup(loop);
    }
};

// Called once for each piece of the body. Returning any number but the full size would make
// libcurl break off the transfer.
static size_t takeText(char* data, size_t size, size_t count, void* text) {
    static_cast<std::string*>(text)->append(data, size * count);
    return size * count;
}
// Called for each header line. "Set-Cookie: a=1; Path=/" and then "set-cookie: b=2" leave "a=1;
// b=2": attributes are dropped and the case of the name does not matter.
static size_t takeHeader(char* data, size_t size, size_t count, void* cookie) {
    std::string_view line(data, size * count);
    constexpr std::string_view name = "set-cookie:";
    auto isSame = [](char a, char b) { return std::tolower(uint8_t(a)) == b; };
    if (line.size() > name.size() && std::ranges::equal(line.substr(0, name.size()), name, isSame)) {
        auto value = line.substr(name.size());
        // With nothing but blanks the search gives npos, and substr(npos) would throw through
        // libcurl's C code; min turns that into an empty value.
        value = value.substr(std::min(value.find_first_not_of(' '), value.size()));
        value = value.substr(0, value.find_first_of(";\r\n"));
        auto& all = *static_cast<std::string*>(cookie);
        all += (all.empty() ? "" : "; ") + std::string(value);
    }
    return size * count;
}

WebPost::WebPost(const std::string& url, const std::string& form, const std::string& cookie, float timeout)
    : transfer_(std::make_unique<Transfer>()) {
    auto& t = *transfer_;
    // libcurl does not copy the form, so it is kept here. The URL and the cookie it does copy.
    t.form = form;
    curl_easy_setopt(t.easy, CURLOPT_URL, url.c_str());
    curl_easy_setopt(t.easy, CURLOPT_POSTFIELDS, t.form.data());
    curl_easy_setopt(t.easy, CURLOPT_POSTFIELDSIZE, long(t.form.size()));
    curl_easy_setopt(t.easy, CURLOPT_COOKIE, cookie.empty() ? nullptr : cookie.c_str());
    // Seconds become whole milliseconds, 2.5 becoming 2500; libcurl takes 0 as no limit.
    curl_easy_setopt(t.easy, CURLOPT_TIMEOUT_MS, long(timeout * 1000));
    curl_easy_setopt(t.easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(t.easy, CURLOPT_NOSIGNAL, 1L);
    // A status of 400 or more then counts as a failed transfer, which isSuccess() relies on.
    curl_easy_setopt(t.easy, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(t.easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(t.easy, CURLOPT_WRITEFUNCTION, takeText);
    curl_easy_setopt(t.easy, CURLOPT_WRITEDATA, &t.text);
    curl_easy_setopt(t.easy, CURLOPT_HEADERFUNCTION, takeHeader);
    curl_easy_setopt(t.easy, CURLOPT_HEADERDATA, &t.cookie);
    curl_multi_add_handle(t.loop, t.easy);
}
WebPost::~WebPost() = default;

bool WebPost::isDone() {
    auto& t = *transfer_;
    int running = 0, left = 0;
    if (!t.isDone) curl_multi_perform(t.loop, &running);
    // The result of the transfer is reported just once, through this queue, so it is stored for
    // later calls.
    while (auto message = curl_multi_info_read(t.loop, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        t.isDone = true;
        t.isSuccess = message->data.result == CURLE_OK;
    }
    return t.isDone;
}
bool WebPost::isSuccess() const { return transfer_->isSuccess; }
const std::string& WebPost::text() const { return transfer_->text; }
const std::string& WebPost::cookie() const { return transfer_->cookie; }
}
