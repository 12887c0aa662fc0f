#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "gameBase/Prelude.h"

namespace tyrsk {

/// Calls `tell` once: with the name when it is known, or with "" after a time limit. Use this for a text that is not
/// updated later. Never calls `tell` when GameUI does not exist or is destroyed first.
void AwaitRoleName(int32_t roleId, std::function<void(const std::string&)> tell);

}  // namespace tyrsk
