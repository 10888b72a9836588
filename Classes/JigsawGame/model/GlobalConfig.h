#pragma once

#include <string>

namespace ns_JigsawPlay {

/// The scenes that the views show. The configuration file may name others.
struct GlobalConfig {
    /// The icon on the map.
    static inline std::string jigsawPlayShowEntryDrovikFile = "拼图收集模块_活动入口.drovik";
    /// The album's page, a row of it, and an item of a row. Items come with their row; no view loads one.
    static inline std::string jigsawPlayTrophyCellDrovikFile = "拼图收集模块_展示页_主页.drovik";
    static inline std::string jigsawPlayMainPageDrovikFile = "拼图收集模块_展示页_主页_展示行.drovik";
    static inline std::string jigsawPlayTrophyPageDrovikFile = "拼图收集模块_展示页_主页_展示行_奖励物.drovik";
    /// A finished picture, opened from the album.
    static inline std::string jigsawPlayTrophyDrovikFile = "拼图收集模块_展示页_浮层_奖励物展示浮层.drovik";
    /// A picture that has just been finished.
    static inline std::string jigsawPlayYearCellDrovikFile = "拼图收集模块_浮层_奖励物浮层.drovik";
    /// A piece that lights up, a piece that flies in, and the mark on the next one.
    static inline std::string jigsawPlayTrophyShowPopupDrovikFile = "拼图收集模块_棋盘_拼图色块.drovik";
    static inline std::string jigsawPlayTrophyCollectAnimDrovikFile = "拼图收集模块_棋盘_动画_色块收集动画.drovik";
    static inline std::string jigsawPlayBoardMarkDrovikFile = "拼图收集模块_棋盘_格子标记.drovik";
    /// The levels of the board's picture. Without it, neither board nor album tell of levels.
    static inline std::string jigsawPlayLevelRangeTextDrovikFile;
    static inline std::string drovikSoundEffect = "拼图收集模块_音效.drovik";
};

}  // namespace ns_JigsawPlay
