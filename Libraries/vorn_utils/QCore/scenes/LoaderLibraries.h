#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "drovik/loaders/NodeLoaderLibrary.h"

namespace vornutils {

template <class Loader>
void registerLoader(drovik::NodeLoaderLibrary& library, const std::string& className) {
    library.registerNodeLoader(className, engine::make<Loader>().get());
}

/// The loader library that `Owner` keeps for itself as long as the program runs. It begins with the usual loaders.
template <class Owner>
drovik::NodeLoaderLibrary& keptLibrary() {
    static drovik::NodeLoaderLibrary* const library = [] {
        drovik::NodeLoaderLibrary* made = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
        made->retain();
        return made;
    }();
    return *library;
}

}  // namespace vornutils
