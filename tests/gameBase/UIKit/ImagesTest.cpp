/*
 * Checks which sprite an icon shows and which mesh the image components build. The icon tests
 * install a small set of atlases and read back sprite names; the mesh tests put a component on a
 * box of 200 by 100 and compare its bounds and the part of a 40 by 40 sprite it covers. Both rely
 * on meshes and sprites being up to date right after a setter returns.
 */
#include "gameBase/UIKit/CustomDraw.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ProgressBarHorizontal.h"
#include "gameBase/UIKit/SpriteGraphics.h"
#include "gameBase/archives/ABConfigPath.h"
#include "gameBase/archives/ABManager.h"
#include "support/engine/EngineTest.h"
#include "support/pack/TestContent.h"

namespace tyrsk {
namespace {

constexpr float kUvTolerance = 1e-3f;

class IconTest : public support::EngineTest {
protected:
    IconTest() {
        content.Write("art/icons_atlas_item.atlas/test.icons", "0 空 #333333\n5 丹 #4fb596\n6 剑 #4a8fd0\n");
        content.Write("theme/marks.atlas/test.icons", "none 无 #333333\na 甲 #333333\nb 乙 #333333\n");
        // The atlases must be written before they are installed, and the path configuration must
        // exist before ABManager, which is given it.
        content.Install();
        ABConfigPath::InitGlobalInstance("windows", "windows", downloads.Path());
        ABManager::InitGlobalInstance(ABConfigPath::Instance(), false);
        ABManager::Instance().TryUseBuiltInManifest();
    }
    std::string SpriteOn(const support::Target& target) {
        // A missing sprite is turned into an empty name, so the tests can compare names without a
        // null check.
        const SpritePtr& sprite = Get<Image>(target)->GetSprite();
        return sprite ? sprite->Name() : "";
    }

    support::TestContent content;
    support::TempFolder downloads;
};

TEST_F(IconTest, ShowsItsIdOrItsPlaceholder) {
    // Id 0 stands for no particular icon. With none named in the layout, that sprite comes back;
    // otherwise the atlas's own sprite 0 is used. Ids 5 and 6 come first, so the placeholder has
    // to replace a real icon.
    for (const auto& [layoutSprite, placeholder] : {std::pair("@theme/marks:none", "none"), std::pair("", "0")}) {
        auto* icon = Get<IconImage>(
            Show(std::string(R"(<Image component="IconImage" iconType="item" sprite=")") + layoutSprite + "\"/>"));
        for (const auto& [id, name] : {std::pair(5, "5"), {6, "6"}, {0, placeholder}, {-1, ""}}) {
            icon->SetIconId(id);
            EXPECT_EQ(SpriteOn(icon), name);
        }
    }
}

TEST_F(IconTest, OverlaysFollowTheirOwnStates) {
    auto* icon = Get<IconImage>(Show(R"(
        <Image component="IconImage" iconType="item">
          <Image name="corner" bind="cornerShow" component="StateImage" sprite="@theme/marks:none"
                 configs="1 @theme/marks:a, 2 @theme/marks:a, 2 @theme/marks:b"/>
          <Box bind="qualityShow" component="StateImage" marks="3 rare, 4 rare"><Box name="rare" active="false"/></Box>
        </Image>)"));
    // State 2 is listed twice for the corner and the later entry wins, which gives b. Quality 3
    // turns on the rare mark.
    icon->SetIcon5(5, 2, 3, 0, 0);
    EXPECT_EQ(SpriteOn("corner"), "b");
    EXPECT_TRUE(Sees("rare"));
    // SetIcon4 carries no quality, so the mark stays as it was. State 7 has no entry and leaves
    // the corner without a sprite.
    icon->SetIcon4(5, 7, 0, 0);
    EXPECT_EQ(SpriteOn("corner"), "");
    EXPECT_TRUE(Sees("rare"));
    // State -1 brings back the corner's sprite from the layout, and quality 1 has no mark, so rare
    // is hidden again.
    icon->SetIcon5(5, -1, 1, 0, 0);
    EXPECT_EQ(SpriteOn("corner"), "none");
    EXPECT_FALSE(Sees("rare"));

    // The sprite is removed behind the component's back. Setting the same id again changes
    // nothing, as the id is already current; RefreshShow applies it regardless.
    icon->iconShowImage->SetSprite(nullptr);
    icon->SetIconId(5);
    EXPECT_EQ(SpriteOn(icon), "");
    icon->RefreshShow();
    EXPECT_EQ(SpriteOn(icon), "5");
}

class SpriteMeshTest : public support::EngineTest {
protected:
    /// Creates the component on a box from (0, 0) to (200, 100).
    template <class T>
    T* Make() {
        return Show(R"(<Box size="200 100" pivot="0 0"/>)")->Add<T>();
    }
    /// Checks which part of the sprite the graphic shows.
    void ExpectShows(Graphic* graphic, Vec2 min, Vec2 max) {
        const UvRect& uv = sprite->OuterUv();
        // Both start outside the range 0 to 1, so the first vertex replaces them. A mesh without
        // vertices keeps them and fails the check.
        Vec2 least{2}, most{-1};
        for (const Vertex& vertex : graphic->Mesh().Vertices()) {
            // Converts the atlas position of a vertex into a fraction of the sprite, with (0, 0)
            // at its lower left corner.
            const Vec2 at = (vertex.uv - Vec2(uv.left, uv.bottom)) / Vec2(uv.right - uv.left, uv.top - uv.bottom);
            least = glm::min(least, at);
            most = glm::max(most, at);
        }
        EXPECT_LT(glm::distance(least, min), kUvTolerance);
        EXPECT_LT(glm::distance(most, max), kUvTolerance);
    }

    // The pivot lies 10 pixels from the left edge and the border is 10 wide on each side; the
    // expected numbers below depend on both.
    SpritePtr sprite = Sprite::Create(Bitmap(40, 40), {.name = "s", .pivot{0.25f, 0}, .border{10, 10, 10, 10}});
};

TEST_F(SpriteMeshTest, APartlyFilledBarIsCutOffAndNotScaled) {
    auto* bar = Make<ProgressBarHorizontal>();
    bar->SetSprite(sprite);
    // 0.025 of 200 is 5 units, less than the left border of 10. The border is cut, not squeezed: 5
    // of 40 pixels are shown, or 0.125 of the sprite.
    bar->SetFillAmount(0.025f);
    EXPECT_NEAR(bar->Mesh().Bounds().width, 5, 1e-3f);
    ExpectShows(bar, {0, 0}, {0.125f, 1});
    bar->SetFillAmount(0.5f);
    ExpectShows(bar, {0, 0}, {0.5f, 1});
    // A negative amount counts as empty and does not produce a mirrored bar.
    bar->SetFillAmount(-3);
    EXPECT_TRUE(bar->Mesh().IsEmpty());
}

TEST_F(SpriteMeshTest, ABackgroundCoversAndASpriteImageKeepsItsSize) {
    auto* background = Make<BackgroundAdapter>();
    background->SetSprite(sprite);
    // To cover 200 by 100, the square sprite grows to 200 by 200. Half its height fits, so a
    // quarter is cut off at the top and at the bottom.
    ExpectShows(background, {0, 0.25f}, {1, 0.75f});

    auto* image = Make<UISpriteImage>();
    image->SetSprite(sprite);
    image->SetZoom(2);
    // Zoom 2 makes 40 pixels 80 units, whatever the size of the box. The pivot at a quarter of the
    // width puts the left edge at -20.
    EXPECT_EQ(image->Mesh().Bounds(), (Rect{-20, 0, 80, 80}));
}

TEST_F(SpriteMeshTest, AMovingBorderStaysInsideItsSprite) {
    auto* border = Make<BorderImage>();
    border->SetSprite(sprite);
    const Vec2 start = border->Mesh().Vertices()[0].uv;
    border->flowSpeedY = -0.7f;
    Advance(0.4f);
    // The flow moves texture coordinates only: the outline stays on the box, and the coordinates
    // wrap within the sprite, so neighbours in an atlas do not show.
    EXPECT_NE(border->Mesh().Vertices()[0].uv, start);
    EXPECT_EQ(border->Mesh().Bounds(), (Rect{0, 0, 200, 100}));
    ExpectShows(border, {0, 0}, {1, 1});
    border->SetAlpha(0);
    EXPECT_TRUE(border->Mesh().IsEmpty());
}

TEST_F(SpriteMeshTest, ANewCellReplacesTheOldOneWithItsKey) {
    auto* marks = Make<CustomDraw>();
    marks->sprites = {Sprite::Create(Bitmap(40, 20)), nullptr};
    // Index 2 is past the end of the two sprites, so the cell is refused.
    EXPECT_FALSE(marks->AddOrUpdateDrawCell(1, 2, {}, 0));
    marks->AddOrUpdateDrawCell(1, 0, {-50, 0}, 0);
    marks->AddOrUpdateDrawCell(2, 1, {}, 0);
    // The centre of the box is (100, 50). Moved by -50, a sprite of 40 by 20 starts at (30, 40).
    // The cell whose sprite is null adds nothing to the bounds.
    EXPECT_EQ(marks->Mesh().Bounds(), (Rect{30, 40, 40, 20}));
    marks->AddOrUpdateDrawCell(1, 0, {10, 0}, 90);
    // Key 1 is reused, so the old cell is gone. Turned by 90 degrees around (110, 50), the sprite
    // is 20 wide and 40 high and starts at (100, 30).
    EXPECT_LT(glm::distance(marks->Mesh().Bounds().Min(), Vec2(100, 30)), 1e-3f);
    EXPECT_TRUE(marks->RemoveDrawCellByUid(1));
    EXPECT_TRUE(marks->Mesh().IsEmpty());
}

}  // namespace
}  // namespace tyrsk
