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
    /// Nothing for a class that is not registered, or a body that does not decode.
    static std::optional<Message> Of(const zevrin::Packet& packet);
    zevrin::PacketPtr ToPacket() const { return zevrin::Packet::Creat({*type, object.get()}); }

    const zevrin::TypeInfo* type;
    std::shared_ptr<void> object;
};

/// Puts hostile values into well-formed messages. Pure noise would stop at the first look-up of an id, so it learns
/// from the real traffic which ids, serials and places mean something, and mixes those with the extremes.
class HostileValues {
public:
    void Learn(const zevrin::Packet& packet);
    /// Offers a number to every field whose name contains the fragment.
    void Suggest(const std::string& fragment, int64_t value) { suggested[fragment].push_back(value); }

    /// A copy of one that it has learnt from.
    std::optional<Message> AnyExample();
    /// With every value made up.
    Message Invent(const zevrin::TypeInfo& type);
    /// Replaces the ids that this client has never heard of, as those in a message to another one.
    void Readdress(const Message& message);
    /// Replaces one value, list or record somewhere inside.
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

    /// A row for each class, in the order in which they were first seen.
    std::vector<std::vector<Message>> examples;
    std::map<std::string_view, std::vector<int64_t>> byField;
    std::map<std::string, std::vector<int64_t>> suggested;
    /// Numbers too large to be anything but an id or a serial.
    std::vector<int64_t> ids{1};
};

}  // namespace fuzz
