#pragma once

#include <string>
#include <vector>

namespace ns_JigsawPlay {

/// How far the player has come.
struct JigsawUserInfo {
    int currentIndex = 0;  ///< The picture that is being filled. Those before it in the album are finished.
    int progress = 0;      ///< The pieces that it has.
};

/// Where progress is kept from one start to the next.
class IStore {
public:
    virtual ~IStore() = default;

    virtual const JigsawUserInfo& getJigsawProgress() = 0;
    /// The days on which the pictures were finished.
    virtual const std::vector<std::string>& getRewardTimes() = 0;
    virtual void saveJigsawProgress(const JigsawUserInfo& info, const std::vector<std::string>& rewardTimes) = 0;
};

/// Keeps progress in the stored settings. Reads them once, when first asked, and writes once more at its end.
class JigsawStore final : public IStore {
public:
    static constexpr char KEY_CURRENT_INDEX[] = "JIGSAW_CURRENT_INDEX";
    static constexpr char KEY_PROGRESS[] = "JIGSAW_PROGRESS";
    static constexpr char KEY_REWARD_TIMES[] = "JIGSAW_REWARD_TIMES";

    ~JigsawStore() override;

    const JigsawUserInfo& getJigsawProgress() override;
    const std::vector<std::string>& getRewardTimes() override;
    void saveJigsawProgress(const JigsawUserInfo& info, const std::vector<std::string>& rewardTimes) override;

private:
    void loadFromUserDefault();
    void saveToUserDefault() const;

    JigsawUserInfo _userInfo;
    bool _loaded = false;
    std::vector<std::string> _rewardTimes;
};

}  // namespace ns_JigsawPlay
