#pragma once

#include "scene_format/ScriptActions.h"
#include "scene_format/VornFile.pb.h"
#include "scenes/Content.h"
#include "scenes/writing/Xml.h"

namespace scenes {

/// Turns the scripts of a scene into trees.
class ScriptWriter {
public:
    ScriptWriter(const std::string& scenePath, const SceneText& scene, Content& content);

    /// Adds each script to the scene's index, and its tree and those inside it to `trees`, by name.
    void write(DrovikInfo::Quiver& index, std::map<std::string, std::string>& trees);

private:
    using Action = scene_format::ScriptAction;
    using Type = behavior::Type;

    /// The words of a statement, taken one after the other.
    struct Cursor {
        std::vector<Word> words;
        size_t at = 0;

        bool done() const { return at == words.size(); }
        bool take(std::string_view sign);
        const Word& next(const char* wanted);
    };

    /// A statement on its way: `steps` are the elements that it becomes, those that prepare it first.
    struct Statement {
        int line;
        std::vector<Element>& steps;
        const std::vector<Line>& below;
        const SceneText* scope;  ///< The scene whose nodes and timelines are meant; null when unknown.
        int texts = 0, numbers = 0;
    };

    struct Operand {
        Element element;
        Type type;
    };

    std::string writeTree(const std::string& name, const std::vector<Line>& lines);
    std::vector<Element> steps(const std::vector<Line>& lines);
    void writeStatement(const Line& line, std::vector<Element>& steps);
    void writeIf(const Line& line, const Line* otherwise, std::vector<Element>& steps);
    void writeTogether(const Line& line, std::vector<Element>& steps);
    void writeAssignment(Cursor& cursor, Statement& statement);
    void writeAction(Cursor& cursor, Statement& statement);

    void addArguments(const Action& action, Cursor& cursor, Statement& statement, Element& call);
    Element argument(const scene_format::ScriptArgument& argument, Cursor& cursor, Statement& statement);
    Element variable(Type type, Cursor& cursor, Statement& statement);
    Element name(scene_format::ScriptRole role, const std::string& word, Statement& statement);
    /// A value of the wanted type, or of whatever type it has by itself when none is wanted.
    Operand value(Type wanted, Cursor& cursor, Statement& statement, bool bareCalls = false);
    Operand call(const std::string& action, Cursor& cursor, Statement& statement);
    Element condition(Cursor& cursor, Statement& statement, bool negated);

    std::string treeName(const ScriptText& script) const;
    std::string findTree(const std::string& name) const;
    void checkButton(const std::string& key) const;
    const SceneText* findScene(const std::string& path, const SceneText* scope) const;

    std::string _prefix;
    const SceneText& _scene;
    Content& _content;
    std::map<std::string, std::string>* _trees = nullptr;
    std::map<std::string, Type> _variables;  ///< Types of the temporary variables that the script has set.
    std::string _tree;
    int _bodies = 0;
};

}  // namespace scenes
