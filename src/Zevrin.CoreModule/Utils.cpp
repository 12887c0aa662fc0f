#include "Zevrin.CoreModule/Utils.h"

#include <fmt/ranges.h>
#include <openssl/evp.h>
#include <openssl/md5.h>

#include <array>
#include <charconv>
#include <istream>
#include <memory>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/System.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

constexpr std::string_view kDigits = "0123456789";

class Md5 {
public:
    Md5() {
        if (!EVP_DigestInit_ex(mContext.get(), EVP_md5(), nullptr)) throw NotSupportedError("MD5 is not available");
    }

    void Add(const void* data, size_t size) { EVP_DigestUpdate(mContext.get(), data, size); }

    std::string Finish() {
        std::array<uint8_t, MD5_DIGEST_LENGTH> digest;
        EVP_DigestFinal_ex(mContext.get(), digest.data(), nullptr);
        return Utils::ToHexString(digest);
    }

private:
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> mContext{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

/// The length of the IPv4 address at the start of `text` (four groups of one to three digits), or 0 when there is none.
size_t DottedQuadLength(std::string_view text) {
    size_t length = 0;
    for (int group = 0; group < 4; ++group) {
        if (group > 0 && !text.substr(length++).starts_with('.')) return 0;
        const std::string_view next = text.substr(length, 3);
        const size_t digits = std::min(next.find_first_not_of(kDigits), next.size());
        if (digits == 0) return 0;
        length += digits;
    }
    return length;
}

/// "a" and "b" have the same values as "Y" and "Z". This must not change, because stored hashes depend on it.
uint32_t FileNameUnitValue(char16_t unit) {
    constexpr uint32_t kOther = 59;
    if (unit >= u'0' && unit <= u'9') return unit - u'0';
    if (unit >= u'A' && unit <= u'Z') return unit - u'A' + 10;
    if (unit >= u'a' && unit <= u'z') return unit - u'a' + 34;
    return kOther;
}

}  // namespace

bool Utils::ParseConnectString(std::string_view connStr, std::string& host, uint16_t& port) {
    host.clear();
    port = 0;
    const size_t colon = connStr.rfind(':');
    if (colon == std::string_view::npos) return false;
    const std::string_view digits = connStr.substr(colon + 1);
    if (digits.find_first_not_of(kDigits) != std::string_view::npos) return false;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), port).ec != std::errc()) return false;
    host = connStr.substr(0, colon);
    return true;
}

std::optional<IPEndPoint> Utils::GetIPEndPoint(std::string_view connStr) {
    std::string host;
    uint16_t port = 0;
    return ParseConnectString(connStr, host, port) ? IPEndPoint::TryParse(host, port) : std::nullopt;
}

std::string Utils::ConvertIP(int32_t value) {
    return Format("{0}.{1}.{2}.{3}", value & 0xFF, value >> 8 & 0xFF, value >> 16 & 0xFF, value >> 24 & 0xFF);
}

std::string Utils::GetHostName() {
    return System::HostName();
}

std::string Utils::GetLocalIP(bool isIpV6, const std::string& hostName) {
    try {
        for (const IPEndPoint& point : IPEndPoint::Resolve(hostName, 0)) {
            if (point.IsV6() == isIpV6) return point.Address();
        }
    } catch (const IOError& e) {
        Logger::Warn(e.what());
    }
    return {};
}

std::optional<std::string> Utils::GetExternalNetworkIpAddress(const std::function<std::string()>& downloadPage) {
    std::string page;
    try {
        page = downloadPage();
    } catch (const std::exception&) {
        return {};
    }
    for (size_t start = 0; start < page.size(); ++start) {
        if (const size_t length = DottedQuadLength(std::string_view(page).substr(start)))
            return page.substr(start, length);
    }
    return {};
}

int32_t Utils::CustomGenUID(const IPEndPoint& endPoint) {
    const auto bytes = endPoint.AddressBytes();
    return (bytes[2] << 24 | bytes[3] << 16) + endPoint.Port();
}

std::string Utils::ToHexString(std::span<const uint8_t> data) {
    return fmt::format("{:02x}", fmt::join(data, ""));
}

std::string Utils::CalculateMD5(std::span<const uint8_t> data) {
    Md5 md5;
    md5.Add(data.data(), data.size());
    return md5.Finish();
}

std::string Utils::CalculateMD5(std::string_view text) {
    return CalculateMD5(std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
}

std::string Utils::CalculateMD5(std::istream& stream) {
    Md5 md5;
    std::array<char, 16 << 10> chunk;
    while (stream.read(chunk.data(), chunk.size()).gcount() > 0) md5.Add(chunk.data(), stream.gcount());
    if (!stream.eof()) throw IOError("cannot read the stream to its end");
    return md5.Finish();
}

uint32_t Utils::HashString(std::string_view str) {
    uint32_t hash = 0;
    for (const char16_t unit : ToUtf16(str)) hash = hash * 17 + unit;
    return hash & INT32_MAX;
}

uint32_t Utils::HashFileNameWithoutExtension(std::string_view relativeFilePath) {
    uint32_t hash = 0;
    for (const char16_t unit : ToUtf16(relativeFilePath.substr(0, relativeFilePath.find('.')))) {
        hash = hash * 33 + FileNameUnitValue(unit);
    }
    return hash;
}

std::string Utils::CombinePath(std::string_view fileDir, std::string_view fileName) {
    return Format("{0}\\{1}", fileDir, fileName);
}

const std::string& Utils::CurrentDirectory() {
    static const std::string directory = Paths::Parent(System::ProgramPath());
    return directory;
}

std::string Utils::GetAbsolutePath(std::string_view filePath) {
    return Paths::IsAbsolute(filePath) ? std::string(filePath) : Format("{0}/{1}", CurrentDirectory(), filePath);
}

std::string Utils::GetCurrentStackTrace() {
    return System::StackTrace();
}

}  // namespace zevrin
