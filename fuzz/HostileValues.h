#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/DataCore/DataObject.h"
#include "Zevrin.CoreModule/Network/Packet.h"
#include "Zevrin.CoreModule/Random.h"

namespace fuzz {

/// A decoded message of any class.
struct Message {
    explicit Message(const zevrin::TypeInfo& type) : type(&type), object(type.create(), type.destroy) {}
    /// Decodes a packet. Returns nothing when its class is not registered or its body cannot be decoded.
    static std::optional<Message> Of(const zevrin::Packet& packet);
    zevrin::PacketPtr ToPacket() const { return zevrin::Packet::Creat({*type, object.get()}); }

    const zevrin::TypeInfo* type;
    std::shared_ptr<void> object;
};

/// Puts hostile values into well-formed messages. The client rejects random ids at the first look-up. This class
/// therefore learns ids, serials and positions from real messages, and mixes them with extreme values.
class HostileValues {
public:
    void Learn(const zevrin::Packet& packet);
    /// Suggests a value for every field whose name contains `fragment`.
    void Suggest(const std::string& fragment, int64_t value) { suggested[fragment].push_back(value); }

    /// Returns a copy of a random message that it has learnt, if there is one.
    std::optional<Message> AnyExample();
    /// Returns a message in which all values are made up.
    Message Invent(const zevrin::TypeInfo& type);
    /// Replaces ids that this client does not know, because the message was recorded from another client.
    void Readdress(const Message& message);
    /// Replaces one value, list or record anywhere in the message.
    void Spoil(const Message& message) { SpoilPart(*message.type, message.object.get(), {}); }

    template <class Range>
    const auto& AnyOf(const Range& range) {
        return range[static_cast<size_t>(random.Next(static_cast<int32_t>(std::size(range))))];
    }

    zevrin::Random random{0};

private:
    void SpoilPart(const zevrin::TypeInfo& type, void* value, std::string_view field);
    void SpoilWhole(const zevrin::TypeInfo& type, void* value, std::string_view field);
    void SpoilText(const zevrin::TypeInfo& type, void* value);
    int64_t Integer(std::string_view field);
    double Float();

    /// One row for each class, in the order in which the classes were first received.
    std::vector<std::vector<Message>> examples;
    std::map<std::string_view, std::vector<int64_t>> byField;
    std::map<std::string, std::vector<int64_t>> suggested;
    /// Learnt numbers that are so large that they must be ids or serials.
    std::vector<int64_t> ids{1};
};

}  // namespace fuzz
