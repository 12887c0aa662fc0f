#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/render/Bitmap.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "gameConfigs/ConfigFileUnpack.h"
#include "pack/IconFile.h"
#include "pack/ProgramUpdate.h"
#include "pack/Signature.h"
#include "support/core/TestPaths.h"

namespace pack {
namespace {

using engine::Files;

TEST(PackageTest, AProgramUpdateHasEveryFileBelowItsPathAndIsSigned) {
    const support::TempFolder folder;
    Files::WriteAllText(folder / "game/bin/tyrsk.exe", std::string("MZ\0\n", 4));
    Files::WriteAllText(folder / "game/content/package/resources", "theme");
    const auto key = LoadOrMakeKey(folder / "signing.key");
    EXPECT_THROW(MakeProgramUpdate(folder / "game", key), zevrin::InvalidDataError) << "clients need its version";
    Files::WriteAllText(folder / "game/version", "1.3.0\n");

    const auto update = MakeProgramUpdate(folder / "game", key);
    EXPECT_TRUE(engine::Crypto::OpenSigned(engine::Crypto::ToHex(engine::Crypto::PublicKeyOf(key)), update));
    const tyrsk::ConfigFileUnpack files(update);
    EXPECT_THAT(files.GetFileList(), testing::ElementsAre("bin/tyrsk.exe", "content/package/resources", "version"));
    EXPECT_EQ(files.TryGetFileText("bin/tyrsk.exe"), std::string("MZ\0\n", 4));

    Files::WriteAllBytes(folder / "pc.bin", update);
    UnpackProgramUpdate(folder / "pc.bin", folder / "unpacked");
    EXPECT_EQ(MakeProgramUpdate(folder / "unpacked", key), update);
}

TEST(PackageTest, TheIconHasAPictureInEachSize) {
    const auto icon = MakeIconFile(Files::ReadAllText(support::SourcePath("cmake/windows/icon.svg")));
    const auto number = [&](size_t at) { return icon[at] | icon[at + 1] << 8 | icon[at + 2] << 16; };
    const size_t count = icon[4];
    EXPECT_GE(count, 4U);
    for (size_t entry = 6; entry < 6 + 16 * count; entry += 16) {
        const auto picture = std::span(icon).subspan(number(entry + 12), number(entry + 8));
        EXPECT_EQ(engine::Bitmap::FromPng(picture).Width(), icon[entry] == 0 ? 256 : icon[entry]);
    }
}

}  // namespace
}  // namespace pack
