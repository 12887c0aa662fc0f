#include "gameCore/data/settings/PlayerSetting.h"

#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Buffers.h"
#include "Zevrin.CoreModule/Errors.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameProtocal/tyrsk/Settings.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"
#include "support/game/RouteTest.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Blob = std::vector<uint8_t>;

constexpr size_t kCaseIdxOffset = 36;
constexpr int32_t kPlain = 90001, kSpecial = 90002, kAimed = 90003, kUnknown = 90004, kHealingPill = 10001;

void AddSkills() {
    support::AddRecords<config::SkillShow>(
        R"({"id": 90001}, {"id": 90002, "skillLabel": 1}, {"id": 90003, "UseType": 2})");
}

Blob CustomBlob() {
    PlayerSetting setting;
    setting.SetCaseIdx(2);
    setting.SetCaseName("渡劫");
    setting.SetSkillConfig(15, kPlain);
    setting.SetItemConfig(4, 3001);
    setting.ChangeFov(80);
    setting.AddRecycleType(5);
    setting.SetVariable(9, -4);
    setting.ChangeSelectLevel({1, 300});
    setting.SetDevour(3002, 20);
    setting.SetAutoUseItem(PlayerSetting::kDisciple, 5, 3003);
    return setting.Encode();
}

TEST(PlayerSetting, WritesTheStoredFormat) {
    EXPECT_EQ(PlayerSetting::ClassVersion(), "b75743af19e4ac0c20dc9f5661096d32");

    PlayerSetting setting;
    setting.ChangeSelectQuality({1, 2});
    setting.ChangeAutoUseTpItem(11);
    setting.ChangeAutoUseRpItem(12);
    setting.ChangeMusicEffectVolume(70);
    const Blob blob = setting.Encode();

    ASSERT_EQ(blob.size(), 483u);
    EXPECT_THAT(Blob(blob.begin(), blob.begin() + 4), ElementsAre(0xE3, 0x01, 32, 0));
    EXPECT_EQ(AsText(blob).substr(4, 32), PlayerSetting::ClassVersion());
    EXPECT_THAT(Blob(blob.begin() + 371, blob.begin() + 393),
                ElementsAre(50, 30, 50, 30, 11, 12, 50, 30, 50, 30, 0, 1, 0, 0, 3, 35, 0, 70, 60, 1, 1, 0));
    EXPECT_THAT(setting.selectQualityData, IsEmpty());
}

TEST(PlayerSetting, ReadingReplacesAllOldSettings) {
    AddSkills();
    PlayerSetting setting;
    setting.AddRecycleType(7);
    setting.SetVariable(1, 1);
    setting.SetDevour(1, 1);
    for (int login = 0; login < 2; ++login) setting.Setup({CustomBlob()});

    EXPECT_EQ(setting.Encode(), CustomBlob());
    EXPECT_EQ(setting.currDataVersion, 0);
    EXPECT_EQ(setting.caseName[2], "渡劫");
    EXPECT_EQ(setting.GetSkillConfig()[15], kPlain);
    EXPECT_THAT(setting.enabledRecycleTypes, ElementsAre(5));
    EXPECT_THAT(setting.selectLevelData, ElementsAre(1, 44));
    EXPECT_EQ(setting.GetVariable(9, 0), -4);
    EXPECT_EQ(setting.GetDevourResidueNum(3002), 20);
    EXPECT_THAT(setting.GetAutoUseItemData(PlayerSetting::kDisciple)->autoUseData[5].items, ElementsAre(3003));
}

TEST(PlayerSetting, UnreadableDataGivesTheDefaults) {
    PlayerSetting::DefaultPlayerSetting().LoadConfig(R"({"fov": 44, "enabledRecycleTypes": [2]})");
    const Blob defaults = PlayerSetting::DefaultPlayerSetting().Encode();
    const Blob good = CustomBlob();
    const auto with = [&](size_t offset, uint8_t value) {
        Blob blob = good;
        blob[offset] = value;
        return blob;
    };
    const size_t lastSlotCount = good.size() - (2 + 6 * 6 + 4);

    std::vector<Blob> damaged = {with(kCaseIdxOffset, 3), with(kCaseIdxOffset + 1, 0xFF), with(lastSlotCount, 7)};
    for (size_t length = 0; length < good.size(); ++length) damaged.emplace_back(good.begin(), good.begin() + length);
    LogCapture log;
    for (const Blob& blob : damaged) {
        PlayerSetting setting;
        setting.Setup({blob});
        ASSERT_EQ(setting.Encode(), defaults) << blob.size() << " bytes";
    }
    EXPECT_EQ(log.Count(LogLevel::Warn, "Failed to read the Settings archive"), std::ssize(damaged));

    PlayerSetting foreign;
    foreign.Setup({with(4, 'x')});
    EXPECT_EQ(foreign.fov, 44);
    EXPECT_EQ(log.Warnings().size(), damaged.size());
}

TEST(PlayerSetting, ReadingRemovesInvalidSkillsAndMarksTheSettingsAsChanged) {
    AddSkills();
    PlayerSetting stored;
    stored.skillConfig[0] = {kPlain, kAimed * 100 + 1, kUnknown, kPlain * 100 + 2};
    stored.skillConfig[1] = {kUnknown};

    PlayerSetting setting;
    ASSERT_TRUE(setting.Decode(stored.Encode()));
    EXPECT_EQ(setting.GetSkillConfig(), (PlayerSetting::Row<16>{kPlain, 0, 0, kPlain * 100 + 2}));
    EXPECT_EQ(setting.skillConfig[1][0], kUnknown);
    EXPECT_EQ(setting.currDataVersion, 1);
}

TEST(PlayerSetting, KeepsASkillInOneSlotAndRefusesUnknownSlots) {
    PlayerSetting setting;
    setting.SetSkillConfig(7, kPlain);
    setting.SetSkillConfig(1, kPlain);
    EXPECT_EQ(setting.GetSkillConfig(), (PlayerSetting::Row<16>{0, kPlain}));

    LogCapture log;
    const int32_t version = setting.currDataVersion;
    EXPECT_FALSE(setting.SetSkillConfig(16, kPlain));
    setting.SetNormalSkillConfig(16, kPlain);
    setting.SetCaseIdx(3);
    setting.SetAutoUseThrehold(2, 0, 40);
    setting.SetAutoUseItem(0, 6, 3001);
    setting.ChangeFov(setting.fov);
    EXPECT_THROW(setting.LoadConfig(R"({"caseIdx": -1})"), FormatError);
    EXPECT_EQ(log.TakeErrors().size(), 3u);
    EXPECT_EQ(setting.currDataVersion, version);
    EXPECT_EQ(setting.caseIdx, 0);
}

class SettingSyncTest : public support::RouteTest {
protected:
    size_t Saves() { return Sent<NET_C2S_Set_Operation_Data>().size(); }

    PlayerSetting& setting = PlayerSetting::Instance();
};

TEST_F(SettingSyncTest, StartsEachRoleFromTheConfiguredDefaults) {
    PlayerSetting::DefaultPlayerSetting().fov = 1;
    ConfigsLoader::Instance().LoadAllConfigs();
    setting.ChangeFov(80);
    setting.SetDevour(1, 1);
    setting.ChangeEnableFloatingPlayerMoveJoyStick(false);

    setting.RequestFromServer();
    EXPECT_EQ(Sent<NET_C2S_Get_Operation_Data>().size(), 1u);
    EXPECT_EQ(setting.fov, 35);
    EXPECT_EQ(setting.GetItemConfig()[0], kHealingPill);
    EXPECT_THAT(setting.GetAutoUseItemData(PlayerSetting::kPlayer)->autoUseData[0].items, ElementsAre(kHealingPill));
    EXPECT_FALSE(setting.HaveDevour(1));
    EXPECT_FALSE(setting.enableFloatingPlayerMoveJoyStick);
}

TEST_F(SettingSyncTest, EditsMadeBeforeTheSavedSettingsArriveAreKept) {
    AddSkills();
    using Setting = PlayerSetting;
    const std::function<void(Setting&)> edits[] = {
        [](Setting& s) { s.ChangeFov(35); },  // the default value, which differs from the saved value
        [](Setting& s) { s.AddRecycleType(6); },
        [](Setting& s) { s.RemoveRecycleType(5); },
        [](Setting& s) { s.SetVariable(9, 1); },
        [](Setting& s) { s.SetCaseIdx(1), s.SetCaseName("飞升"), s.SetItemConfig(0, 3004); },
        [](Setting& s) { s.SetCaseName(0, "飞升"); },
        [](Setting& s) { s.SetSkillConfig(3, kPlain); },
        [](Setting& s) { s.ClearSkillConfig(kPlain); },
        [](Setting& s) { s.SetItemConfig(2, 3001); },
        [](Setting& s) { s.SetNormalSkillConfig(0, kPlain); },
        [](Setting& s) { s.AutoInsertSkill(kSpecial); },
        [](Setting& s) { s.SetDevour(3002, 3); },
        [](Setting& s) { s.DeleteDevour(3002); },
        [](Setting& s) { s.SetAutoUseItem(Setting::kDisciple, 5, 3004); },
        [](Setting& s) { s.RemoveAutoUseItem(Setting::kDisciple, 5, 3003); },
        [](Setting& s) { s.SetAutoUseThrehold(Setting::kPlayer, 0, 30); },
        [](Setting& s) { s.ChangeSelectLevel({2}); },
    };
    for (const auto& edit : edits) {
        Setting early, late;
        early.RequestFromServer();
        edit(early);
        early.Setup({CustomBlob()});
        late.Setup({CustomBlob()});
        edit(late);
        const auto number = &edit - edits;
        EXPECT_EQ(early.Encode(), late.Encode()) << number;
        EXPECT_NE(early.Encode(), CustomBlob()) << number;
        EXPECT_EQ(early.currDataVersion, late.currDataVersion) << number;
    }
}

TEST_F(SettingSyncTest, EarlyEditsAreKeptDuringAChangeOfServerButNotOfTheFamily) {
    AddSkills();
    setting.RequestFromServer();
    setting.ChangeMusicEffectVolume(0);
    setting.RequestSaveToServer();
    Raise(LeavingServer{});
    setting.RequestFromServer();
    EXPECT_EQ(setting.musicEffectVolume, 0);
    EXPECT_EQ(Saves(), 0u);

    Receive(NET_S2C_Get_Operation_Data{CustomBlob()});
    EXPECT_EQ(setting.musicEffectVolume, 0);
    EXPECT_EQ(setting.fov, 80);
    EXPECT_EQ(Saves(), 1u);
    setting.ChangeFov(70);
    Receive(NET_S2C_Get_Operation_Data{CustomBlob()});
    EXPECT_EQ(setting.fov, 70) << "a second reply is out of date";

    setting.RequestFromServer();
    setting.ChangeFov(60);
    setting.RequestSaveToServer();
    Raise(NewEntry{});
    setting.RequestFromServer();
    EXPECT_EQ(setting.fov, 35);
    Receive(NET_S2C_Get_Operation_Data{CustomBlob()});
    EXPECT_EQ(setting.fov, 80);
    setting.RequestSaveToServer();
    EXPECT_EQ(Saves(), 1u);
}

TEST_F(SettingSyncTest, SavesEachChangeOnce) {
    AddSkills();
    EXPECT_FALSE(setting.AutoInsertSkill(kAimed));
    EXPECT_TRUE(setting.AutoInsertSkill(kSpecial));
    EXPECT_FALSE(setting.AutoInsertSkill(kSpecial));
    setting.RequestSaveToServer();

    ASSERT_EQ(Saves(), 1u);
    EXPECT_EQ(Sent<NET_C2S_Set_Operation_Data>()[0].data, setting.Encode());
    EXPECT_EQ(setting.GetSpSkillConfig()[0], kSpecial);
}

TEST_F(SettingSyncTest, SettingsThatCannotBeSentStayUnsaved) {
    LogCapture log;
    for (int id = 1; id <= 1200; ++id) setting.SetDevour(id, 1);
    setting.RequestSaveToServer();
    EXPECT_TRUE(log.TakeError("_data.length = 10083"));
    EXPECT_EQ(Saves(), 0u);

    setting.Init();
    NetManager::Instance()->ClearGameChannel();
    setting.RequestSaveToServer();
    EXPECT_NE(setting.currDataVersion, setting.saveDataVersion);
}

}  // namespace
}  // namespace tyrsk
