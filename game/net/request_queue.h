#pragma once
// Requests on their way to the game server: first in, first out, one at a time.
//
// A request is over before its completion runs, and the next one goes out in a later frame, so a completion may begin
// another. What a completion or a handler throws is logged, and the queue goes on. A reply that never came may belong
// to an action that was carried out: whatever is sent again is the very same form, which the server recognises.
#include "game/common/helpers/aside.h"
#include "game/net/request_base.h"
#include <deque>

namespace engine {
class WebRequest;
}
namespace game {
class RequestQueue {
public:
    static RequestQueue& ofTheGame();
    RequestQueue();
    ~RequestQueue();
    void add(engine::Ref<RequestBase> request) { waiting_.push_back(std::move(request)); }
    void update();                                 // once a frame
    bool isBusy() const { return bool(current_); } // also while the player is asked what to do
    void clear();                                  // ends everything; completions never run

private:
    void begin(engine::Ref<RequestBase> request);
    static std::string makeForm(RequestBase& request);
    void send();
    struct Unpacked;
    using Unpacking = Aside<std::function<Unpacked()>>;
    void unpack(const std::string& body); // a long one by another thread
    void receive(const Unpacked& unpacked);
    void lost(); // no usable reply came
    void refused(const ResponseList& records, const ResponseData& refusal);
    void askToRepeat(const std::string& title, const std::string& message);

    void drop(); // the request is over, without a word
    void end(const std::function<void(RequestBase&)>& complete);
    void setConnect(bool isConnect);

    std::deque<engine::Ref<RequestBase>> waiting_;
    engine::Ref<RequestBase> current_;
    std::string form_; // of the current one; stays the same however often it is sent
    std::unique_ptr<engine::WebRequest> web_;
    std::unique_ptr<Unpacking> unpacking_;
    std::string cookie_;     // the login's, as the server set it last
    bool isConnect_ = false; // the overlay counts, so it is told only of changes
    int32_t round_ = 0;      // grows with each end: answers to older dialogs no longer count
};
}
