#pragma once
// Takes the answers of the publisher's kit, which calls these components by name on the main thread, and turns them
// into steps of the login and of payments.
#include "game/common/base_mono_behaviour.h"

namespace game {
class ZqCallbackListerner : public BaseMonoBehaviour {
public:
    static constexpr int32_t StatusCode_Success = 10010, StatusCode_AccountChanged = 10011;
    static constexpr int32_t StatusCode_Failed = 200, StatusCode_Error = 300;
    static constexpr const char *CALLBACKTYPE_IsLogin = "IsLogin", *CALLBACKTYPE_Login = "Login",
                                *CALLBACKTYPE_Logout = "Logout", *CALLBACKTYPE_Register = "Register",
                                *CALLBACKTYPE_UserCenter = "UserCenter", *CALLBACKTYPE_GetUserInfo = "GetUserInfo",
                                *CALLBACKTYPE_Pay = "Pay", *CALLBACKTYPE_Init = "Init",
                                *CALLBACKTYPE_AccountInvalid = "AccountInvalid";
    // The publisher's account that logged in last.
    static inline std::string User_id, User_name, User_role;

    bool IsPaySuccess = false, isReqcallback = false;
    std::string PayResultString;

    // One JSON object: "callbackType", "code", "data". What is none changes nothing.
    void OnZqGameSdkCallback(const std::string& jsonstr);
    void PayResult(const std::string& result);
    // Hands the text of PayResult to the purchase manager once it says a success, or after 80 seconds.
    Task CheckIsPaySuccess(std::string zq_trade_no, std::string out_trade_no);
    virtual void OnInitCallback(int32_t code, const std::string& data);
    COMPONENT(ZqCallbackListerner)

private:
    void loggedIn(int32_t code, const std::string& data);
    void loggedOut(int32_t code);
    void paid(int32_t code, const std::string& data);
    Task wait(std::string order);
    void EndReboot();
};

// The same for the other platform's kit.
class ZkGameSdkDelegate : public BaseMonoBehaviour {
public:
    static inline std::string ACCESS_TOKEN, rk_uid;
    void didLoginSuccessWithAccessKey(const std::string& param);
    void didLoginFailureWithError(const std::string& code);
    void didPaySuccessWithPayment(const std::string& payment);
    void didPayFailureWithPayment();
    void didLogout();
    void didGetUserInfoSuccessWithZkAuth() {}
    void didGetUserInfoFailureWithError() {}
    void callbackTopGameData(const std::string&) {}
    COMPONENT(ZkGameSdkDelegate)
};

// Records of that kit.
struct ZkAuth {
    std::string mid, accessKey, account, nickname, avatar, big_avatar, expire;
    bool activated = false;
};
struct ZkPayment {
    std::string identifier;
    int32_t money = 0;
    std::string outTradeNo, productName;
    int32_t productCount = 0;
    std::string prodectDescription, extension;
    int32_t quantity = 0;
    std::string zkRechargeOrderNo, zkOrderNo;
};
struct NSError {
    int32_t _code = 0;
    std::string _domain, _userInfo;
    void _reserved() {}
};
}
