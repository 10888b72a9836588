#pragma once

#include <string>

#include "json/Value.h"

namespace google::protobuf {
class MessageLite;
}

namespace vornutils {

/// Reads a message from the writable folder. False when the file is missing, and the message stays as it is; false also
/// when it can't be read, and the message is empty.
bool protobufLoad(const std::string& fileName, google::protobuf::MessageLite& message);

/// Replaces the file as a whole or not at all.
void protobufSave(const std::string& fileName, const google::protobuf::MessageLite& message);

/// The sheet of a table file: its member "main_sheet", or null.
json::Value getConfigWithName(const std::string& fileName);

}  // namespace vornutils
