#pragma once

#include <string>
#include <vector>

namespace Vellora {

/// The puzzle's constants, one value for the whole program. The global configuration file overwrites many of them.
class GlobalConfig {
public:
    /// Brings back the values that stand here.
    static void resetToDefaults();

    /// Whether the buffer strip may grow in the level being played.
    static bool isSlotExpansionEnabledForCurrentLevel();

    /// How many rows the strip may have, at most; some levels allow fewer.
    static int getMostSlotRows();

    // Levels
    inline static int levelsPerStage = 8;
    inline static int levelLoopStart = -1;  ///< First level that is played again after the last one.
    inline static int levelLoopEnd = -1;    ///< One beyond the last of them.
    inline static int currentGroupId = 0;   ///< From the name of the configuration file.
    inline static int currentLevelId = 0;   ///< The level being played; negative for a daily challenge.

    // Buffer strip
    inline static int defaultSlotCapacity = 2;       ///< Rows.
    inline static int slotExpansionUnlockLevel = 1;  ///< The strip grows from this level on; -1: never.
    inline static int slotUnlockCost = 100;
    inline static std::string slotUnlockMode = "Coin";             ///< "Coin" or "ColorMatch".
    inline static int colorMatchUnlockCells = 1;                   ///< Cells that open for each completed colour.
    inline static std::string colorMatchUnlockStyle = "oneByone";  ///< "oneByone" or "fly".
    inline static std::string colorMatchMainLayerFile = "分组2_Lirasto_界面_主游戏.drovik";
    inline static std::string colorMatchFlyDrovikFile = "分组7_Lirasto_棋盘模块_棋盘格元素.drovik";
    inline static std::string colorMatchDashlineDrovikFile;
    inline static int adUnlockSlotCount = 0;
    inline static std::string slotClickPriority = "槽位";  ///< With "宝石" a tap on the strip means the gem there.

    // Lives
    inline static bool staminaEnabled = false;

    // Boosters
    inline static float itemCooldownSeconds = 0.2f;

    // Board view
    inline static float clickTolerance = 1.0f;
    inline static float boardMinScale = 1.0f;
    inline static float boardMaxScale = 3.0f;
    inline static bool enableSweepEffect = true;

    // Files
    inline static std::string currentResourceMap = "资源映射表.json";
    inline static std::string tutorialConfigFileName = "新手配置.json";
    inline static std::string levelGroupFileName = "分组1.lvgroup";
    inline static std::string dailyChallengeGroupFileName = "每日挑战.lvgroup";

    // Without effect, also when the file sets them. What a booster costs stands in the file's own list.
    inline static int stageUnlockCost = 1000;
    inline static int maxLives = 0;
    inline static int lifeRecoverSeconds = 0;
    inline static int adRecoverLives = 0;
    inline static std::vector<int> revivePriceSteps;
    inline static int maxWandCount = 99;
    inline static std::string levelIndexFileName = "关卡索引.json";
    inline static int magicWandPrice = 150;
    inline static int adLifeReward = 10;
    inline static bool enableHighlightEffect = true;
    inline static std::string levelConfigFileName = "关卡信息.json";
    inline static std::string levelLayoutFileName = "关卡布局.json";
    inline static std::string levelMetaFileName = "关卡元数据.json";
};

}  // namespace Vellora
