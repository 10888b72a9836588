#pragma once

namespace engine {

/// Something that can be started and stopped.
class Playable {
public:
    virtual ~Playable() = default;
    virtual void start() = 0;
    virtual void stop() = 0;
};

}  // namespace engine
