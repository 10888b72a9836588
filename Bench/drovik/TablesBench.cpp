// A table of 10,000 rows scrolls at most twice as slowly as one of 100.

#include <benchmark/benchmark.h>

#include "drovik/widgets/TableViewSmooth.h"

namespace {

using drovik::TableViewSmooth;

struct Rows : drovik::TableViewDataSourceSmooth {
    explicit Rows(long count) : count(count) {}
    engine::Size cellSizeForTable(TableViewSmooth*) override { return {200, 40}; }
    long numberOfCellsInTableView(TableViewSmooth*) override { return count; }
    engine::TableViewCell* tableCellAtIndex(TableViewSmooth* table, long) override {
        engine::TableViewCell* cell = table->dequeueCell();
        return cell ? cell : engine::TableViewCell::create();
    }
    long count;
};

/// There and back, a third of a row at a time.
void scroll(benchmark::State& state) {
    Rows rows(state.range(0));
    const engine::RefPtr<TableViewSmooth> table = TableViewSmooth::create(&rows, {200, 600});
    table->reloadData();
    const float lowest = table->minContainerOffset().y;
    float place = lowest, step = 13;
    for (auto _ : state) {
        if (place + step > 0 || place + step < lowest) step = -step;
        table->setContentOffset({0, place += step});
        base::drainAutoreleasePool();
    }
}
BENCHMARK(scroll)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
