/*
 * Draws two overlays anew in each late update: the memory in use, and a log that a button opens
 * and closes. Lines are collected while the log is closed too.
 */
#include "game/ui/common/developer_overlays.h"
#include "engine/core/log.h"
#include "engine/view/debug_overlay.h"
#include "engine/view/screen.h"
#include "game/common/format_text.h"
#include "game/debug/memory_info.h"

namespace game {
FIELDS(AllocMem)
FIELDS(ReporterShow)

void AllocMem::lateUpdate() {
    DebugOverlay::box(5, 5, 200, 28);
    DebugOverlay::text(12, 9, 190, 22, formatText("{0} MB", int32_t(MemoryInfo::getUsedMemorySizeMB())));
}

void ReporterShow::wake() {
    listener_ = log::listen([this](log::Level level, const std::string& line) {
        // The level is the index, so its values must stay within 0 to 2.
        static constexpr const char* colours[] = {"", "[FFD98A]", "[FF9080]"};
        lines_.push_back(colours[size_t(level)] + line);
        if (lines_.size() > Lines) lines_.pop_front();
    });
}
// The listener holds this object, so it must not outlive it.
void ReporterShow::destroyed() { log::unlisten(listener_); }
void ReporterShow::lateUpdate() {
    constexpr float Size = 60;
    // On a screen 1280 wide the left edge is at 640 - 120 = 520.
    if (DebugOverlay::button(float(Screen::width() / 2) - 2 * Size, 0, Size, Size, "  ", Colour(1, 1, 1, 0.4f)))
        isOpen_ = !isOpen_;
    if (!isOpen_) return;
    std::string text;
    for (auto& line : lines_) text += line + "\n";
    DebugOverlay::box(5, Size, float(Screen::width()) - 10, float(Screen::height()) - Size - 5, {0, 0, 0, 0.8f});
    DebugOverlay::text(10, Size + 5, float(Screen::width()) - 20, float(Screen::height()) - Size - 15, text);
}
}
