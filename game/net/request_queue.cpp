/*
 * Sends the waiting requests one at a time and takes each from its form to its callback. update()
 * drives it by polling: begin() builds the form, send() starts the transfer, unpack() opens the
 * body, and receive() either updates the tables and ends the request or passes on to refused() or
 * lost(). current_ stays set throughout, also while a dialog is open, and so holds back the others
 * until drop() frees the queue.
 */
#include "game/net/request_queue.h"
#include "engine/core/log.h"
#include "engine/device/web_request.h"
#include "game/common/manager_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/failure_action.h"
#include "game/net/network_manager.h"
#include "game/net/response_command_base.h"
#include "game/net/wire/digest.h"
#include "game/net/wire/reply.h"
#include "game/publisher/accounting_manager.h"

namespace game {
using engine::Ref;
using engine::Value;

struct RequestQueue::Unpacked { // what a reply holds
    std::optional<wire::Reply> reply;
    Value rows;
    // An exception while unpacking is kept as text, so that receive() can look for a refusal first
    // and only then treat the reply as unusable.
    std::string fault;
};

RequestQueue& RequestQueue::ofTheGame() {
    static RequestQueue all;
    return all;
}
RequestQueue::RequestQueue() = default;
RequestQueue::~RequestQueue() = default;

void RequestQueue::clear() {
    // The callbacks of these requests never run.
    waiting_.clear();
    drop();
}

void RequestQueue::update() {
    if (!current_) {
        if (waiting_.empty() || NetworkManager::IsRebootBlock()) return;
        auto next = waiting_.front();
        waiting_.pop_front();
        begin(next);
    } else if (web_ && web_->isDone()) {
        // Moved out first, because what follows may call send() again and put a new transfer into
        // web_.
        auto web = std::move(web_);
        if (!web->isSuccess()) return lost();
        // Only the part before the first semicolon is sent back: "id=5; Path=/" leaves "id=5".
        // Without a semicolon the whole text stays.
        if (auto cookie = web->header("Set-Cookie"); !cookie.empty()) cookie_ = cookie.substr(0, cookie.find(';'));
        unpack(web->bytes());
    } else if (unpacking_ && unpacking_->isDone()) {
        auto unpacking = std::move(unpacking_);
        receive(unpacking->result());
    }
}

// Nothing that is enciphered is touched before its signature holds.
void RequestQueue::unpack(const std::string& body) {
    auto work = [body, isSignedOnly = DataManager::isLsm != 0, secret = NetworkManager::secretKey()] {
        Unpacked all{wire::unpackReply(body), {}, {}};
        if (!all.reply || !all.reply->cache) return all;
        try {
            if (isSignedOnly && !wire::isSigned(*all.reply, secret))
                throw std::runtime_error("the signature is missing or wrong");
            all.rows = wire::openCache(all.reply->cache);
        } catch (const std::exception& failure) {
            all.fault = failure.what();
        }
        return all;
    };
    // A small body is dealt with inside this call. A larger one is left to unpacking_, which
    // update() polls, so the work must own copies of all it uses.
    if (body.size() < MuchWork / 20) // packed
        receive(work());
    else
        unpacking_ = std::make_unique<Unpacking>(work);
}

static std::string address(RequestBase& request) {
    return ManagerConfig::UseMock ? request.getMockURL() : request.getURL();
}

void RequestQueue::begin(Ref<RequestBase> request) {
    // The request has already left waiting_, so it is gone and its callback doesn't run.
    if (!NetworkManager::CheckServerLimitTime()) return; // the player was told, and the game starts anew
    current_ = request;
    engine::log::info(std::string("request ") + request->action().key);
    auto mock = ManagerConfig::UseMock ? request->getMockData() : "";
    // Mock data takes the same way as a real body from here on, but the request is neither
    // prepared nor told that it is leaving.
    if (!mock.empty()) return unpack(wire::toBase64(mock));
    try {
        if (address(*request).empty()) return end(&RequestBase::failed);
        form_ = makeForm(*request);
        request->leaving();
    } catch (const std::exception& failure) { // such as a stored user id that is none
        engine::log::error(std::string("the request ") + request->action().key + " cannot be sent: " + failure.what());
        return end(&RequestBase::failed);
    }
    send();
}

std::string RequestQueue::makeForm(RequestBase& request) {
    request.prepare();
    auto fields = request.fields();
    auto& secret = NetworkManager::secretKey();
    // The signature covers the other fields, so it is made last, when prepare() has settled them.
    if (!secret.empty()) fields.emplace(wire::AuthCode, wire::signForm(fields, secret));
    return wire::writeForm(fields);
}

void RequestQueue::send() {
    // The form is the one made in begin(), but the address is asked for at each sending, so a
    // repeat after redirectGameServer() goes to the new host.
    engine::WebRequest::Order order{.url = address(*current_), .form = form_, .silence = current_->getTimeout()};
    if (!cookie_.empty()) order.headers.push_back("Cookie: " + cookie_);
    web_ = std::make_unique<engine::WebRequest>(std::move(order));
    setConnect(!current_->isBackgroundRequest());
}

void RequestQueue::setConnect(bool isConnect) {
    if (isConnect_ == isConnect) return;
    isConnect_ = isConnect;
    NetworkUi::current().SetConnect(isConnect);
}

void RequestQueue::drop() {
    // Answers of dialogs opened before this point no longer match the round and are ignored.
    ++round_;
    web_.reset();
    unpacking_.reset();
    current_ = nullptr;
    setConnect(false);
}

void RequestQueue::end(const std::function<void(RequestBase&)>& complete) {
    auto request = current_;
    // The queue is freed before the callback runs, so whatever that does finds no current request.
    // The local reference keeps the request alive until then.
    drop();
    try {
        complete(*request);
    } catch (const std::exception& failure) {
        engine::log::error(std::string("after the request ") + request->action().key + ": " + failure.what());
    }
}

static ResponseList readRecords(const Value& response) {
    ResponseList records(std::vector<Ref<ResponseData>>{});
    for (auto& record : response.items()) records.add(ResponseData::read(record));
    return records;
}
static void followClock(const Value& rows) {
    ResponseData all; // reads numbers however they are written
    all.success = rows;
    if (auto time = all.number("serverTime")) NetworkManager::setServerTime(time);
}

void RequestQueue::receive(const Unpacked& unpacked) {
    auto& reply = unpacked.reply;
    if (!reply) return lost();
    setConnect(false);
    ResponseList records;
    try {
        records = readRecords(reply->response);
        // Refusals are looked for before any row is stored: a single one in the reply keeps all
        // its rows out of the tables, and only the clock is followed.
        for (auto record : records) {
            if (!record->checkError()) continue;
            if (unpacked.rows) followClock(unpacked.rows); // it may be why: what he asked for is over
            return refused(records, *record);
        }
        if (!unpacked.fault.empty()) throw std::runtime_error(unpacked.fault);
        if (unpacked.rows) {
            followClock(unpacked.rows);
            DataManager::updateJsonData(unpacked.rows);
        }
    } catch (const std::exception& failure) {
        engine::log::warn(std::string("a reply cannot be used: ") + failure.what());
        return lost();
    }
    for (auto record : records) {
        // The new key must be in place before the callbacks, as the next request sends its hash.
        if (!record->usk.empty()) NetworkManager::userKey(record->usk);
    }
    end([&](RequestBase& request) {
        ResponseCommandBase::runAll(records);
        request.requestCompleted(records);
    });
}

// The server may have done what it was asked for, or not: the same form again finds out without doing it twice.
void RequestQueue::lost() {
    setConnect(false);
    if (current_->isBackgroundRequest()) return end(&RequestBase::backgroundErrorRequest);
    askToRepeat("", text("NETWORK_ERROR_TIME_OVER_MESSAGE"));
}

void RequestQueue::askToRepeat(const std::string& title, const std::string& message) {
    auto dialog = FailureAction::find(wire::fail::Retry).dialog();
    NetworkUi::current().openDialog(dialog, title, message, [this, round = round_](bool isAgain) {
        // If round_ was 7 when the dialog opened and clear() has made it 8, the answer does
        // nothing. Without this, send() could run with no current request.
        if (round != round_) return;
        if (isAgain) {
            AccountingManager::RecoverStatusReset();
            return send();
        }
        drop();
        startAnew(false);
    });
}

void RequestQueue::refused(const ResponseList& records, const ResponseData& refusal) {
    auto fail = refusal.fail ? refusal.fail : engine::make<ResponseFailData>();
    // The request's own view of a refusal comes first; neither a dialog nor a new start follows
    // when it gives a result.
    if (auto result = current_->resultOfRefusal(*fail))
        return end([&](RequestBase& request) { request.completed(*result); });
    auto& action = FailureAction::find(fail->action);
    if (current_->isBackgroundRequest() && !action.isUrgent) return end(&RequestBase::backgroundErrorRequest);
    if (action.kind == FailureAction::Kind::Repeat) {
        if (fail->action == wire::fail::ChangeDomain) NetworkManager::redirectGameServer(fail->domains);
        return askToRepeat(fail->title, fail->detail);
    }

    // Set before the dialog opens, so that update() begins no other request once this one is
    // dropped.
    if (action.isReboot) NetworkManager::IsRebootBlock(true);
    // The records are copied because the answer comes after this call has returned. The action is
    // held by reference, so the entry that find() gives must outlive the dialog.
    auto answered = [this, round = round_, records, &action](bool) {
        if (round != round_) return;
        if (action.kind == FailureAction::Kind::Stay)
            return end([&](RequestBase& request) { request.requestCompleted(records); });
        if (action.isReboot) { // whoever waited goes with it
            // The request is dropped without its callback, unlike below, where it is still
            // completed after leave().
            drop();
            return action.leave();
        }
        end([&](RequestBase& request) {
            action.leave();
            request.requestCompleted(records);
        });
    };
    NetworkUi::current().openDialog(action.dialog(), fail->title, fail->detail, answered);
}
}
