#pragma once

#include <map>

#include "scenes/notation/Values.h"

namespace scenes {

/// Writes the nodes of a scene with their properties.
class NodeWriter {
public:
    struct Written {
        const NodeText* text = nullptr;
        const scene_format::SceneClass* type = nullptr;
        DrovikInfo::Node* node = nullptr;
    };

    /// With `takesAnyRoot`, a root that names a second class is written as that one, whatever its first is.
    NodeWriter(ValueReader& values, bool takesAnyRoot) : _values(values), _takesAnyRoot(takesAnyRoot) {}

    void write(const NodeText& text, DrovikInfo::Node& node, bool isRoot = true);

    /// The node of this name; "root" is the scene's root also without one. Throws when there is none.
    const Written& find(const std::string& name) const;

    /// The stored property of this name, shared or not, or null.
    static DrovikInfo::Property* findProperty(DrovikInfo::Node& node, int nameIndex);

private:
    void writeProperty(const PropertyText& text, const scene_format::SceneClass& type, DrovikInfo::Property& property);
    void checkSharing(const PropertyText& text, const NodeText& node, bool isRoot) const;

    ValueReader& _values;
    bool _takesAnyRoot;
    std::map<std::string, Written, std::less<>> _named;
};

}  // namespace scenes
