#pragma once

#include <span>

#include "Zevrin.CoreModule/Deque.h"
#include "Zevrin.CoreModule/Network/Packet.h"

// The two wire formats, each with its writer and its reader. Every number is a little-endian int32.
//
//   packet                    type code | size of the whole packet | body
//   frame, client to server   size of the packet | packet
//   block, server to client   size of the packets | the same size (before compression) | packet | packet | ...
//
// A reader consumes nothing until its whole unit has arrived, and throws when the stream is broken.

namespace zevrin {

using PacketQueue = Deque<PacketPtr>;

void WriteFrame(IWritableBuffer& out, const Packet& packet);

/// The next frame's packet, or nothing yet.
PacketPtr ReadFrame(IReadableBuffer& in);

void WriteBlock(IWritableBuffer& out, std::span<const PacketPtr> packets);

/// Appends the packets of the next block; false when there is none yet.
bool ReadBlock(IReadableBuffer& in, PacketQueue& packets, bool usePacketPool = true);

}  // namespace zevrin
