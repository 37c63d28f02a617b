#pragma once
// One form on its way to a server, moved on by asking whether it is done.
#include <memory>
#include <string>

namespace game {
class WebPost {
public:
    WebPost(const std::string& url, const std::string& form, const std::string& cookie, float timeout);
    ~WebPost(); // ends it, also in the middle

    bool isDone();
    bool isSuccess() const; // an answer came, and its status is no error
    const std::string& text() const;
    const std::string& cookie() const; // as the server set it; empty: it set none

private:
    struct Transfer;
    std::unique_ptr<Transfer> transfer_;
};
}
