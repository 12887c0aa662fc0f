#pragma once

#include <map>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Network/Packet.h"

namespace support {

/// Returns the packets that clients have received in earlier tests of any build, by the name of the test. A record
/// contains the first few packets of each class in the order of their arrival.
std::map<std::string, std::vector<zevrin::PacketPtr>> TrafficRecords();

}  // namespace support
