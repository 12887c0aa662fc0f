#pragma once

#include <span>

#include "Zevrin.CoreModule/Deque.h"
#include "Zevrin.CoreModule/Network/Packet.h"

// The two formats of the network stream, each with a writer and a reader. Every number is a little-endian int32.
//
//   packet                    type code | size of the whole packet | body
//   frame, client to server   size of the packet | packet
//   block, server to client   size of the packets | the same size (before compression) | packet | packet | ...
//
// A reader consumes nothing until a whole frame or block has arrived. It throws when the data is malformed.

namespace zevrin {

using PacketQueue = Deque<PacketPtr>;

void WriteFrame(IWritableBuffer& out, const Packet& packet);

/// Returns the packet of the next frame, or null when the frame is still incomplete.
PacketPtr ReadFrame(IReadableBuffer& in);

void WriteBlock(IWritableBuffer& out, std::span<const PacketPtr> packets);

/// Appends the packets of the next block to `packets`. Returns false when the block is still incomplete.
bool ReadBlock(IReadableBuffer& in, PacketQueue& packets, bool usePacketPool = true);

}  // namespace zevrin
