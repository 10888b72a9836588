#include "reward_collection/view/Rows.h"

#include <algorithm>

#include "reward_collection/BoardPictures.h"
#include "vorn_utils/QCore/scripts/SceneScripts.h"

namespace rc {

using engine::Node, engine::Size;
using Layout = RCCollectionRowsLayoutBuilder;

namespace {

constexpr char RowScene[] = "收集展示模块_收藏展示页_收藏展示栏.drovik";
constexpr size_t CardsPerRow = 2;

const RCSkinLevelItem& skinOf(int level, const std::vector<RCSkinLevelItem>& skins) {
    const auto own = std::ranges::find(skins, level, &RCSkinLevelItem::level);
    if (own != skins.end() && !own->thumbImageName.empty()) return *own;
    return skins[size_t(std::max(level, 1) - 1) % skins.size()];
}

bool isUnmeasured(const RCCollectionRowBuildData& row) {
    return !row.items.empty() && row.size == Size();
}

}  // namespace

RCViewRowItemData RCCollectionRowItemBuilder::makeRowItem(const RCLevelInfo& info, const RCSkinConfigData* skin) {
    if (!skin) return {info.level, info.difficulty};
    const std::string board = rc_collectionLevelBoardSnapshotFullPath(info.level);
    if (engine::Files::get().isFile(board)) return {info.level, info.difficulty, board, "", board, ""};
    return makeSkinItem(info, skin);
}

RCViewRowItemData RCCollectionRowItemBuilder::makeSkinItem(const RCLevelInfo& info, const RCSkinConfigData* skin) {
    if (!skin || skin->levelSkinList.empty()) return {info.level, info.difficulty};
    const RCSkinLevelItem& look = skinOf(info.level, skin->levelSkinList);
    return {info.level,          info.difficulty,     look.thumbImageName,
            look.thumbPlistName, look.popupImageName, look.popupPlistName};
}

Layout::Rows Layout::buildRowsFromLevels(const std::vector<RCLevelInfo>& levels, const RCSkinConfigData* skin) {
    std::vector<RCLevelInfo> sorted = levels;
    std::ranges::sort(sorted, std::greater(), &RCLevelInfo::level);
    Rows rows((sorted.size() + CardsPerRow - 1) / CardsPerRow);
    for (size_t i = 0; i < sorted.size(); ++i)
        rows[i / CardsPerRow].items.push_back(RCCollectionRowItemBuilder::makeRowItem(sorted[i], skin));
    return rows;
}

void Layout::applyProbeMeasuredSizes(Rows& rows, const Probe& probe, const Node* reference) {
    const auto first = std::ranges::find_if(rows, [](const auto& row) { return !row.items.empty(); });
    if (!probe || first == rows.end() || !isUnmeasured(*first)) return;
    const Node* built = probe(*first, size_t(first - rows.begin()));
    if (!built) return;
    const Size size((reference ? reference : built)->getContentSize().width,
                    first->size.height > 0 ? first->size.height : built->getContentSize().height);
    if (size.width <= 0 || size.height <= 0) return;
    for (RCCollectionRowBuildData& row : rows)
        if (isUnmeasured(row)) row.size = size;
}

void Layout::insertTopSpacerIfNeeded(Rows& rows, const Node* container, const Node* firstRowAnchor) {
    if (!container || !firstRowAnchor || rows.empty() || rows.front().size.height <= 0) return;
    const Size& room = container->getContentSize();
    const float top = container->convertToWorldSpace(engine::Vec2(0, room.height)).y;
    const float gap = top - firstRowAnchor->convertToWorldSpaceAR({}).y - rows.front().size.height / 2;
    if (gap > 0) rows.insert(rows.begin(), {.size = {room.width, gap}});
}

Node* RCCollectionRowCellPresenter::createRowCell(RCCollectionRowBuildData& row,
                                                  vornutils::QUQuiverLayer::NotifyCallback notifyHandler,
                                                  vornutils::QUQuiverLayer::SubVarsCallback subSceneHandler) {
    if (row.items.empty()) {
        Node* spacer = Node::create();
        spacer->setContentSize(row.size);
        return spacer;
    }
    row.forgetScene();
    vornutils::QUQuiverLayer* layer = vornutils::loadSceneLayer(RowScene);
    if (!layer) return nullptr;
    layer->registerOnNotify(std::move(notifyHandler));
    layer->registerOnUpdateSubQuiverVarsNotify(std::move(subSceneHandler));
    layer->setCoderDataVar("P-展示关卡数", row.items.size() == 1 ? "1" : "2");
    layer->runBehaviacWhitFunName("初始化");
    layer->runBehaviacWhitFunName("更新");
    if (isUnmeasured(row)) row.size = layer->getContentSize();
    return layer;
}

}  // namespace rc
