#pragma once
// What follows from a few words, so that nobody types in figures:
//
//     { "id": 100300, "companion": "四星 槍兵 均衡", "name": "蒼槍騎士", "genderType": 1 }
//     { "id": 9400020, "equipment": "三星 猛烈", "name": "力量手環" }
//     { "id": 990600, "enemy": "狂獸 強韌", "name": "岩石巨人" }
//
// in mstSvt have the rest of their row, their stages (mstSvtLimit) and their cards (mstSvtCard) made. A column that is
// written all the same keeps its value.
#include "content/samples/builder/json_source.h"
#include <map>

namespace samples {
struct Source {
    std::filesystem::path file;
    Json row;
};
using Sources = std::map<std::string, std::vector<Source>>; // rows by their table

void addWhatFollows(Sources& tables);
}
