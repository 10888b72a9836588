#pragma once

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class Node;

/// One finger, from its landing to its lift: the same object all the way. Places are in design units.
class Touch : public Ref {
public:
    Touch(int id, Vec2 start) : _id(id), _start(start), _previous(start), _location(start) {}

    int getID() const { return _id; }
    Vec2 getLocation() const { return _location; }
    Vec2 getPreviousLocation() const { return _previous; }
    Vec2 getStartLocation() const { return _start; }
    Vec2 getDelta() const { return _location - _previous; }

    void moveTo(Vec2 location) {
        _previous = _location;
        _location = location;
    }

private:
    int _id;
    Vec2 _start, _previous, _location;
};

/// What a touch handler is told besides the touch.
class Event {
public:
    explicit Event(Node* target) : _target(target) {}

    /// The node whose place in the scene the listener has, or null with a fixed priority.
    Node* getCurrentTarget() const { return _target; }

private:
    Node* _target;
};

}  // namespace engine
