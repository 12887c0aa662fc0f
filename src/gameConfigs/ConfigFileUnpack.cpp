#include "gameConfigs/ConfigFileUnpack.h"

#include <span>
#include <utility>

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/LZMAHelper.h"
#include "engine/system/Files.h"
#include "gameConfigs/FileErrors.h"

namespace tyrsk {

using namespace zevrin;

ConfigFileUnpack::ConfigFileUnpack(const std::string& filePath)
    : ConfigFileUnpack(engine::Files::ReadAllBytes(filePath), filePath) {}

ConfigFileUnpack::ConfigFileUnpack(std::vector<uint8_t> fileData, std::string name)
    : packName(std::move(name)), binData(std::move(fileData)) {
    config::WithFileNameInErrors(packName, [this] { ReadHeader(); });
}

void ConfigFileUnpack::ReadHeader() {
    ByteBuffer whole{ConstSegment(binData)};
    const int headerEnd = BufferExtension::ReadShort(whole);
    if (std::cmp_less(headerEnd, sizeof(int16_t)) || std::cmp_greater(headerEnd, binData.size())) {
        throw FormatError("the header's end lies outside the pack");
    }

    ByteBuffer header(ConstSegment(binData).first(headerEnd).subspan(sizeof(int16_t)));
    size_t start = headerEnd;
    while (header.Available() > 0) {
        const std::string name = BufferExtension::ReadUTF8(header);
        const int32_t length = BufferExtension::ReadInt(header);
        if (length < 0 || std::cmp_greater(length, binData.size() - start)) {
            throw FormatError(Format("{0} lies outside the pack", name));
        }
        const bool isNew = filesData.insert_or_assign(name, Range{start, static_cast<size_t>(length)}).second;
        if (isNew) fileNames.push_back(name);
        start += length;
    }
}

std::optional<std::string> ConfigFileUnpack::TryGetFileText(const std::string& fileName) const {
    const auto bytes = TryGetFileBytes(fileName);
    if (!bytes) return std::nullopt;
    return std::string(bytes->begin(), bytes->end());
}

std::optional<std::vector<uint8_t>> ConfigFileUnpack::TryGetFileBytes(const std::string& fileName) const {
    const auto entry = filesData.find(fileName);
    if (entry == filesData.end()) return std::nullopt;
    const auto blob = std::span(binData).subspan(entry->second.start, entry->second.length);
    return config::WithFileNameInErrors(packName + ": " + fileName, [blob] { return LZMAHelper::Decompress(blob); });
}

}  // namespace tyrsk
