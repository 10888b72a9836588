#include "vorn_utils/QCore/SavedFiles.h"

#include <google/protobuf/message_lite.h>

#include "engine/files/Files.h"

namespace vornutils {

using engine::Files;

bool protobufLoad(const std::string& fileName, google::protobuf::MessageLite& message) {
    const auto bytes = Files::get().readBytes(Files::get().getWritablePath() + fileName);
    if (!bytes) return false;
    if (message.ParseFromString(*bytes)) return true;
    message.Clear();
    return false;
}

void protobufSave(const std::string& fileName, const google::protobuf::MessageLite& message) {
    Files::get().write(Files::get().getWritablePath() + fileName, message.SerializeAsString());
}

json::Value getConfigWithName(const std::string& fileName) {
    return json::parse(Files::get().readText(fileName))["main_sheet"];
}

}  // namespace vornutils
