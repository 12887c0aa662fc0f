#include "engine/ui/Box.h"

#include "engine/layout/LayoutError.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "support/engine/EngineTest.h"

namespace engine {

void PrintTo(const Rect& r, std::ostream* out) {
    *out << r.x << " " << r.y << " " << r.width << "x" << r.height;
}

namespace {

class BoxTest : public support::EngineTest {
protected:
    /// Returns the node's rectangle relative to the top left corner of the node "root".
    Rect Within(const char* name) {
        const Rect root = Get<Box>("root")->ScreenRect();
        const Rect rect = Get<Box>(name)->ScreenRect();
        return {rect.x - root.x, root.Max().y - rect.Max().y, rect.width, rect.height};
    }
};

TEST_F(BoxTest, LayoutsPlaceTheirItems) {
    const struct {
        const char* xml;
        Rect expected;
    } cases[] = {
        {R"(<Box name="root" size="200 100" padding="10"><Box name="it"/></Box>)", {10, 10, 180, 80}},
        {R"(<Box name="root" size="200 100"><Box name="it" size="20 10"/></Box>)", {90, 45, 20, 10}},
        {R"(<Box name="root" size="200 100"><Box name="it" anchor="top-right" size="20 10" margin="4"/></Box>)",
         {176, 4, 20, 10}},
        {R"(<Box name="root" size="200 100"><Box name="it" anchor="bottom left right" height="10" offset="0 5"/></Box>)",
         {0, 85, 200, 10}},
        {R"(<Row name="root" size="200 100" gap="10"><Box width="30"/><Box name="it" grow="3"/><Box grow="1"/></Row>)",
         {40, 0, 112.5f, 100}},
        {R"(<Row name="root" size="200 100"><Box grow="1" maxSize="20 20"/><Box name="it" grow="1" height="10"/></Row>)",
         {20, 45, 180, 10}},
        {R"(<Row name="root" size="200 100" justify="stretch" align="end">
              <Box width="20"/><Box name="it" size="20 10"/><Box width="20"/></Row>)",
         {90, 90, 20, 10}},
        {R"(<Column name="root" size="200 100" gap="4" padding="8 6"><Box height="10"/><Box height="50" active="false"/>
              <Box height="50" template="true"/><Box anchor="top" size="50"/><Box name="it" height="10" margin="2"/></Column>)",
         {10, 22, 180, 10}},
        {R"(<Column name="root" size="200 100"><Spacer/><Box name="it" size="20 10" alignSelf="end"/></Column>)",
         {180, 90, 20, 10}},
        {R"(<Grid name="root" size="100 100" cell="30 20" gap="5"><Box repeat="4"/><Box name="it"/></Grid>)",
         {35, 25, 30, 20}},
        {R"(<Grid name="root" width="110" columns="2" gap="10"><Box repeat="3" height="8"/><Box name="it"/></Grid>)",
         {60, 18, 50, 8}},
        // Containers without a size take it from their content. Growing items get equal widths, enough for the widest
        // item.
        {R"(<Box name="root" anchor="center" padding="5"><Row name="it" gap="10">
              <Box grow="1" size="20 10"/><Box grow="1" size="40 30"/></Row></Box>)",
         {5, 5, 90, 30}},
    };
    for (const auto& [xml, expected] : cases) {
        Node* root = Show(xml);
        EXPECT_EQ(Within("it"), expected) << xml;
        root->Destroy();
    }
}

TEST_F(BoxTest, WrappedTextPushesWhatFollows) {
    Show(R"(<Column name="root" width="300"><Row><Box width="200"/><Text name="text" grow="1" text="短"/></Row>
              <Box name="after" height="10"/></Column>)");
    const float line = Within("after").y;
    Get<Label>("text")->SetText("这是一段比一行长出许多许多的文字");
    Get<Box>("text")->LayOutNow();
    EXPECT_GT(Within("after").y, 2.5f * line);
    EXPECT_FLOAT_EQ(Get<Box>("root")->Height(), Within("after").y + 10);

    Get<Box>("root")->SetWidth(1000);
    Step();
    EXPECT_NEAR(Within("after").y, line, 0.01f);
}

TEST_F(BoxTest, FollowsChangesToTheTreeAlsoWhileHidden) {
    Node* root = Show(
        R"(<Column name="root" width="100" gap="2"><Box name="a" height="10"/><Box name="b" height="20"/></Column>)");
    Node* a = Find("a");
    a->SetAsLastSibling();
    Step();
    EXPECT_EQ(Within("a").y, 22);

    root->SetActive(false);
    a->Clone(root)->SetName("copy");
    root->Find("b")->Destroy();
    Step();
    root->Get<Box>()->LayOutNow();
    EXPECT_EQ(root->Get<Box>()->Height(), 22);
    a->SetActive(false);
    root->SetActive(true);
    Step();
    EXPECT_EQ(Within("copy"), (Rect{0, 0, 100, 10}));
    EXPECT_EQ(root->Get<Box>()->Height(), 10);
}

TEST_F(BoxTest, KeepsItsAnchoredPositionThroughMovesResizesAndClones) {
    Show(R"(<Box><Box name="small" size="100 100"><Box name="it" anchor="top right" size="10 10" offset="-5 -5"/></Box>
              <Box name="root" size="400 200"/></Box>)");
    Node* it = Find("it");
    it->SetLocalPosition(it->LocalPosition() + Vec3(-10, 0, 0));
    it->Clone(Find("root"))->SetName("copy");
    it->SetParent(Find("root"));
    Get<Box>("root")->SetWidth(600);
    EXPECT_EQ(Within("it"), (Rect{575, 5, 10, 10}));
    EXPECT_EQ(Within("copy"), Within("it"));
}

TEST_F(BoxTest, TheCanvasScalesTheReferenceScreenToTheWindow) {
    Show(R"(<Box name="corner" anchor="top right" size="100 50"/>)");
    Screen::SetResolution(3360, 1440);
    Step();
    Box* corner = Get<Box>("corner");
    EXPECT_EQ(corner->ScreenRect(), (Rect{3160, 1340, 200, 100}));
    EXPECT_EQ(corner->WorldCorners()[2], Vec3(1680, 720, 0));
    EXPECT_EQ(corner->ScreenToLocal({3160, 1340}), Vec2(-100, -50));

    Stage()->Get<Canvas>()->SetFit(CanvasFit::Width);
    EXPECT_EQ(Stage()->Get<Box>()->Width(), 1280);
}

TEST_F(BoxTest, FaultyAttributesAreErrors) {
    for (const char* xml : {R"(<Box anchor="middle"/>)", R"(<Box size="1 2 3"/>)", R"(<Box width="-4"/>)",
                            R"(<Box padding="1 2 3"/>)", R"(<Row align="left"/>)", "<ScrollView/>"}) {
        EXPECT_THROW(Show(xml), LayoutError) << xml;
    }
}

}  // namespace
}  // namespace engine
