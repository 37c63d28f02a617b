#pragma once
// Every text that the player reads, by its key.
//
// The built-in texts stand in content/texts/, a file per family, each a JSON object with comments from "//" to the end
// of the line; a downloaded set may overwrite them. A missing key shows as the key itself. Texts hold {0} for numbers.
#include "engine/core/arg.h"
#include "game/common/format_text.h"
#include "game/masterdata/json_manager.h"

namespace game {
struct SkillInfo;

struct LocalizationManager {
    // ---- texts
    static void Initialize();    // the built-in sets
    static void LoadAssetData(); // starts loading the downloaded set, on top of them
    static bool IsBusySetAssetData();
    static void SetTextData(const std::vector<std::string>& sets); // later ones win
    static Value GetDictCache(std::string_view set);               // one set, read
    static std::string Get(std::string_view key);
    static std::string Get(std::string_view key, std::string_view fallback);
    static bool ContainsKey(std::string_view key);
    template<class... A> static std::string Format(std::string_view key, const A&... arguments) {
        return formatText(Get(key), arguments...);
    }

    static const std::string& GetUnknownName();
    static const std::string& GetNoEntryName();
    static const std::string& GetKinsokuTopString();        // may not begin a line
    static const std::string& GetKinsokuLastString();       // may not end one
    static const std::string& GetKinsokuSeparationString(); // may end one
    static engine::Colour GetNormalEffectColor();
    static engine::Colour GetSelectEffectColor();

    // ---- markup
    static std::string ReplaceCommonTag(const std::string& text); // [servantName id:hidden:true] becomes a name
    static std::string ReplaceNameTag(const std::string& text,
                                      bool isUseColorTag = true); // of a name that a player typed
    static bool IsGreyCode(std::string_view tag);
    static bool IsColorCode(std::string_view tag);

    // ---- time, from the server's clock; `nowTime` below 0 means now
    static std::string GetBeforeTime(int64_t at);
    static std::string GetRestTime(int64_t at);
    static std::string GetRestTime2(int64_t at, int64_t nowTime = -1);
    static std::string GetRestTime5(int64_t at, int64_t nowTime = -1);
    static void GetRestTimeWithSeparatedTimeStr(int64_t at, std::string& numStr, std::string& charStr);
    static bool GetRestIsLastHours(int64_t at);  // less than a day
    static std::string GetRestTime3(int64_t at); // "27:05:09"; empty when it is over
    static std::optional<std::string> GetRestTime4(int64_t at, int64_t nowTime = -1); // at most 99:99:99
    static std::string GetLapTime(int64_t time);
    // These in the player's own time zone. A format has {0} for the year, and on to {4} for the minute.
    static std::string GetDateTime(int64_t time, const std::string& format = "{0:D}/{1:D2}/{2:D2} {3:D2}:{4:D2}");
    static std::string GetDate(int64_t time);
    static std::string GetTime(int64_t time); // "09:05"
    static std::string GetPeriod(int64_t startedAt, int64_t endedAt, bool isDispStartTime = false,
                                 bool isDispEndTime = false);

    // ---- numbers
    static std::string GetNumberFormat(int64_t number) { return groupDigits(std::to_string(number)); }
    static std::string GetNumberFormat(const std::string& text); // groups the digits at its end
    static std::string GetUnitInfo(int32_t count) { return Format("UNIT_INFO", GetNumberFormat(count)); }
    static std::string GetHaveUnitInfo(int32_t count) { return Format("HAVE_UNIT_INFO", count); }
    static std::string GetCountInfo(int32_t count) { return Format("COUNT_INFO", count); }
    static std::string GetPriceInfo(int32_t price) { return Format("PRICE_INFO", GetNumberFormat(price)); }
    static std::string GetPrice2Info(int32_t price) { return Format("PRICE2_INFO", GetNumberFormat(price)); }
    static std::string GetIdIconInfo(int32_t id) { return Format("ID_ICON_INFO", id); }
    static std::string GetLevelInfo(int32_t lv) { return Format("LEVEL_INFO", lv); }
    static std::string GetLevelIconInfo(int32_t lv) { return lv < 1 ? "" : Format("LEVEL_ICON_INFO", lv); }
    static std::string GetCostInfo(int32_t cost) { return Format("COST_INFO", cost); }
    static std::string GetCostIconInfo(int32_t cost) { return Format("COST_ICON_INFO", cost); }
    static std::string GetHpInfo(int32_t hp) { return Format("HP_INFO", hp); }
    static std::string GetHpIconInfo(int32_t hp) { return Format("HP_ICON_INFO", hp); }
    static std::string GetAttackInfo(int32_t atk) { return Format("ATTACK_INFO", atk); }
    static std::string GetAttackIconInfo(int32_t atk) { return Format("ATTACK_ICON_INFO", atk); }
    static std::string GetStoneInfo(int32_t n) { return Format("STONE_INFO", n); }
    static std::string GetRarityInfo(int32_t rare) { return formatText("[{0}]", rare); }
    static std::string GetEventPointInfo(int32_t addPoint, int32_t ratePoint, std::string_view unit = {});
    static std::string GetLevelList(const List<int32_t>& levels); // "10/-/4"
    static std::string GetLevelList(const List<Ref<SkillInfo>>& skills);
    static std::string ChineseNumber(int32_t n);  // 0 to 999
    static std::string BChineseNumber(int32_t n); // up to 10; empty above
    static std::string ConvertNumberToRomaNumber(int32_t n) { return Get(formatText("ROMAN_NUMBER_{0}", n)); }
};

// The text itself: text("COMMON_CONFIRM_YES").
inline std::string text(std::string_view key) { return LocalizationManager::Get(key); }
inline std::string text(std::string_view key, std::string_view fallback) {
    return LocalizationManager::Get(key, fallback);
}
}
