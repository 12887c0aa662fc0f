#include <cmath>

#include "engine/render/Display.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "support/engine/EngineTest.h"

namespace engine {
namespace {

class PaintingTest : public support::EngineTest {
protected:
    /// Returns the red value of a pixel. (x, y) is relative to the centre of the screen, with y upwards.
    static int Red(const Bitmap& screen, int x, int y) { return screen.At(640 + x, 359 - y).r; }

    static float Area(const UiMesh& mesh) {
        float area = 0;
        for (size_t i = 0; i < mesh.RunCount(); ++i) {
            const auto [texture, vertices, indices] = mesh.GetRun(i);
            for (size_t k = 0; k < indices.size(); k += 3) {
                const Vec2 a = vertices[indices[k + 1]].position - vertices[indices[k]].position;
                const Vec2 b = vertices[indices[k + 2]].position - vertices[indices[k]].position;
                area += std::abs(a.x * b.y - a.y * b.x) / 2;
            }
        }
        return area;
    }
};

TEST_F(PaintingTest, APartlyFilledImageKeepsItsBorders) {
    Image* image = Show(R"(<Image size="100 100" pivot="0 0"/>)")->Get<Image>();
    EXPECT_TRUE(image->Mesh().IsEmpty());
    image->SetSprite(Sprite::Create(Bitmap(30, 30), {.name = {}, .border = {10, 10, 10, 10}}));
    EXPECT_EQ(image->Mesh().Vertices()[2].position, Vec2(10, 10));

    const struct {
        FillMode mode;
        float amount;
        Rect bounds;
    } cases[] = {{FillMode::LeftToRight, 0.3f, {0, 0, 30, 100}},  {FillMode::TopToBottom, 0.05f, {0, 95, 100, 5}},
                 {FillMode::Clockwise, 0.25f, {50, 50, 50, 50}},  {FillMode::Anticlockwise, 0.5f, {0, 0, 50, 100}},
                 {FillMode::Clockwise, 0.625f, {0, 0, 100, 100}}, {FillMode::Clockwise, 0, {}}};
    for (const auto& [mode, amount, bounds] : cases) {
        image->SetFillMode(mode);
        image->SetFillAmount(amount);
        const Rect drawn = image->Mesh().Bounds();
        EXPECT_NEAR(Area(image->Mesh()), amount * 10000, 1) << amount;
        EXPECT_LT(glm::distance(drawn.Min(), bounds.Min()) + glm::distance(drawn.Max(), bounds.Max()), 0.01f) << amount;
    }
}

TEST_F(PaintingTest, MasksGroupsAndOrdersReachThePixels) {
    Show(R"(<Panel color="black">
              <Canvas order="1"><Panel size="4 4" offset="200 0" color="#400"/></Canvas>
              <Mask size="100 100"><Mask size="200 20"><Panel size="400 400"/></Mask></Mask>
              <Mask size="100 100" radius="50" offset="-200 0"><Panel/></Mask>
              <Mask size="0 0" radius="50" offset="0 -200"><Panel size="100 100"/></Mask>
              <Box alpha="0.5" size="100 100" offset="200 0"><Box alpha="0.5"><Panel/></Box></Box>
              <Panel size="41 41" offset="0 200" color="#800" border="white" radius="6"/>
            </Panel>)");
    const Bitmap screen = Display::Instance().Capture();
    const struct {
        int x, y, red;
    } cases[] = {{49, 0, 255},  {50, 0, 0},   {0, 11, 0},    {-200, 45, 255}, {-160, 40, 0},   {200, 0, 68},
                 {10, -200, 0}, {220, 0, 64}, {-21, 200, 0}, {-20, 200, 255}, {-19, 200, 136}, {-20, 180, 0}};
    for (const auto& [x, y, red] : cases) EXPECT_NEAR(Red(screen, x, y), red, 3) << x << " " << y;
}

TEST_F(PaintingTest, TheContentOfARoundMaskIsRedrawnAfterChanges) {
    Show(R"(<Panel color="black"><Mask name="mask" size="100 100" radius="50"><Panel name="inner"/></Mask></Panel>)");
    const auto redAt = [](int x) { return Red(Display::Instance().Capture(), x, 0); };
    EXPECT_EQ(redAt(0), 255);
    Get<Graphic>("inner")->SetColor(Color::FromRgba(0x800000ff));
    EXPECT_NEAR(redAt(0), 128, 3);
    Find("inner")->SetLocalScale(0.5f);
    EXPECT_EQ(redAt(40), 0);
}

TEST_F(PaintingTest, APictureInARoundMaskHasNoGapAlongItsDiagonal) {
    Show(R"(<Panel color="black"><Mask size="52 52" radius="26" offset="563 -169">
              <Image name="icon" anchor="fill"/></Mask></Panel>)");
    Get<Image>("icon")->SetSprite(Sprite::Create(Bitmap(8, 8, Color32::White())));
    const Bitmap screen = Display::Instance().Capture();
    for (int i = -15; i < 15; ++i) EXPECT_EQ(Red(screen, 563 + i, -169 + i), 255) << i;
}

TEST_F(PaintingTest, DrawsTheControlsOfTheTheme) {
    Show(R"(<Window title="设置" size="760 560">
      <Row gap="12"><Button text="取消"/><Button text="确定" style="primary"/><Button text="删除" style="danger"/>
        <Button text="不可用" style="primary" interactable="false"/><Button text="小" style="compact"/></Row>
      <Row gap="24" component="ToggleGroup"><Radio text="低" on="true"/><Radio text="高"/><Toggle text="音乐"/></Row>
      <Row gap="24"><Toggle text="音效" on="true"/><Slider grow="1" value="0.6"/><ProgressBar grow="1" value="0.4"/></Row>
      <Row gap="24"><Input width="180" hint="账号"/><Input width="180" password="true" text="secret"/>
        <Text grow="1" text="拾得 &lt;color=green&gt;&lt;link=1&gt;&lt;u&gt;[青锋剑]&lt;/u&gt;&lt;/link&gt;&lt;/color&gt; x1"/></Row>
      <Row gap="24" grow="1">
        <Dropdown name="mode" width="180" alignSelf="start" options="和平, 队伍, 宗门, 全体" value="1"/>
        <Panel size="96 96" color="blue" radius="48" fillMode="clockwise" fillAmount="0.7"/>
        <ScrollView grow="1" style="well"><Column padding="8" gap="8">
          <Card repeat="9"><Text text="第 $i 行" grow="1"/><Button text="查看" style="compact"/></Card>
        </Column></ScrollView>
      </Row></Window>)");
    Click("mode");
    EXPECT_LE(Display::Instance().BuildFrame().DrawCallCount(), 6u);
    SavePicture("controls");
}

}  // namespace
}  // namespace engine
