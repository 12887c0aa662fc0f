#include "Zevrin.CoreModule/LZMAHelper.h"

#include <lzma.h>

#include <algorithm>
#include <array>
#include <fstream>

#include "Zevrin.CoreModule/Caches.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"

namespace zevrin {
namespace {

constexpr size_t kDictionaryOffset = 1;
constexpr size_t kLengthOffset = 5;
constexpr size_t kOutputStep = 64 << 10;
constexpr uint32_t kLiteralContextValues = 9;
constexpr uint32_t kLiteralPositionValues = 5;

uint32_t LoadUInt32(const uint8_t* bytes) {
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<uint32_t>(bytes[3]) << 24;
}

void AppendUInt32(std::vector<uint8_t>& out, uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) out.push_back(static_cast<uint8_t>(value >> shift));
}

/// Limits the dictionary to the length of the content, because a longer one would waste memory.
uint32_t UsefulDictionary(uint32_t size, size_t contentLength) {
    return std::max(LZMA_DICT_SIZE_MIN, std::min(size, static_cast<uint32_t>(contentLength)));
}

/// Encodes or decodes raw LZMA data, without a container format. The decoder gets the length in advance, so no end
/// marker is needed.
class Coder {
public:
    Coder(lzma_ret (*init)(lzma_stream*, const lzma_filter*), lzma_options_lzma& options) {
        const std::array<lzma_filter, 2> filters{{{LZMA_FILTER_LZMA1EXT, &options}, {LZMA_VLI_UNKNOWN, nullptr}}};
        if (init(&mStream, filters.data()) != LZMA_OK) throw InvalidDataError("LZMA blob has invalid properties");
    }
    ~Coder() { lzma_end(&mStream); }
    Coder(const Coder&) = delete;
    Coder& operator=(const Coder&) = delete;

    /// Appends at most `limit` bytes to `output` and returns the number of input bytes used. `output` grows step by
    /// step, so a wrong length in the blob cannot allocate much memory.
    size_t Run(std::span<const uint8_t> input, std::vector<uint8_t>& output, size_t limit) {
        const size_t start = output.size();
        mStream.next_in = input.data();
        mStream.avail_in = input.size();
        lzma_ret result = LZMA_OK;
        while (result == LZMA_OK) {
            mStream.avail_out = std::min<size_t>(kOutputStep, limit - mStream.total_out);
            output.resize(start + mStream.total_out + mStream.avail_out);
            mStream.next_out = output.data() + start + mStream.total_out;
            result = lzma_code(&mStream, LZMA_FINISH);
        }
        if (result != LZMA_STREAM_END) {
            output.resize(start);
            throw InvalidDataError(result == LZMA_BUF_ERROR ? "LZMA blob is cut short" : "LZMA blob is corrupt");
        }
        output.resize(start + mStream.total_out);
        return mStream.total_in;
    }

private:
    lzma_stream mStream = LZMA_STREAM_INIT;
};

lzma_options_lzma DecoderOptions(std::span<const uint8_t> header, int32_t length) {
    lzma_options_lzma options{};
    options.lc = header[0] % kLiteralContextValues;
    options.lp = header[0] / kLiteralContextValues % kLiteralPositionValues;
    options.pb = header[0] / kLiteralContextValues / kLiteralPositionValues;
    options.dict_size = UsefulDictionary(LoadUInt32(&header[kDictionaryOffset]), length);
    options.ext_flags = LZMA_LZMA1EXT_ALLOW_EOPM;
    options.ext_size_low = length;
    return options;
}

std::vector<uint8_t> ReadToEnd(std::istream& input, const std::string& name) {
    std::vector<uint8_t> bytes;
    for (std::array<char, 4096> chunk; input;) {
        input.read(chunk.data(), chunk.size());
        bytes.insert(bytes.end(), chunk.begin(), chunk.begin() + input.gcount());
    }
    if (!input.eof()) throw IOError("cannot read " + name);
    return bytes;
}

void WriteOut(std::ostream& output, std::span<const uint8_t> bytes, const std::string& name) {
    output.write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
    if (!output.flush()) throw IOError("cannot write " + name);
}

std::vector<uint8_t> ReadWholeFile(const std::string& path) {
    std::ifstream file(Paths::ToNative(path), std::ios::binary);
    return ReadToEnd(file, path);
}

void WriteWholeFile(const std::string& path, std::span<const uint8_t> bytes) {
    std::ofstream file(Paths::ToNative(path), std::ios::binary);
    WriteOut(file, bytes, path);
}

}  // namespace

std::vector<uint8_t> LZMAHelper::Decompress(std::span<const uint8_t> data) {
    MemoryStreamCache::Stream stream = MemoryStreamCache::Get();
    Decompress(data, *stream);
    std::vector<uint8_t> content = *stream;
    MemoryStreamCache::Release(std::move(stream));
    return content;
}

int32_t LZMAHelper::Decompress(std::span<const uint8_t>& input, std::vector<uint8_t>& output) {
    if (input.size() < kHeaderSize) throw InvalidDataError("LZMA blob is shorter than its header");
    const auto length = static_cast<int32_t>(LoadUInt32(&input[kLengthOffset]));
    if (length < 0 || length > kMaxLength) throw InvalidDataError(Format("LZMA blob declares {0} bytes", length));

    lzma_options_lzma options = DecoderOptions(input, length);
    Coder decoder(lzma_raw_decoder, options);
    const auto coded = input.subspan(kHeaderSize);
    // Compressed data always starts with a zero byte. Without it, a blob with empty content ends after its header.
    const bool headerOnly = length == 0 && (coded.empty() || coded[0] != 0);
    input = headerOnly ? coded : coded.subspan(decoder.Run(coded, output, length));
    return length;
}

std::vector<uint8_t> LZMAHelper::Compress(std::span<const uint8_t> data) {
    if (data.size() > kMaxLength) throw ArgumentError(Format("{0} bytes are too many for an LZMA blob", data.size()));
    lzma_options_lzma options{};
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    options.dict_size = UsefulDictionary(Dict1MiB, data.size());

    std::vector<uint8_t> blob{
        static_cast<uint8_t>((options.pb * kLiteralPositionValues + options.lp) * kLiteralContextValues + options.lc)};
    AppendUInt32(blob, Dict4MiB);
    AppendUInt32(blob, static_cast<uint32_t>(data.size()));
    Coder(lzma_raw_encoder, options).Run(data, blob, SIZE_MAX);
    return blob;
}

void LZMAHelper::Compress(std::istream& input, std::ostream& output) {
    WriteOut(output, Compress(ReadToEnd(input, "the stream")), "the stream");
}

void LZMAHelper::CompressFile(const std::string& inFile, const std::string& outFile) {
    WriteWholeFile(outFile, Compress(ReadWholeFile(inFile)));
}

void LZMAHelper::DecompressFile(const std::string& inFile, const std::string& outFile) {
    DecompressToFile(ReadWholeFile(inFile), outFile);
}

void LZMAHelper::DecompressToFile(std::span<const uint8_t> data, const std::string& outFile) {
    WriteWholeFile(outFile, Decompress(data));
}

}  // namespace zevrin
