#pragma once

#include "engine/nodes/Node.h"
#include "sound/VornWise.h"

/// A node that an event sounds from, kept alive until the event is over.
struct QWEmitterInfo {
    engine::RefPtr<engine::Node> node;
    VornWise::Callback ended;
};

/// The events that sound from nodes, each on a sound object of its own that follows its node.
class VornWise::EmitterCache {
public:
    /// Nothing when this event still sounds from this node.
    void post(const std::string& event, engine::Node* node, const Callback& ended);
    void update();
    /// Calls nothing.
    void clear() { _emitters.clear(); }

private:
    static void remove(sound::Object emitter);
    static void finish(sound::Object emitter);

    std::map<sound::Object, QWEmitterInfo> _emitters;
};
