#pragma once

#include <string>
#include <unordered_map>

#include "engine/values/Ref.h"

namespace drovik {

class NodeLoader;

/// Knows the loader of each class name of scene files. Screens add loaders of their own classes before they read.
class NodeLoaderLibrary : public engine::Ref {
public:
    /// The one that all share.
    static NodeLoaderLibrary* getInstance();
    static void destroyInstance();

    /// A separate one, autoreleased, with loaders of its own for all usual class names.
    static NodeLoaderLibrary* newDefaultNodeLoaderLibrary();

    NodeLoaderLibrary();
    ~NodeLoaderLibrary() override;
    virtual void registerDefaultNodeLoaders();

    /// The first loader of a name stays.
    void registerNodeLoader(const std::string& className, NodeLoader* loader);
    void unregisterNodeLoader(const std::string& className);

    /// Null when there is none.
    NodeLoader* getNodeLoader(const std::string& className) const;
    /// Forgets all loaders. With `release` the library gives up its count of each. Without, those counts pass to the
    /// caller, so that every loader lives on until it is released by hand.
    void purge(bool release);

private:
    std::unordered_map<std::string, engine::RefPtr<NodeLoader>> _loaders;
};

}  // namespace drovik
