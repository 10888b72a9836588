// A label's text changed and laid out: 1,000 characters with wrap take under 1 ms, a countdown of 7 under 20 us.

#include <string>

#include <benchmark/benchmark.h>

#include "engine/text/Label.h"

using namespace engine;

namespace {

// Adds whole pieces until there are at least 1,000 bytes, not characters. Arabic letters take two
// bytes each in UTF-8: the first Arabic text is 91 pieces of 11 bytes, 1,001 bytes but 546
// characters.
std::string longText(const std::string& words) {
    std::string text;
    while (text.size() < 1000) text += words;
    return text;
}

void changeLongText(benchmark::State& state) {
    const RefPtr<Label> label = Label::createWithSystemFont("", "Helvetica", 24);
    label->setDimensions(600, 0);
    const std::string texts[] = {longText("The player moves gems onto the board. "),
                                 longText("Lives, coins and stars! ")};
    size_t round = 0;
    for (auto _ : state) {
        // The two texts take turns, beginning with the second, so that no round sets the text that
        // the label already has.
        label->setString(texts[++round % 2]);
        // The size depends on the layout, so asking for it keeps the layout within the measured
        // round.
        benchmark::DoNotOptimize(label->getContentSize());
    }
    base::drainAutoreleasePool();
}
BENCHMARK(changeLongText)->Unit(benchmark::kMicrosecond);

void changeArabicText(benchmark::State& state) {
    const RefPtr<Label> label = Label::createWithSystemFont("", "Helvetica", 24);
    label->setDimensions(600, 0);
    const std::string texts[] = {longText("مرحبا "), longText("شكرا ")};
    size_t round = 0;
    for (auto _ : state) {
        label->setString(texts[++round % 2]);
        benchmark::DoNotOptimize(label->getContentSize());
    }
    base::drainAutoreleasePool();
}
BENCHMARK(changeArabicText)->Unit(benchmark::kMicrosecond);

void changeCountdown(benchmark::State& state) {
    const RefPtr<Label> label = Label::createWithSystemFont("", "Helvetica", 24);
    int seconds = 0;
    char text[16];
    for (auto _ : state) {
        // Starts again after 3,599, which reads 0:59:59, so the text keeps its 7 characters and
        // fits the buffer.
        seconds = (seconds + 1) % 3600;
        std::snprintf(text, sizeof text, "0:%02d:%02d", seconds / 60, seconds % 60);
        label->setString(text);
        benchmark::DoNotOptimize(label->getContentSize());
    }
    base::drainAutoreleasePool();
}
BENCHMARK(changeCountdown)->Unit(benchmark::kMicrosecond);

}  // namespace
