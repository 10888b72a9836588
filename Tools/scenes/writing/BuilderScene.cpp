/*
 * Refuses scenes that use something a ccbi file can't hold, by throwing a Mistake with the line at
 * fault. The checks run over the nodes first, then the channels of the timelines, then the scripts
 * and lists, and stop at the first hit.
 */
#include "scenes/writing/BuilderScene.h"

#include "scene_format/BuilderFiles.h"
#include "scene_format/SceneClasses.h"
#include "scenes/notation/Values.h"

namespace scenes {
namespace {

[[noreturn]] void lacks(const std::string& what, int line) {
    throw Mistake{"a ccbi file has no " + what, line};
}

// Whatever the node's class is, the name is looked up in CCSprite. A name that CCSprite doesn't
// know passes here.
void checkProperty(const std::string& name, int line) {
    const auto* known = scene_format::findSceneProperty(*scene_format::findSceneClass("CCSprite"), name);
    if (known && !scene_format::isBuilderProperty(name, known->type)) lacks("property \"" + name + "\"", line);
}

void checkNode(const NodeText& node, bool isRoot) {
    // A root may have a class of its own as long as it falls back to CCLayer or CCNode; other
    // nodes need a class from the list.
    const bool isOwnClass = isRoot && (node.fallbackClassName == "CCLayer" || node.fallbackClassName == "CCNode");
    if (!isOwnClass && !std::ranges::count(scene_format::BuilderClasses, node.className))
        lacks("class \"" + node.className + "\"", node.line);
    for (const PropertyText& property : node.properties) checkProperty(property.name, property.line);
}

void checkChannel(const Line& line) {
    const std::vector<Word> words = splitWords(line.text, ";");
    if (words.size() < 2) return;
    const std::string& channel = words[0].text;
    // A second word that isn't a number is the name of an animated property. With a number there,
    // the first word names the channel itself, and just "sound" and "call" are let through.
    if (!findNumber(words[1].text)) return checkProperty(words[1].text, line.number);
    if (channel != "sound" && channel != "call") lacks("channel \"" + channel + "\"", line.number);
    for (const Word& word : words)
        if (word.text.starts_with("all:")) lacks("calls to all", line.number);
}

}  // namespace

void checkBuilderScene(const SceneText& scene) {
    // The root is recognised by its address, so the visit has to hand out the scene's own nodes
    // and not copies.
    forEachNode(scene.root, [&](const NodeText& node) { checkNode(node, &node == &scene.root); });
    for (const TimelineText& timeline : scene.timelines)
        for (const Line& line : timeline.channels) atLine(line.number, [&] { checkChannel(line); });
    if (!scene.scripts.empty()) lacks("scripts", scene.scripts.front().line);
    if (!scene.languages.empty() || !scene.batchFrames.empty() || !scene.batchPictures.empty())
        lacks("lists of languages, frames or pictures", 1);
}

}  // namespace scenes
