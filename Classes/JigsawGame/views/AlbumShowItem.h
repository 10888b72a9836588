#pragma once

#include <functional>
#include <string>

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"

namespace ns_JigsawPlay {

/// Fills the scene of one picture in a row of the album, and hears its tap.
class AlbumShowItem : public engine::Ref, public drovik::NotifyDevelopmentDelegate {
public:
    using Text = const std::string&;
    using Select = std::function<void(int index)>;

    /// Autoreleased. `index` is the picture's place in the album.
    static AlbumShowItem* create(int index, int id, Text status, Text image, Text time, int startLevel, int endLevel);
    bool init(int index, int id, Text status, Text image, Text time, int startLevel, int endLevel);
    void reset(int index, int id, Text status, Text image, Text time, int startLevel, int endLevel);

    /// Shows the picture in this scene, and listens to it from now on.
    void setQuiverManager(drovik::QuiverVornManager* manager);
    void setSelectCallback(Select callback) { _cbSelect = std::move(callback); }

    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter, Text name,
                             Text param, bool isWait, engine::Node* node) override;

private:
    void _initCodeDataVars();

    int _index = 0;
    int _id = 0;
    std::string _statusText = "未解锁";
    std::string _image = "奖励物.png";
    std::string _time;
    int _startLevel = 0, _endLevel = 0;
    engine::WeakPtr<drovik::QuiverVornManager> _manager;
    Select _cbSelect;
};

}  // namespace ns_JigsawPlay
