#include <gmock/gmock.h>

#include "Zevrin.CoreModule/CRC32.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Platform.h"
#include "engine/system/Preferences.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameCore/data/servers/Version.h"
#include "support/core/LogCapture.h"
#include "support/core/TestPaths.h"

namespace tyrsk {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;

constexpr char kDocument[] = R"({"recommendServer": "B", "zones": [
  {"name": "east", "host": "e:1", "servs": [
    {"name": "A", "minSupportVersion": "1.2.1", "maxSupportVersion": "1.2.1"},
    {"name": "B", "minSupportVersion": "1.2", "maxSupportVersion": "1.10", "namedest": " "},
    {"name": "tooNew", "minSupportVersion": "1.2.1.0", "maxSupportVersion": "9.0"}]},
  {"name": "closed", "host": "c:2", "servs": [
    {"name": "tooOld", "minSupportVersion": "1.0", "maxSupportVersion": "1.2"}]},
  {"name": "west", "host": "w:3", "servs": [
    {"name": "C", "minSupportVersion": "1.0", "maxSupportVersion": "2.0", "namedest": "A", "zonenamedest": "closed"}]}]})";

struct ServerListTest : testing::Test {
    ServerListTest() {
        Platform::Instance().configFolder = folder.Path();
        CustomServerlistData::InitInstanceByJson(kDocument, "1.2.1");
    }
    static const CustomServerlistData& List() { return *CustomServerlistData::Instance(); }

    support::TempFolder folder;
    Runtime runtime;
};

TEST_F(ServerListTest, ListsOnlyServersForThisVersionAndResolvesMergedOnes) {
    EXPECT_THAT(List().GetShowZoneNameList(), ElementsAre("west", "east"));
    EXPECT_EQ(List().GetZone("east")->servs.size(), 2u);
    EXPECT_EQ(List().GetServer("B")->id, CRC32::GetCRC32Unicode("B"));

    const ServItemData merged = List().GetZone("west")->servs.at(0);
    EXPECT_EQ(merged.id, List().GetServer("A")->id);
    EXPECT_EQ(merged.loginUrl, "c:2");
    EXPECT_EQ(merged.zoneName, "closed");
    EXPECT_EQ(List().TryGetServerName(merged.id), "C");
    EXPECT_EQ(List().TryGetServerName(1), std::nullopt);
}

TEST_F(ServerListTest, RemembersRecentServersAndRemovesMissingOnes) {
    Preferences::SetString("loginedServs", "tooOld");
    EXPECT_EQ(List().GetDefaultSelectServer()->name, "B");

    for (const char* name : {"A", "C", "A"}) List().AddLoginedServer(name);
    EXPECT_EQ(Preferences::GetString("loginedServs"), "C#A");
    EXPECT_EQ(List().GetDefaultSelectServer()->name, "A");
    EXPECT_THAT(List().GetShowZoneNameList(), ElementsAre("west", "east", "曾经登陆"));
    EXPECT_EQ(List().GetZone("曾经登陆")->servs.at(0).name, "C");
}

TEST_F(ServerListTest, OnlyAnUnreadableEntryIsSkipped) {
    const LogCapture log;
    CustomServerlistData::InitInstanceByJson(R"({"noticeData": [{"tittle": 1}, {"tittle": "news"}], "zones": [
      {"name": "east", "servs": [
        {"name": "no bound", "minSupportVersion": "", "maxSupportVersion": "2.0"},
        {"name": "typed", "namedest": "A", "minSupportVersion": "1.0", "maxSupportVersion": "2.0", "status": "1"},
        {"name": "B", "minSupportVersion": "1.0", "maxSupportVersion": "2.0"}]},
      {"name": "west", "host": 3, "servs": []}]})",
                                             "1.2.1");
    EXPECT_THAT(List().GetShowZoneNameList(), ElementsAre("east"));
    ASSERT_EQ(List().GetZone("east")->servs.size(), 1u);
    EXPECT_EQ(List().GetServer("B")->id, CRC32::GetCRC32Unicode("B"));
    EXPECT_THAT(List().noticeInfo, ElementsAre(Field(&NoticeData::tittle, "news")));
    EXPECT_THAT(log.Warnings(), ElementsAre(HasSubstr("NoticeData[0].tittle"), HasSubstr("ServData[1].status"),
                                            HasSubstr("ZoneData[1].host"), HasSubstr("no bound")));
}

TEST_F(ServerListTest, AMalformedDocumentKeepsTheOldList) {
    for (const char* json : {"{", "[]", R"({"zones": {}})"}) {
        EXPECT_THROW(CustomServerlistData::InitInstanceByJson(json, "1.2.1"), FormatError) << json;
    }
    EXPECT_TRUE(List().GetServer("A"));

    for (const char* text : {"1", "1.2.3.4.5", "1..2", "1.-2", "1.x", "1.99999999999"}) {
        EXPECT_THROW(Version::Parse(text), FormatError) << text;
    }
}

}  // namespace
}  // namespace tyrsk
