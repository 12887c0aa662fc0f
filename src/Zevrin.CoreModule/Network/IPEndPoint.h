#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace zevrin {

/// A numeric IPv4 or IPv6 address with a port.
class IPEndPoint {
public:
    /// Returns nothing when `address` is not numeric. An IPv6 address may have square brackets.
    static std::optional<IPEndPoint> TryParse(std::string_view address, uint16_t port);

    /// Looks up the addresses of a host name, the best one first. Blocks. Throws `IOError` when the look-up fails.
    static std::vector<IPEndPoint> Resolve(const std::string& host, uint16_t port);

    bool IsV6() const { return mIsV6; }
    uint16_t Port() const { return mPort; }
    /// The 4 or 16 bytes of the address, in network order.
    std::span<const uint8_t> AddressBytes() const { return {mBytes.data(), mIsV6 ? mBytes.size() : 4}; }
    std::string Address() const;
    /// Such as "10.0.0.1:7000" or "[::1]:7000".
    std::string ToString() const;

    bool operator==(const IPEndPoint&) const = default;

private:
    IPEndPoint() = default;

    std::array<uint8_t, 16> mBytes{};
    bool mIsV6 = false;
    uint16_t mPort = 0;
};

}  // namespace zevrin
