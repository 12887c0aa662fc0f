#include "engine/ui/Label.h"

#include "engine/render/Display.h"
#include "engine/render/Screen.h"
#include "support/engine/EngineTest.h"

namespace engine {
namespace {

class LabelTest : public support::EngineTest {};

TEST_F(LabelTest, TheParentColumnGrowsWithTheWrappedText) {
    const Node* column =
        Show(R"(<Column width="80"><Text name="a" size="20" lineSpacing="1.5" text="天地"/></Column>)");
    Label* label = Get<Label>("a");
    label->SetText("天地玄黄<color=red>宇宙");
    EXPECT_EQ(label->PreferredWidth(), 120);
    EXPECT_EQ(label->PreferredHeight(), 60);
    Step();
    EXPECT_EQ(Box::Of(column)->Height(), 60);
    EXPECT_EQ(label->GetNode()->Clone(Stage())->Get<Label>()->Style(), label->Style());
}

TEST_F(LabelTest, ReportsOverflowUnlessTheStyleHandlesIt) {
    const std::pair<std::string, bool> cases[] = {
        {R"(width="80" height="20")", true},      {R"(width="100" height="20")", false},
        {R"(width="80" wrap="false")", true},     {R"(width="80")", false},
        {R"(width="80" style="oneLine")", false}, {R"(width="80" style="shrink")", false},
        {R"(width="40" style="shrink")", true},   {R"(width="80" height="20" overflow="allow")", false},
    };
    for (const auto& [attributes, overflows] : cases) {
        Node* node = Show(R"(<Text size="20" text="天地玄黄宇" )" + attributes + "/>");
        EXPECT_EQ(OverflowingLabels().size(), overflows ? 1u : 0u) << attributes;
        node->Destroy();
    }
}

TEST_F(LabelTest, NoTextIsDrawnOutsideItsBox) {
    const std::string blanks(300, ' ');
    const std::string texts[] = {"甲<space=-300>乙", "甲" + blanks, "<u>甲" + blanks, "<u><space=4000>甲",
                                 blanks + "甲"};
    Show(R"(<Text name="a" anchor="center" size="20" width="200" text="甲"/>)");
    for (const std::string& text : texts) {
        for (const TextAlign align : {TextAlign::Left, TextAlign::Center, TextAlign::Right}) {
            Label* label = Get<Label>("a");
            label->SetText(text);
            label->Restyle([align](TextStyle& style) { style.align = align; });
            Step();
            const Rect place = label->GetBox()->ScreenRect();
            for (const Vertex& vertex : Display::Instance().BuildFrame().Vertices()) {
                EXPECT_GE(vertex.position.x, place.Min().x - 2) << text;
                EXPECT_LE(vertex.position.x, place.Max().x + 2) << text;
            }
        }
    }
}

TEST_F(LabelTest, GlyphsLieOnWholePixelsAndLinksAreFoundAtAnyDensity) {
    Show(
        R"(<Text name="a" anchor="center" offset="0.3 0.7" padding="3.3" outline="1.5" text="前往&lt;link=npc:7>长老&lt;/link>处"/>)");
    for (const int height : {720, 900, 1440}) {
        Screen::SetResolution(height * 16 / 9, height);
        Step();
        const DrawList& frame = Display::Instance().BuildFrame();
        ASSERT_EQ(frame.DrawCallCount(), 1u);
        const Vertex* quad = frame.Vertices().data();
        const auto texels = (quad[2].uv.x - quad[0].uv.x) * static_cast<float>(frame.Batches()[0].texture->Width());
        EXPECT_NEAR(quad[2].position.x - quad[0].position.x, texels, 0.01f);
        for (const Vertex& vertex : frame.Vertices()) {
            ASSERT_LT(glm::distance(vertex.position, glm::round(vertex.position)), 0.01f);
        }

        const Label* label = Get<Label>("a");
        const Rect area = label->GetBox()->ScreenRect();
        EXPECT_EQ(label->LinkAt(area.Center()), "npc:7");
        EXPECT_EQ(label->LinkAt({area.x + area.width / 4, area.Center().y}), std::nullopt);
    }
}

}  // namespace
}  // namespace engine
