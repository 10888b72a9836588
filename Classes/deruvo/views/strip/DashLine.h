#pragma once

#include <string>

#include "deruvo/views/SceneScripts.h"

namespace Vellora {

class UnlockHandlerManager;

/// Marks the cell that opens next, or the middle one where three open at a time.
class DashLine {
public:
    ~DashLine() { remove(); }

    /// -1 when the pending row has no further cell to mark.
    static int getMarkedCell(const UnlockHandlerManager& manager, int nextCell);
    /// Moves the line to the anchor of a cell in this row. Null: the anchor isn't there yet, and nothing changes.
    void moveTo(int row, engine::Node* anchor);
    void remove();

    /// The configured scene, or the one of the group to which the main scene belongs.
    static std::string getFile();

private:
    engine::RefPtr<vornutils::QUQuiverLayer> _line;
    int _row = -1;
};

/// "分组2" for "分组2_Lirasto_界面_主游戏.drovik"; `fallback` when the main scene's name doesn't say.
std::string getGroupPrefix(const std::string& fallback);

}  // namespace Vellora
