// Builds the sample data: make_samples tables SOURCES OUTPUT, make_samples bundles SERVED PACKAGE SOURCES…,
// make_samples sounds SOURCES FILE for a cue sheet, make_samples pictures TABLES SOURCES OUTPUT for what the tables'
// rows show, make_samples atlases SOURCES OUTPUT for atlases that ship with the program, make_samples movies SOURCES
// OUTPUT for large movies that quests bring in parts.
#include "content/samples/builder/bundles.h"
#include "content/samples/builder/drawings.h"
#include "content/samples/builder/movies.h"
#include "content/samples/builder/pictures.h"
#include "content/samples/builder/tables.h"
#include <iostream>

int main(int argc, char** argv) {
    std::vector<std::string> words(argv + 1, argv + argc);
    try {
        if (words.size() == 3 && words[0] == "tables") {
            samples::writeTables(words[1], words[2]);
        } else if (words.size() >= 4 && words[0] == "bundles") {
            samples::writeBundles({words.begin() + 3, words.end()}, words[1], words[2]);
        } else if (words.size() == 3 && words[0] == "sounds") {
            samples::writeCueSheet(words[1], words[2]);
        } else if (words.size() == 4 && words[0] == "pictures") {
            samples::drawPictures(words[1], words[2], words[3]);
        } else if (words.size() == 3 && words[0] == "atlases") {
            samples::writeAtlases(words[1], words[2]);
        } else if (words.size() == 3 && words[0] == "movies") {
            samples::writeMoviesInParts(words[1], words[2]);
        } else {
            std::cerr << "usage: make_samples tables SOURCES OUTPUT | bundles SERVED PACKAGE SOURCES… | sounds SOURCES "
                         "FILE | pictures TABLES SOURCES OUTPUT | atlases SOURCES OUTPUT | "
                         "movies SOURCES OUTPUT\n";
            return 2;
        }
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
