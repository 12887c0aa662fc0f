#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "app/hotfix/HotDataObjectAdapter.h"
#include "app/hotfix/HotFixImpl.h"
#include "app/hotfix/api/Api.h"
#include "engine/script/Bind.h"
#include "gameBase/net/NetManager.h"

namespace tyrsk {
namespace {

/// Creates messages of the types that the C++ code declares, by the names of these types.
struct Message {};

const TypeInfo& MessageType(const std::string& name) {
    const TypeInfo* type = TypeCodeTable::Current().TryGetType(CRC32::OfName(name));
    if (!type) throw ScriptError("there is no message " + name);
    return *type;
}

/// Here and below, `message` is a message of a type that the C++ code declares, or an object of a Lua class that
/// encodes and decodes itself.
bool Send(const ScriptValue& message) {
    if (const RecordObject* record = RecordObject::Of(message)) return NetManager::Send(record->Read());
    if (!message.AsRef()) message.FailNot("a message");
    return NetManager::Send(HotDataObjectAdapter(message.AsRef()));
}

/// Decodes the packet into `message`, which can also be the name of a type that the C++ code declares. Returns nil when
/// the packet's body cannot be decoded.
ScriptValue TryGet(const Packet& packet, ScriptValue message) {
    if (const auto* name = message.TryAs<std::string>()) message = RecordObject::Create(MessageType(*name));
    if (const RecordObject* record = RecordObject::Of(message)) {
        return packet.TryGet(record->Edit()) ? message : ScriptValue();
    }
    HotDataObjectAdapter adaptor(message.AsRef());
    return packet.TryGet(adaptor) ? message : ScriptValue();
}

bool Request(const ScriptValue& message, const std::string& responseName, const ScriptRef& handler) {
    const TypeInfo& response = MessageType(responseName);
    const auto channel = NetManager::GameChannel();
    if (!Send(message)) return false;
    channel->responseDispatcher.Register(
        response, [responseName, handler](Packet& p) { CallScript(handler, TryGet(p, responseName)); });
    return true;
}

}  // namespace

ScriptValue ScriptViewOf(Packet& packet) {
    return ScriptClass::Instance(typeid(Packet), [kept = PacketPtr(packet)] { return &*kept; });
}

SCRIPT_CLASS(HotFix) {
    script.StaticProperty("Current", &HotFixImpl::Instance);
}

SCRIPT_CLASS(HotFixImpl) {
    script.Method("AddDispatchPacket",
                  [](HotFixImpl& bridge, int64_t code) { bridge.AddDispatchPacket(uint32_t(code)); });
}

SCRIPT_CLASS(Message) {
    script.Static("new", [](std::string name, ScriptValue fields) {
        return ScriptValue(RecordObject::Create(MessageType(name), fields));
    });
    script.Static("TypeCodeOf", &CRC32::OfName);
}

SCRIPT_CLASS(NetManager) {
    script.Static("IsConnected", &NetManager::IsConnected);
    script.Static("Send", &Send);
    script.Static("Request", &Request);
}

SCRIPT_CLASS(Packet) {
    SCRIPT_PROPERTIES(msgDataTypeCode);
    script.Method("TryGet", &TryGet);
}

SCRIPT_CLASS(IReadableBuffer) {
    SCRIPT_PROPERTIES(Available);
    SCRIPT_METHODS(ReadByte, ReadInt16, ReadInt32, ReadInt64);
    script.Method("ReadFloat", [](IReadableBuffer& br) { return CodingHelper::DecodeFloat32(br.ReadInt32()); });
    script.Method("ReadBytes", [](IReadableBuffer& br, int32_t count) { return AsText(br.ReadBytes(count)); });
    script.Method("ReadRecord", [](IReadableBuffer& br, std::string name) {
        const auto record = RecordObject::Create(MessageType(name));
        Decode(br, record->Edit());
        return ScriptValue(record);
    });
}

SCRIPT_CLASS(IWritableBuffer) {
    SCRIPT_METHODS(WriteByte, WriteInt16, WriteInt32, WriteInt64);
    script.Method("WriteFloat", [](IWritableBuffer& bw, float x) { bw.WriteInt32(CodingHelper::EncodeFloat32(x)); });
    script.Method("WriteBytes", [](IWritableBuffer& bw, std::string bytes) { bw.Write(AsBytes(bytes)); });
    script.Method("WriteRecord", [](IWritableBuffer& bw, const ScriptValue& value) {
        const RecordObject* record = RecordObject::Of(value);
        if (!record) value.FailNot("a record");
        Encode(bw, record->Read());
    });
}

}  // namespace tyrsk
