#pragma once

#include <cstdint>
#include <functional>
#include <iosfwd>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/IPEndPoint.h"

namespace zevrin {

/// Connect strings, addresses, hashes, paths and stack traces.
class Utils {
public:
    /// Splits "host:port" at the last colon. Without a colon or a port from 0 to 65535: false, no host and port 0.
    static bool ParseConnectString(std::string_view connStr, std::string& host, uint16_t& port);
    /// Nothing unless the host is a numeric address.
    static std::optional<IPEndPoint> GetIPEndPoint(std::string_view connStr);
    /// Dotted decimal, lowest byte first.
    static std::string ConvertIP(int32_t value);
    /// This machine's first address of that family; "" when it has none or the look-up fails.
    static std::string GetLocalIP(bool isIpV6, const std::string& hostName = GetHostName());
    static std::string GetHostName();
    /// The first IPv4 address on a page that reports the caller's own; nothing when there is none or `downloadPage`
    /// throws. The caller fetches the page, since this layer speaks no HTTP.
    static std::optional<std::string> GetExternalNetworkIpAddress(const std::function<std::string()>& downloadPage);
    /// The third and fourth address bytes above the port.
    static int32_t CustomGenUID(const IPEndPoint& endPoint);
    /// The port of a channel's `RemoteEndPoint()`; 0 without one.
    static int32_t GetRemotePort(const std::optional<IPEndPoint>& remote) { return remote ? remote->Port() : 0; }

    /// Lower case, as are the digests.
    static std::string ToHexString(std::span<const uint8_t> data);
    static std::string CalculateMD5(std::span<const uint8_t> data);
    static std::string CalculateMD5(std::string_view text);
    /// Of what remains in the stream. Throws `IOError` when it cannot be read to its end.
    static std::string CalculateMD5(std::istream& stream);
    static uint32_t HashString(std::string_view str);
    /// Hashes the text up to its first dot.
    static uint32_t HashFileNameWithoutExtension(std::string_view relativeFilePath);

    /// Joins with a backslash on every platform.
    static std::string CombinePath(std::string_view fileDir, std::string_view fileName);
    /// The folder of the running program, not the working directory.
    static const std::string& CurrentDirectory();
    /// Resolves a relative path against `CurrentDirectory()`.
    static std::string GetAbsolutePath(std::string_view filePath);

    /// The calling thread's stack, a frame on each line.
    static std::string GetCurrentStackTrace();

    /// The map's keys, appended to `list`.
    template <class Map>
    static auto GetKeys(const Map& map, std::vector<typename Map::key_type> list = {}) {
        for (const auto& entry : map) list.push_back(entry.first);
        return list;
    }

    /// The map's values, appended to `list`.
    template <class Map>
    static auto GetValues(const Map& map, std::vector<typename Map::mapped_type> list = {}) {
        for (const auto& entry : map) list.push_back(entry.second);
        return list;
    }

    /// `compare(element)` is 0 for a match, negative to search above and positive to search below.
    /// Returns the index of a match, or the complement of the index where one would be inserted.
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

    /// The same with `compare(element, value)`.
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
