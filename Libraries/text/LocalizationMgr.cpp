#include "text/LocalizationMgr.h"

LocalizationMgr& LocalizationMgr::getInstance() {
    static LocalizationMgr manager;
    return manager;
}

LocalizationMgrV2& LocalizationMgrV2::getInstance() {
    static LocalizationMgrV2 manager;
    return manager;
}
