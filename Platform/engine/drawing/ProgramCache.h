#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/drawing/Program.h"

namespace engine {

/// Keeps programs by name, so that equal ones exist once.
class ProgramCache {
public:
    static ProgramCache& get();

    /// Texture times colour, what sprites and labels are drawn with.
    Program* getSpriteProgram();

    /// Null when there is none.
    Program* getProgram(std::string_view name) const;
    void addProgram(Program* program, std::string_view name);

    /// The program of this name, made of the two texts unless there is one already. Null on failure.
    Program* getProgramFromTexts(std::string_view name, std::string_view vertexText, std::string_view fragmentText);

    /// The program of two files and definitions, made on first use. Null on failure.
    Program* getProgramFromFiles(std::string_view vertexFile, std::string_view fragmentFile,
                                 std::string_view definitions = {});

    void removeAllPrograms();

private:
    std::unordered_map<std::string, RefPtr<Program>> _programs;
    RefPtr<Program> _sprite;
};

}  // namespace engine
