#pragma once

#include <string>
#include <vector>

#include "pack/SourceFile.h"

namespace pack {

/// One JSON text from several: objects are joined member by member and arrays end to end. Fails, with file and line,
/// on malformed text and on any other value that is given twice.
std::string MergeJson(const std::vector<const SourceFile*>& files);

}  // namespace pack
