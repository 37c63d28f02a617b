#pragma once
// One value of a list's row or an icon, for the label that shows it.
#include "engine/core/record.h"
#include "game/common/kinds/icon_kind.h"

namespace game {
using namespace engine;

struct IconLabelInfo : Record {
    using IconKind = game::IconKind;
    IconKind iconKind{};
    int32_t data = 0;       // the value
    int32_t adjustData = 0; // by kind: the highest value, what the player holds, what to compare with
    int32_t equipData = 0;  // added to it
    int64_t time = 0;
    bool isHide = false;    // question marks in its place
    bool isMaxHide = false; // without the highest value

    IconLabelInfo() = default;
    IconLabelInfo(IconKind kind, int32_t data, int32_t adjustData = 0, int32_t equipData = 0, bool isHide = false,
                  bool isMaxHide = false)
        : iconKind(kind),
          data(data),
          adjustData(adjustData),
          equipData(equipData),
          isHide(isHide),
          isMaxHide(isMaxHide) {}

    IconKind Kind() const { return iconKind; }
    int32_t Data() const { return data; }
    int64_t TimeData() const { return time; }
    bool IsHide() const { return isHide; }
    bool IsClear() const { return iconKind == IconKind::CLEAR; }

    void Clear() { *this = IconLabelInfo(); }
    void Set(const IconLabelInfo& info) { *this = info; }
    void Set(IconKind kind, int32_t data, int32_t adjustData = 0, int32_t equipData = 0, bool isHide = false,
             bool isMaxHide = false) {
        *this = IconLabelInfo(kind, data, adjustData, equipData, isHide, isMaxHide);
    }
    void SetTime(IconKind kind, int64_t time, bool isHide = false, bool isMaxHide = false) {
        *this = IconLabelInfo(kind, 0, 0, 0, isHide, isMaxHide);
        this->time = time;
    }
    void SetPurchaseDecision(IconKind kind, int32_t price, int32_t holdCount) { // grey when it is too dear
        iconKind = kind;
        data = price;
        adjustData = holdCount;
        equipData = 0;
    }
};
}
