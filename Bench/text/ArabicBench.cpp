// 1,000 short Arabic texts made ready for a bitmap font take less than four times what reordering them alone takes.

#include <string>

#include <benchmark/benchmark.h>
#include <fribidi.h>

#include "text/arabic/CArabicTransformer.h"

namespace {

constexpr int Count = 1000;
const std::u32string Text = U"هل تريد مغادرة المستوى؟ 50";

void reorder(benchmark::State& state) {
    // Only gives the output buffer its length: FriBidi writes as many characters as it reads, and
    // each pass overwrites them.
    std::u32string line = Text;
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i) {
            // Set anew in each pass, because FriBidi writes the direction it has resolved back
            // into it.
            FriBidiParType direction = FRIBIDI_PAR_RTL;
            benchmark::DoNotOptimize(
                fribidi_log2vis(reinterpret_cast<const FriBidiChar*>(Text.data()), FriBidiStrIndex(Text.size()),
                                &direction, reinterpret_cast<FriBidiChar*>(line.data()), nullptr, nullptr, nullptr));
        }
    }
}
BENCHMARK(reorder)->Unit(benchmark::kMicrosecond);

void transform(benchmark::State& state) {
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i) {
            // `transformLine` changes the line in place, so each pass needs a fresh copy. The
            // copy's cost counts towards this side.
            std::u32string line = Text;
            CArabicTransformer::transformLine(line);
            benchmark::DoNotOptimize(line.data());
        }
    }
}
BENCHMARK(transform)->Unit(benchmark::kMicrosecond);

}  // namespace
