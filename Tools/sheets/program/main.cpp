#include <cstdio>
#include <filesystem>

#include "base/SafeFile.h"
#include "sheets/Sheet.h"

/// make_sheet FOLDER/ NAME PICTURES…: writes NAME.plist and NAME.png below the folder of assets. A file "sheet.txt"
/// among the pictures may hold the words "untrimmed" and "upright", "mipmaps" for pictures that are shown much smaller
/// than they are, and "webp" for NAME.webp in place of the PNG.
int main(int count, char** arguments) {
    if (count < 4) {
        std::fprintf(stderr, "make_sheet FOLDER/ NAME PICTURES...\n");
        return 2;
    }
    const std::string name = arguments[2], output = arguments[1] + name;
    sheets::Options options;
    bool isWebp = false, hasMipmaps = false;
    std::vector<sheets::NamedPicture> pictures;
    for (int i = 3; i < count; ++i) {
        const std::filesystem::path path = arguments[i];
        if (path.filename() == "sheet.txt") {
            const std::string words = base::readFile(path.string()).value_or("");
            options.trim = words.find("untrimmed") == words.npos;
            options.turn = words.find("upright") == words.npos;
            if (words.find("mipmaps") != words.npos) options.edge = 8;
            isWebp = words.find("webp") != words.npos;
            hasMipmaps = words.find("mipmaps") != words.npos;
            continue;
        }
        pictures.push_back({path.filename().string(), sheets::readPng(path.string())});
        if (pictures.back().picture.pixels.empty()) {
            std::fprintf(stderr, "%s: error: is no PNG picture\n", path.c_str());
            return 1;
        }
    }
    const sheets::Sheet sheet = sheets::pack(pictures, options);
    if (sheet.frames.empty()) {
        std::fprintf(stderr, "%s: error: the pictures don't fit on one sheet\n", output.c_str());
        return 1;
    }
    const std::string ending = isWebp ? ".webp" : ".png";
    const bool written =
        (isWebp ? sheets::writeWebp : sheets::writePng)(output + ending, sheet.picture) &&
        base::replaceFile(output + ".plist", pkr::toPropertyList(sheet.frames, sheet.picture.width,
                                                                 sheet.picture.height, name + ending, hasMipmaps));
    if (!written) std::fprintf(stderr, "%s: error: can't write the sheet\n", output.c_str());
    return written ? 0 : 1;
}
