#pragma once
// The battle's constants and arithmetic, and the notice of its phases.
#include "engine/core/clock.h"
#include "game/battle/types.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include <cmath>
#include <random>
#include <span>

namespace game {
struct BattleDataDefine {
    static constexpr int32_t OVERWRITE_ATK_RATE_PRIORITY = 1, OVERWRITE_DEF_RATE_PRIORITY = 1000;
    static constexpr float PERCENTAGE_DENOMINATOR = 100.0f, PERMILLAGE_DENOMINATOR = 1000.0f;
    static constexpr int32_t CRITICAL_HIT_RANDOM_MAX = 1000;
    static constexpr float SIDE_EFFECT_TOTAL_TIME = 1.25f, EFFECT_INTERVAL_TIME = 0.3f, EFFECT_NO_INTERVAL_TIME = 0.01f;
    static constexpr const char* ASSET_BATTLE_COMMON = "Battle/Common";
};

struct BattleUtility {
    static int64_t FloorToLong(double value) { return int64_t(std::floor(value)); }
    static int32_t FloorToInt(double value) { return int32_t(FloorToLong(value)); }
    static int32_t FloorToInt(float value) { return int32_t(FloorToLong(double(value))); }
};

// Sorts as the server does, which also decides the order of equal elements: battles depend on it. `compare` gives a
// number below 0, 0 or above 0; should it contradict itself, the order is any, but nobody is lost.
template<class T, class Compare> void battleSort(std::span<T> list, Compare compare) {
    constexpr size_t SHORT = 16; // longer ones are parted at the middle one of three
    auto swapIfGreater = [&](size_t a, size_t b) {
        if (a != b && compare(list[a], list[b]) > 0) std::swap(list[a], list[b]);
    };
    if (list.size() == 2) return swapIfGreater(0, 1);
    if (list.size() == 3 || list.size() > SHORT) {
        size_t last = list.size() - 1, middle = last / 2;
        swapIfGreater(0, middle);
        swapIfGreater(0, last);
        swapIfGreater(middle, last);
        if (list.size() == 3) return;
        T pivot = list[middle];
        std::swap(list[middle], list[last - 1]);
        size_t left = 0, right = last - 1;
        while (true) {
            while (left < last && compare(list[++left], pivot) < 0) {
            }
            while (right > 0 && compare(pivot, list[--right]) < 0) {
            }
            if (left >= right) break;
            std::swap(list[left], list[right]);
        }
        std::swap(list[left], list[last - 1]);
        battleSort(list.subspan(left + 1), compare);
        return battleSort(list.first(left), compare);
    }
    for (size_t i = 1; i < list.size(); ++i) {
        T moved = list[i];
        size_t place = i;
        for (; place > 0 && compare(moved, list[place - 1]) < 0; --place) list[place] = list[place - 1];
        list[place] = moved;
    }
}
template<class T, class Compare> void battleSort(std::vector<T>& list, Compare compare) {
    battleSort(std::span<T>(list), compare);
}

struct BattleLogicUtilities {
    // A shuffled copy for display: never from the battle's own stream.
    template<class T> static List<T> getShuffle(const List<T>& list) {
        auto copy = list.copy();
        std::shuffle(copy.items().begin(), copy.items().end(), std::minstd_rand(std::random_device()()));
        return copy;
    }
};

// ---- who wants to hear of changes
class BattleObserver;
class BattleSubject : public Record {
public:
    void Add(BattleObserver* observer);
    void Remove(BattleObserver* observer);
    void Notify();

private:
    std::vector<BattleObserver*> observers_;
};
class BattleObserver {
public:
    virtual ~BattleObserver() { Remove(); }
    virtual void Update(BattleSubject& subject) = 0;
    void Add(BattleSubject* subject);
    void Remove();

private:
    Ref<BattleSubject> battleSubject_;
};
class ChangeBattlePhaseNotify : public BattleSubject {
public:
    using PhaseType = ServantAnimationOverwriteEntity::PhaseType;
    PhaseType Phase() const { return _phase; }
    void Phase(PhaseType phase) { UpdatePhase(phase); }
    void UpdatePhase(PhaseType phase); // tells everyone, also when nothing changed

private:
    PhaseType _phase = PhaseType::NONE;
};
class ChangeBattlePhaseObserver : public BattleObserver {
public:
    virtual void UpdateNotify(ChangeBattlePhaseNotify& subject) = 0;
    void Update(BattleSubject& subject) override;
};
}
