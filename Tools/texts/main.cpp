#include <cstdio>

#include "base/SafeFile.h"
#include "scenes/Texts.h"

/// compile_texts Content/demos/demo.texts OUTPUT
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "compile_texts SOURCE OUTPUT\n");
        return 2;
    }
    const auto text = base::readFile(arguments[1]);
    if (!text) {
        std::fprintf(stderr, "%s: error: can't be read\n", arguments[1]);
        return 1;
    }
    try {
        if (base::replaceFile(arguments[2], scenes::toPropertyList(scenes::readTexts(*text)))) return 0;
        std::fprintf(stderr, "%s: error: can't write the result\n", arguments[1]);
    } catch (const scenes::Mistake& mistake) {
        std::fprintf(stderr, "%s:%d: error: %s\n", arguments[1], mistake.line, mistake.text.c_str());
    }
    return 1;
}
