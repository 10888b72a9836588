#pragma once

#include <string>

#include "drovik/builder/CCBAnimationManager.h"
#include "drovik/builder/CCBInterfaces.h"
#include "drovik/loaders/NodeLoaderLibrary.h"

namespace drovik {

/// Turns a scene-builder file into a tree of nodes with its timelines. Such a file may be anybody's: nothing of it is
/// cached, and it runs no code.
class CCBReader {
public:
    /// Autoreleased, with loaders for the classes that such files may use. A screen adds that of its root.
    static NodeLoaderLibrary* newDefaultNodeLoaderLibrary();

    /// The three interfaces may be null. They are not owned and must outlive the load.
    explicit CCBReader(NodeLoaderLibrary* library, CCBMemberVariableAssigner* assigner = nullptr,
                       CCBSelectorResolver* resolver = nullptr, NodeLoaderListener* listener = nullptr)
        : _library(library), _assigner(assigner), _resolver(resolver), _listener(listener) {}

    /// The scene's root, autoreleased and placed in the window. Null when there is no such file, and with a line in the
    /// log when it holds no scene.
    engine::Node* readNodeGraphFromFile(const std::string& name, engine::Ref* owner = nullptr);

    /// The timeline player of the last load.
    CCBAnimationManager* getAnimationManager() const { return _animationManager.get(); }

private:
    engine::RefPtr<NodeLoaderLibrary> _library;
    CCBMemberVariableAssigner* _assigner;
    CCBSelectorResolver* _resolver;
    NodeLoaderListener* _listener;
    engine::RefPtr<CCBAnimationManager> _animationManager;
};

}  // namespace drovik
