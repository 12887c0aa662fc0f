#include "Zevrin.CoreModule/IPEndPoint.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <memory>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"

namespace zevrin {

std::optional<IPEndPoint> IPEndPoint::TryParse(std::string_view address, uint16_t port) {
    if (address.starts_with('[') && address.ends_with(']')) address = address.substr(1, address.size() - 2);
    IPEndPoint point;
    point.mIsV6 = address.find(':') != std::string_view::npos;
    point.mPort = port;
    if (inet_pton(point.mIsV6 ? AF_INET6 : AF_INET, std::string(address).c_str(), point.mBytes.data()) != 1) return {};
    return point;
}

std::vector<IPEndPoint> IPEndPoint::Resolve(const std::string& host, uint16_t port) {
    const addrinfo hints{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
    addrinfo* first = nullptr;
    if (const int error = getaddrinfo(host.c_str(), nullptr, &hints, &first)) {
        throw IOError(Format("cannot look up \"{0}\": {1}", host, gai_strerror(error)));
    }
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> owner(first, freeaddrinfo);

    std::vector<IPEndPoint> points;
    for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
        char address[NI_MAXHOST] = {};
        getnameinfo(entry->ai_addr, entry->ai_addrlen, address, sizeof address, nullptr, 0, NI_NUMERICHOST);
        if (const auto point = TryParse(address, port)) points.push_back(*point);
    }
    return points;
}

std::string IPEndPoint::Address() const {
    char text[INET6_ADDRSTRLEN];
    return inet_ntop(mIsV6 ? AF_INET6 : AF_INET, mBytes.data(), text, sizeof text);
}

std::string IPEndPoint::ToString() const {
    return Format(mIsV6 ? "[{0}]:{1}" : "{0}:{1}", Address(), mPort);
}

}  // namespace zevrin
