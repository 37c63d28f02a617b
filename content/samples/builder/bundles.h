#pragma once
// The asset storage, made from plain sources, as the app's own files and as the data server serves them.
//
// A source folder holds entries by their names:
//
//     Back/back10000.svg                     a bundle "Back/back10000" with one picture of that name
//     Tutorial/tutorial_0012.page            the same, written as text; pages.h has the form
//     Battle/Common.bundle/…                 a bundle with one object for each file, in order of their names
//       CommonMotion.template.txt              named "CommonMotion"; what stands after the name tells its kind
//       BattleAssetUIAtlas.atlas/hp_frame.svg  an atlas: the pictures of the folder, by name
//     Audio/SE.cpk.bytes/…                   a plain file: the folder's files as a ZIP
//       SE.acb/wo1.sound                       a cue sheet: the folder's sounds; sounds.h has their form
//     Movie/opening.mp4                      a plain file as it is (also .bytes, .html, .xml)
//     Movie/star.usm/…                       a movie made from drawings; movies.h has the form
//     ScriptActionEncrypt/01.bundle/…        story scripts by label; the list of all scripts is made from them
//     Font/old.bundle/old.ttf                a font, to which its licence is added (samples/OFL.txt)
//
// Of a bundle each source folder may have a part: what is drawn lies beside what is written.
//
// A bundle is a ZIP with its length in front (4 bytes, lowest first), since whoever deciphers one gets zeros behind it.
// Pictures drawn as SVG become PNG at their own size, and an atlas becomes "<name>.png" and its list "<name>.atlas". Of
// a large one each picture is a file "<name>/<picture>.png".
//
// storage.txt in the first folder gives each entry its download attribute, and a key type if it has one: lines of a
// name's beginning, the attribute and the key type. The first that fits counts; others get "GAME".
#include <filesystem>
#include <vector>

namespace samples {
// Into output/served and output/package; the package holds only the attribute "SYSTEM". What didn't change since the
// last time is not made again.
void writeBundles(const std::vector<std::filesystem::path>& sources, const std::filesystem::path& served,
                  const std::filesystem::path& package);
// A cue sheet alone, as the app ships with one.
void writeCueSheet(const std::filesystem::path& folder, const std::filesystem::path& file);
}
