#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "sound/Engine.h"

/// Brings the sound engine up and down.
class QamWwise {
public:
    /// Object 1 hears all others, and plays what has no object of its own.
    static constexpr sound::Object Listener = 1;

    static QamWwise* GetInstance();

    /// Starts the engine with "Init.bnk". When a step fails, the log names it, and the engine stays silent.
    bool Initialize();
    static void TerminateWwise();
    void UpdateWwise() { _engine->render(); }

    /// Never null. While it isn't running, it refuses every post.
    sound::Engine& engine() const { return *_engine; }

    bool isCommunicationEnabled() const { return true; }
    uint32_t GetDefaultAudioDeviceSharesetId() const;
    uint32_t GetSpatialAudioSharesetId() const { return 0; }
    uint32_t GetDefaultAudioDeviceId() const { return 0; }
    const std::vector<std::string>& GetSupportedAudioDeviceSharesets() const;

    /// Tests put another engine in place. It is made anew after each end.
    using Maker = std::function<std::unique_ptr<sound::Engine>()>;
    static void setEngineMaker(Maker maker);

private:
    QamWwise();
    bool initComponents();
    /// Answers what failed, or "".
    std::string start();

    std::unique_ptr<sound::Engine> _engine;
};

inline sound::Engine& soundEngine() {
    return QamWwise::GetInstance()->engine();
}
