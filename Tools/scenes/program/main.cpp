/*
 * Compiles one scene from the command line: it derives the scene's path from the source's place in
 * the content folder, has it compiled and writes the trees, a dependency list and the result.
 * Mistakes thrown on the way are caught in main and printed with path and line, as build tools
 * expect. The exit code is 2 for a wrong call, 1 for a failure and 0 when everything was written.
 */
#include <cstdio>
#include <filesystem>

#include "base/SafeFile.h"
#include "scenes/Compiler.h"

namespace {

constexpr std::string_view Extension = ".scene";

std::string escape(const std::string& path) {
    std::string escaped;
    for (const char sign : path) (sign == ' ' ? escaped += '\\' : escaped) += sign;
    return escaped;
}

/// Tells the build which files the scene looked at. An empty list would count as none written, so the source is in it.
std::string dependencies(const std::string& output, const std::string& source, std::set<std::string> files) {
    files.insert(source);
    std::string text = escape(output) + ":";
    for (const std::string& file : files) text += " \\\n " + escape(std::filesystem::absolute(file));
    return text + "\n";
}

}  // namespace

/// compile_scene Content/demos/demo/ask.scene OUTPUT FOLDER_OF_TREES DEPENDENCY_FILE
int main(int count, char** arguments) {
    if (count != 5) {
        std::fprintf(stderr, "compile_scene SOURCE OUTPUT TREES DEPENDENCIES\n");
        return 2;
    }
    const std::string source = arguments[1], output = arguments[2], trees = arguments[3], noted = arguments[4];
    // Without any slash, root is npos and root + 1 wraps to 0, so the second search finds nothing
    // either and the check below refuses the source.
    const size_t root = source.find('/'), folder = source.find('/', root + 1);
    const auto text = base::readFile(source);
    if (!text || folder == source.npos || !source.ends_with(Extension)) {
        std::fprintf(stderr, "%s: error: is no scene in a folder of the content\n", source.c_str());
        return 1;
    }
    const size_t begin = folder + 1;
    // "Content/demos/demo/ask.scene" has its slashes at 7 and 13, so begin is 14, the path is
    // "demo/ask" and the content's root is "Content".
    const std::string path = source.substr(begin, source.size() - Extension.size() - begin);
    scenes::ContentFolder content(source.substr(0, root));
    try {
        const scenes::CompiledScene scene = scenes::compileScene(path, *text, content);
        if (!output.ends_with("." + scene.extension))
            throw scenes::Mistake{"the kind of file has changed; configure the build again", 1};
        bool written = true;
        for (const auto& [name, xml] : scene.trees) written &= base::replaceFile(trees + "/" + name + ".xml", xml);
        // The result comes last, and only once the trees and the dependency list are on disk, so a
        // failure before that leaves the old result in place.
        written = written && base::replaceFile(noted, dependencies(output, source, content.getUsedFiles())) &&
                  base::replaceFile(output, scenes::toBytes(scene.file));
        if (!written) std::fprintf(stderr, "%s: error: can't write the result\n", source.c_str());
        return written ? 0 : 1;
    } catch (const scenes::Mistake& mistake) {
        std::fprintf(stderr, "%s:%d: error: %s\n", source.c_str(), mistake.line, mistake.text.c_str());
        return 1;
    }
}
