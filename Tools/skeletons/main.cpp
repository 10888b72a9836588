// make_skeleton TEXT BINARY: turns a skeleton that people write into the file that the game reads.
#include <cstdio>

#include "base/SafeFile.h"
#include "skeleton/Document.h"
#include "skeleton/SkeletonData.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: make_skeleton TEXT BINARY\n");
        return 2;
    }
    const auto text = base::readFile(arguments[1]);
    if (!text) {
        std::fprintf(stderr, "%s: can't be read\n", arguments[1]);
        return 1;
    }
    if (!skeleton::SkeletonData::parse(*text, arguments[1], nullptr)) return 1;  // the log has named the reason
    std::string error;
    const std::string binary = skeleton::toBinary(skeleton::readDocument(*text, error));
    return base::replaceFile(arguments[2], binary) ? 0 : 1;
}
