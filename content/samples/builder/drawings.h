#pragma once
// Pictures for all that the rows of the sample tables name: faces, figures, cards and icons, drawn in one style.
//
// What people, things and icons look like stands in the sources: figure.txt, looks.txt, icons.txt, glyphs.txt. A new row
// gets its pictures by itself. The output are bundle sources (see bundles.h) under bundles/, and atlases that ship with
// the program under resources/, each a folder of SVG pictures.
//
// Where the parts of a sheet lie is a promise to the widgets that show them:
//
//     CharaFigure/…    1024 x 1024: the body above, four further faces of 254 in the lowest row; the first face lies at
//                      FaceX, FaceY, as mstSvtScript says
//     CharaGraph/…     two cards of 510 x 722 side by side (equipment: one of 510 x 872); the name in the lowest eighth
//     NarrowFigure/…   512 x 512: three figures of 148 x 375 side by side
#include <filesystem>

namespace samples {
constexpr int32_t FaceX = 384, FaceY = 94; // on the sheet of a figure

void drawPictures(const std::filesystem::path& tables, const std::filesystem::path& sources,
                  const std::filesystem::path& output);
}
