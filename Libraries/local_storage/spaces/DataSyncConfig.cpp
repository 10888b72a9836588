/*
 * Fills the config from JSON text, one member for each field of the same name; repeated entries
 * collapse in the two sets but stay in the list of path parts.
 */
#include "local_storage/spaces/DataSyncConfig.h"

#include "json/Value.h"

DataSyncConfig::DataSyncConfig(std::string_view text) {
    const json::Value values = json::parse(text);
    enableOldDataConvert = values["enableOldDataConvert"].asBool();
    for (const json::Value& file : values["insyncExactFiles"].asList()) insyncExactFiles.insert(file.asText());
    for (const json::Value& part : values["insyncContainsFiles"].asList()) insyncContainsFiles.push_back(part.asText());
    for (const json::Value& key : values["insyncKVList"].asList()) insyncKVList.insert(key.asText());
}
