#pragma once

#include <cstdint>
#include <functional>
#include <iosfwd>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Network/IPEndPoint.h"

namespace zevrin {

/// Helper functions for addresses, hashes, paths, stack traces and containers.
class Utils {
public:
    /// Splits "host:port" at the last colon. If there is no colon or the port is invalid, returns false and sets `host`
    /// to "" and `port` to 0.
    static bool ParseConnectString(std::string_view connStr, std::string& host, uint16_t& port);
    /// Parses "address:port". Returns nothing when the address is not numeric.
    static std::optional<IPEndPoint> GetIPEndPoint(std::string_view connStr);
    /// Formats an IPv4 address as "a.b.c.d". The lowest byte comes first.
    static std::string ConvertIP(int32_t value);
    /// This machine's first IPv4 or IPv6 address; "" when it has none or the look-up fails.
    static std::string GetLocalIP(bool isIpV6, const std::string& hostName = GetHostName());
    static std::string GetHostName();
    /// Returns the first IPv4 address in the page that `downloadPage` returns: the page of a service that shows the
    /// caller's address. Returns nothing when the page has none or `downloadPage` throws.
    static std::optional<std::string> GetExternalNetworkIpAddress(const std::function<std::string()>& downloadPage);
    /// Combines the third and fourth byte of the address (high 16 bits) with the port (low 16 bits).
    static int32_t CustomGenUID(const IPEndPoint& endPoint);
    /// The port of a channel's `RemoteEndPoint()`, or 0 when there is none.
    static int32_t GetRemotePort(const std::optional<IPEndPoint>& remote) { return remote ? remote->Port() : 0; }

    /// ToHexString and CalculateMD5 return lower-case letters.
    static std::string ToHexString(std::span<const uint8_t> data);
    static std::string CalculateMD5(std::span<const uint8_t> data);
    static std::string CalculateMD5(std::string_view text);
    /// Reads the rest of the stream. Throws `IOError` when reading fails.
    static std::string CalculateMD5(std::istream& stream);
    static uint32_t HashString(std::string_view str);
    /// Hashes the path up to its first dot.
    static uint32_t HashFileNameWithoutExtension(std::string_view relativeFilePath);

    /// Joins both parts with a backslash, on every platform.
    static std::string CombinePath(std::string_view fileDir, std::string_view fileName);
    /// The folder of the running program, which may differ from the working directory.
    static const std::string& CurrentDirectory();
    /// Resolves a relative path against `CurrentDirectory()`.
    static std::string GetAbsolutePath(std::string_view filePath);

    /// The stack trace of the calling thread, with one frame on each line.
    static std::string GetCurrentStackTrace();

    /// Appends the keys of the map to `list` and returns it.
    template <class Map>
    static auto GetKeys(const Map& map, std::vector<typename Map::key_type> list = {}) {
        for (const auto& entry : map) list.push_back(entry.first);
        return list;
    }

    /// Appends the values of the map to `list` and returns it.
    template <class Map>
    static auto GetValues(const Map& map, std::vector<typename Map::mapped_type> list = {}) {
        for (const auto& entry : map) list.push_back(entry.second);
        return list;
    }

    /// `compare(element)` returns 0 for a match, a negative number when the match comes later and a positive one when
    /// it comes earlier. Returns the index of a match. Without a match, returns `~index`, where `index` is the position
    /// to insert one.
    template <class List, class Compare>
    static int BinarySearch(const List& list, Compare compare) {
        int low = 0;
        int high = static_cast<int>(std::size(list)) - 1;
        while (low <= high) {
            const int middle = low + (high - low) / 2;
            const int64_t order = compare(list[middle]);
            if (order == 0) return middle;
            if (order < 0) {
                low = middle + 1;
            } else {
                high = middle - 1;
            }
        }
        return ~low;
    }

    /// Like the other BinarySearch, but calls `compare(element, value)`.
    template <class List, class Value, class Compare>
    static int BinarySearch(const List& list, const Value& value, Compare compare) {
        return BinarySearch(list, [&](const auto& element) { return compare(element, value); });
    }

    template <class T>
    static std::vector<T> Concat(std::vector<T> a, T b) {
        a.push_back(std::move(b));
        return a;
    }
};

}  // namespace zevrin
