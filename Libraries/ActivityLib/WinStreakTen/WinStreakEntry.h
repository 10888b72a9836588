#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"

namespace engine {
class Label;
}

namespace actlib {

/// The win streak's icon, with its count and a bar.
class WinStreakEntry : public ALBaseEntry {
public:
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    void showCount();

    engine::Label* _countLabel = nullptr;
    engine::Node* _progressBar = nullptr;
};

}  // namespace actlib
