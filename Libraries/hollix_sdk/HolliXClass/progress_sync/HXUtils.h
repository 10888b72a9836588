#pragma once

#include <string>

/// The packed form of a snapshot: one zlib stream with nothing around it. A failure leaves the text as it was.
namespace HXUtils {

bool compressStringInplace(std::string& text);

/// An empty text stays empty, and bytes after the stream's end are ignored. False for gzip, for a stream that is
/// damaged or cut off, and for one that holds more than 64 MiB.
bool decompressStringInplace(std::string& text);

}  // namespace HXUtils
