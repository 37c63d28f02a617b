// Builds the sample data: make_samples tables SOURCES OUTPUT, make_samples bundles SERVED PACKAGE SOURCES…,
// or make_samples sounds SOURCES FILE for a cue sheet.
#include "content/samples/builder/bundles.h"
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
        } else {
            std::cerr << "usage: make_samples tables SOURCES OUTPUT | bundles SERVED PACKAGE SOURCES… | sounds SOURCES "
                         "FILE\n";
            return 2;
        }
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
