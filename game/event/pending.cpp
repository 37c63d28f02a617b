// The event area's operations, until they are written.
#include "engine/core/log.h"
#include "game/event/title_info_control.h"

namespace game {
// Shows nothing, but calls back at once, so that a caller who waits for the info to appear can go
// on.
void TitleInfoControl::SetActiveEventInfo(bool, ScreenFlag, int32_t, int32_t, Callback callback) {
    if (callback) callback();
}
void TitleInfoControl::releaseAssetData() {}
void TitleInfoControl::InitEventAlphaAnim() {}
void TitleInfoControl::UpdateEventAlphaAnim() {}
void TitleInfoControl::InfoTextUpdate() {}
void TitleInfoControl::OnClickEventAlphaAnimChangeBtn() {}
void TitleInfoControl::OnPressEventAlphaAnimChangeBtn() {}
void TitleInfoControl::OnReleaseEventAlphaAnimChangeBtn() {}
// Both overloads pass the same name to notBuilt, so its argument doesn't tell which of them was
// called.
void TitleInfoControl::OnClickEventBtn() { notBuilt("TitleInfoControl.OnClickEventBtn"); }
void TitleInfoControl::OnClickEventBtn(int32_t) { notBuilt("TitleInfoControl.OnClickEventBtn"); }
}
