#include "gameConfigs/ConfigFilePack.h"

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/LZMAHelper.h"

namespace tyrsk {

using namespace zevrin;

std::vector<uint8_t> WriteConfigPack(const std::vector<ConfigPackEntry>& entries) {
    size_t headerEnd = sizeof(int16_t);
    for (const ConfigPackEntry& entry : entries) headerEnd += sizeof(int16_t) + entry.name.size() + sizeof(int32_t);
    if (headerEnd > INT16_MAX) throw ArgumentError("the entry names do not fit the header of a pack");

    ByteBuffer header;
    BufferExtension::WriteShort(header, static_cast<int32_t>(headerEnd));
    std::vector<uint8_t> pack;
    for (const auto& [name, content] : entries) {
        const auto blob = LZMAHelper::Compress(AsBytes(content));
        BufferExtension::WriteUTF8(header, name);
        BufferExtension::WriteInt(header, static_cast<int32_t>(blob.size()));
        pack.insert(pack.end(), blob.begin(), blob.end());
    }
    const ConstSegment headerBytes = header.GetAllReadBuff();
    pack.insert(pack.begin(), headerBytes.begin(), headerBytes.end());
    return pack;
}

}  // namespace tyrsk
