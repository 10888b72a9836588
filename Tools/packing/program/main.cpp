/*
 * Hands its three arguments to packResources. Exits with 0 when packed, 1 on failure, 2 on wrong
 * usage.
 */
#include <cstdio>

#include "packing/PackResources.h"

int main(int argc, char** argv) {
    if (argc == 4) return packResources(argv[1], argv[2], argv[3]) ? 0 : 1;
    puts(
        "Usage: pack_resources ASSETS TARGET PACKAGE\n"
        "Packs all files below the folder ASSETS into the new folder TARGET, for the application named PACKAGE.");
    return 2;
}
