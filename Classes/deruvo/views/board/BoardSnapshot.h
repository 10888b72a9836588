#pragma once

#include <string>

namespace engine {
class Node;
}

namespace Vellora {

/// Draws a finished board into a small picture for the album, in the writable folder. Answers its path; empty when
/// there is none, as for daily challenges, whose ids are below 0. Without `content` all of the board is drawn.
std::string saveBoardSnapshotToWritablePath(engine::Node* board, engine::Node* content, int rows, int cols,
                                            int levelId);

}  // namespace Vellora
