// After a login and after a change of server, the player must have and see the same in whichever order the servers'
// messages arrive.

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <sstream>

#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Scene.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/player/hud/SkillItem.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "sandbox/Wiretap.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;

constexpr int32_t kCrossMap = 1003;
constexpr float kLateness = 3;
/// The kinds of messages are divided among this many tests, which can run in parallel.
constexpr size_t kShares = 3;

std::set<int32_t> sentKinds;

struct LateRecordsTest : PlayTest, testing::WithParamInterface<size_t> {
    /// Describes what the player has and sees, with one line for each thing.
    std::vector<std::string> Look() {
        std::vector<std::string> lines;
        for (const auto& [id, role] : Cache<RoleRegion>().RoleDatas()) {
            std::vector<int32_t> things;
            for (const int32_t container : {Constants::EICT_Bag, Constants::EICT_Equip}) {
                const ItemContainer* slots = Cache<ItemRegion>().GetItemsContainer(container, id);
                for (size_t i = 0; slots && i < slots->size(); ++i) {
                    if (const auto item = (*slots)[i]->item()) things.push_back(item->dw_data_id);
                }
            }
            lines.push_back(fmt::format(
                "{} has {}", id == Cache<RoleRegion>().playerRoleId() ? "the leader" : "a disciple", things));
        }
        for (const auto& [id, unit] : WorldTest::World().unitsDic) {
            if (unit->IsKin()) lines.push_back(unit->actorName.empty() ? "nameless kin" : "kin");
        }
        const SkillPanel& bar = *SkillPanel::Current();
        for (const auto* row : {&bar.skills, &bar.spSkills, &bar.items}) {
            for (const auto& button : *row)
                lines.push_back(fmt::format("bar {} {}", button->skillId(), button->itemId()));
        }
        lines.push_back(fmt::format("camera {}", WorldTest::World().SceneCamera->mCamera->orthographicSize));
        lines.push_back(fmt::format("music {}", Scene::FindNode("Audio Source")->Get<AudioSource>()->Volume()));

        std::istringstream screen(DescribeScreen());
        for (std::string line; std::getline(screen, line);) {
            if (line.find("playerName") == std::string::npos) lines.push_back(line);
        }
        return lines;
    }

    /// Founds a family, changes its settings and takes it to the cross server. Returns what Look describes on both
    /// servers, sorted.
    std::vector<std::string> Play(int number) {
        const std::string name = {char('a' + number / 26), char('a' + number % 26)};
        LogIn(*this, name);
        FoundFamily(*this, "林", name);
        WaitForMap(*this, WorldTest::kVillage);
        Advance(kLateness + 1);
        std::vector<std::string> lines = Look();

        PlayerSetting::Instance().ChangeMusicEffectVolume(0);
        PlayerSetting::Instance().ChangeFov(80);
        WorldTest::World().SendGotoCrossServMap(std::to_string(kCrossMap));
        WaitForMap(*this, kCrossMap);
        Advance(kLateness + 1);
        for (const std::string& line : Look()) lines.push_back("cross server: " + line);

        OpenSettings(*this, "系统");
        LogOut(*this);
        std::ranges::sort(lines);
        return lines;
    }
};

TEST_P(LateRecordsTest, EachKindOfMessageMayArriveLast) {
    const auto recorder =
        std::exchange(sandbox::wiretap, [](const Packet& packet) { sentKinds.insert(packet.msgDataTypeCode); });
    const std::vector<std::string> usual = Play(0);
    sandbox::wiretap = recorder;

    int number = 0;
    for (const int32_t kind : sentKinds) {
        if (++number % kShares != GetParam()) continue;
        server.late = {{kind, kLateness}};
        const std::vector<std::string> lines = Play(number);
        std::vector<std::string> missing, added;
        std::ranges::set_difference(usual, lines, std::back_inserter(missing));
        std::ranges::set_difference(lines, usual, std::back_inserter(added));
        const TypeInfo* type = TypeCodeTable::Current().TryGetType(kind);
        EXPECT_EQ(missing, added) << (type ? type->name : "?");
    }
}

INSTANTIATE_TEST_SUITE_P(Shares, LateRecordsTest, testing::Range<size_t>(0, kShares));

}  // namespace
