/*
 * Reads the text of a scene into a SceneText. readSceneText walks the top lines and readTopLine
 * chooses a reader by the first word; a line without a keyword is the root node, whose tree
 * readNode follows down the nested lines. Channels of timelines and statements of scripts are kept
 * as lines, unread. Mistakes are raised with fail inside atLine, which is given the number of the
 * line being read.
 */
#include "scenes/SceneText.h"

#include <algorithm>

#include "scenes/notation/Values.h"

namespace scenes {
namespace {

constexpr std::string_view CustomPrefix = "custom.", SharedPrefix = "shared.";

// Cuts the prefix off the text itself and tells whether it was there.
bool takePrefix(std::string& text, std::string_view prefix) {
    if (!text.starts_with(prefix)) return false;
    text.erase(0, prefix.size());
    return true;
}

// Needs a word with an equals sign, which readNodeWords makes sure of.
PropertyText readProperty(const Word& word, int line) {
    PropertyText property;
    property.name = word.text.substr(0, word.equals);
    property.value = word.text.substr(word.equals + 1);
    // The order matters: "shared.custom.color=1" sets both flags and leaves "color", but
    // "custom.shared.color=1" is only custom and keeps the name "shared.color".
    property.shared = takePrefix(property.name, SharedPrefix);
    property.custom = takePrefix(property.name, CustomPrefix);
    property.line = line;
    // Checked after the prefixes are cut, so "custom.=1" fails as well.
    if (property.name.empty()) fail("a property has no name");
    return property;
}

/// "@owner" or "@root:member".
void readBinding(const std::string& word, NodeText& node) {
    // "@root:title" gives "root". Without a colon the count is huge and substr stops at the end of
    // the word.
    const std::string target = word.substr(1, word.find(':') - 1);
    node.memberTarget = readTarget(target);
    // readTarget has refused unknown words already; this turns away "all", which it accepts.
    if (node.memberTarget != Target::Root && node.memberTarget != Target::Owner)
        fail("a node can be bound to @root or @owner, not to @" + target);
    // "@root" alone takes the node's own name, so that must be known by now. "@root:title" gives
    // "title", and "@root:" gives an empty name, which fails below.
    node.memberName = target.size() + 1 == word.size() ? node.name : word.substr(target.size() + 2);
    if (node.memberName.empty()) fail("a bound node needs a name");
}

void readNodeWords(const std::vector<Word>& words, int line, NodeText& node) {
    for (const Word& word : words) {
        // The equals sign is asked for first, so a word that has one is a property even if it
        // starts with "@".
        if (word.equals != std::string::npos)
            node.properties.push_back(readProperty(word, line));
        else if (word.text.starts_with('@') && !word.quoted)
            readBinding(word.text, node);
        else
            fail("\"" + word.text + "\" is neither a property (name=value) nor a binding (@owner)");
    }
}

// Tells by its first word whether a line below a node adds to that node or starts a child. The
// words must not be empty.
bool continuesNode(const std::vector<Word>& words) {
    return words.front().equals != std::string::npos || words.front().text.starts_with('@');
}

/// [name:] Class[|Fallback] properties and bindings…
NodeText readNodeLine(const Line& line) {
    std::vector<Word> words = splitWords(line.text);
    NodeText node;
    node.line = line.number;
    // "title: Label|Sprite x=1" gives the name "title", the class "Label" and the fallback
    // "Sprite". The name is taken off first, so that the class is in front in either case.
    if (words.front().text.ends_with(':')) {
        node.name = words.front().text.substr(0, words.front().text.size() - 1);
        words.erase(words.begin());
        if (words.empty()) fail("a class name is missing behind \"" + node.name + ":\"");
    }
    const std::vector<std::string> classes = split(words.front().text, '|');
    node.className = classes.at(0);
    if (classes.size() > 1) node.fallbackClassName = classes[1];
    words.erase(words.begin());
    // Last, because a binding without a member name falls back on node.name.
    readNodeWords(words, line.number, node);
    return node;
}

NodeText readNode(const Line& line) {
    // Each line of the tree is read in an atLine of its own, although the whole tree already runs
    // inside that of the top line.
    NodeText node = atLine(line.number, [&] { return readNodeLine(line); });
    for (const Line& child : line.below) {
        const std::vector<Word> words = atLine(child.number, [&] { return splitWords(child.text); });
        if (!continuesNode(words)) {
            node.children.push_back(readNode(child));
            continue;
        }
        atLine(child.number, [&] {
            readNodeWords(words, child.number, node);
            if (!child.below.empty()) fail("nothing can stand below a line of properties");
        });
    }
    return node;
}

/// timeline NAME SECONDS [id=N] [next=NAME] [loop] [auto]
void readTimeline(const Line& line, const std::vector<Word>& words, SceneText& scene) {
    if (words.size() < 3) fail("a timeline needs a name and a duration");
    TimelineText timeline;
    timeline.line = line.number;
    timeline.name = words[1].text;
    timeline.duration = readNumber(words[2].text);
    // Counts from 1 unless id= says otherwise. A given id can clash with a counted one: if the
    // first timeline has id=2, a second without an id also gets 2 and is refused.
    timeline.id = static_cast<int>(scene.timelines.size()) + 1;
    timeline.channels = line.below;
    // loop makes the timeline its own successor. It sets the same field as next=, so the later of
    // the two words counts; with auto on several timelines, the last one in the text wins.
    for (size_t i = 3; i < words.size(); ++i) {
        const std::string& word = words[i].text;
        if (word.starts_with("id="))
            timeline.id = readInteger(word.substr(3));
        else if (word.starts_with("next="))
            timeline.next = word.substr(5);
        else if (word == "loop")
            timeline.next = timeline.name;
        else if (word == "auto")
            scene.autoPlay = timeline.name;
        else
            fail("a timeline takes id=, next=, loop and auto, not \"" + word + "\"");
    }
    // Compared before the new timeline joins the list, or it would clash with itself.
    for (const TimelineText& other : scene.timelines) {
        if (other.name == timeline.name) fail("there are two timelines \"" + timeline.name + "\"");
        if (other.id == timeline.id) fail("timeline \"" + other.name + "\" has the same id");
    }
    if (timeline.id < 0) fail("a timeline's id is 0 or more");
    scene.timelines.push_back(std::move(timeline));
}

/// func NAME [texts=a,b] [flags=c]
void readScript(const Line& line, const std::vector<Word>& words, SceneText& scene) {
    ScriptText script;
    script.line = line.number;
    script.kind = words[0].text;
    if (words.size() < 2) fail("what is the name of this \"" + script.kind + "\"?");
    script.trigger = words[1].text;
    for (size_t i = 2; i < words.size(); ++i) {
        const std::string& word = words[i].text;
        if (word.starts_with("texts="))
            script.textParameters = split(word.substr(6), ',');
        else if (word.starts_with("flags="))
            script.flagParameters = split(word.substr(6), ',');
        else
            fail("a script takes texts= and flags=, not \"" + word + "\"");
    }
    // Only kind and trigger together must be unique: "func open" and "btn open" can stand side by
    // side.
    for (const ScriptText& other : scene.scripts)
        if (other.kind == script.kind && other.trigger == script.trigger)
            fail("there are two scripts \"" + script.kind + " " + script.trigger + "\"");
    script.statements = line.below;
    scene.scripts.push_back(std::move(script));
}

// The words from `first` on: 1 skips the keyword, 2 the sheet's name too. Empty when no words are
// left.
std::vector<std::string> textsFrom(const std::vector<Word>& words, size_t first) {
    std::vector<std::string> texts;
    for (size_t i = first; i < words.size(); ++i) texts.push_back(words[i].text);
    return texts;
}

void readTopLine(const Line& line, SceneText& scene) {
    const std::vector<Word> words = splitWords(line.text);
    // Keywords are compared with the whole first word, so a node named "file" can still be the
    // root: its line starts with "file:".
    const std::string& first = words.front().text;
    if (first == "timeline") return readTimeline(line, words, scene);
    if (first == "func" || first == "btn" || first == "msg" || first == "tree") return readScript(line, words, scene);
    if (first == "languages") {
        scene.languages = textsFrom(words, 1);
    } else if (first == "file") {
        // A lone "file" leaves an empty extension, which the check below refuses.
        scene.extension = words.size() > 1 ? words[1].text : "";
        constexpr std::string_view Kinds[] = {"drovik", "batchdrovik", "vornanim", "ccbi"};
        if (!std::ranges::count(Kinds, scene.extension)) fail("a file is drovik, batchdrovik, vornanim or ccbi");
    } else if (first == "frames") {
        if (words.size() < 3) fail("frames needs a sheet and its frames");
        // A second line for the same sheet replaces the frames of the first.
        scene.batchFrames[sheetFile(words[1].text)] = textsFrom(words, 2);
    } else if (first == "pictures") {
        scene.batchPictures = textsFrom(words, 1);
    } else if (scene.root.className.empty()) {
        // An empty class name marks that no root has been read yet.
        scene.root = readNode(line);
    } else {
        fail("a scene has one root node; \"" + first + "\" is a second one");
    }
}

// Goes depth first, a node before its children, so of two nodes with one name the earlier in the
// text is found.
const NodeText* findIn(const NodeText& node, std::string_view name) {
    if (node.name == name) return &node;
    for (const NodeText& child : node.children)
        if (const NodeText* found = findIn(child, name)) return found;
    return nullptr;
}

}  // namespace

// Looks for the name without its "shared." or "custom." prefix and gives the first match. The
// pointer leads into the list, so it holds only until properties changes.
const PropertyText* NodeText::find(std::string_view property) const {
    const auto found = std::ranges::find(properties, property, &PropertyText::name);
    return found == properties.end() ? nullptr : &*found;
}

const NodeText* SceneText::findNode(std::string_view name) const {
    // Nodes without a name have an empty one, so an empty search would otherwise find the first of
    // them.
    return name.empty() ? nullptr : findIn(root, name);
}

// Null for an unknown name. The pointer holds only until the list of timelines changes.
const TimelineText* SceneText::findTimeline(std::string_view name) const {
    const auto found = std::ranges::find(timelines, name, &TimelineText::name);
    return found == timelines.end() ? nullptr : &*found;
}

SceneText readSceneText(std::string_view text) {
    SceneText scene;
    for (const Line& line : readLines(text)) atLine(line.number, [&] { readTopLine(line, scene); });
    // Asked after all lines, since the root may stand behind timelines and scripts. No line is to
    // blame, so the mistake is put on the first.
    if (scene.root.className.empty()) throw Mistake{"the scene has no node", 1};
    return scene;
}

void forEachNode(const NodeText& node, const std::function<void(const NodeText&)>& visit) {
    visit(node);
    for (const NodeText& child : node.children) forEachNode(child, visit);
}

// Has no word for Target::None, which is what a node without a binding keeps. fail leaves by
// throwing, so nothing is returned after it.
Target readTarget(std::string_view word) {
    if (word == "root") return Target::Root;
    if (word == "owner") return Target::Owner;
    if (word == "all") return Target::Everybody;
    fail("\"" + std::string(word) + "\" is neither root nor owner");
}

}  // namespace scenes
