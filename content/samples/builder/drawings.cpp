/*
 * Makes the output folder, lets one Studio pass through the drawing steps in a fixed order, and
 * calls forgetOthers only after the last of them.
 */
#include "content/samples/builder/drawings.h"
#include "content/samples/builder/studio.h"

namespace samples {
void drawPictures(const std::filesystem::path& tables, const std::filesystem::path& sources,
                  const std::filesystem::path& output) {
    std::filesystem::create_directories(output);
    Studio studio(tables, sources, output);
    for (auto draw : {drawPeople, drawIcons, drawClasses, drawEvents, drawSummons, drawBoards, drawStandIns})
        draw(studio);
    studio.forgetOthers();
}
}
