#pragma once

#include <atomic>
#include <memory>

#include "base/Worker.h"
#include "engine/files/Settings.h"
#include "local_storage/spaces/DataSaveSpace.h"

/// Keeps the engine's stored settings in a storage space. Settings of an older installation move there when they are
/// first read.
class SpaceSettings : public engine::SettingsStore {
public:
    /// Neither is owned; both outlive this object.
    SpaceSettings(DataSaveSpace& space, base::Worker& worker) : _space(space), _worker(worker) {}

    engine::Value find(std::string_view key) override;
    void set(const std::string& key, const engine::Value& value) override;
    void remove(const std::string& key) override;
    void change(const Changes& changes) override;
    void flush(bool wait) override;

private:
    DataSaveSpace& _space;
    base::Worker& _worker;
    std::shared_ptr<std::atomic<bool>> _isFlushPending = std::make_shared<std::atomic<bool>>(false);
};
