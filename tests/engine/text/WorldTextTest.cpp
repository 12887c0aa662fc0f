/*
 * Tests that names shown in the world are cheap to draw and that their glyphs are made and dropped
 * sensibly. The tests build a scene from a template, step it and compare vertices, draw calls and
 * the number of cached glyphs. That cache is shared by the whole process, so they compare counts
 * before and after rather than expect fixed totals.
 */
#include "engine/text/WorldText.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Display.h"
#include "engine/text/GlyphCache.h"
#include "support/engine/EngineTest.h"

namespace engine {
namespace {

class WorldTextTest : public support::EngineTest {};

TEST_F(WorldTextTest, MovingNamesNeedOneDrawCallAndNoNewGlyphs) {
    Node* world = LayoutTemplate("test", R"(
        <Node>
          <Node component="Camera" orthographicSize="3.6" position="0 10 0" rotation="90 0 0"/>
          <WorldText repeat="50" text="灰背狼$i" rotation="90 0 0"/>
        </Node>)")
                      .Instantiate();
    Step();
    // These counts, taken before the names move, are what the moved frame is compared with.
    const size_t vertices = Display::Instance().BuildFrame().Vertices().size();
    const size_t glyphs = GlyphCache::Instance().Count();
    ASSERT_GT(vertices, 0u);

    float x = -2;
    for (const WorldText* name : world->AllInChildren<WorldText>()) {
        // A step that is no whole number of pixels, so the check below shows that vertices are
        // rounded to whole positions. From -2 the 50 names reach about 1.9.
        x += 0.0777f;
        name->GetNode()->SetLocalPosition({x, 0, x});
    }
    const DrawList& frame = Display::Instance().BuildFrame();
    EXPECT_EQ(frame.DrawCallCount(), 1u);
    EXPECT_EQ(frame.Vertices().size(), vertices);
    EXPECT_EQ(GlyphCache::Instance().Count(), glyphs);
    for (const Vertex& vertex : frame.Vertices()) ASSERT_EQ(vertex.position, glm::round(vertex.position));

    for (WorldText* name : world->AllInChildren<WorldText>()) name->SetText("");
    EXPECT_TRUE(Display::Instance().BuildFrame().Vertices().empty());
}

TEST_F(WorldTextTest, CreatesTheGlyphsOfManyNamesOverSeveralFrames) {
    constexpr size_t kNames = 100, kMostGlyphs = 150, kQuads = 3 * 2;  // three characters with their outlines
    Node* world = LayoutTemplate("test", Format(R"(
        <Node>
          <Node component="Camera" orthographicSize="3.6" position="0 0 -10"/>
          <WorldText repeat="{0}"/>
        </Node>)",
                                                kNames))
                      .Instantiate();
    // Every name gets three characters that no other has, 300 in total. With fewer than 150 new
    // glyphs allowed in a frame, they need at least three frames.
    char32_t character = U'一';
    for (WorldText* name : world->AllInChildren<WorldText>()) {
        name->SetText(ToUtf8(std::u32string{character, character + 1, character + 2}));
        character += 3;
    }
    GlyphCache& cache = GlyphCache::Instance();
    size_t vertices = 0;
    // Here before is the count after the previous step, and made starts at 1 just to enter the
    // loop. It ends with the first step that creates nothing, so vertices then belongs to a
    // complete frame.
    for (size_t before = cache.Count(), made = 1; made > 0; before += made) {
        Step();
        vertices = Display::Instance().BuildFrame().Vertices().size();
        made = cache.Count() - before;
        EXPECT_LT(made, kMostGlyphs);
    }
    // 100 names with 6 quads of 4 vertices make 2400.
    EXPECT_EQ(vertices, kNames * kQuads * 4);
}

TEST(GlyphCache, RemovesUnusedGlyphs) {
    GlyphCache& cache = GlyphCache::Instance();
    const Glyph shown = cache.Find(U'剑', 18);
    constexpr size_t kMany = 4200;
    for (char32_t character = U'一'; character < U'一' + kMany; ++character) cache.Find(character, 6);
    // Fewer than 2100 of the 4200 glyphs may remain, so the cache must have dropped glyphs along
    // the way.
    EXPECT_LT(cache.Count(), kMany / 2);
    // The glyph found first must still have the region that was recorded in shown.
    EXPECT_EQ(cache.Find(U'剑', 18).region, shown.region);
}

}  // namespace
}  // namespace engine
