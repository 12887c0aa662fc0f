#include "Zevrin.CoreModule/Network/IPEndPoint.h"

#include <algorithm>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"

namespace zevrin {

std::optional<IPEndPoint> IPEndPoint::TryParse(std::string_view address, uint16_t port) {
    if (address.starts_with('[') && address.ends_with(']')) address = address.substr(1, address.size() - 2);
    if (address.find('%') != std::string_view::npos) return {};  // an address of one network interface only
    asio::error_code error;
    const auto parsed = asio::ip::make_address(std::string(address), error);
    if (error) return {};
    IPEndPoint point;
    point.mIsV6 = parsed.is_v6();
    point.mPort = port;
    if (point.mIsV6) {
        point.mBytes = parsed.to_v6().to_bytes();
    } else {
        std::ranges::copy(parsed.to_v4().to_bytes(), point.mBytes.begin());
    }
    return point;
}

std::vector<IPEndPoint> IPEndPoint::Resolve(const std::string& host, uint16_t port) {
    asio::io_context context;
    asio::error_code error;
    const auto results = asio::ip::tcp::resolver(context).resolve(host, "", asio::ip::resolver_base::flags(), error);
    if (error) throw IOError(Format("cannot look up \"{0}\": {1}", host, error.message()));
    std::vector<IPEndPoint> points;
    for (const auto& result : results) {
        if (const auto point = TryParse(result.endpoint().address().to_string(), port)) points.push_back(*point);
    }
    return points;
}

std::string IPEndPoint::Address() const {
    if (mIsV6) return asio::ip::address_v6(mBytes).to_string();
    return asio::ip::address_v4({mBytes[0], mBytes[1], mBytes[2], mBytes[3]}).to_string();
}

std::string IPEndPoint::ToString() const {
    return Format(mIsV6 ? "[{0}]:{1}" : "{0}:{1}", Address(), mPort);
}

}  // namespace zevrin
