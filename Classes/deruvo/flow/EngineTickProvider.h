#pragma once

#include <functional>
#include <string>

namespace Vellora {

/// Calls back once a frame.
class ITickProvider {
public:
    using Tick = std::function<void(float seconds)>;

    virtual ~ITickProvider() = default;
    virtual void start(Tick tick) = 0;
    virtual void stop() = 0;
};

class EngineTickProvider : public ITickProvider {
public:
    EngineTickProvider();
    ~EngineTickProvider() override { stop(); }

    /// Replaces the callback.
    void start(Tick tick) override;
    void stop() override;

private:
    Tick _callback;
    std::string _tickKey;  ///< Each provider has its own.
};

}  // namespace Vellora
