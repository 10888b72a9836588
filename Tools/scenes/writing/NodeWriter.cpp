/*
 * Fills a tree of protobuf nodes from the parsed text of a scene, parents before their children.
 * Each node's class is looked up first, then its names are stored as indices, then its properties
 * are written in an order that suits their effects. Every named node is also kept in a map with
 * its text, class and message, which later lookups by name use; these are plain pointers, so text
 * and messages must outlive their use.
 */
#include "scenes/writing/NodeWriter.h"

#include <algorithm>

namespace scenes {
namespace {

using scene_format::SceneClass;

/// Some properties act on what others made, whatever the author's order is.
int rank(const PropertyText& property) {
    // Lower ranks are written first: useMaterialFile, then what makes the content, then ordinary
    // properties, and last the two that need the rest in place. A property that isn't listed gets
    // 1.
    if (property.name == "useMaterialFile") return -1;
    for (const std::string_view maker :
         {"fontName", "labelConfig", "dataFile", "atlasFile", "bakeDataFile", "displayFrame", "spriteFrame"})
        if (property.name == maker) return 0;
    return property.name == "tableviewVornFile" || property.name == "container" ? 2 : 1;
}

const SceneClass& findClass(const std::string& name) {
    const SceneClass* type = scene_format::findSceneClass(name);
    if (!type) fail("there is no class \"" + name + "\"");
    return *type;
}

// The path is cut at the first dot, so "demo/ui.x" gives "demo/ui". Empty when the node has no
// vornFile or an empty one.
std::string subScenePath(const NodeText& node) {
    const PropertyText* file = node.find("vornFile");
    return file ? file->value.substr(0, file->value.find('.')) : "";
}

}  // namespace

void NodeWriter::write(const NodeText& text, DrovikInfo::Node& node, bool isRoot) {
    atLine(text.line, [&] {
        const bool isOwnClass = isRoot && _takesAnyRoot && !text.fallbackClassName.empty();
        // This class decides which properties are allowed. The stored class name stays the first
        // one, even when the second is used here.
        const SceneClass& type = findClass(isOwnClass ? text.fallbackClassName : text.className);
        node.set_classname(_values.index(text.className));
        if (!text.fallbackClassName.empty()) {
            // Called for its check alone: it throws when the second class doesn't exist.
            findClass(text.fallbackClassName);
            node.set_fallbackclassname(_values.index(text.fallbackClassName));
        }
        node.set_membertarget(static_cast<int>(text.memberTarget));
        node.set_membername(_values.index(text.memberName));
        node.set_quivername(_values.index(text.name));
        node.set_quiverkey(_values.index(text.name));

        const Written written{&text, &type, &node};
        if (isRoot) _named["root"] = written;
        // insert_or_assign answers false for a name already taken. The root is entered as "root"
        // just above, so a root that is itself named "root" is no duplicate, but a child of that
        // name is.
        if (!text.name.empty() && !_named.insert_or_assign(text.name, written).second &&
            !(isRoot && text.name == "root"))
            fail("there are two nodes \"" + text.name + "\"");
        if (text.className == "VORNFile" && subScenePath(text).empty()) fail("a VORNFile needs vornFile=");

        std::vector<PropertyText> properties = text.properties;
        // The sort is stable, so properties of the same rank keep the author's order.
        std::ranges::stable_sort(properties, {}, rank);
        for (const PropertyText& property : properties) {
            atLine(property.line, [&] {
                if (property.shared) checkSharing(property, text, isRoot);
                // What is shared on a sub-scene is meant for the root of that scene, so it is
                // looked up in CCNode instead of VORNFile.
                const bool onSubScene = property.shared && text.className == "VORNFile";
                writeProperty(property, onSubScene ? findClass("CCNode") : type,
                              property.shared ? *node.add_extraproperties() : *node.add_properties());
            });
        }
    });
    // Protobuf keeps the address of a child message while more are added, so the pointers in the
    // map survive this growth.
    for (const NodeText& child : text.children) write(child, *node.add_children(), false);
}

void NodeWriter::writeProperty(const PropertyText& text, const SceneClass& type, DrovikInfo::Property& property) {
    property.set_name(_values.index(text.name));
    // A custom property takes its type from its text; any other must be known to the class, which
    // sets the type.
    if (text.custom) {
        property.set_type(_values.readCustom(text.value, *property.mutable_value()));
        return;
    }
    const scene_format::SceneProperty* known = scene_format::findSceneProperty(type, text.name);
    if (!known) fail(std::string(type.name) + " has no property \"" + text.name + "\"");
    property.set_type(known->type);
    _values.read(*known, text.value, *property.mutable_value());
}

/// A root shares what it likes; who holds it can only set what it shares.
void NodeWriter::checkSharing(const PropertyText& text, const NodeText& node, bool isRoot) const {
    if (isRoot && node.className != "VORNFile") return;
    if (node.className != "VORNFile") fail("only a scene's root and sub-scenes share properties");
    const SceneText* scene = _values.content().findScene(subScenePath(node));
    // A scene that can't be found leaves nothing to compare with, so the property is accepted
    // unchecked.
    if (!scene) return;
    for (const PropertyText& property : scene->root.properties)
        if (property.shared && property.name == text.name) return;
    fail("the scene \"" + subScenePath(node) + "\" does not share \"" + text.name + "\"");
}

const NodeWriter::Written& NodeWriter::find(const std::string& name) const {
    const auto found = _named.find(name);
    if (found == _named.end()) fail("there is no node \"" + name + "\"");
    return found->second;
}

// Names are compared by index, so nameIndex must come from the string table the node was written
// with. Ordinary properties are searched before shared ones.
DrovikInfo::Property* NodeWriter::findProperty(DrovikInfo::Node& node, int nameIndex) {
    for (auto* properties : {node.mutable_properties(), node.mutable_extraproperties()})
        for (DrovikInfo::Property& property : *properties)
            if (property.name() == nameIndex) return &property;
    return nullptr;
}

}  // namespace scenes
