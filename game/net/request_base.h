#pragma once
// One question to the game server. Callers get it from NetworkManager::getRequest<T>(callback) and send it with its own
// beginRequest(…); each stands in a file of its own under requests/.
//
// The callback runs at most once, in a later frame, when the changed rows are in the tables already. It gets "ng" for a
// failure, else what the request promises: "ok" or the reply's record as JSON text. It doesn't run when the failure
// ends in a new start of the game. A component passes whileAlive(…), so that nothing reaches it once it is gone.
#include "engine/core/list.h"
#include "game/common/dat_file_name.h"
#include "game/net/response_data.h"
#include "game/net/wire/actions.h"
#include "game/net/wire/form.h"
#include <functional>

namespace game {
class RequestQueue;

class RequestBase : public engine::Record {
public:
    using ResultCallbackFunc = std::function<void(const std::string& result)>;
    static constexpr const char* Failed = "ng";
    static constexpr const char* Done = "ok";

    void setCallback(ResultCallbackFunc callback) { callback_ = std::move(callback); }

    // Fields go out as text. Lists and records are sent as JSON.
    void addField(std::string_view key, int32_t value) { numbers_.set(std::string(key), value); }
    void addField(std::string_view key, int64_t value) { addField(key, std::to_string(value)); }
    void addField(std::string_view key, bool value) { addField(key, int32_t(value)); }
    void addField(std::string_view key, const std::string& text) { texts_.set(std::string(key), text); }
    void addField(std::string_view key, const char* text) { addField(key, std::string(text)); }
    void addField(std::string_view key, const engine::Value& value);
    template<class T> void addField(std::string_view key, const engine::List<T>& list) { // an absent one is empty
        auto all = engine::Value::array();
        if (list) {
            for (const T& item : list) all.add(item);
        }
        addField(key, all);
    }
    void addActionField(const std::string& key, bool isGetDevice);

    // Puts the request into the queue.
    void beginRequest();
    // Sends the request again as its file remembers it; `isRefreshTime` gives it the present time. False, and nothing
    // is sent, when there is no readable file.
    bool beginRetryRequest(bool isRefreshTime);

    // What a request may decide for itself, with what it gets when it doesn't.
    virtual std::string getURL();                        // empty: it cannot be sent
    virtual std::string getMockData() { return {}; }     // without a server: the reply as JSON text,
    virtual std::string getMockURL() { return {}; }      // or where to ask instead; neither: "ng"
    virtual bool checkExpirationDate() { return false; } // true: what the client has is still valid, no need to ask
    virtual bool isBackgroundRequest() { return false; } // true: no overlay and no dialogs, a failure is just "ng"
    virtual void requestCompleted(const ResponseList& responses);
    virtual void backgroundErrorRequest() { failed(); }
    virtual void leaving() {} // from now on the server may have carried it out
    // Where a request is kept that must survive the end of the game; SUM: nowhere.
    virtual DatFileName::FILE_NAME getParameterFileName() { return DatFileName::SUM; }
    virtual float getTimeout(); // seconds

    // A refusal that this request takes as an answer, without a dialog.
    virtual std::optional<std::string> resultOfRefusal(const ResponseFailData&) { return {}; }

    virtual const wire::Action& action() const = 0;

protected:
    // Adds the fields that must be as things stand when it leaves: it may have waited behind others, whose replies have
    // changed the tables.
    virtual void fillIn() {}
    // The request's own record came and is a success; gives the result.
    virtual std::string succeeded(const ResponseData& record) = 0;
    // It came as a refusal or not at all.
    virtual void failed() { completed(Failed); }
    void completed(const std::string& result);

    engine::Dict<std::string, int32_t> numbers_;
    engine::Dict<std::string, std::string> texts_;

private:
    friend class RequestQueue;
    wire::Fields fields() const;
    void prepare(); // what is known only when it goes out
    bool isKept() { return getParameterFileName() != DatFileName::SUM; }
    void storeParameters();

    ResultCallbackFunc callback_;
    bool isResumed_ = false;
};

// Two bases for nearly all requests: the server's action, and what the callback gets. Without fields of its own a
// request is sent by beginRequest(); others declare theirs and end with send().
template<const wire::Action& A> class ActionRequest : public RequestBase {
public:
    const wire::Action& action() const override { return A; }
    void beginRequest() { send(); }

protected:
    void send() {
        if (!A.isPath) addActionField(A.key, true);
        RequestBase::beginRequest();
    }
};

template<const wire::Action& A> class OkRequest : public ActionRequest<A> {
protected:
    std::string succeeded(const ResponseData&) override { return RequestBase::Done; }
};

std::string successJson(const ResponseData& record); // "{}" when there is no success record

template<const wire::Action& A> class JsonRequest : public ActionRequest<A> {
protected:
    std::string succeeded(const ResponseData& record) override { return successJson(record); }
};

// The same for actions whose reply is worth nothing without a success record: "ng" then.
template<const wire::Action& A> class SuccessRequest : public ActionRequest<A> {
protected:
    std::string succeeded(const ResponseData& record) override {
        return record.success ? successJson(record) : RequestBase::Failed;
    }
};
}
