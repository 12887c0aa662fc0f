#pragma once

#include <string>

namespace zevrin {

/// Returns the program or library that contains an address of code, and the offset in it: "tyrsk.exe+0x1a2b".
std::string DescribeCode(const void* address);
/// Like DescribeCode, for the call that returns to this address.
std::string DescribeCall(const void* returnAddress);

}  // namespace zevrin
