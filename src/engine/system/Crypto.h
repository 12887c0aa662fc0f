#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

/// Digests, signatures and ciphers. All functions may be called on any thread.
namespace engine::Crypto {

using Bytes = std::vector<uint8_t>;
using zevrin::ConstSegment;

inline constexpr size_t kKeyBytes = 32;  ///< for Ed25519 keys, private and public, and for the cipher's key
inline constexpr size_t kSignatureBytes = 64;

/// Returns lower-case digits.
std::string ToHex(ConstSegment bytes);
/// Returns nothing unless the text consists of pairs of hexadecimal digits.
std::optional<Bytes> FromHex(std::string_view text);
std::string ToBase64(ConstSegment bytes);

Bytes Md5(ConstSegment bytes);
std::string Md5Hex(ConstSegment bytes);
/// Reads the file piece by piece. Throws IOError when the file cannot be opened. Ignores Platform::workingFolder.
std::string Md5HexOfFile(const std::string& path);
Bytes HmacSha1(ConstSegment key, ConstSegment bytes);

/// Returns bytes from the system's secure random source. kKeyBytes of them can serve as a private key.
Bytes RandomBytes(size_t count);

// Ed25519. PublicKeyOf and Sign throw for a key of the wrong size.
Bytes PublicKeyOf(ConstSegment privateKey);
Bytes Sign(ConstSegment privateKey, ConstSegment message);
/// Also returns false for a malformed or empty key.
bool Verify(ConstSegment publicKey, ConstSegment message, ConstSegment signature);
/// Checks the signature at the end of `signedBytes`. Returns the content before it, or nothing when the signature is
/// not valid for this public key (in hexadecimal).
std::optional<ConstSegment> OpenSigned(std::string_view publicKeyHex, ConstSegment signedBytes);

/// Encrypts with AES-256-GCM and a new nonce. Returns the nonce, the cipher text and the tag.
Bytes Encrypt(ConstSegment key, ConstSegment plain);
/// Returns nothing when the key is wrong or the data has been changed.
std::optional<Bytes> Decrypt(ConstSegment key, ConstSegment sealed);

}  // namespace engine::Crypto
