// The sample game server: server [--port N] [--save FILE] [--plain] [--clock SECONDS] [--data FOLDER]
//
// The folder holds another world than the built one, such as that of make_large_world.
// Its first line is its address. It ends on a signal, and when its standard input closes: so it never outlives the
// program that started it.
#include "server/sample_server.h"
#include <iostream>
#include <unistd.h>

int main(int argc, char** argv) {
    server::Options options;
    int32_t port = 0;
    for (int i = 1; i < argc; ++i) {
        std::string word = argv[i];
        if (word == "--plain") {
            options.isSigning = false;
        } else if (word == "--port" && i + 1 < argc) {
            port = int32_t(server::toNumber(server::Value(argv[++i])));
        } else if (word == "--save" && i + 1 < argc) {
            options.save = argv[++i];
        } else if (word == "--clock" && i + 1 < argc) {
            options.clockOffset = server::toNumber(server::Value(argv[++i]));
        } else if (word == "--data" && i + 1 < argc) {
            options.data = argv[++i];
        } else {
            std::cerr << "usage: server [--port N] [--save FILE] [--plain] [--clock SECONDS] [--data FOLDER]\n";
            return 2;
        }
    }
    try {
        server::SampleServer server(options, port);
        std::cout << server.address() << std::endl;
        std::array<char, 64> ignored;
        while (read(STDIN_FILENO, ignored.data(), ignored.size()) > 0) {
        }
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
