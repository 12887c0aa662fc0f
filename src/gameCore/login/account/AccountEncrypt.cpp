#include "gameCore/login/account/AccountEncrypt.h"

#include <bit>

#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/system/Crypto.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/account/AccountRecords.h"

namespace tyrsk {

namespace {

using Bytes = AccountEncrypt::Bytes;

constexpr int64_t kUnixMillisecondsOf2018 = 1'514'764'800'000;

/// Appends the block's length as a little-endian `Length`, and then the block.
template <class Length>
void WriteBlock(Bytes& body, const Bytes& block) {
    const auto length = static_cast<Length>(block.size());
    if (length != block.size()) throw ArgumentError("A text is too long for an account request");
    AccountEncrypt::WriteBytes(body, std::bit_cast<std::array<uint8_t, sizeof(Length)>>(length));
    AccountEncrypt::WriteBytes(body, block);
}

Bytes StartBody(std::string_view action, std::string_view configChecksum, const AccountEncrypt::Factors& factors) {
    Bytes body;
    WriteBlock<uint8_t>(body, AccountEncrypt::PackHeaderData(action, configChecksum));
    AccountEncrypt::WriteBytes(body, factors);
    return body;
}

Bytes JsonBody(std::string_view action, int64_t timeFactor, const std::string& json, std::string_view configChecksum) {
    const auto factors = AccountEncrypt::LongToBytes(timeFactor);
    Bytes body = StartBody(action, configChecksum, factors);
    WriteBlock<uint16_t>(body, AccountEncrypt::EncryptUsername(factors, json));
    return body;
}

Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

}  // namespace

int64_t AccountEncrypt::TimeFactor() {
    return Clock::UtcNow().UnixMilliseconds() - kUnixMillisecondsOf2018;
}

std::string AccountEncrypt::ConfigChecksum() {
    const auto& checksums = ConfigsLoader::Instance().configBinMD5();
    return checksums.empty() ? "" : checksums.front();
}

Bytes AccountEncrypt::EncryptVersionCheck() {
    Bytes body;
    WriteBlock<uint8_t>(body, PackHeaderData("C"));
    return body;
}

Bytes AccountEncrypt::EncryptLogin(int64_t timeFactor, std::string_view username, std::string_view password,
                                   std::string_view configChecksum) {
    const Factors factors = LongToBytes(timeFactor);
    Bytes body = StartBody("L", configChecksum, factors);
    WriteBlock<uint8_t>(body, EncryptUsername(factors, username));
    WriteBlock<uint8_t>(body, EncryptPassword(factors, password));
    return body;
}

Bytes AccountEncrypt::EncryptRegister(int64_t timeFactor, const RegisterData& data, std::string_view configChecksum) {
    return JsonBody("R", timeFactor, JsonHelper::ToJson(data), configChecksum);
}

Bytes AccountEncrypt::EncryptLogout(int64_t timeFactor, const LogoutData& data, std::string_view configChecksum) {
    return JsonBody("Z", timeFactor, JsonHelper::ToJson(data), configChecksum);
}

Bytes AccountEncrypt::EncryptPay(std::string_view receipt, std::string_view productId) {
    const LoginDataCache& login = LoginDataCache::Instance();
    if (!login.GetProofResult() || !login.GetLoginedData()) throw InvalidOperationError("No account is logged in");

    const std::string signedText =
        Format("account={0}&role={1}&produce={2}&time={3}&user={4}", login.GetProofResult()->dw_account_id,
               Cache<RoleRegion>().playerRoleId(), productId, TimeFactor(), login.GetLoginedData()->userId);
    const Bytes signature = Crypto::HmacSha1(AsBytes(GAMECFG::Instance().encryptKey), AsBytes(signedText));
    return ToBytes(Format("receipt={0}&{1}&server={2}&sign={3}", receipt, signedText, login.GetEnterServName(),
                          Crypto::ToBase64(signature)));
}

Bytes AccountEncrypt::PackHeaderData(std::string_view action, std::string_view configChecksum) {
    std::string header =
        Format("{0}-{1}-{2}-{3}", GameVersion::loginAppName, action, Platform::Name(), GameVersion::engineVersion);
    if (!configChecksum.empty()) header += Format("-{0}", configChecksum);
    return ToBytes(header);
}

AccountEncrypt::Factors AccountEncrypt::LongToBytes(int64_t value) {
    return std::bit_cast<Factors>(value);
}

void AccountEncrypt::Mixing(Segment data, const Factors& factors) {
    for (size_t i = 0; i < data.size(); ++i) data[i] += factors[i % factors.size()];
}

Bytes AccountEncrypt::EncryptUsername(const Factors& factors, std::string_view text) {
    Bytes bytes = ToBytes(text);
    Mixing(bytes, factors);
    return bytes;
}

Bytes AccountEncrypt::EncryptPassword(const Factors& factors, std::string_view password) {
    return Crypto::Md5(EncryptUsername(factors, password));
}

void AccountEncrypt::WriteBytes(Bytes& stream, ConstSegment bytes) {
    stream.insert(stream.end(), bytes.begin(), bytes.end());
}

Bytes AccountEncrypt::ReadBytes(IReadableBuffer& stream, int count) {
    return ToBytes(AsText(stream.ReadBytes(count)));
}

}  // namespace tyrsk
