/*
 * Returns a file's whole text, taken from the first candidate path that Outside can read. A read
 * first puts the usual folders among the search paths, so callers need no setup of their own. A
 * missing file and an empty one look the same to the caller: both give an empty text.
 */
#include "deruvo/data/FileHelper.h"

#include <algorithm>
#include <filesystem>

#include "deruvo/data/Outside.h"

namespace Vellora {

namespace {

void addUsualSearchPaths() {
    const auto paths = Outside::get().getSearchPaths();
    const auto isBin = [](const std::string& path) { return path == "bin" || path == "bin/"; };
    // Checked again on each read, so "bin" comes back if the list of search paths has been
    // replaced meanwhile.
    if (std::none_of(paths.begin(), paths.end(), isBin)) Outside::get().addSearchPath("bin");

    // The flag is set before the folder is looked up, so a failed lookup isn't tried again.
    static bool looked = false;
    if (std::exchange(looked, true)) return;
    std::error_code error;
    const auto folder = std::filesystem::current_path(error);
    if (!error) FileHelper::addSearchPathIfExists(folder.string() + "/bin");
}

}  // namespace

std::string FileHelper::readFile(const std::string& path) {
    addUsualSearchPaths();
    for (const auto& candidate : buildCandidatePaths(path))
        if (auto text = Outside::get().readFile(candidate)) return *std::move(text);
    return {};
}

std::vector<std::string> FileHelper::buildCandidatePaths(const std::string& path) {
    static const std::string folder = "config/";
    if (!startsWith(path, folder)) return {path};
    // "config/a.json" gives "config/a.json" and then "a.json".
    return {path, path.substr(folder.size())};
}

bool FileHelper::startsWith(const std::string& text, const std::string& prefix) {
    return text.starts_with(prefix);
}

void FileHelper::addSearchPathIfExists(const std::string& folder) {
    // With an error code, a folder that can't be examined counts as absent instead of throwing.
    std::error_code error;
    if (std::filesystem::is_directory(folder, error)) Outside::get().addSearchPath(folder);
}

std::string FileHelper::getExecutableDir() {
    return {};
}

}  // namespace Vellora
