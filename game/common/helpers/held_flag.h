#pragma once
// True for as long as it lives, however its holder ends:
//
//     HeldFlag busy(isBusy);
//     co_await …

namespace game {
class HeldFlag {
public:
    explicit HeldFlag(bool& flag) : flag_(flag) { flag_ = true; }
    HeldFlag(const HeldFlag&) = delete;
    ~HeldFlag() { flag_ = false; }

private:
    bool& flag_;
};
}
