#pragma once

#include <map>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Network/Packet.h"

namespace support {

/// What the clients of the tests have received in any build, by the test's name: the first few packets of each class,
/// in their order.
std::map<std::string, std::vector<zevrin::PacketPtr>> TrafficRecords();

}  // namespace support
