/*
 * Creates nodes that play baked animation and passes them their texture, data file and frame. The
 * node is scheduled for updates as soon as it is made, before any property arrives.
 */
#include "drovik/loaders/kinds/VornBakeNodeLoader.h"

#include "bake/node/VornBakeNode.h"
#include "engine/pictures/SpriteFrame.h"

namespace drovik {

using namespace VORNNodeProperty;

engine::Node* VornBakeNodeLoader::createNode(engine::Node*, VORNReader*) {
    VornBakeNode* node = VornBakeNode::create();
    node->scheduleUpdate();
    return node;
}

const PropertyTable& VornBakeNodeLoader::getProperties() const {
    // "texture" stands here twice, told apart by its type. A frame gives its whole texture, and
    // its rectangle is not used.
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {Texture, "texture", &VornBakeNode::setTexture},
                                         {SpriteFrame, "texture",
                                          [](VornBakeNode& node, engine::SpriteFrame* frame) {
                                              if (frame) node.setTexture(frame->getTexture());
                                          }},
                                         {BakeDataFile, "bakeDataFile", &VornBakeNode::setBakeDataFile},
                                         {BakeAnimation, "bakeAnimation", &VornBakeNode::setBakeFrame},
                                     });
    return table;
}

}  // namespace drovik
