// make_bake SKELETON SHEET OUT [SKIN]: bakes all animations of a skeleton into a file of meshes.
#include <cstdio>
#include <filesystem>

#include "bake/Baker.h"

int main(int count, char** arguments) {
    if (count != 4 && count != 5) {
        std::fprintf(stderr, "usage: make_bake SKELETON SHEET OUT [SKIN]\n");
        return 2;
    }
    const auto path = [&](int number) { return std::filesystem::absolute(arguments[number]).string(); };
    return baking::bake({path(1), path(2), path(3), count == 5 ? arguments[4] : ""}) ? 0 : 1;
}
