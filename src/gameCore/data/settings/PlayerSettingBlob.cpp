// The stored form of the settings. It must never change, or the client cannot read the settings that its earlier
// releases have stored.

#include <algorithm>

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/ByteBuffer.h"
#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/ObjectPool.h"
#include "engine/system/Crypto.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameProtocal/tyrsk/Settings.h"

namespace tyrsk {
namespace {

// A longer blob is logged and not sent, and the settings then still count as unsaved. The limit
// also lies well within what the two length bytes at the start of a blob can express.
constexpr size_t kMaxBlobBytes = 6144;

/// The class version is the digest of this text, so any change to the text discards the stored settings of all players.
constexpr std::string_view kClassDescription =
    "PlayerSetting#Byte#audioEffectVolume#Byte#autoUseHp2Item#Byte#autoUseHpItem#Byte#autoUseMp2Item#"
    "Byte#autoUseMpItem#Byte#autoUseRpItem#Byte#autoUseTpItem#Boolean#blockMapChannelChat#Int32#caseIdx#"
    "String[]#caseName#Byte#costConfirmWorldChat#Int32#currDataVersion#Boolean#enabledAutoRecycle#"
    "Boolean#enabledExcellentEquipRecycle#List`1#enabledRecycleTypes#Boolean#enableFloatingPlayerMoveJoyStick#"
    "Byte#fov#Boolean#freeCamera#Boolean#hideOtherEffect#Boolean#hideOtherPlayer#Boolean#isOpenAutoAttack#"
    "Boolean#isOpenClickMove#Boolean#isShowSimpleAvatar#Int32[,]#itemConfig#Byte#musicEffectVolume#"
    "Byte#petAutoUseHp2Item#Byte#petAutoUseHpItem#Byte#petAutoUseMp2Item#Byte#petAutoUseMpItem#"
    "Byte#realTimeShadowLevel#Int32#saveDataVersion#Boolean#selectGemData#List`1#selectLevelData#"
    "Boolean#selectPetData#List`1#selectQualityData#Int32[,]#skillConfig#Int32[,]#spSkillConfig#"
    "Dictionary`2#variables#";

/// An `int32_t` field that is stored as 16 bits.
struct AsShort {
    // A reference, so that the same wrapper serves for writing the field and for reading into it.
    int32_t& value;
};
// An `int32_t` list that is stored as a count and one byte for each value. Only 0 to 255 survive
// the round trip: 300 would come back as 44.
struct AsByteList {
    std::vector<int32_t>& values;
};

// Selects the map overloads below. A vector has no `mapped_type`, so it fails the test and goes to
// its own overload.
template <class Map>
concept IntMap = std::same_as<typename Map::mapped_type, int32_t>;

// Turns a list of fields into bytes. The type of a field selects the overload and so its stored
// width, which means that changing a member from `uint8_t` to `int32_t` changes the stored form
// although no line here changes. Each overload needs a counterpart in BlobReader that consumes the
// same bytes.
class BlobWriter {
public:
    explicit BlobWriter(IWritableBuffer& buffer) : out(buffer) {}

    // The fold over the comma operator runs from left to right, so the order of the arguments is
    // the order of the bytes.
    template <class... Fields>
    void operator()(const Fields&... fields) {
        (Write(fields), ...);
    }

private:
    void Write(bool value) { BufferExtension::WriteBoolean(out, value); }
    void Write(uint8_t value) { out.WriteByte(value); }
    void Write(int32_t value) { out.WriteInt32(value); }
    void Write(AsShort field) { out.WriteInt16(field.value); }
    void Write(const std::string& text) { BufferExtension::WriteUTF8(out, text); }
    void Write(const std::vector<int32_t>& values) { BufferExtension::WriteIntArray(out, values); }

    // Writes no count, because the length is part of the type. Nested arrays recurse:
    // `skillConfig` becomes 3 x 16 = 48 numbers in a row. A change to CASE_COUNT or to a slot
    // number therefore moves everything stored after it.
    template <class T, size_t N>
    void Write(const std::array<T, N>& values) {
        for (const T& value : values) Write(value);
    }

    void Write(AsByteList field) {
        BufferExtension::WriteCount(out, field.values.size());
        for (const int32_t value : field.values) Write(static_cast<uint8_t>(value));
    }

    void Write(const IntMap auto& map) {
        BufferExtension::WriteCount(out, map.size());
        for (const auto& [key, value] : map) (*this)(key, value);
    }

    void Write(const AutoUseItemData& data) {
        BufferExtension::WriteCount(out, data.autoUseData.size());
        for (const auto& slot : data.autoUseData) (*this)(slot.threshold, slot.items);
    }

    IWritableBuffer& out;
};

/// Reads fields from a blob. Replaces the content of lists and maps. A negative count means no entries.
class BlobReader {
public:
    explicit BlobReader(IReadableBuffer& buffer) : in(buffer) {}

    // A named parameter is an lvalue, so both plain members and temporaries such as
    // `AsByteList{...}` reach the overloads. The wrappers are copied, but the references in them
    // still lead to the member.
    template <class... Fields>
    void operator()(Fields&&... fields) {
        (Read(fields), ...);
    }

private:
    void Read(bool& value) { value = BufferExtension::ReadBoolean(in); }
    void Read(uint8_t& value) { value = in.ReadByte(); }
    void Read(int32_t& value) { value = in.ReadInt32(); }
    void Read(AsShort field) { field.value = in.ReadInt16(); }
    void Read(std::string& text) { text = BufferExtension::ReadUTF8(in); }

    template <class T, size_t N>
    void Read(std::array<T, N>& values) {
        for (T& value : values) Read(value);
    }

    void Read(std::vector<int32_t>& values) {
        values.clear();
        for (int left = in.ReadInt16(); left > 0; --left) values.push_back(in.ReadInt32());
    }

    void Read(AsByteList field) {
        field.values.clear();
        for (int left = in.ReadInt16(); left > 0; --left) field.values.push_back(in.ReadByte());
    }

    void Read(IntMap auto& map) {
        map.clear();
        for (int left = in.ReadInt16(); left > 0; --left) {
            // The key needs its own statement. In `map[in.ReadInt32()] = in.ReadInt32()` the right
            // side would be evaluated first, and the key and the value would be swapped. If a key
            // occurs twice, the later value wins.
            const int32_t key = in.ReadInt32();
            map[key] = in.ReadInt32();
        }
    }

    void Read(AutoUseItemData& data) {
        // Slots beyond the stored count keep the values of a new AutoUseItemData rather than those
        // from before the read.
        data = {};
        const int count = in.ReadInt16();
        // Checked before the loop, since the count comes from the blob and is used as an index.
        if (count > AutoUseItemData::kSlotCount) throw InvalidDataError("too many automatic-use slots");
        for (int i = 0; i < count; ++i) (*this)(data.autoUseData[i].threshold, data.autoUseData[i].items);
    }

    IReadableBuffer& in;
};

}  // namespace

// The single list of stored fields, used by Encode and Decode alike, so both directions agree on
// the order. Adding, removing or moving a field here changes the stored form, but not
// ClassVersion, which depends only on the text above. For example, `autoDevour` is stored but does
// not occur in that text.
template <class Stream>
void PlayerSetting::Transfer(Stream& stream) {
    stream(AsShort{caseIdx}, caseName, skillConfig, spSkillConfig, itemConfig);
    stream(autoUseHpItem, autoUseHp2Item, autoUseMpItem, autoUseMp2Item, autoUseTpItem, autoUseRpItem);
    stream(petAutoUseHpItem, petAutoUseHp2Item, petAutoUseMpItem, petAutoUseMp2Item);
    stream(blockMapChannelChat, isOpenAutoAttack, hideOtherEffect, hideOtherPlayer);
    stream(realTimeShadowLevel, fov, freeCamera, musicEffectVolume, audioEffectVolume, costConfirmWorldChat);
    stream(isOpenClickMove, isShowSimpleAvatar);
    stream(enabledRecycleTypes, enabledAutoRecycle, enabledExcellentEquipRecycle, variables);
    stream(AsByteList{selectQualityData}, AsByteList{selectLevelData}, selectPetData, selectGemData);
    stream(autoDevour, playerAutoUseData, discipleAutoUseData);
}

// The digest is computed at the first call and then kept, so the returned reference stays valid.
const std::string& PlayerSetting::ClassVersion() {
    static const std::string version = Crypto::Md5Hex(AsBytes(kClassDescription));
    return version;
}

// Not const: it empties `selectQualityData` in the record itself, so this list is stored with no
// entries.
std::vector<uint8_t> PlayerSetting::Encode() {
    selectQualityData.clear();

    const auto buffer = ByteBuffer::Pool().Rent();
    buffer->WriteInt16(0);  // replaced below by the total length
    BlobWriter writer(*buffer);
    writer(ClassVersion());
    Transfer(writer);

    const ConstSegment written = buffer->GetAllReadBuff();
    std::vector<uint8_t> blob(written.begin(), written.end());
    // The length goes in with its low byte first and counts its own two bytes. A blob of 1000
    // bytes (0x03E8) starts with 0xE8, 0x03.
    blob[0] = static_cast<uint8_t>(blob.size());
    blob[1] = static_cast<uint8_t>(blob.size() >> 8);
    return blob;
}

// Returns false for a length of 0 or another class version, before any field is touched. The
// length must be read first, because the version text follows it in the buffer.
bool PlayerSetting::Decode(std::span<const uint8_t> data) {
    const PlayerSettingValues before = *this;
    try {
        ByteReader buffer(data);
        if (buffer.ReadInt16() == 0 || BufferExtension::ReadUTF8(buffer) != ClassVersion()) return false;
        BlobReader reader(buffer);
        Transfer(reader);
        // Damaged bytes can still be read as a number, so a blob that was read to its end may name
        // a scheme that does not exist.
        if (!IsScheme(caseIdx)) throw InvalidDataError(Format("there is no scheme {0}", caseIdx));
    } catch (const Error& error) {
        // Restores the PlayerSettingValues, because the damaged blob may have changed some of them. Init would not
        // reset the hot-fix selections.
        PlayerSettingValues::operator=(before);
        Logger::Warn("Notice：\nFailed to read the Settings archive:{0}", error.what());
        return false;
    }

    // Equal versions mean that there is nothing to save, which is true of settings that have just
    // been loaded.
    currDataVersion = saveDataVersion = 0;
    ModifySkillConfig(0);
    ModifySkillConfig(kSpecialSkill);
    return true;
}

// A repeated call while a reply is pending sends the request again, but does not reset the
// settings a second time.
void PlayerSetting::RequestFromServer() {
    if (!awaitsReply) Init();
    awaitsReply = true;
    NetManager::Send(NET_C2S_Get_Operation_Data{});
}

void PlayerSetting::AbandonRequest() {
    awaitsReply = saveIsDue = false;
    earlyEdits.clear();
}

void PlayerSetting::Setup(const NET_S2C_Get_Operation_Data& servData) {
    // Must be cleared before the save below, because RequestSaveToServer only takes a note while a
    // reply is awaited.
    awaitsReply = false;
    if (Decode(servData.data)) {
        Logger::Debug("Decode PlayerSetting!");
    } else {
        Init();
        // The defaults set by Init do not count as a change, so they are not sent to the server on
        // their own.
        currDataVersion = saveDataVersion;
    }
    // Early edits are applied on top of the loaded values, so they win over the archive.
    // `std::exchange` empties the member before the loop starts, so the loop runs over a list of
    // its own.
    for (const auto& edit : std::exchange(earlyEdits, {})) Apply(edit);
    if (std::exchange(saveIsDue, false)) RequestSaveToServer();

    // The map may have been loaded with the default settings.
    Raise(MusicVolumeChanged{});
    using enum ViewSettingChanged::Which;
    for (const auto which : {Fov, FreeCamera, SimpleAvatar, ShadowLevel}) Raise(ViewSettingChanged{which});
    Raise(SavedSettingsArrived{});
}

// While a reply is awaited, this only remembers the wish, and Setup carries it out later. The
// versions become equal only when Send succeeds, so after a failure the next call tries again.
void PlayerSetting::RequestSaveToServer() {
    if (awaitsReply) saveIsDue = true;
    if (awaitsReply || currDataVersion == saveDataVersion) return;
    const NET_C2S_Set_Operation_Data request{.data = Encode()};
    if (request.data.size() > kMaxBlobBytes) {
        Logger::Error("RequestSaveToServer failed! _data.length = {0}", request.data.size());
    } else if (NetManager::Send(request)) {
        currDataVersion = saveDataVersion;
    }
}

}  // namespace tyrsk
