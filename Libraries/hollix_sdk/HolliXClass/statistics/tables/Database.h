#pragma once

#include "local_storage/SQLiteManager.h"

/// All tables lie in the game's database.
inline SQLiteManager& database() {
    return *SQLiteManager::getInstance();
}
