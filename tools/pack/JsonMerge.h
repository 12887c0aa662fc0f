#pragma once

#include <string>
#include <vector>

#include "pack/SourceFile.h"

namespace pack {

/// Merges several JSON texts into one: joins objects member by member, and appends arrays. Fails, with file and line,
/// if a text is malformed, or if a key has two values that are neither both objects nor both arrays.
std::string MergeJson(const std::vector<const SourceFile*>& files);

}  // namespace pack
