#pragma once

#include <string>

#include "deruvo/views/SceneScripts.h"

namespace Vellora {

class UnlockHandlerManager;

/// Marks the cell that opens next, or the middle one where three open at a time.
class DashLine {
public:
    ~DashLine() { remove(); }

    /// -1 when the row has no further cell to mark.
    int getMarkedCell(const UnlockHandlerManager& manager) const;
    /// Moves the line to the anchor of that cell, or takes it away. Null: the anchor isn't there yet, and nothing
    /// changes.
    void update(const UnlockHandlerManager& manager, engine::Node* anchor);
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
