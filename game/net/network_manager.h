#pragma once
// The client's end of the game server: requests one after another, the server's addresses and time, the stored login.
//
// Everything here belongs to the class and lasts as long as the game runs; Initialize() begins anew after a reboot. The
// one component, which the boot scene carries, only moves it on, a step each frame.
#include "engine/core/object.h"
#include "game/common/signed_in.h"
#include "game/net/request_base.h"
#include <chrono>

namespace game {
class NetworkManager : public engine::Component {
public:
    using ResultCallbackFunc = RequestBase::ResultCallbackFunc;
    static constexpr const char* FILE_URL_SCHEME = "file://";

    static void Initialize();
    void update() override; // takes the reply that came, sends what waits
    void appPause(bool isPaused) override;

    // Requests. Nothing is sent before the request's own beginRequest(…).
    template<class T> static engine::Ref<T> getRequest(ResultCallbackFunc callback = {}) {
        auto request = engine::make<T>();
        request->setCallback(std::move(callback));
        return request;
    }
    static void startRequest(engine::Ref<RequestBase> request);
    static bool CommunicationIsBusy();
    static void SetBaseField(RequestBase& request, bool isRefreshTime = true);

    // True while a new start is pending, and from the process's start to Initialize(): nobody begins new work.
    static bool IsRebootBlock();
    static void IsRebootBlock(bool isBlocked);
    static void GoToTitleDialog(); // tells that the server's time is too far off; its button starts the game anew
    // Who plays on through the night is told that a new day has begun, and signs in again for what it brings. False: it
    // is still the same day.
    static bool TellNewDay();

    // Time. Plain numbers are seconds since 1970. Dates are what a calendar in that zone shows.
    using Date = std::chrono::local_seconds;
    static int64_t getTime(); // the same for a whole frame
    static int64_t getTime(Date date);
    static Date getDateTime();
    static Date getDateTime(int64_t time);
    static Date getLocalDateTime();
    static Date getLocalDateTime(int64_t time);
    static int64_t getLocalTime();   // the clock on the player's wall, counted as if it were UTC
    static Date getServerDateTime(); // in the server's zone, eight hours ahead of UTC
    static Date getServerDateTime(int64_t time);
    // True moments at which the server's days and months begin: rules go by these, not by the player's calendar.
    static int64_t getTodayStartTime();
    static int64_t getNextDayTime();
    static int64_t getNextMonthTime();
    static int64_t getNextDayTime(int32_t hour); // at which the server's clock next shows that hour
    static int64_t GetLastServerTime();
    static void setServerTime(int64_t serverTime); // as a reply said
    // False when the last contact is too long ago or the device's clock was turned; the player is then told.
    static bool CheckServerLimitTime();

    // Addresses. An empty setting leaves the server list's addresses in force.
    static void SetServerSetting(const std::string& type, bool isSecurity, const std::string& gameAddress,
                                 const std::string& dataAddress, const std::string& webAddress);
    static void WriteServerSetting() {} // a setting lasts until the game ends
    static void setRedirectAddress(const std::string& game, const std::string& data, const std::string& web,
                                   const std::string& version);
    // Turns to the next of these hosts; the scheme stays.
    static void redirectGameServer(const engine::List<std::string>& hosts);
    static void updateAddresses(); // after another data server was chosen or the asset storage went online
    static const std::string& getGameServerUrl(); // these end in "/"
    static const std::string& getDataUrl();
    static const std::string& getDataServerUrl(); // without the folders of the asset storage
    static const std::string& getWebServerUrl();  // as it was given
    static std::string GetDataServerFolderName();
    static const std::string& GetServerSettingType();
    static std::string GetServerType(const std::string& name);
    static std::string GetServerNumber(const std::string& name);
    static std::string GetGameServerSetting(const std::string& name);
    static std::string GetDataServerSetting(const std::string& name);
    static std::string GetWebServerSetting(const std::string& name);

    enum class WebViewAddressType : int32_t {
        NEWS,
        SUMMON_DETAIL,
        HELP,
        CONTACT,
        TERMS,
        CREDIT,
        RIGHTS,
        TOP_BANNER,
        SP_DEAL,
        BOX_GACHA,
        DIALOG_BANNER // with a place for the picture's name
    };
    static void setupWebViewAddress(const std::string& baseURL, const std::string& contactURL,
                                    const engine::Dict<std::string, std::string>& filePass);
    static std::string getWebViewAddress(WebViewAddressType type); // empty when there is none
    static std::string getWebViewAddress(const std::string& path);
    static std::string getWebViewFullAddress(const std::string& path); // whole addresses stay

    // The login, which outlasts the game in a file and its mirror.
    enum class ReadResult : int32_t { OK, NONE, READ_ERROR, CRYPT_ERROR, JSON_ERROR, VERSION_ERROR, MD5_ERROR };
    static int64_t UserId(); // -1 without one
    static bool IsLogin();
    static void IsLogin(bool isLogin);
    static void SetAuth(const std::string& userId, const std::string& authKey, const std::string& secretKey);
    static bool WriteAuth();
    static ReadResult ReadAuth();
    static void DeleteAuth();
    static const std::string& authKey(); // secret, like the next two
    static const std::string& secretKey();
    static const std::string& userKey();
    static void userKey(const std::string& next);
    static const std::string& UserCreateServer();
    static bool CheckUserCreateServer();

    // Logs in when the last login has expired or `isEnforce` says so, else answers at once; after the daily reset the
    // game starts anew instead. The callback gets the login's record as JSON text, "do_signup" or "ng".
    static void RequestLogin(ResultCallbackFunc callback, bool isEnforce);
    static const std::optional<std::string>& GetTopLoginResult();
    static void ClearTopLoginResult();
    static void setTopLoginResult(const std::string& result);
    static void EntryService(ResultCallbackFunc callback);
    static void ReleseService() {}
    static std::array<int32_t, 12>& PlatformManagement();        // switches of single features
    static void setPlatformManagement(const std::string& pairs); // "n:v,n:v", counted from 1

    // What the player entered at the sign-up.
    static void SetSignup(const std::string& userName, int32_t genderType);
    static void SetSignup(const std::string& userName, int32_t genderType, int32_t month, int32_t day);
    static void GetSignup(std::string& userName, int32_t& genderType, int32_t& month, int32_t& day);
    static bool WriteSignup();
    static bool ReadSignup();

    static bool SetFriendCode(const std::string& code); // true: it is a new one
    static bool WriteFriendCode();
    static bool ReadFriendCode();
    static std::optional<std::string> GetDispFriendCode(); // in groups, as numbers are shown

private:
    static void forgetServerTimeError();
    COMPONENT(NetworkManager)
};
}
