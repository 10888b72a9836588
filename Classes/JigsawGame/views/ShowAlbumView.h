/*
 * Shows the album as a scrolling page, and keeps its costly parts in two pools so that they can be
 * made in advance. The owner sets `parentNode` and the callbacks, may call `preInitPools` early,
 * and then calls `show`. Items move from `_itemPool` to `_itemsByIndex` and back again, whereas
 * rows go one way into `_rowLayers` and are dropped with the page.
 */
#pragma once

#include <deque>

#include "JigsawGame/views/AlbumShowItem.h"
#include "JigsawGame/views/IShowAlbumView.h"
#include "JigsawGame/views/Pool.h"
#include "JigsawGame/views/SceneTalk.h"
#include "engine/widgets/ScrollView.h"

namespace ns_JigsawPlay {

/// The scenes decide the layout: the page reports the node that holds the list, and each row one of its own size.
class ShowAlbumView final : public IShowAlbumView, public engine::ScrollViewDelegate {
public:
    static ShowAlbumView* create() { return new ShowAlbumView; }
    ~ShowAlbumView() override;

    // Fills an empty pool at once. A pool with even one idle object is left as it is.
    void initPools() override;
    void preInitPools(int target, int perFrame) override;
    void show(const std::vector<JigsawItem>& items, const std::vector<std::string>& rewardTimes,
              const std::vector<int>& startLevels, const std::vector<int>& endLevels) override;
    void setCB_Select(std::function<void(int index)> callback) override { _cbSelect = std::move(callback); }
    void setCB_Close(Callback callback) override { _cbClose = std::move(callback); }
    void removeUI() override;

    void scrollViewDidScroll(engine::ScrollView*) override { _updateRewardItemsVisibility(); }
    void scrollViewDidZoom(engine::ScrollView*) override {}

private:
    ShowAlbumView();

    void _initQuiverPool(int rows) { _rowPool.fill(rows); }
    void _initAlbumItem(int items) { _itemPool.fill(items); }
    engine::RefPtr<QuiverLayer> _getQuiverFromPool() { return _rowPool.take(); }
    /// Set to the picture in this place of the album.
    engine::RefPtr<AlbumShowItem> _getAlbumItem(int index);
    void _fillPoolsOverFrames(const char* job, int rows, int items, int perFrame);
    void _stopFillingPools();

    void _onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    // False when the album is empty or a row can't be made.
    bool initUI();
    void _onRowBound(engine::Node* node);
    void _fillSlot(int rowStart, const std::string& name, drovik::QuiverVornManager* scene);
    void _createSubQuiver(int index, drovik::QuiverVornManager* scene);
    void _createScrollView(int rowHeight);
    void _updateRewardItemsVisibility();

    Callback _cbClose;
    AlbumShowItem::Select _cbSelect;
    Pool<QuiverLayer> _rowPool;
    Pool<AlbumShowItem> _itemPool;

    // ---- While the page is open

    std::vector<JigsawItem> _items;
    // These lists run parallel to `_items`, place by place.
    std::vector<std::string> _rewardTimes;
    std::vector<int> _startLevels, _endLevels;

    ScenePopup _pageLayer;
    // Counted references, which keep the nodes alive until `removeUI` lets go of them.
    engine::RefPtr<engine::Node> _contentNode, _topNode;
    engine::RefPtr<engine::ScrollView> _scrollView;
    // A deque grows at its end without moving the scenes that it already holds.
    std::deque<ScenePopup> _rowLayers;
    std::vector<engine::RefPtr<engine::Node>> _rowNodes;
    // Allows several items for one index: if a scene asks for a slot twice, both items are kept
    // and both return to the pool.
    std::multimap<int, engine::RefPtr<AlbumShowItem>> _itemsByIndex;
};

}  // namespace ns_JigsawPlay
