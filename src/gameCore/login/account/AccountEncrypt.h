#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct LogoutData;
struct RegisterData;

/// Request bodies for the account server. The scrambling is not encryption, because the body contains its key: only an
/// https address protects a password. Throws ArgumentError when a text is too long for its length field.
class AccountEncrypt {
public:
    using Bytes = std::vector<uint8_t>;
    using Factors = std::array<uint8_t, 8>;

    AccountEncrypt() = delete;

    /// Milliseconds since the start of 2018. Call this once for each request.
    static int64_t TimeFactor();
    /// The checksum of the first configuration pack, or "" when none is in use.
    static std::string ConfigChecksum();

    /// The whole body of the updater's version check.
    static Bytes EncryptVersionCheck();
    static Bytes EncryptLogin(int64_t timeFactor, std::string_view username, std::string_view password,
                              std::string_view configChecksum);
    static Bytes EncryptRegister(int64_t timeFactor, const RegisterData& data, std::string_view configChecksum);
    static Bytes EncryptLogout(int64_t timeFactor, const LogoutData& data, std::string_view configChecksum);
    /// A signed purchase receipt. Throws InvalidOperationError unless the gate has accepted the account.
    static Bytes EncryptPay(std::string_view receipt, std::string_view productId);

    /// Returns the header text, without the length that precedes it in a request body.
    static Bytes PackHeaderData(std::string_view action, std::string_view configChecksum = {});
    static Factors LongToBytes(int64_t value);
    static void Mixing(Segment data, const Factors& factors);
    static Bytes EncryptUsername(const Factors& factors, std::string_view text);
    static Bytes EncryptPassword(const Factors& factors, std::string_view password);
    static void WriteBytes(Bytes& stream, ConstSegment bytes);
    static Bytes ReadBytes(IReadableBuffer& stream, int count);
};

}  // namespace tyrsk
