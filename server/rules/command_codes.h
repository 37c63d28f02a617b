#pragma once
// The places on a servant's command cards that hold command codes: below 0 closed, 0 empty, else the code.
#include "server/call.h"

namespace server {
// By the newer rules a code comes off unharmed and for nothing, and what opened a place is given back in part.
bool keepsCodes(const Call& call);
bool isAttached(const Call& call, int64_t userCommandCodeId); // to anybody's card

class CodePlace {
public:
    explicit CodePlace(Call& call); // the one that the request names by "svtId" and "idx"
    int64_t code() const { return codes_[index_]; }
    void code(int64_t value);
    int64_t svtId() const { return svtId_; }
    int64_t index() const { return int64_t(index_); }

private:
    Call& call_;
    int64_t svtId_;
    size_t index_;
    std::vector<int64_t> codes_;
};
}
