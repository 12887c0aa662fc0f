#include "engine/assets/Archive.h"

#include <gtest/gtest.h>

#include <random>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/ArchiveManifest.h"
#include "engine/assets/ArchiveRequests.h"
#include "engine/assets/AssetKind.h"
#include "engine/assets/BinaryFormat.h"
#include "engine/assets/PackedPicture.h"
#include "engine/assets/StoredSprite.h"
#include "engine/render/Sprite.h"
#include "engine/system/Files.h"
#include "support/core/TestPaths.h"

namespace engine {
namespace {

using zevrin::InvalidDataError;

/// An asset whose text is the name of another asset that it needs.
struct Chain {
    std::shared_ptr<const Chain> next;
};

const AssetKind<Chain> kChains({"chain"}, [](const ArchiveEntry& entry, Archive& archive) {
    return std::make_shared<Chain>(archive.Load<Chain>(entry.Text()));
});

ArchiveEntry Entry(std::string name, std::string kind, std::string_view text) {
    return {name, kind, "content/" + name, {text.begin(), text.end()}};
}

const std::string kHash(32, 'a');

TEST(Archive, FindsAssetsByNameAndTypeAndTheyRemainAfterItIsFreed) {
    ArchivePtr archive = Archive::FromBytes(
        Archive("ui/bag", {Entry("Bag", "chain", "end"), Entry("Bag", "txt", "words"), Entry("end", "chain", "")})
            .ToBytes());

    const auto text = archive->Load<TextAsset>("bag");
    EXPECT_EQ(archive->Load<TextAsset>("BAG"), text);
    EXPECT_EQ(archive->Load<Chain>("Bag")->next, archive->Load<Chain>("end"));
    EXPECT_FALSE(archive->Load<Sprite>("Bag"));
    EXPECT_FALSE(archive->Load<TextAsset>("../Bag"));
    archive.reset();
    EXPECT_EQ(text->text, "words");
}

TEST(Archive, AReopenedArchiveReusesUnchangedPicturesThatAreInUse) {
    const auto openAndLoad = [](int side) {
        const StoredSprite tree{.info = {.name = "tree"}, .picture = PackedPicture::Pack(Bitmap(side, side))};
        return Archive("a", {{"tree", StoredSprite::kSpriteKind, "", tree.ToBytes()}}).Load<Sprite>("tree");
    };
    SpritePtr held = openAndLoad(4);
    held->GetTexture();
    EXPECT_EQ(openAndLoad(4), held);
    EXPECT_EQ(openAndLoad(5)->Size().x, 5);
    held.reset();
    EXPECT_EQ(TexturePages::Instance().PageCount(PageGroup::Interface), 0);
}

TEST(PackedPicture, UnpacksTheSamePictureAndThrowsWhenDamaged) {
    std::mt19937 random(1);
    for (const int width : {1, 3, 200}) {
        Bitmap picture(width, 40);
        // The first rows have long runs of equal pixels, and the last rows are noise.
        size_t count = 0;
        for (Color32& pixel : picture.Pixels()) {
            const size_t row = count++ / size_t(width);
            if (random() % 40 < row) pixel.r = uint8_t(random() % (row * 6));
        }
        const std::vector<uint8_t> packed = PackedPicture::Pack(picture);
        EXPECT_TRUE(PackedPicture::Open(packed).Read() == picture) << width;
        EXPECT_ANY_THROW(PackedPicture::Open({packed.begin(), packed.end() - 1}).Read());
    }
    // Damages the first run: it repeats a pixel before the start, copies a row before the first, has an unknown type,
    // or is too long.
    for (const uint8_t head : {0x40, 0x80, 0xc0, 0x04}) {
        std::vector<uint8_t> packed = PackedPicture::Pack(Bitmap(2, 2));
        constexpr size_t kFirstRun = 8;
        packed.at(kFirstRun) = head;
        EXPECT_THROW(PackedPicture::Open(packed).Read(), zevrin::InvalidDataError) << int(head);
    }
}

TEST(Archive, AnAssetThatCannotBeDecodedThrows) {
    Archive archive("a", {Entry("a", "chain", "b"), Entry("b", "chain", "a"), Entry("picture", "sprite", "junk")});
    EXPECT_THROW(archive.Load<Chain>("a"), InvalidDataError);
    EXPECT_THROW(archive.Load<Sprite>("picture"), InvalidDataError);
}

TEST(Archive, NoticesEveryMissingAndEveryChangedByte) {
    const auto check = [](const std::vector<uint8_t>& whole, auto read) {
        for (size_t i = 0; i < whole.size(); ++i) {
            EXPECT_THROW(read(std::span(whole).first(i)), InvalidDataError) << "cut at " << i;
            std::vector<uint8_t> changed = whole;
            changed[i] ^= 1;
            EXPECT_THROW(read(changed), InvalidDataError) << "changed at " << i;
        }
    };
    check(Archive("a", {Entry("a", "txt", "words")}).ToBytes(), Archive::FromBytes);
    check(ArchiveManifest{{{"a", {kHash}}}}.ToBytes(), ArchiveManifest::FromBytes);
}

TEST(Archive, RefusesAFalseCountWithAValidDigest) {
    for (const int32_t count : {-1, 1, INT32_MAX}) {
        BinaryFormat::Writer body;
        body.WriteText("a");
        body.WriteInt32(count);
        EXPECT_THROW(Archive::FromBytes(BinaryFormat::Seal("TYRSKAR1", body.bytes)), InvalidDataError) << count;
    }
}

TEST(ArchiveManifest, RefusesFileNamesOutsideItsFolder) {
    const ArchiveManifest manifests[] = {
        {{{"a", {"../../../../../../../etc/passwd/"}}}},
        {{{"a", {""}}}},
        {{{"../a", {kHash}}}},
        {{{"/a", {kHash}}}},
        {{{"a\\b", {kHash}}}},
        {{{"a", {kHash, {"unlisted"}}}}},
    };
    for (const ArchiveManifest& manifest : manifests) {
        EXPECT_THROW(ArchiveManifest::FromBytes(manifest.ToBytes()), InvalidDataError);
    }
}

TEST(ArchiveRequests, DivideLargeArchivesIntoSteps) {
    std::vector<ArchiveEntry> entries{Entry("other", "chain", "")};
    const std::string text(ArchiveOpenRequest::kBytesPerStep / AssetRequest::kAssetsPerStep, 'x');
    for (size_t i = 0; i <= AssetRequest::kAssetsPerStep; ++i) entries.push_back(Entry(std::to_string(i), "txt", text));
    const support::TempFolder folder;
    Files::WriteAllBytes(folder / "big", Archive("big", entries).ToBytes());

    ArchiveOpenRequest opening(folder.Path() + "\\big");
    EXPECT_FALSE(opening.Advance());
    ArchivePtr archive = opening.Advance();
    ASSERT_TRUE(archive);

    AssetRequest all(std::move(archive), AssetType::Of<TextAsset>());
    EXPECT_FALSE(all.Advance());
    EXPECT_TRUE(all.Advance());
    EXPECT_EQ(all.AllAssets().size(), AssetRequest::kAssetsPerStep + 1);
}

}  // namespace
}  // namespace engine
