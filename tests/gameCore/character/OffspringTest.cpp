#include <gmock/gmock.h>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "support/core/LogCapture.h"
#include "support/game/FamilyTest.h"

namespace tyrsk {
namespace {

using support::FamilyTest;

TEST_F(FamilyTest, AnUnbornChildShowsMoreAttributesAsItGrows) {
    Conceive(20, 44);
    const auto stranger = Conceive(21, 310);
    stranger->mother = 0;
    stranger->byBirthOwner = 2;
    OpenView("FetusListView");
    EXPECT_TRUE(SeesText("第9个月(00:05:") && SeesText("第10个月(00:00:4"));
    EXPECT_EQ(FindAll("未知").size(), 2u);
    const LogCapture log;
    Receive(hero::S2C_HeroBirth{0, 22});  // the reply to the list's own button
    EXPECT_THAT(log.Warnings(), testing::IsEmpty());

    Click("btnLook");
    FinishLoading();
    EXPECT_FALSE(Sees("金火双灵根"));
    EXPECT_TRUE(Sees("mother/mark") && !Sees("father/mark"));
    Conceive(20, 39);
    EXPECT_TRUE(Sees("金火双灵根"));
    Receive(hero::S2C_ChangeBirthOwner{0, 20, 1});
    EXPECT_TRUE(Sees("father/mark") && !Sees("mother/mark"));
    EXPECT_TRUE(Sent<hero::C2S_ChangeBirthOwner>().empty());
    Click("mother");
    Receive(hero::S2C_ChangeBirthOwner{1, 20, 0});
    EXPECT_TRUE(Sees("father/mark") && !Sees("mother/mark")) << "a refusal takes the wish back";

    OpenView("FetusInfoView", stranger);
    EXPECT_FALSE(Sees("金火双灵根") || Sees("toggleG"));
    Receive(pet::NET_SIS_delete_pet{21});
    WaitUntilGone("FetusInfoView");
}

TEST_F(FamilyTest, RootsForTheNextLifeFollowTheirRulesAndTheAvailableMerit) {
    OpenView("RebirthSelectTalentView");
    EXPECT_EQ(TextOf("textRoot"), "金木水火土五灵根 0");
    EXPECT_FALSE(Sees("root0") || Sees("root6"));
    const std::pair<const char*, const char*> steps[] = {
        {"root1", "木水火土四灵根 5"}, {"root2", "水火土三灵根 15"}, {"root3", "火土双灵根 30"},
        {"root4", "土单灵根 50"},      {"root5", "土单灵根 50"},     {"root6", "冰单灵根 50"},
        {"root2", "木单灵根 50"},      {"root0", "木天灵根 80"},     {"root4", "火天灵根 80"}};
    for (const auto& [root, text] : steps) {
        Click(root);
        EXPECT_EQ(TextOf("textRoot"), text);
    }
    Cache<RoleRegion>().PlayerRoleAttData()->nMerit = 0;  // The window still uses the merit from when it opened.
    Click("选定");
    const CreateForceRoleData sent = Sent<dulm::C2S_RoleReborn>().at(0).cfr;
    EXPECT_EQ(sent.nRoot, 0);
    EXPECT_EQ(sent.nRootType, (std::array{4, 0, 0, 0, 0}));

    OpenView("RebirthSelectTalentView");
    Click("聪慧");
    Click("选定");
    EXPECT_EQ(Toast(), "功德不足！");
    EXPECT_EQ(Sent<dulm::C2S_RoleReborn>().size(), 1u);
}

}  // namespace
}  // namespace tyrsk
