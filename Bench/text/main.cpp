// 1,000 short Arabic texts made ready for a bitmap font, against reordering them alone.

#include <fribidi.h>

#include "../Verdicts.h"
#include "text/arabic/CArabicTransformer.h"

namespace {

constexpr int Count = 1000;
const std::u32string Text = U"هل تريد مغادرة المستوى؟ 50";

void reorder() {
    // Serves as output buffer for all passes; its first content is overwritten.
    std::u32string line = Text;
    for (int i = 0; i < Count; ++i) {
        // In and out: FriBidi stores the resolved direction here, so it is reset for each pass.
        FriBidiParType direction = FRIBIDI_PAR_RTL;
        fribidi_log2vis(reinterpret_cast<const FriBidiChar*>(Text.data()), FriBidiStrIndex(Text.size()), &direction,
                        reinterpret_cast<FriBidiChar*>(line.data()), nullptr, nullptr, nullptr);
    }
}

void transform() {
    for (int i = 0; i < Count; ++i) {
        // Copied each time, since the transformer works in place and would otherwise get its own
        // result as input.
        std::u32string line = Text;
        CArabicTransformer::transformLine(line);
    }
}

}  // namespace

int main() {
    bench::race("1,000 Arabic texts for a bitmap font, against reordering alone", 4, transform, reorder);
    return bench::hasFailed;
}
