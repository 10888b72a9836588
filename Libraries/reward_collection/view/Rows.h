#pragma once

#include "drovik/script/QuiverVornManager.h"
#include "reward_collection/RCTypes.h"
#include "reward_collection/view/RCCollectionViewAdaptationHelper.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

/// The rows of the album: what they hold, how high they are, and their scenes.
namespace rc {

/// A card. A picture without a plist is a file.
struct RCViewRowItemData {
    int level = 0;
    RCLevelDifficulty difficulty = RCLevelDifficulty::Normal;
    std::string imageName, plistName;
    std::string popupImageName, popupPlistName;
};

struct RCCollectionRowBuildData {
    using Managers = std::unordered_map<int, engine::WeakPtr<drovik::QuiverVornManager>>;

    std::vector<RCViewRowItemData> items;  ///< One or two. None in the row that makes room at the top.
    engine::Size size;                     ///< None until it is measured.
    Managers managersByLevel;              ///< The scenes of the cards.
    RCCollectionViewAdaptationHelper::RowState rowState;

    void forgetScene() {
        managersByLevel.clear();
        rowState.clear();
    }
};

struct RCCollectionRowItemBuilder {
    /// The saved board, or else the level's own skin, or else the skins in turn. No picture without skin data.
    static RCViewRowItemData makeRowItem(const RCLevelInfo& info, const RCSkinConfigData* skin);
    /// With its skin, also where the board has a picture.
    static RCViewRowItemData makeSkinItem(const RCLevelInfo& info, const RCSkinConfigData* skin);
};

struct RCCollectionRowsLayoutBuilder {
    using Rows = std::vector<RCCollectionRowBuildData>;
    /// Builds the scene of a row, which may tell the row its size.
    using Probe = std::function<engine::Node*(RCCollectionRowBuildData& row, size_t index)>;

    /// Two to a row, the highest level first.
    static Rows buildRowsFromLevels(const std::vector<RCLevelInfo>& levels, const RCSkinConfigData* skin);
    /// Measures the first row for all. They are as wide as the reference, if there is one.
    static void applyProbeMeasuredSizes(Rows& rows, const Probe& probe, const engine::Node* reference);
    /// Makes room, so that the middle of the first row is as high as the anchor.
    static void insertTopSpacerIfNeeded(Rows& rows, const engine::Node* container, const engine::Node* firstRowAnchor);
};

struct RCCollectionRowCellPresenter {
    /// The row's scene, started and drawn around its origin. Null when the scene is missing.
    static engine::Node* createRowCell(RCCollectionRowBuildData& row,
                                       vornutils::QUQuiverLayer::NotifyCallback notifyHandler,
                                       vornutils::QUQuiverLayer::SubVarsCallback subSceneHandler);
};

}  // namespace rc
