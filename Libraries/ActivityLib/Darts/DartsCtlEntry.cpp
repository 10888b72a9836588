#include "ActivityLib/Darts/DartsCtlEntry.h"

#include "ActivityLib/Darts/DartsCtlRuntime.h"

namespace actlib {

DartsCtlRuntime& DartsCtlEntry::board() const {
    return static_cast<DartsCtlRuntime&>(*runtime);
}

void DartsCtlEntry::setQuiverVars() {
    ALBaseEntry::setQuiverVars();
    const bool changeToCome = holdsMap() || runtime->resourcesToShow > 0;
    if (layer)
        layer->setCoderDataVar("P-当前倍数",
                               std::to_string(changeToCome ? board().magRatioBefore : board().magRatioAfter));
}

bool DartsCtlEntry::playRatioChange(bool afterTokens) {
    if (!layer->hasBehaviacWithFuncName("开始更新倍数")) return false;
    layer->setCoderDataVar("P-当前倍数", std::to_string(afterTokens ? board().magRatioBefore : board().magRatioAfter));
    layer->setCoderDataVar("P-新的倍数", std::to_string(board().magRatioAfter));
    layer->runBehaviacWhitFunName("开始更新倍数");
    return true;
}

}  // namespace actlib
