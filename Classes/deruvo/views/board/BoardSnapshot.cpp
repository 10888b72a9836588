#include "deruvo/views/board/BoardSnapshot.h"
namespace Vellora { std::string saveBoardSnapshotToWritablePath(engine::Node*, engine::Node*, int, int, int) { return {}; } }
