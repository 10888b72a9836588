#pragma once

#include "JigsawGame/views/SceneTalk.h"

namespace ns_JigsawPlay {

/// One finished picture of the album, large.
class IShowJigsawView {
public:
    virtual ~IShowJigsawView() = default;

    /// In place of the one that is shown. It grows out of the point (x, y) of the world.
    virtual void show(const std::string& fullImage, int id, const std::string& date, float x, float y) = 0;
    /// The player wants it closed.
    virtual void setCB_Close(Callback callback) = 0;
    virtual void removeUI() = 0;

    engine::WeakPtr<engine::Node> parentNode;
};

class ShowJigsawView final : public IShowJigsawView {
public:
    static ShowJigsawView* create() { return new ShowJigsawView; }

    void show(const std::string& fullImage, int id, const std::string& date, float x, float y) override;
    void setCB_Close(Callback callback) override { _cbClose = std::move(callback); }
    void removeUI() override { _layer.close(); }

private:
    Callback _cbClose;
    ScenePopup _layer;
};

}  // namespace ns_JigsawPlay
