#pragma once

#include "levels/table/Table.h"

/// Plays a level in the terminal until it is won or the player leaves. True for a win.
bool playInTerminal(levels::Table& table, const std::string& title);
