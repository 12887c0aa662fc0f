#include "engine/system/Crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <charconv>
#include <fstream>
#include <memory>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/Utils.h"

namespace engine::Crypto {

using zevrin::Utils;

namespace {

constexpr size_t kNonceBytes = 12;
constexpr size_t kTagBytes = 16;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using DigestContext = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

void Require(bool ok, const char* what) {
    if (!ok) throw zevrin::Error(std::string(what) + " failed");
}

int Length(ConstSegment bytes) {
    return static_cast<int>(bytes.size());
}

Key PrivateKey(ConstSegment bytes) {
    if (bytes.size() != kKeyBytes) throw zevrin::ArgumentError("a private key has 32 bytes");
    Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, bytes.data(), bytes.size()), EVP_PKEY_free);
    Require(key != nullptr, "reading a key");
    return key;
}

/// Runs the cipher over `input` into `output`. Encrypting fills `tag`; decrypting checks it.
bool RunCipher(bool encrypt, ConstSegment key, const uint8_t* nonce, ConstSegment input, uint8_t* output,
               uint8_t* tag) {
    const CipherContext context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    return key.size() == kKeyBytes &&
           EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce, encrypt) &&
           (input.empty() || EVP_CipherUpdate(context.get(), output, &length, input.data(), Length(input))) &&
           (encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagBytes, tag)) &&
           EVP_CipherFinal_ex(context.get(), output + length, &length) > 0 &&
           (!encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagBytes, tag));
}

}  // namespace

std::string ToHex(ConstSegment bytes) {
    return Utils::ToHexString(bytes);
}

std::optional<Bytes> FromHex(std::string_view text) {
    if (text.size() % 2 != 0) return std::nullopt;
    Bytes bytes(text.size() / 2);
    for (size_t i = 0; i < bytes.size(); ++i) {
        const char* const pair = &text[i * 2];
        if (std::from_chars(pair, pair + 2, bytes[i], 16).ptr != pair + 2) return std::nullopt;
    }
    return bytes;
}

std::string ToBase64(ConstSegment bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), Length(bytes));
    return text;
}

Bytes Md5(ConstSegment bytes) {
    return *FromHex(Md5Hex(bytes));
}

std::string Md5Hex(ConstSegment bytes) {
    return Utils::CalculateMD5(bytes);
}

std::string Md5HexOfFile(const std::string& path) {
    std::ifstream file(zevrin::Paths::ToNative(path), std::ios::binary);
    if (!file) throw zevrin::IOError("cannot read " + path);
    return Utils::CalculateMD5(file);
}

Bytes HmacSha1(ConstSegment key, ConstSegment bytes) {
    Bytes digest(EVP_MD_get_size(EVP_sha1()));
    const void* const keyData = key.empty() ? static_cast<const void*>("") : key.data();
    Require(HMAC(EVP_sha1(), keyData, Length(key), bytes.data(), bytes.size(), digest.data(), nullptr), "HMAC");
    return digest;
}

Bytes RandomBytes(size_t count) {
    Bytes bytes(count);
    Require(RAND_bytes(bytes.data(), Length(bytes)) == 1, "reading random bytes");
    return bytes;
}

Bytes PublicKeyOf(ConstSegment privateKey) {
    Bytes key(kKeyBytes);
    size_t size = key.size();
    Require(EVP_PKEY_get_raw_public_key(PrivateKey(privateKey).get(), key.data(), &size), "deriving a public key");
    return key;
}

Bytes Sign(ConstSegment privateKey, ConstSegment message) {
    const Key key = PrivateKey(privateKey);
    const DigestContext context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    Bytes signature(kSignatureBytes);
    size_t size = signature.size();
    Require(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
                EVP_DigestSign(context.get(), signature.data(), &size, message.data(), message.size()) == 1,
            "signing");
    return signature;
}

bool Verify(ConstSegment publicKey, ConstSegment message, ConstSegment signature) {
    if (publicKey.size() != kKeyBytes || signature.size() != kSignatureBytes) return false;
    const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, publicKey.data(), kKeyBytes), EVP_PKEY_free);
    const DigestContext context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), signature.data(), signature.size(), message.data(), message.size()) == 1;
}

std::optional<ConstSegment> OpenSigned(std::string_view publicKeyHex, ConstSegment signedBytes) {
    const std::optional<Bytes> key = FromHex(publicKeyHex);
    if (!key || signedBytes.size() < kSignatureBytes) return std::nullopt;
    const ConstSegment content = signedBytes.first(signedBytes.size() - kSignatureBytes);
    if (!Verify(*key, content, signedBytes.last(kSignatureBytes))) return std::nullopt;
    return content;
}

Bytes Encrypt(ConstSegment key, ConstSegment plain) {
    Bytes sealed = RandomBytes(kNonceBytes);
    sealed.resize(kNonceBytes + plain.size() + kTagBytes);
    uint8_t* const body = sealed.data() + kNonceBytes;
    Require(RunCipher(true, key, sealed.data(), plain, body, body + plain.size()), "encrypting");
    return sealed;
}

std::optional<Bytes> Decrypt(ConstSegment key, ConstSegment sealed) {
    if (sealed.size() < kNonceBytes + kTagBytes) return std::nullopt;
    const ConstSegment body = sealed.subspan(kNonceBytes, sealed.size() - kNonceBytes - kTagBytes);
    Bytes tag(sealed.end() - kTagBytes, sealed.end());
    Bytes plain(body.size());
    if (!RunCipher(false, key, sealed.data(), body, plain.data(), tag.data())) return std::nullopt;
    return plain;
}

}  // namespace engine::Crypto
