// What `HollixTool` does with files.

#include <cstdio>
#include <filesystem>

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "local_storage/Zip.h"

namespace fs = std::filesystem;
using engine::Files;

std::vector<std::string> HollixTool::getFilePathVector(const std::string& directory) {
    std::error_code problem, ignored;
    fs::directory_iterator entry(directory, problem);
    if (problem) std::fprintf(stderr, "cannot open %s\n", directory.c_str());
    std::vector<std::string> names;
    for (; !problem && entry != fs::directory_iterator(); entry.increment(problem))
        if (entry->is_regular_file(ignored)) names.push_back(entry->path().filename());
    return names;
}

bool HollixTool::unCompress(const char* zipPath, const std::string& password) {
    const fs::path archive = zipPath ? Files::get().getFullPath(zipPath) : "";
    // A packaged file has no place of its own on the disk.
    if (!archive.is_absolute()) return false;
    if (unzip::file(archive, archive.parent_path(), {.password = password}) != unzip::Outcome::Done) return false;
    Files::get().remove(archive.native());
    return true;
}

bool HollixTool::loadZIP(const std::string& targetPath, const std::string& zipName, const std::string& password) {
    const Files& files = Files::get();
    if (!files.isFile(targetPath)) {
        const auto bytes = files.readBytes(zipName);
        if (!bytes || !files.write(targetPath, *bytes)) return false;
    }
    return unCompress(targetPath.c_str(), password);
}

bool HollixTool::loadZIP(const std::string& zipName, const std::string& password) {
    return loadZIP(Files::get().getInsyncPath() + zipName, zipName, password);
}
