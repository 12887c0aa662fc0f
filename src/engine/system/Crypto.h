#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

/// Digests, signatures and ciphers. Safe on any thread.
namespace engine::Crypto {

using Bytes = std::vector<uint8_t>;
using zevrin::ConstSegment;

inline constexpr size_t kKeyBytes = 32;  ///< of Ed25519 keys, private and public, and of the cipher's key
inline constexpr size_t kSignatureBytes = 64;

/// Lower case.
std::string ToHex(ConstSegment bytes);
/// None unless the text is pairs of hex digits.
std::optional<Bytes> FromHex(std::string_view text);
std::string ToBase64(ConstSegment bytes);

Bytes Md5(ConstSegment bytes);
std::string Md5Hex(ConstSegment bytes);
/// Reads the file piece by piece. Throws IOError. `path` is not resolved against the working folder.
std::string Md5HexOfFile(const std::string& path);
Bytes HmacSha1(ConstSegment key, ConstSegment bytes);

/// From the system's secure source. kKeyBytes of them are a private key.
Bytes RandomBytes(size_t count);

// Ed25519. The first two throw for a key of the wrong size.
Bytes PublicKeyOf(ConstSegment privateKey);
Bytes Sign(ConstSegment privateKey, ConstSegment message);
/// False also for a malformed or empty key.
bool Verify(ConstSegment publicKey, ConstSegment message, ConstSegment signature);
/// The content of `signedBytes`, which end in their signature; none unless it verifies against the key in hex.
std::optional<ConstSegment> OpenSigned(std::string_view publicKeyHex, ConstSegment signedBytes);

/// AES-256-GCM with a fresh nonce: nonce, cipher text, tag.
Bytes Encrypt(ConstSegment key, ConstSegment plain);
/// None when the key is wrong or anything was changed.
std::optional<Bytes> Decrypt(ConstSegment key, ConstSegment sealed);

}  // namespace engine::Crypto
