#pragma once

#include <string>

#include "json/Value.h"
#include "local_storage/JsonLists.h"

/// Files that are looked up by name.
namespace ririr {

/// The path with the first of the endings webp, png and jpg under which there is a picture; "" when there is none.
std::string getImagePath(const std::string& path);

}  // namespace ririr
