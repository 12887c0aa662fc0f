#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <random>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/render/AreaAllocator.h"
#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"
#include "support/core/LogCapture.h"

namespace engine {
namespace {

constexpr Color32 kRed{255, 0, 0, 255};

TEST(BitmapTest, SvgIsScaledAndSurvivesPng) {
    const Bitmap picture =
        Bitmap::FromSvg(R"(<svg width="10" height="6"><rect width="5" height="3" fill="red"/></svg>)", 2);
    ASSERT_EQ(picture.Width(), 20);
    ASSERT_EQ(picture.Height(), 12);
    EXPECT_EQ(picture.At(9, 5), kRed);
    EXPECT_EQ(picture.At(10, 5), (Color32{255, 0, 0, 0}));
    EXPECT_TRUE(Bitmap::FromPng(picture.ToPng()) == picture);
}

TEST(BitmapTest, DamagedFilesAreRefused) {
    const std::vector<uint8_t> png = Bitmap(8, 8, kRed).ToPng();
    for (const size_t length : {size_t(0), size_t(10), png.size() / 2}) {
        EXPECT_THROW(Bitmap::FromPng({png.data(), length}), zevrin::InvalidDataError) << length;
    }
    EXPECT_THROW(Bitmap::FromSvg("no picture"), zevrin::InvalidDataError);
}

TEST(AreaAllocatorTest, AreasNeverOverlapAndReleasedSpaceIsReused) {
    AreaAllocator space(256, 256);
    std::mt19937 random(1);
    std::vector<PixelRect> held;
    for (int turn = 0; turn < 2000; ++turn) {
        if (!held.empty() && random() % 5 < 2) {
            std::swap(held[random() % held.size()], held.back());
            space.Release(held.back());
            held.pop_back();
        } else if (const auto a = space.Allocate(int(1 + random() % 60), int(1 + random() % 60))) {
            ASSERT_TRUE(a->x + a->width <= 256 && a->y + a->height <= 256);
            for (const PixelRect& b : held) {
                ASSERT_TRUE(a->x >= b.x + b.width || b.x >= a->x + a->width || a->y >= b.y + b.height ||
                            b.y >= a->y + a->height);
            }
            held.push_back(*a);
        }
    }
    for (const PixelRect& area : held) space.Release(area);
    EXPECT_TRUE(space.Allocate(256, 256));
}

TEST(SpriteTest, APageIsCreatedForTheFirstDrawnSpriteAndFreedWithTheLast) {
    const SpriteInfo info{.name = "bar", .border = {5, 0, 5, 0}, .density = 2};
    SpritePtr first = Sprite::Create(Bitmap(40, 20, kRed), info, PageGroup::World);
    SpritePtr second = Sprite::Create(Bitmap(90, 30, kRed), info, PageGroup::World);
    EXPECT_EQ(first->Size(), Vec2(20, 10));
    EXPECT_EQ(TexturePages::Instance().PageCount(PageGroup::World), 0);

    EXPECT_EQ(&first->GetTexture(), &second->GetTexture());
    EXPECT_EQ(&first->Grey().GetTexture(), &first->GetTexture());
    EXPECT_FLOAT_EQ((first->InnerUv().right - first->InnerUv().left) * 2,
                    first->OuterUv().right - first->OuterUv().left);
    EXPECT_THROW(Sprite::Create(Bitmap()), zevrin::InvalidDataError);

    first = second = nullptr;
    EXPECT_EQ(TexturePages::Instance().PageCount(PageGroup::World), 0);
}

TEST(TextureTest, ARendererGetsEachPictureOnceAndSkipsDamagedOnes) {
    const auto texture = Texture::Create(16, 16);
    std::vector<uint8_t> cutShort = Bitmap(2, 2).ToPng();
    cutShort.resize(30);
    texture->Put(8, 8, PictureSource::FromPng(cutShort));
    texture->Remove(texture->Put(4, 4, Bitmap(2, 2)));
    texture->Put(1, 1, Bitmap(2, 2, kRed), 1);

    zevrin::LogCapture log;
    std::vector<PixelRect> taken;
    Texture::PictureId next = 0;
    for (int frame = 0; frame < 2; ++frame) {
        texture->ReadFrom(next, [&](const PixelRect& area, const Bitmap& rows) {
            taken.push_back(area);
            EXPECT_TRUE(rows == Bitmap(4, 4, kRed));
        });
    }
    EXPECT_EQ(taken, std::vector{(PixelRect{0, 0, 4, 4})});
    EXPECT_EQ(log.TakeErrors().size(), 1u);
}

TEST(DrawListTest, ABatchEndsOnlyWithItsTextureBlendOrClip) {
    const auto texture = Texture::Create(4, 4);
    DrawList list;
    list.Reset({100, 100});
    const auto drawCallsAfter = [&](const Texture* used, BlendMode blend = BlendMode::Normal) {
        list.AddQuads(used, 1, blend);
        return list.DrawCallCount();
    };
    EXPECT_EQ(drawCallsAfter(texture.get()), 1u);
    list.PushClip({-5, -5, 200, 200});
    EXPECT_EQ(drawCallsAfter(texture.get()), 1u);
    list.PushClip({90, 0, 50, 10});
    EXPECT_EQ(drawCallsAfter(texture.get()), 2u);
    EXPECT_EQ(drawCallsAfter(texture.get(), BlendMode::Additive), 3u);
    EXPECT_EQ(drawCallsAfter(nullptr, BlendMode::Additive), 4u);
    EXPECT_EQ(list.Batches()[1].clip, (Rect{90, 0, 10, 10}));
    EXPECT_EQ(list.IndicesOf(0)[6], 4u);
    EXPECT_EQ(list.IndicesOf(1)[0], 0u);
}

TEST(DrawListTest, QuadsAndTrianglesShareABatch) {
    DrawList list;
    list.Reset({100, 100});
    list.AddQuads(nullptr, 2);
    list.AddTriangles(nullptr, 3, std::array{0u, 1u, 2u});
    list.AddQuads(nullptr, 1);
    EXPECT_EQ(list.DrawCallCount(), 1u);
    EXPECT_THAT(list.IndicesOf(0), testing::ElementsAre(0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4,  //
                                                        8, 9, 10, 11, 12, 13, 13, 14, 11));
}

}  // namespace
}  // namespace engine
