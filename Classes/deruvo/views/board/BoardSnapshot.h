#pragma once
#include <string>
namespace engine { class Node; }
namespace Vellora { std::string saveBoardSnapshotToWritablePath(engine::Node*, engine::Node*, int, int, int); }
