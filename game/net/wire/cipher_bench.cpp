// How fast bundles are deciphered, on one core.
#include "game/net/wire/did_avi_zerev_evoz.h"
#include <benchmark/benchmark.h>

// Enciphering happens once, before the timed loop. Each round then feeds a fresh stream in pieces
// of 512 KiB.
static void decipherBundle(benchmark::State& state) {
    std::string bundle = game::DidAviZerevEvoz::CatGame4(std::string(16 << 20, 'x'), "a key"), plain;
    for (auto _ : state) {
        // Clearing keeps the memory in practice, so later rounds hardly measure allocation.
        plain.clear();
        auto stream = game::DidAviZerevEvoz::MouseGame4Stream(plain, "a key");
        for (size_t i = 0; i < bundle.size(); i += 512 << 10)
            stream.write(std::string_view(bundle).substr(i, 512 << 10));
        stream.finish();
    }
    // The speed counts enciphered bytes, not plain ones.
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(bundle.size()));
}
BENCHMARK(decipherBundle)->Unit(benchmark::kMillisecond);
