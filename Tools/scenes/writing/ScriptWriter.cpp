/*
 * Translates the scripts of a scene into behavior trees in XML and lists in the index which
 * trigger starts which tree. Each script becomes a tree whose lines turn into steps; a cursor
 * walks over the words of a line while values, calls and arguments are read from it by recursion.
 * A Statement travels along and carries the list of steps, so a helper can put a preparing step
 * ahead of the one being built. The current tree's name, its count of nested bodies and the types
 * of its variables are shared state, set aside while a nested tree is written.
 */
#include "scenes/writing/ScriptWriter.h"

#include <algorithm>

#include "scenes/notation/Values.h"

namespace scenes {
namespace {

using behavior::Type;
using scene_format::ScriptRole;

// The element's name "text" also serves as a mark: "wait" looks at it to tell a constant from a
// computed value.
Element constant(std::string text) {
    return {"text", {}, std::move(text), {}};
}

// A call gives a value inside another element, while an action made by actionOf is a step of its
// own. They keep the name under different attributes, "name" and "call".
Element callOf(std::string_view action, std::vector<Element> arguments = {}) {
    return {"call", {{"name", std::string(action)}}, {}, std::move(arguments)};
}

Element actionOf(std::string_view action, std::vector<Element> arguments = {}) {
    return {"action", {{"call", std::string(action)}}, {}, std::move(arguments)};
}

// Numbers and texts are kept by different actions, so a variable has to be loaded with the type it
// was stored with. Anything but Float goes the way of texts.
Element store(const std::string& variable, Element value, Type type) {
    return actionOf(type == Type::Float ? "storageTemporaryVariables" : "storageTemporaryVariablesString",
                    {constant(variable), std::move(value)});
}

Element load(const std::string& variable, Type type) {
    return callOf(type == Type::Float ? "getLocalTreeFloat" : "getLocalTreeString", {constant(variable)});
}

// A single step needs no group around it and is returned bare; none at all gives an empty group.
Element grouped(const char* name, std::vector<Element> steps) {
    if (steps.size() == 1) return std::move(steps.front());
    return {name, {}, {}, std::move(steps)};
}

/// How a constant of this type is stored.
std::string checkedConstant(const Word& word, Type type) {
    // A flag is rewritten as "true" or "false", the words that conditions compare with. Numbers
    // are only checked, and keep the author's spelling.
    if (type == Type::Bool) return readFlag(word.text) ? "true" : "false";
    if (type == Type::Int) readInteger(word.text);
    if (type == Type::Float) readNumber(word.text);
    return word.text;
}

const scene_format::ScriptProperty* findProperty(const Word& word) {
    for (const auto& property : scene_format::scriptProperties())
        if (word == property.name) return &property;
    return nullptr;
}

const char* nameOf(Type type) {
    // Indexed by the value of Type without a check, so the order here must follow the enum, and a
    // new type needs an entry.
    constexpr const char* Names[] = {"nothing", "yes or no", "a whole number", "a number", "a text", "a state"};
    return Names[static_cast<int>(type)];
}

// Tree files are given four tests, so "<" and "<=" are expressed by exchanging the sides: a < b is
// written as b > a.
struct Comparison {
    const char *sign, *opposite;
    const char* test;  ///< What tree files know.
    bool swapped;
};
// Each opposite must itself be a sign in this table, since a negated condition looks it up again.
constexpr Comparison Comparisons[] = {{"==", "!=", "==", false}, {"!=", "==", "!=", false}, {">", "<=", ">", false},
                                      {">=", "<", ">=", false},  {"<", ">=", ">", true},    {"<=", ">", ">=", true}};

const Comparison& findComparison(std::string_view sign) {
    for (const Comparison& comparison : Comparisons)
        if (sign == comparison.sign) return comparison;
    fail("\"" + std::string(sign) + "\" compares nothing");
}

}  // namespace

// The cursor moves only on a match, so callers can try one word after the other.
bool ScriptWriter::Cursor::take(std::string_view sign) {
    if (done() || !(words[at] == sign)) return false;
    ++at;
    return true;
}

// The reference points into the cursor's own words and stays good as long as the cursor does.
const Word& ScriptWriter::Cursor::next(const char* wanted) {
    if (done()) fail(std::string(wanted) + " is missing");
    return words[at++];
}

ScriptWriter::ScriptWriter(const std::string& scenePath, const SceneText& scene, Content& content)
    : _prefix(scenePath), _scene(scene), _content(content) {
    // Names of trees are divided by dots: "demo/ask" becomes "demo.ask".
    std::ranges::replace(_prefix, '/', '.');
}

void ScriptWriter::write(DrovikInfo::Quiver& index, std::map<std::string, std::string>& trees) {
    // writeTree stores its results through this pointer, so it has to be set before the first
    // script.
    _trees = &trees;
    index.set_isquivernode(!_scene.scripts.empty());
    for (const ScriptText& script : _scene.scripts) {
        atLine(script.line, [&] {
            if (script.kind == "btn") checkButton(script.trigger);
            const std::string name = writeTree(treeName(script), script.statements);
            // A script of kind "tree" has no trigger to list; it is written and then reached by
            // name from other scripts.
            if (script.kind == "tree") return;
            DrovikInfo::Quiver::QuiverTree& entry = (*index.mutable_quivertrees())[name];
            entry.set_treename(script.trigger);
            entry.set_treetype(script.kind);
            if (script.textParameters.empty() && script.flagParameters.empty()) return;
            // Parameters are filed under the trigger, unlike the entry above, which is filed under
            // the name of the tree.
            DrovikInfo::Quiver::FuncParamInfo& parameters = (*index.mutable_funcparamindexs())[script.trigger];
            for (const std::string& text : script.textParameters) parameters.add_stringkeys(text);
            for (const std::string& flag : script.flagParameters) parameters.add_boolkeys(flag);
        });
    }
}

std::string ScriptWriter::writeTree(const std::string& name, const std::vector<Line>& lines) {
    // Trees nest: a body below a statement is written while its outer tree is still being built.
    // It starts with its own count and no known variables, and the outer state returns afterwards,
    // so the next body of "x" after "x.1" is "x.2".
    const std::string outer = std::exchange(_tree, name);
    const int outerBodies = std::exchange(_bodies, 0);
    const auto outerVariables = std::exchange(_variables, {});
    Element tree{"tree", {{"agent", std::string(scene_format::ScriptAgentType)}}, {}, {}};
    tree.add({"sequence", {}, {}, steps(lines)});
    (*_trees)[name] = toXml(tree);
    _tree = outer;
    _bodies = outerBodies;
    _variables = outerVariables;
    return name;
}

std::vector<Element> ScriptWriter::steps(const std::vector<Line>& lines) {
    std::vector<Element> steps;
    for (size_t i = 0; i < lines.size(); ++i) {
        const Line& line = lines[i];
        atLine(line.number, [&] {
            const std::vector<Word> words = splitWords(line.text);
            if (words.front() == "else") fail("there is no \"if\" before this \"else\"");
            if (words.front() == "if") {
                // The "else" has to be the very next line on the same level. Taking it moves i on,
                // so an "else" met at the top of the loop has no "if".
                const bool hasElse = i + 1 < lines.size() && lines[i + 1].text == "else";
                writeIf(line, hasElse ? &lines[++i] : nullptr, steps);
            } else {
                writeStatement(line, steps);
            }
        });
    }
    return steps;
}

void ScriptWriter::writeStatement(const Line& line, std::vector<Element>& steps) {
    Cursor cursor{splitWords(line.text, "()")};
    Statement statement{line.number, steps, line.below, &_scene};
    // Tested before the keywords, so a line whose second word is "=" is an assignment whatever its
    // first word is.
    if (cursor.words.size() > 1 && cursor.words[1] == "=") return writeAssignment(cursor, statement);
    if (cursor.take("together")) return writeTogether(line, steps);
    if (cursor.take("do")) {
        steps.push_back({"sequence", {}, {}, this->steps(line.below)});
    } else if (cursor.take("repeat")) {
        // Without a count the loop gets no "times" attribute; "repeat 3" sets it to 3, and a count
        // below 1 is refused.
        Element loop{"loop", {}, {}, {{"sequence", {}, {}, this->steps(line.below)}}};
        if (!cursor.done()) {
            const std::string& times = cursor.next("a number").text;
            if (readInteger(times) < 1) fail("a loop runs at least once");
            loop.attributes.push_back({"times", times});
        }
        steps.push_back(std::move(loop));
    } else if (cursor.take("wait")) {
        Element seconds = value(Type::Float, cursor, statement).element;
        // A constant is written as the text of the step, a computed value as its child.
        if (seconds.name == "text")
            steps.push_back({"wait", {}, seconds.text, {}});
        else
            steps.push_back({"wait", {}, {}, {std::move(seconds)}});
    } else if (cursor.take("run")) {
        steps.push_back({"subtree", {{"name", findTree(cursor.next("the tree's name").text)}}, {}, {}});
    } else {
        writeAction(cursor, statement);
    }
    // Words that nobody took are a mistake, so a surplus argument isn't silently dropped.
    if (!cursor.done()) fail("\"" + cursor.words[cursor.at].text + "\" is too much");
}

/// A body that fails must not start the other one. So without "else", the opposite of the condition or the body has to
/// succeed; with it, a variable remembers which way was taken.
void ScriptWriter::writeIf(const Line& line, const Line* otherwise, std::vector<Element>& steps) {
    // Starts at 1, behind the word "if".
    Cursor cursor{splitWords(line.text, "()"), 1};
    Statement statement{line.number, steps, line.below, &_scene};
    Element test = condition(cursor, statement, !otherwise);
    if (!cursor.done()) fail("\"" + cursor.words[cursor.at].text + "\" is too much");
    if (!otherwise) {
        // "if a > 3" becomes a selector of a <= 3 and the body. When the opposite holds, the
        // selector has succeeded and the body is skipped.
        steps.push_back({"selector", {}, {}, {std::move(test), grouped("sequence", this->steps(line.below))}});
        return;
    }

    // The line number keeps the variables of different ifs apart, also when one stands inside the
    // other.
    const std::string taken = "if" + std::to_string(line.number);
    // The mark is set before the body runs. If the body then fails, the selector tries the second
    // way, but its first condition finds 1 instead of 0 and stops it.
    std::vector<Element> yes{std::move(test), store(taken, constant("1"), Type::Float)};
    std::ranges::move(this->steps(line.below), std::back_inserter(yes));
    std::vector<Element> no{{"condition", {{"test", "=="}}, {}, {load(taken, Type::Float), constant("0")}}};
    std::ranges::move(this->steps(otherwise->below), std::back_inserter(no));
    // Cleared on each pass: in a loop, the 1 of an earlier round would otherwise keep the "else"
    // from running.
    steps.push_back(store(taken, constant("0"), Type::Float));
    steps.push_back({"selector", {}, {}, {{"sequence", {}, {}, std::move(yes)}, {"sequence", {}, {}, std::move(no)}}});
}

void ScriptWriter::writeTogether(const Line& line, std::vector<Element>& steps) {
    Element parallel{"parallel", {}, {}, {}};
    for (const Line& branch : line.below) {
        // Each line is handed on alone and may give several steps, which a sequence keeps in order
        // within their branch. As no branch sees its neighbour, an "else" directly below
        // "together" is refused.
        std::vector<Line> alone{branch};
        parallel.add(grouped("sequence", this->steps(alone)));
    }
    if (parallel.children.empty()) fail("nothing stands below \"together\"");
    steps.push_back(std::move(parallel));
}

/// NAME = value
void ScriptWriter::writeAssignment(Cursor& cursor, Statement& statement) {
    const Word target = cursor.next("a name");
    cursor.take("=");
    // Names of script properties win over variables. A property demands a value of its own type,
    // while a variable takes the type of what it is given.
    if (const auto* property = findProperty(target)) {
        Element set{"set", {{"property", target.text}}, {}, {value(property->type, cursor, statement, true).element}};
        statement.steps.push_back(std::move(set));
    } else {
        Operand given = value(Type::None, cursor, statement, true);
        if (given.type != Type::Float && given.type != Type::Text)
            fail(std::string("a variable holds a number or a text, not ") + nameOf(given.type));
        // Remembered so that a later "$name" in this tree is loaded as the right type.
        _variables[target.text] = given.type;
        statement.steps.push_back(store(target.text, std::move(given.element), given.type));
    }
    if (!cursor.done()) fail("\"" + cursor.words[cursor.at].text + "\" is too much");
}

void ScriptWriter::writeAction(Cursor& cursor, Statement& statement) {
    const std::string name = cursor.next("an action").text;
    const Action* action = scene_format::findScriptAction(name);
    if (!action) fail("there is no action \"" + name + "\"");
    Element element = actionOf(name);
    addArguments(*action, cursor, statement, element);
    statement.steps.push_back(std::move(element));
    if (action->poll.empty()) return;

    Element poll = actionOf(action->poll);
    const Action* known = scene_format::findScriptAction(action->poll);
    for (size_t i = 0; known && i < known->arguments.size(); ++i) poll.add(constant(std::to_string(statement.line)));
    statement.steps.push_back(std::move(poll));
}

void ScriptWriter::addArguments(const Action& action, Cursor& cursor, Statement& statement, Element& call) {
    // Names are looked up from this scene again for every call, and the former scope returns
    // afterwards. So a call in parentheses can't change where the names of the outer call are
    // sought.
    const SceneText* scope = std::exchange(statement.scope, &_scene);
    for (const auto& wanted : action.arguments) call.add(argument(wanted, cursor, statement));
    statement.scope = scope;
}

Element ScriptWriter::argument(const scene_format::ScriptArgument& argument, Cursor& cursor, Statement& statement) {
    switch (argument.role) {
        // Takes no word from the line; the number of the line is the argument.
        case ScriptRole::Block:
            return constant(std::to_string(statement.line));
        case ScriptRole::TextVariable:
            return variable(Type::Text, cursor, statement);
        case ScriptRole::NumberVariable:
            return variable(Type::Float, cursor, statement);
        case ScriptRole::Tree:
            // Lines below the statement become a tree of their own, named after the current one
            // with a running number, and the argument is its name. Otherwise the line must name an
            // existing tree.
            if (!statement.below.empty())
                return constant(writeTree(_tree + "." + std::to_string(++_bodies), statement.below));
            return constant(findTree(cursor.next("the tree's name").text));
        case ScriptRole::Scene:
        case ScriptRole::Node:
        case ScriptRole::Timeline: {
            // Only a name written out can be checked here. A variable or a call in parentheses is
            // known when the tree runs, so it is treated as an ordinary value.
            const bool plain =
                !cursor.done() && !(cursor.words[cursor.at] == "(") && !cursor.words[cursor.at].text.starts_with('$');
            if (plain) return name(argument.role, cursor.next("a name").text, statement);
            // With a computed scene nobody knows which nodes it holds; the null scope lets the
            // names after it pass unchecked.
            if (argument.role == ScriptRole::Scene) statement.scope = nullptr;
            break;
        }
        case ScriptRole::Literal:
        case ScriptRole::Curve:
            break;
    }
    return value(argument.type, cursor, statement).element;
}

/// An action that wants the name of a variable gets one that was filled just before.
Element ScriptWriter::variable(Type type, Cursor& cursor, Statement& statement) {
    // A variable named by the author is passed on directly, without its "$".
    if (!cursor.done() && !cursor.words[cursor.at].quoted && cursor.words[cursor.at].text.starts_with('$'))
        return constant(cursor.next("a variable").text.substr(1));
    // The value is read before the counter moves, so a call nested in it takes its names first.
    // Within one statement they run "name", "name2" or "number", "number2".
    Element given = value(type, cursor, statement).element;
    int& count = type == Type::Text ? statement.texts : statement.numbers;
    std::string variable = type == Type::Text ? "name" : "number";
    if (++count > 1) variable += std::to_string(count);
    statement.steps.push_back(store(variable, std::move(given), type));
    return constant(variable);
}

/// A name of the scene that the statement speaks of, checked.
Element ScriptWriter::name(ScriptRole role, const std::string& word, Statement& statement) {
    if (role == ScriptRole::Scene) {
        // The scene found here becomes the scope for the arguments that follow, so a scene has to
        // come before its nodes and timelines.
        statement.scope = findScene(word, statement.scope);
        if (!statement.scope) fail("there is no sub-scene \"" + word + "\"");
        return constant(word);
    }
    if (!statement.scope) return constant(word);
    if (role == ScriptRole::Node) {
        // The last "::" divides the way from the node: "a::b::ok" looks for "ok" in the scene
        // reached by "a::b". The whole word is stored.
        const size_t border = word.rfind("::");
        const SceneText* scene =
            border == word.npos ? statement.scope : findScene(word.substr(0, border), statement.scope);
        if (!scene || !scene->findNode(border == word.npos ? word : word.substr(border + 2)))
            fail("there is no node \"" + word + "\"");
        return constant(word);
    }
    // A timeline may be given by name or by number; the number is what gets stored.
    for (const TimelineText& timeline : statement.scope->timelines)
        if (timeline.name == word || std::to_string(timeline.id) == word) return constant(std::to_string(timeline.id));
    fail("there is no timeline \"" + word + "\"");
}

// The first word decides, in this order: parentheses, a bare call where allowed, a variable, a
// property, and at last a constant. With wanted as None any type is accepted and the caller judges
// the result.
ScriptWriter::Operand ScriptWriter::value(Type wanted, Cursor& cursor, Statement& statement, bool bareCalls) {
    Operand operand;
    const Word word = cursor.next("a value");
    if (word == "(") {
        operand = call(cursor.next("an action").text, cursor, statement);
        if (!cursor.take(")")) fail("a \")\" is missing");
    } else if (bareCalls && !word.quoted && scene_format::findScriptAction(word.text)) {
        operand = call(word.text, cursor, statement);
    } else if (!word.quoted && word.text.starts_with('$')) {
        const std::string variable = word.text.substr(1);
        const auto known = _variables.find(variable);
        // The wanted type comes first, then the one from an earlier assignment in this tree; a
        // variable not seen before counts as a text.
        operand.type = wanted != Type::None ? wanted : known != _variables.end() ? known->second : Type::Text;
        if (operand.type != Type::Text && operand.type != Type::Float)
            fail(std::string("a variable can't be ") + nameOf(operand.type));
        operand.element = load(variable, operand.type);
    } else if (const auto* property = findProperty(word)) {
        operand = {{"property", {}, word.text, {}}, property->type};
    } else {
        // With no type wanted, 12 is a number but "12" in quotes is a text.
        operand.type = wanted != Type::None ? wanted : !word.quoted && findNumber(word.text) ? Type::Float : Type::Text;
        operand.element = constant(checkedConstant(word, operand.type));
    }
    // This concerns calls and properties, which bring their own type; variables and constants have
    // already taken the wanted one.
    if (wanted != Type::None && operand.type != wanted)
        fail(std::string("this is ") + nameOf(operand.type) + " where " + nameOf(wanted) + " is wanted");
    return operand;
}

ScriptWriter::Operand ScriptWriter::call(const std::string& name, Cursor& cursor, Statement& statement) {
    const Action* action = scene_format::findScriptAction(name);
    if (!action) fail("there is no action \"" + name + "\"");
    // An action without a result can stand as a statement but not as a value.
    if (action->result == Type::None) fail("\"" + name + "\" answers nothing");
    Operand operand{callOf(name), action->result};
    addArguments(*action, cursor, statement, operand.element);
    return operand;
}

/// [not] value [== != > >= < <= value]
Element ScriptWriter::condition(Cursor& cursor, Statement& statement, bool negated) {
    // A "not" cancels the negation that an "if" without "else" asks for, so "if not x" tests x
    // itself.
    if (cursor.take("not")) negated = !negated;
    Operand left = value(Type::None, cursor, statement, true);
    if (cursor.done()) {
        if (left.type != Type::Bool) fail(std::string("a condition is yes or no, not ") + nameOf(left.type));
        // A yes or no call can be the condition itself. Its first attribute is the name that
        // callOf put there.
        if (!negated && left.element.name == "call")
            return {"condition", {{"call", left.element.attributes[0].second}}, {}, std::move(left.element.children)};
        return {"condition", {{"test", "=="}}, {}, {std::move(left.element), constant(negated ? "false" : "true")}};
    }
    const Comparison* comparison = &findComparison(cursor.next("a comparison").text);
    // With "not", a < b becomes a >= b, which has a test of its own and needs no exchange.
    if (negated) comparison = &findComparison(comparison->opposite);
    Operand right = value(left.type, cursor, statement, true);
    // Both sides have been read by now, so their preparing steps keep the order of the line and
    // only the operands change places.
    if (comparison->swapped) std::swap(left, right);
    return {"condition", {{"test", comparison->test}}, {}, {std::move(left.element), std::move(right.element)}};
}

std::string ScriptWriter::treeName(const ScriptText& script) const {
    std::string name = script.trigger;
    for (size_t border; (border = name.find("::")) != name.npos;) name.replace(border, 2, ".");
    name = _prefix + "." + name;
    // The first script of a trigger gets the plain name and one of another kind has its kind
    // added, such as "demo.ask.ok.btn". The script must be one of this scene, or the search could
    // end with nothing to read.
    const auto first = std::ranges::find(_scene.scripts, script.trigger, &ScriptText::trigger);
    return first->kind == script.kind ? name : name + "." + script.kind;
}

/// A tree of this scene by its short name, or any by its full one.
std::string ScriptWriter::findTree(const std::string& name) const {
    for (const ScriptText& script : _scene.scripts)
        if (script.trigger == name) return treeName(script);
    // A name with a dot is taken as a full one and passed on unchecked, since it may belong to
    // another scene.
    if (name.find('.') == name.npos) fail("there is no tree \"" + name + "\"");
    return name;
}

void ScriptWriter::checkButton(const std::string& key) const {
    const size_t border = key.rfind("::");
    // The key may lead into a sub-scene: for "panel::ok", the node "ok" has to exist in the scene
    // that "panel" holds.
    const SceneText* scene = border == key.npos ? &_scene : findScene(key.substr(0, border), &_scene);
    if (!scene || !scene->findNode(border == key.npos ? key : key.substr(border + 2)))
        fail("there is no button \"" + key + "\"");
}

/// Follows the names of sub-scenes, "a::b". Null when the way ends before.
const SceneText* ScriptWriter::findScene(const std::string& path, const SceneText* scope) const {
    std::string_view rest = path;
    while (scope && !rest.empty()) {
        // The last name has no "::" behind it, so the border is limited to the end. For "a::b" the
        // first round takes "a" and removes 3 signs, the second takes "b" and empties the rest. An
        // empty path answers the scope itself.
        const size_t border = std::min(rest.find("::"), rest.size());
        const NodeText* holder = scope->findNode(rest.substr(0, border));
        const PropertyText* file = holder ? holder->find("vornFile") : nullptr;
        scope = file ? _content.findScene(file->value.substr(0, file->value.find('.'))) : nullptr;
        rest.remove_prefix(std::min(border + 2, rest.size()));
    }
    return scope;
}

}  // namespace scenes
