#pragma once
// Pages of help, written as text:
//
//     size 900 640                       if it isn't as large as the screen
//     small                              if the small window shows it, which has less room
//     穿戴裝備                             its title
//     screen party 60 330 140 70         the screen in question, with a ring around what is meant: x, y, width, height
//     點選夥伴下方的裝備，即可更換。         lines of text
//
// The screens are `samples/screens/*.png`: what journeys keep (JOURNEY_PICTURES), 600 pixels wide. When a screen has
// changed, replace the file by what a journey keeps under the same name.
#include <string>

namespace samples {
std::string pageAsSvg(const std::string& page);
}
