/*
 * Builds the album page from pooled rows of three pictures each, driven by what the scenes report.
 * `show` clears the old page, fills empty pools and opens the page scene. When that scene reports
 * its content node, `initUI` takes the rows and starts them; each row then asks for its slots to
 * be filled and reports its own node. The last of these reports lays out the scrolling list.
 * `removeUI` undoes all this, and schedules new rows in place of those used up.
 */
#include "JigsawGame/views/ShowAlbumView.h"

#include "JigsawGame/model/GlobalConfig.h"
#include "drovik/widgets/ScrollViewSmooth.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

namespace ns_JigsawPlay {
namespace {

// Ten rows have room for thirty pictures, but ten items fill little more than three rows. A larger
// album isn't cut short, as `take` makes what is lacking while the page opens.
constexpr int PoolSize = 10;
constexpr char PrepareJob[] = "ShowAlbumView_preInitPools", ReplenishJob[] = "ShowAlbumView_replenishPool";
// The place of a name in this array is the picture's offset within its row.
constexpr std::array<std::string_view, 3> Slots = {"奖励物_1", "奖励物_2", "奖励物_3"};
constexpr const char* Sheets[] = {"拼图式闯关_拼图奖励物.plist", "拼图式闯关_拼图奖励物_未解锁.plist"};

const char* textOf(JigsawStatus status) {
    return status == JigsawStatus::Locked ? "未解锁" : status == JigsawStatus::Current ? "正在播放" : "已解锁";
}

/// Unpacking the drawings takes several frames, so it is done on another thread before a scene asks for them.
void unpackPictureOf(std::string sheet) {
    // The picture lies beside its sheet under the same name: "a.plist" leads to "a.webp". The
    // parameter is a copy because `replace` changes it.
    engine::TextureCache::get().addImageAsync(sheet.replace(sheet.rfind('.'), sheet.npos, ".webp"), [](auto*) {});
}

}  // namespace

ShowAlbumView::ShowAlbumView()
    : _rowPool([] { return vornutils::loadSceneLayer(GlobalConfig::jigsawPlayMainPageDrovikFile); }),
      _itemPool([] { return AlbumShowItem::create(0, 0, textOf(JigsawStatus::Locked), "", "", 0, 0); }) {
    for (const char* sheet : Sheets) unpackPictureOf(sheet);
}

// `removeUI` can schedule the replenishing job, so the jobs are stopped after it. In the other
// order a job that holds `this` could run after the view is gone.
ShowAlbumView::~ShowAlbumView() {
    removeUI();
    _stopFillingPools();
    for (const char* sheet : Sheets) engine::SpriteFrameCache::get().removeSheet(sheet);
}

// ---- Pools

void ShowAlbumView::initPools() {
    if (_rowPool.isEmpty()) _initQuiverPool(PoolSize);
    if (_itemPool.isEmpty()) _initAlbumItem(PoolSize);
}

// Prepares the page ahead of `show`: its scene is loaded and attached while hidden, then both
// pools grow by a few objects a frame. At least one is made per frame, or the job would never end.
void ShowAlbumView::preInitPools(int target, int perFrame) {
    if (!parentNode) return;
    if (!_pageLayer.isOpen() && _pageLayer.load(GlobalConfig::jigsawPlayTrophyCellDrovikFile, nullptr)) {
        _pageLayer.getLayer()->setVisible(false);
        parentNode->addChild(_pageLayer.getLayer());
    }
    _fillPoolsOverFrames(PrepareJob, target, target, std::max(perFrame, 1));
}

// Neither pool wants more once it is full or its maker has answered null, so a failed load also
// ends the job.
void ShowAlbumView::_fillPoolsOverFrames(const char* job, int rows, int items, int perFrame) {
    const auto isDone = [=, this] { return !_rowPool.wants(rows) && !_itemPool.wants(items); };
    if (!parentNode || isDone()) return;
    const auto step = [=, this](float) {
        // Rows come first and items get what is left of the frame's share. With `perFrame` 3 and
        // one row lacking, one row and up to two items are made.
        _itemPool.fill(items, perFrame - _rowPool.fill(rows, perFrame));
        if (isDone()) parentNode->unschedule(job);
    };
    parentNode->schedule(step, job);
}

void ShowAlbumView::_stopFillingPools() {
    if (!parentNode) return;
    for (const char* job : {PrepareJob, ReplenishJob}) parentNode->unschedule(job);
}

// ---- The page

void ShowAlbumView::show(const std::vector<JigsawItem>& items, const std::vector<std::string>& rewardTimes,
                         const std::vector<int>& startLevels, const std::vector<int>& endLevels) {
    removeUI();
    // Comes after `removeUI`, which may have just scheduled new rows.
    _stopFillingPools();
    _items = items;
    _rewardTimes = rewardTimes;
    _startLevels = startLevels;
    _endLevels = endLevels;
    // Shorter lists are padded with "" and 0, so that an index into `_items` is valid in all of
    // them.
    _rewardTimes.resize(items.size());
    _startLevels.resize(items.size());
    _endLevels.resize(items.size());

    initPools();
    _pageLayer.open(GlobalConfig::jigsawPlayTrophyCellDrovikFile, parentNode.get(), 0,
                    [this](const vornutils::QuiverNotifyData& told) { _onNotifyDevelopment(told); });
}

void ShowAlbumView::_onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (told.name == "绑定顶部区域节点") {
        _topNode = told.node;
    } else if (told.name == "点击退出按钮") {
        callSoon(_pageLayer, [this] { tell(_cbClose); });
    } else if (told.name == "绑定节点" && told.node && !_contentNode) {
        // Just the first report counts; another would build the rows a second time.
        _contentNode = told.node;
        initUI();
    }
}

/// Rows are not used again: they have been told what they show.
void ShowAlbumView::removeUI() {
    for (auto& [index, item] : std::exchange(_itemsByIndex, {})) {
        // The same values with which the pool creates an item, so an idle one no longer shows a
        // picture of this album.
        item->reset(0, 0, textOf(JigsawStatus::Locked), "", "", 0, 0);
        _itemPool.giveBack(item);
    }
    // Has to look at `_rowLayers` before they are cleared. No items are ordered, as those have
    // just been given back.
    if (!_rowLayers.empty()) _fillPoolsOverFrames(ReplenishJob, PoolSize, 0, 1);
    // The scroll view holds this object as its delegate and might outlive it in the node tree, so
    // the tie is cut before letting go.
    if (_scrollView) _scrollView->setDelegate(nullptr);
    _scrollView = nullptr;
    _contentNode = _topNode = nullptr;
    _rowNodes.clear();
    _rowLayers.clear();
    _pageLayer.close();
    _items.clear();
}

// ---- Rows and their items

bool ShowAlbumView::initUI() {
    // Each row begins three pictures after the one before: seven pictures give rows at 0, 3 and 6,
    // the last with two slots left over.
    for (int start = 0; start < int(_items.size()); start += Slots.size()) {
        const engine::RefPtr<QuiverLayer> row = _getQuiverFromPool();
        if (!row) return false;
        row->registerOnNotify([this](const vornutils::QuiverNotifyData& told) {
            if (told.name == "绑定节点" && told.node) _onRowBound(told.node);
        });
        row->registerOnUpdateSubQuiverVarsNotify([this, start](const drovik::UpdateSubQuiverVarsNotifyData& request) {
            _fillSlot(start, request.displayName, request.subManager);
        });
        _rowLayers.emplace_back().hold(row.get());
    }
    // Rows are started when all of them are held. `_onRowBound` compares its count with
    // `_rowLayers`, and would lay out the list after the first row if each were started at once.
    for (const ScenePopup& row : _rowLayers) row.run("初始化");
    return !_items.empty();
}

// Nodes are kept in the order in which they are reported, and matched with the rows by place. The
// height of the last one serves for all rows.
void ShowAlbumView::_onRowBound(engine::Node* node) {
    _rowNodes.emplace_back(node);
    if (_rowNodes.size() == _rowLayers.size()) _createScrollView(int(node->getContentSize().height));
}

void ShowAlbumView::_fillSlot(int rowStart, const std::string& name, drovik::QuiverVornManager* scene) {
    const auto slot = std::ranges::find(Slots, name);
    if (slot == Slots.end() || !scene) return;
    // The second slot of the row that starts at 3 stands for picture 4.
    const int index = rowStart + int(slot - Slots.begin());
    if (index < int(_items.size())) return _createSubQuiver(index, scene);
    if (!showsLevelRanges()) return;
    // A slot past the last picture gets an empty level range and is told to refresh, so no range
    // is left standing there.
    scene->setCoderDataVar("P-关卡范围", "");
    scene->runBehaviacWhitFunName("更新奖励物");
}

engine::RefPtr<AlbumShowItem> ShowAlbumView::_getAlbumItem(int index) {
    const JigsawItem& picture = _items[index];
    const engine::RefPtr<AlbumShowItem> item = _itemPool.take();
    item->reset(index, picture.id, textOf(picture.status), picture.thumbnail, _rewardTimes[index], _startLevels[index],
                _endLevels[index]);
    return item;
}

void ShowAlbumView::_createSubQuiver(int index, drovik::QuiverVornManager* scene) {
    const engine::RefPtr<AlbumShowItem> item = _getAlbumItem(index);
    item->setQuiverManager(scene);
    item->setSelectCallback([this](int selected) {
        // Called through a copy, so the function stays alive even if it replaces `_cbSelect` or
        // deletes this view.
        if (const auto select = _cbSelect) select(selected);
    });
    _itemsByIndex.emplace(index, item);
}

// ---- The list

/// A row is drawn to the right of its position, and centred on it in height.
void ShowAlbumView::_createScrollView(int rowHeight) {
    const engine::Size view = _contentNode->getContentSize();
    const float listHeight = float(rowHeight) * float(_rowLayers.size());
    auto* container = engine::Layer::create();
    container->setContentSize({view.width, listHeight});
    for (size_t i = 0; i < _rowLayers.size(); ++i) {
        QuiverLayer* row = _rowLayers[i].getLayer();
        // Heights count upwards, so the first row gets the highest place. Three rows of 200 make a
        // list of 600, with centres at 500, 300 and 100.
        row->setPosition(0, listHeight - (float(i) + 0.5f) * float(rowHeight));
        row->setContentSize(_rowNodes[i]->getContentSize());
        container->addChild(row);
    }

    _scrollView = drovik::ScrollViewSmooth::create(view, container);
    _scrollView->setDirection(engine::ScrollView::Direction::Vertical);
    _scrollView->setDelegate(this);
    _contentNode->addChild(_scrollView.get());
    // Starts at the top of the list: a view of 400 on a list of 600 needs an offset of -200. A
    // list shorter than the view gets a positive offset and is also aligned to the top.
    _scrollView->setContentOffset({0, view.height - listHeight});
}

void ShowAlbumView::_updateRewardItemsVisibility() {
    if (!_scrollView) return;
    // The offset moves the container, so its negative is the visible corner: -200 means that 200
    // to 600 is seen in a view of 400.
    const engine::Rect seen(engine::Vec2() - _scrollView->getContentOffset(), _scrollView->getViewSize());
    for (const ScenePopup& scene : _rowLayers) {
        QuiverLayer* row = scene.getLayer();
        const engine::Size size = row->getContentSize();
        const engine::Vec2 corner = row->getPosition() - row->getAnchorPointInPoints();
        // The tested box is half a row taller than the row, so a height of 200 counts as 300 and
        // the row isn't hidden right at the edge.
        row->setVisible(seen.intersects({corner, {size.width, 1.5f * size.height}}));
    }
}

}  // namespace ns_JigsawPlay
