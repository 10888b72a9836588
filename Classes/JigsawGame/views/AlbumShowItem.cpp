/*
 * Carries the data of one album picture into a scene, and passes the scene's tap on as an index.
 * create and reset only keep the data in the item; setQuiverManager writes it to the scene's
 * variables and starts the scene. A reset therefore shows once setQuiverManager is called again.
 */
#include "JigsawGame/views/AlbumShowItem.h"

#include "JigsawGame/views/SceneTalk.h"

namespace ns_JigsawPlay {

AlbumShowItem* AlbumShowItem::create(int index, int id, Text status, Text image, Text time, int startLevel,
                                     int endLevel) {
    return engine::create<AlbumShowItem>(&AlbumShowItem::init, index, id, status, image, time, startLevel, endLevel);
}

bool AlbumShowItem::init(int index, int id, Text status, Text image, Text time, int startLevel, int endLevel) {
    reset(index, id, status, image, time, startLevel, endLevel);
    return true;
}

void AlbumShowItem::reset(int index, int id, Text status, Text image, Text time, int startLevel, int endLevel) {
    _index = index;
    _id = id;
    _statusText = status;
    _image = image;
    _time = time;
    _startLevel = startLevel;
    _endLevel = endLevel;
}

void AlbumShowItem::setQuiverManager(drovik::QuiverVornManager* manager) {
    _manager = manager;
    if (!manager) return;
    manager->setNotifyDevelopmentDelegate(this);
    // The variables go in before the scene's function runs, so that it starts with this picture's
    // values.
    _initCodeDataVars();
    manager->runBehaviacWhitFunName("初始化");
}

void AlbumShowItem::_initCodeDataVars() {
    _manager->setCoderDataVar("P-奖励物状态", _statusText);
    _manager->setCoderDataVar("P-奖励物名", _image);
    // Ids count from 0 and the number shown from 1: id 0 becomes "1".
    _manager->setCoderDataVar("P-奖励物序号", std::to_string(_id + 1));
    _manager->setCoderDataVar("P-获得时间", _time);
    if (showsLevelRanges()) setLevelRangeVariable(_manager.get(), _startLevel, _endLevel);
}

void AlbumShowItem::onNotifyDevelopment(drovik::QuiverVornManager*, drovik::NotifyDevelopmentWaiter*, Text name, Text,
                                        bool, engine::Node*) {
    if (name != "奖励物按钮点击") return;
    // Called through a copy, so that a callback may replace itself while it runs.
    if (const Select select = _cbSelect) select(_index);
}

}  // namespace ns_JigsawPlay
