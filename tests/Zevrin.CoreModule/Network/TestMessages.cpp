#include "TestMessages.h"

#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "Zevrin.CoreModule/Network/Framing.h"

REFLECT(zevrin::nettest::Numbered);
REFLECT(zevrin::nettest::Bulky);
REFLECT(zevrin::nettest::Unregistered);

namespace zevrin::nettest {
namespace {

[[maybe_unused]] const bool kRegistered = [] {
    TypeCodeTable::Current().AddType<Numbered>(kNumbered);
    TypeCodeTable::Current().AddType<Bulky>(TypeCodeOf<Bulky>);
    return true;
}();

Bytes BytesOf(const ByteBuffer& buffer) {
    return {buffer.GetAllReadBuff().begin(), buffer.GetAllReadBuff().end()};
}

}  // namespace

Bytes Words(std::initializer_list<int32_t> words) {
    ByteBuffer buffer;
    for (const int32_t word : words) buffer.WriteInt32(word);
    return BytesOf(buffer);
}

Bytes NumberBlock(std::initializer_list<int32_t> numbers) {
    std::vector<PacketPtr> packets;
    for (const int32_t number : numbers) packets.push_back(Packet::Creat(Numbered{number}));
    ByteBuffer buffer;
    WriteBlock(buffer, packets);
    return BytesOf(buffer);
}

Bytes operator+(Bytes a, const Bytes& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

}  // namespace zevrin::nettest
