#pragma once
// What the game asks of the device around it. One small set of answers, which a test or another platform replaces with
// Device::use(). On a desktop what doesn't exist is refused, and notices go to the log.
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace engine {
class Device {
public:
    static Device& get();
    static void use(std::unique_ptr<Device> other); // nothing: the machine itself again
    virtual ~Device() = default;

    // ---- facts
    virtual std::string model() const;
    virtual std::string system() const;
    virtual std::string identifier() const; // lasts as long as the data folder; tells nothing about its owner
    virtual int32_t memoryMegabytes() const;
    enum class Network : int32_t { None, Carrier, Local };
    virtual Network network() const;
    virtual std::string language() const; // "zh-TW"

    // ---- services
    virtual void openUrl(const std::string& address);  // in the system's browser; web addresses only
    virtual void showMessage(const std::string& text); // a short one at the screen's edge
    virtual std::string clipboard() const;
    virtual void clipboard(const std::string& text);

    struct Notice {
        std::string title, text;
        int64_t at;                         // seconds since 1970
        std::string channelId, channelName; // the group that a phone's owner can switch off
    };
    virtual int32_t schedule(const Notice& notice); // gives a number for cancelNotice()
    virtual void cancelNotice(int32_t number);
    virtual void cancelNotices();
    const std::map<int32_t, Notice>& notices() const { return notices_; }

    struct Location {
        double latitude = 0, longitude = 0, altitude = 0, horizontalAccuracy = 0, verticalAccuracy = 0;
        double at = 0;
    };
    enum class Permission : int32_t { Granted, Denied, NeverAsked };
    virtual bool asksForPermissions() const { return false; } // while an app runs; else it has them from the start
    virtual Permission permission(const std::string& name) const;
    virtual void askPermission(const std::string& name, std::function<void(bool isGranted)> answer);
    virtual bool isLocationEnabled() const { return false; }
    virtual bool location(Location&) const { return false; } // false while there is no reading

private:
    std::map<int32_t, Notice> notices_;
    int32_t lastNotice_ = 0;
    std::string clipboard_;
};
}
