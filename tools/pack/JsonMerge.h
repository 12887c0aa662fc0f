#pragma once

#include <string>
#include <vector>

#include "pack/SourceFile.h"

namespace pack {

/// Merges several JSON texts into one: joins objects member by member, and appends arrays. Fails, with file and line,
/// on malformed text and on any other value that is given twice.
std::string MergeJson(const std::vector<const SourceFile*>& files);

}  // namespace pack
