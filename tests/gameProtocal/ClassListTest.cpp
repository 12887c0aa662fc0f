#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstring>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "KnownLayouts.h"
#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "Zevrin.CoreModule/Errors.h"
#include "gameProtocal/__ClassList.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Movement.h"
#include "gameProtocal/tyrsk/Names.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "support/core/LogCapture.h"

namespace tyrsk {
namespace {

using namespace zevrin;
using Bytes = std::vector<uint8_t>;

/// An object of a message class that is only known at run time.
class Instance {
public:
    explicit Instance(const TypeInfo& type) : mType(type), mObject(type.create(), type.destroy) {}
    DataObjectRef Ref() const { return {mType, mObject.get()}; }

private:
    const TypeInfo& mType;
    std::unique_ptr<void, void (*)(void*)> mObject;
};

const TypeCodeTable& Table() {
    __ClassList::EnsureInitialized();
    return TypeCodeTable::Current();
}

std::vector<const TypeInfo*> UnregisteredClasses() {
    return {&TypeOf<C2S_StopFly>(), &TypeOf<NET_S2C_Del_Skill_Bullet>(), &TypeOf<TalentDataSync>(),
            &TypeOf<TalentSync>(), &TypeOf<dulm::S2C_BuildLevelUp>()};
}

std::vector<const TypeInfo*> AllClasses() {
    std::vector<const TypeInfo*> classes = Table().Types();
    for (const TypeInfo* type : UnregisteredClasses()) classes.push_back(type);
    return classes;
}

Bytes Encoded(ConstDataObjectRef object) {
    ByteBuffer buffer;
    Encode(buffer, object);
    const ConstSegment bytes = buffer.GetReadableBuff();
    return {bytes.begin(), bytes.end()};
}

/// Decodes the object and returns the number of unread bytes.
int DecodeFrom(ConstSegment bytes, DataObjectRef object) {
    ByteBuffer buffer(bytes);
    Decode(buffer, object);
    return buffer.Available();
}

/// Sets every field of an object, and builds the expected bytes without using the codec.
struct Filler {
    size_t countedLength;
    Bytes wire{};

    void Fill(const TypeInfo& type, void* value) {
        switch (type.kind) {
            case ValueKind::Bool:
                *static_cast<bool*>(value) = true;
                wire.push_back(1);
                break;
            case ValueKind::Integer:
            case ValueKind::Float:
                for (size_t i = 0; i < type.size; ++i) wire.push_back(static_cast<uint8_t>(wire.size() % 251 + 2));
                std::memcpy(value, &wire[wire.size() - type.size], type.size);
                break;
            case ValueKind::Record:
                for (const FieldInfo& field : type.fields) Fill(*field.type, field.In(value));
                break;
            case ValueKind::CountedArray:
                type.resize(value, countedLength);
                wire.push_back(static_cast<uint8_t>(countedLength));
                wire.push_back(0);
                [[fallthrough]];
            case ValueKind::FixedArray:
                for (size_t i = 0; i < type.ElementCount(value); ++i) Fill(*type.element, type.ElementAt(value, i));
                break;
            default: FAIL() << "the protocol has no such kind of field";
        }
    }
};

Bytes Fill(DataObjectRef object, size_t countedLength) {
    Filler filler{countedLength};
    filler.Fill(*object.type, object.object);
    return filler.wire;
}

/// Returns how many bytes the counted arrays in a value have allocated.
size_t HeldBytes(const TypeInfo& type, const void* value) {
    size_t held = type.kind == ValueKind::CountedArray ? type.count(value) * type.element->size : 0;
    for (const FieldInfo& field : type.fields) held += HeldBytes(*field.type, field.In(value));
    if (type.element) {
        for (size_t i = 0; i < type.ElementCount(value); ++i)
            held += HeldBytes(*type.element, type.ElementAt(value, i));
    }
    return held;
}

/// Converts "01 ff" into two bytes.
Bytes Hex(const std::string& text) {
    Bytes bytes;
    for (size_t at = 0; (at = text.find_first_not_of(' ', at)) != std::string::npos; at += 2) {
        bytes.push_back(static_cast<uint8_t>(std::stoi(text.substr(at, 2), nullptr, 16)));
    }
    return bytes;
}

template <class T>
void ExpectWireForm(const T& object, const std::string& hex) {
    SCOPED_TRACE(ShortNameOf<T>());
    EXPECT_EQ(Encoded(object), Hex(hex));
    T decoded;
    EXPECT_EQ(DecodeFrom(Hex(hex), decoded), 0);
    EXPECT_EQ(ToFormatString(decoded), ToFormatString(object));
}

TEST(ClassList, RegistersAllClassesOfEveryNamespace) {
    std::map<std::string_view, int> counts;
    for (const TypeInfo* type : Table().Types()) ++counts[type->fullName.substr(0, type->fullName.rfind("::"))];

    const std::map<std::string_view, int> expected = {
        {"tyrsk", 225},        {"tyrsk::dulm", 59}, {"tyrsk::equip", 6},   {"tyrsk::guild", 122}, {"tyrsk::hero", 22},
        {"tyrsk::item", 7},    {"tyrsk::jjc", 19},  {"tyrsk::lottery", 4}, {"tyrsk::map", 6},     {"tyrsk::marry", 19},
        {"tyrsk::master", 7},  {"tyrsk::pet", 7},   {"tyrsk::quest", 18},  {"tyrsk::shop", 9},    {"tyrsk::skill", 9},
        {"tyrsk::social", 31}, {"tyrsk::team", 40}, {"tyrsk::title", 6},   {"tyrsk::trading", 22}};
    EXPECT_EQ(counts, expected);
}

TEST(ClassList, UnregisteredClassesHaveCodesButNoEntries) {
    for (const TypeInfo* type : UnregisteredClasses()) EXPECT_EQ(Table().TryGetCode(*type), 0) << type->fullName;

    EXPECT_EQ(TypeCodeOf<C2S_StopFly>, -145900651);
    EXPECT_EQ(Table().TryGetType(TypeCodeOf<C2S_StopFly>), nullptr);
    EXPECT_EQ(static_cast<uint32_t>(TypeCodeOf<NET_S2C_Del_Skill_Bullet>), 0xd16d3c69);
    EXPECT_EQ(static_cast<uint32_t>(TypeCodeOf<TalentSync>), 0xd890c442);
    EXPECT_EQ(Table().TryGetType(TypeCodeOf<TalentSync>), &TypeOf<dulm::TalentSync>());
}

TEST(ClassList, ASecondRegistrationLogsEachConflictAndChangesNothing) {
    const std::vector<const TypeInfo*> before = Table().Types();
    LogCapture log;
    __ClassList::EnsureInitialized();
    EXPECT_THAT(log.Errors(), testing::IsEmpty());

    __ClassList::OnRuntimeInitialize();
    log.ExpectError("conflit!");
    EXPECT_EQ(log.Errors().size(), before.size());
    EXPECT_EQ(Table().Types(), before);
}

TEST(ClassList, CodesAndSizesMatchTheServers) {
    std::map<std::string_view, const TypeInfo*> byName;
    for (const TypeInfo* type : Table().Types()) byName[type->name] = type;

    for (const auto& [name, code] : kKnownCodes) {
        ASSERT_TRUE(byName.contains(name)) << name;
        EXPECT_EQ(static_cast<uint32_t>(Table().TryGetCode(*byName[name])), code) << name;
    }
    for (const auto& [name, size] : kKnownSizes) {
        ASSERT_TRUE(byName.contains(name)) << name;
        EXPECT_EQ(Encoded(Instance(*byName[name]).Ref()).size(), size) << name;
    }
}

TEST(Messages, EveryClassSurvivesARoundTripIntoAUsedObject) {
    for (const TypeInfo* type : AllClasses()) {
        SCOPED_TRACE(type->fullName);
        const Instance sent(*type), received(*type);
        for (const size_t countedLength : {3, 1, 0}) {
            const Bytes wire = Fill(sent.Ref(), countedLength);
            EXPECT_EQ(Encoded(sent.Ref()), wire);
            EXPECT_EQ(DecodeFrom(wire, received.Ref()), 0);
            EXPECT_EQ(Encoded(received.Ref()), wire);
        }
        Fill(received.Ref(), 2);
        Clear(received.Ref());
        EXPECT_EQ(Encoded(received.Ref()), Encoded(Instance(*type).Ref()));
    }
}

TEST(Messages, EveryTruncationOfEveryClassFailsCleanly) {
    for (const TypeInfo* type : AllClasses()) {
        const Instance object(*type);
        const Bytes wire = Fill(object.Ref(), 2);
        for (size_t length = 0; length < wire.size(); ++length) {
            ASSERT_THROW(DecodeFrom(ConstSegment(wire).first(length), object.Ref()), Error)
                << type->fullName << " cut to " << length << " of " << wire.size();
        }
    }
}

// Sets each count in turn to its maximum, although the packet contains no elements.
TEST(Messages, AHugeCountInAShortPacketAllocatesLittle) {
    for (const TypeInfo* type : AllClasses()) {
        const Bytes empty = Encoded(Instance(*type).Ref());
        // This message has elements that need no bytes on the network. The decoder creates them all, with one byte of
        // memory each.
        const size_t limit = type == &TypeOf<NET_S2C_UpdateMaterialCopy_Info>() ? INT16_MAX : 4 * empty.size();
        for (size_t at = 0; at + 1 < empty.size(); ++at) {
            Bytes wire = empty;
            wire[at] = 0xff;
            wire[at + 1] = 0x7f;
            const Instance object(*type);
            try {
                DecodeFrom(wire, object.Ref());
            } catch (const Error&) {
                // The test only checks how much memory the decoder allocated before it failed.
            }
            ASSERT_LE(HeldBytes(*type, object.Ref().object), limit) << type->fullName << " at " << at;
        }
    }
}

TEST(Messages, NumbersAreLittleEndianAndUnpadded) {
    ExpectWireForm(tagRoleAttEffect{60, -1}, "3c000000 ffffffff");
    ExpectWireForm(NET_SIC_equip{.ePosDst = 5, .n64_serial = 0x0102030405060708}, "05000000 0807060504030201 00000000");
    ExpectWireForm(NET_SIS_goto_new_map{12, 1.0f, 0.0f, -2.0f, 0.5f, 0.0f, -2, true, 200, 7, 8, 9},
                   "0c000000 0000803f 00000000 000000c0 0000003f 00000000 feff 01 c8 07000000 08000000 09");
    ExpectWireForm(NET_C2S_load_complete{}, "");
}

TEST(Messages, FixedTextsArePaddedWithZeros) {
    ExpectWireForm(dulm::RoleOfflineSync{7, 20, 100, 0, 3, false, "Li"},
                   "07000000 14000000 64000000 00000000 0300 00 4c006900 000000000000000000000000");
    ExpectWireForm(tagRoleIDName{1, "李a"}, "01000000 e69d8e 61" + std::string(2 * 28, '0'));
}

TEST(Messages, OnlyCountedArraysCarryACount) {
    ExpectWireForm(NET_SIC_item_reorder{.eConType = 1, .n16Index = {5, 1}}, "00000000 01000000 0200 0500 0100");
    ExpectWireForm(NET_SIC_item_reorder{.eConType = 1}, "00000000 01000000 0000");
    ExpectWireForm(quest::NET_SIS_get_role_init_state_incomplete_quest{{{9, {1, 2, 3, 4, 5, 6}}}},
                   "0100 0900 0100 0200 0300 0400 0500 0600");
    ExpectWireForm(SChangeBestAttInfo{1, 2, {{{3, 4}, {}, {}, {5, 6}}}},
                   "01 0200 0300000004000000 0000000000000000 0000000000000000 0500000006000000");
    ExpectWireForm(NET_S2C_SelectExplore{.nType = 2, .sINfo = {3, 4, true}},
                   "00000000 0200 00000000 00000000 03 04 01");
    ExpectWireForm(NET_S2C_UpdateMaterialCopy_Info{1, std::vector<MaterialCopyLimit>(3)}, "01000000 0300");
}

}  // namespace
}  // namespace tyrsk
