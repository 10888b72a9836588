#include "text/LocalizationMgr.h"

#include "engine/stage/Application.h"

LocalizationMgr& LocalizationMgr::getInstance() {
    static LocalizationMgr manager;
    return manager;
}

std::string LocalizationMgr::getCurrentLanguageCode() const {
    return engine::Application::getCurrentLanguageCode();
}

LocalizationMgrV2& LocalizationMgrV2::getInstance() {
    static LocalizationMgrV2 manager;
    return manager;
}
