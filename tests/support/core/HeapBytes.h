#pragma once

namespace support {

/// Returns how many bytes the process has allocated and not freed, with or without the address sanitizer.
double HeapBytes();

/// Returns by how much two measurements can differ without a leak. Streams and queues do not always contain the same
/// amount. Without the sanitizer, the freed blocks that malloc keeps also count as allocated.
double HeapSlack();

}  // namespace support
