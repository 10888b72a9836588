/*
 * Turns the XML text of one behavior tree into a flat list of nodes, with names resolved against
 * the agent's type. readTree parses the text and hands the root to a Reader, which finds the type
 * first because the lookups of methods and properties go through it. readNode then walks the
 * elements depth first and fills _tree, copying in the trees that a subtree element names. A
 * problem leaves as a thrown TreeProblem, so the caller gets a whole tree or none.
 */
#include "behavior/TreeReader.h"

#include <optional>

#include <tinyxml2.h>

#include "base/WholeNumber.h"

namespace behavior {
namespace {

using base::wholeNumber;
using tinyxml2::XMLElement;

/// Trees that name each other could grow beyond all bounds.
constexpr uint32_t MaxDepth = 500;
// A chain of 17 files, the last a single node and each other one a sequence of the next file
// twice, would already come to 131071 nodes.
constexpr size_t MaxNodes = 100000;

// Indexed by the number of a Type, so the order must follow that enum.
constexpr std::string_view TypeNames[] = {"nothing", "a bool", "an int", "a float", "a text", "a status"};

std::string_view nameOf(Type type) {
    return TypeNames[static_cast<size_t>(type)];
}

// Joins the pieces into one message and throws it with the element's line. Being noreturn, it lets
// callers use a pointer right after the check that calls it.
template <class... Pieces>
[[noreturn]] void fail(const XMLElement& at, const Pieces&... pieces) {
    // Owns its text, as the pieces may point into the document, which is gone by the time
    // readTree's caller catches the problem.
    std::string reason;
    (reason.append(pieces), ...);
    throw TreeProblem{at.GetLineNum(), reason};
}

// The view points into the document. An attribute that is there but empty passes; only a missing
// one fails.
std::string_view attribute(const XMLElement& element, const char* name) {
    const char* value = element.Attribute(name);
    if (!value) fail(element, "<", element.Name(), "> lacks ", name, "=\"\"");
    return value;
}

// Empty when the text doesn't fit the type. Type::None never gets a value, while Type::Text takes
// any text, even an empty one.
std::optional<Value> constant(std::string_view text, Type type) {
    switch (type) {
        case Type::Text:
            return Value(std::string(text));
        case Type::Bool:
            if (text == "true" || text == "1") return Value(true);
            if (text == "false" || text == "0") return Value(false);
            return {};
        case Type::Int:
            if (const auto number = wholeNumber<int32_t>(text)) return Value(*number);
            return {};
        case Type::Float:
            if (const auto number = wholeNumber<float>(text)) return Value(*number);
            return {};
        case Type::Status:
            // The range is checked before the cast, so that only named states come out: 3 becomes
            // Running, 4 is refused.
            if (const auto number = wholeNumber<int32_t>(text); number && *number >= 0 && *number <= 3)
                return Value(static_cast<Status>(*number));
            return {};
        case Type::None:
            return {};
    }
    return {};
}

/// Turns the elements of one file into nodes.
class Reader {
public:
    explicit Reader(const TreeSurroundings& surroundings) : _surroundings(surroundings) {}

    // Works once per reader, as the tree is moved out at the end. The root element yields no node
    // itself; its only child fills the list from index 0, at depth 1.
    Tree read(const XMLElement& root) {
        if (std::string_view(root.Name()) != "tree") fail(root, "the file holds <", root.Name(), ">, not <tree>");
        const std::string agent(attribute(root, "agent"));
        _tree.type = _surroundings.findType(agent);
        if (!_tree.type) fail(root, "unknown agent \"", agent, "\"");
        readNode(onlyChild(root), 1);
        return std::move(_tree);
    }

private:
    static const XMLElement& onlyChild(const XMLElement& element) {
        const XMLElement* child = element.FirstChildElement();
        if (!child) fail(element, "<", element.Name(), "> is empty");
        // Reported at the second child, so that the line leads to the surplus element and not to
        // its parent.
        if (const XMLElement* next = child->NextSiblingElement())
            fail(*next, "<", element.Name(), "> holds one element only");
        return *child;
    }

    // Appends the element with all that is below it. A node takes its place before its children,
    // but its size is known only after them: a sequence at index 4 with two waits puts these at 5
    // and 6 and gets the size 7 - 4 = 3.
    void readNode(const XMLElement& element, uint32_t depth) {
        if (depth > MaxDepth) fail(element, "nested too deeply");
        _tree.depth = std::max(_tree.depth, depth);
        const std::string_view name = element.Name();
        // A subtree gets no node of its own; the nodes of the named tree stand in its place.
        if (name == "subtree") return insertTree(element, depth);

        const size_t index = _tree.nodes.size();
        if (index >= MaxNodes) fail(element, "the tree is too large");
        // Reserves the place, so that the children land behind it. The finished node replaces this
        // one at the end.
        _tree.nodes.push_back({NodeKind::Action});
        // Children move the list, so the node is built aside.
        TreeNode node{NodeKind::Action};
        if (name == "action") {
            node.operands.push_back(readCall(element, attribute(element, "call")));
        } else if (name == "condition") {
            readCondition(element, node);
        } else if (name == "set") {
            node.kind = NodeKind::Set;
            node.property = findProperty(element, attribute(element, "property"));
            // The property's type decides how the value is read, so the property must be found
            // first.
            node.operands = readValues(element, {node.property->type});
        } else if (name == "wait") {
            node.kind = NodeKind::Wait;
            node.operands = readValues(element, {Type::Float});
        } else if (name == "loop") {
            node.kind = NodeKind::Loop;
            if (element.Attribute("times")) {
                const auto times = wholeNumber<int32_t>(attribute(element, "times"));
                // A negative count would mean for ever, which a file says by leaving the attribute
                // out. 0 is accepted.
                if (!times || *times < 0) fail(element, "times=\"", element.Attribute("times"), "\" is no number");
                node.times = *times;
            }
            readNode(onlyChild(element), depth + 1);
        } else if (name == "sequence" || name == "selector" || name == "parallel") {
            node.kind = name == "sequence"   ? NodeKind::Sequence
                        : name == "selector" ? NodeKind::Selector
                                             : NodeKind::Parallel;
            // Children aren't required: an empty sequence becomes one node of size 1.
            for (const auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
                readNode(*child, depth + 1);
        } else {
            fail(element, "unknown node <", name, ">");
        }
        node.size = static_cast<uint32_t>(_tree.nodes.size() - index);
        _tree.nodes[index] = std::move(node);
    }

    // Copies the nodes of a finished tree to the end of the list. They need no adjusting, since a
    // node's size is a count and not a position.
    void insertTree(const XMLElement& element, uint32_t depth) {
        const std::string name(attribute(element, "name"));
        const auto inner = _surroundings.findTree(name);
        if (!inner) fail(element, "the tree \"", name, "\" does not load, or holds this one");
        // The copied operands point to methods and properties of the inner tree's type, so both
        // trees must share the same type object.
        if (inner->type != _tree.type) fail(element, "the tree \"", name, "\" is for another agent");
        if (depth + inner->depth > MaxDepth) fail(element, "nested too deeply");
        if (_tree.nodes.size() + inner->nodes.size() > MaxNodes) fail(element, "the tree is too large");
        // Depth 2 with an inner depth of 3 is recorded as 5, the same sum that was held against
        // MaxDepth.
        _tree.depth = std::max(_tree.depth, depth + inner->depth);
        _tree.nodes.insert(_tree.nodes.end(), inner->nodes.begin(), inner->nodes.end());
    }

    // With a "call" attribute the node is a call that must answer a bool; otherwise "test" names
    // the comparison of the two values inside.
    void readCondition(const XMLElement& element, TreeNode& node) {
        if (element.Attribute("call")) {
            node.kind = NodeKind::Condition;
            node.operands.push_back(readCall(element, attribute(element, "call")));
            if (node.operands[0].type != Type::Bool)
                fail(element, attribute(element, "call"), " answers ", nameOf(node.operands[0].type), ", not a bool");
            return;
        }
        // In the order of Comparison, as the index is cast to it: ">" stands at 2, which is
        // Greater.
        static constexpr std::string_view Signs[] = {"==", "!=", ">", ">="};
        const auto sign = attribute(element, "test");
        const auto found = std::find(std::begin(Signs), std::end(Signs), sign);
        if (found == std::end(Signs)) fail(element, "unknown test \"", sign, "\"");
        node.kind = NodeKind::Compare;
        node.comparison = static_cast<Comparison>(found - std::begin(Signs));

        // A constant is read as what stands on the other side.
        Type type = Type::None;
        // The first side that has a type decides for both. If the other side brings a different
        // one, readValue refuses it; nothing is converted.
        for (const auto* side = element.FirstChildElement(); side; side = side->NextSiblingElement())
            if (type == Type::None) type = typeOfValue(*side);
        // Without a typed side, equality tests read both as texts, so 1 and 1.0 become different
        // values. The ordering tests read them as floats.
        if (type == Type::None) type = node.comparison < Comparison::Greater ? Type::Text : Type::Float;
        if (node.comparison >= Comparison::Greater && type != Type::Int && type != Type::Float)
            fail(element, "\"", sign, "\" compares numbers, not ", nameOf(type));
        node.operands = readValues(element, {type, type});
    }

    /// None for a constant, which has no type of its own.
    Type typeOfValue(const XMLElement& element) const {
        const std::string_view name = element.Name();
        if (name == "property") return findProperty(element, textOf(element))->type;
        if (name == "call") return findMethod(element, attribute(element, "name"))->result;
        return Type::None;
    }

    // Arguments may be calls themselves, so this recurses through readValues and readValue. The
    // operand takes the type of the method's result.
    Operand readCall(const XMLElement& element, std::string_view name) const {
        const Method* method = findMethod(element, name);
        return {method->result, {}, nullptr, method, readValues(element, method->arguments)};
    }

    /// The values inside an element. Plain content without elements is one constant.
    std::vector<Operand> readValues(const XMLElement& element, const std::vector<Type>& types) const {
        std::vector<const XMLElement*> values;
        for (const auto* value = element.FirstChildElement(); value; value = value->NextSiblingElement())
            values.push_back(value);
        // A wait with the content 2 holds one plain value; an empty wait holds none and fails
        // below. An empty text constant therefore needs a "text" element of its own.
        const bool plain = values.empty() && element.GetText();
        const size_t count = plain ? 1 : values.size();
        // Past this check, types[0] and values[i] are in range.
        if (count != types.size())
            fail(element, "<", element.Name(), "> takes ", std::to_string(types.size()), " values, not ",
                 std::to_string(count));
        if (plain) return {readConstant(element, types[0])};

        std::vector<Operand> operands;
        for (size_t i = 0; i < types.size(); ++i) operands.push_back(readValue(*values[i], types[i]));
        return operands;
    }

    // Constants take on the wanted type. Properties and calls bring their own, which must match
    // exactly: an int property doesn't pass where a float is wanted.
    Operand readValue(const XMLElement& element, Type type) const {
        const std::string_view name = element.Name();
        if (name == "text") return readConstant(element, type);
        Operand operand;
        if (name == "property") {
            operand.property = findProperty(element, textOf(element));
            operand.type = operand.property->type;
        } else if (name == "call") {
            operand = readCall(element, attribute(element, "name"));
        } else {
            fail(element, "unknown value <", name, ">");
        }
        if (operand.type != type) fail(element, "this is ", nameOf(operand.type), ", not ", nameOf(type));
        return operand;
    }

    static Operand readConstant(const XMLElement& element, Type type) {
        auto value = constant(textOf(element), type);
        if (!value) fail(element, "\"", textOf(element), "\" is not ", nameOf(type));
        return {type, std::move(*value), nullptr, nullptr, {}};
    }

    // Gives an empty view where tinyxml2 answers null, as a view must not be built from null.
    static std::string_view textOf(const XMLElement& element) {
        const char* text = element.GetText();
        return text ? text : "";
    }

    // Needs _tree.type, which read sets before the first node. The tree keeps the pointer, so the
    // method must outlive the tree.
    const Method* findMethod(const XMLElement& element, std::string_view name) const {
        const Method* method = _tree.type->findMethod(name);
        if (!method) fail(element, "unknown action \"", name, "\"");
        return method;
    }

    const Property* findProperty(const XMLElement& element, std::string_view name) const {
        const Property* property = _tree.type->findProperty(name);
        if (!property) fail(element, "unknown property \"", name, "\"");
        return property;
    }

    const TreeSurroundings& _surroundings;
    Tree _tree;
};

}  // namespace

// The document lives only during this call. The tree can outlast it because constants are copied
// into values of their own.
Tree readTree(const std::string& xml, const TreeSurroundings& surroundings) {
    tinyxml2::XMLDocument document;
    if (document.Parse(xml.data(), xml.size()) != tinyxml2::XML_SUCCESS)
        throw TreeProblem{document.ErrorLineNum(), std::string("no XML: ") + document.ErrorName()};
    const XMLElement* root = document.RootElement();
    if (!root) throw TreeProblem{1, "the file holds no <tree>"};
    return Reader(surroundings).read(*root);
}

}  // namespace behavior
