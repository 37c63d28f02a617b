// Gauge points and charge turns that effects take from several targets, added up in one unit.
#include "game/battle/battle_logic_function.h"
#include "game/masterdata/tables/battle/data_vals.h"

namespace game {
void BaseNpGaugeConvert::Init(const DataVals& baseVals) {
    convertCoefficient = float(baseVals.GetValue2()) / Denominator();
}
void NpGaugeAbsorbResult::AddTurn(float turn) {
    Turn += turn;
    Point += Convert->TurnToPoint(turn);
}
void NpGaugeAbsorbResult::AddPoint(float point) {
    Point += point;
    Turn += Convert->PointToTurn(point);
}
}
