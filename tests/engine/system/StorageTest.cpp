/*
 * Tests what the client keeps on disk: files, preferences, credentials and the queue that saves
 * them, and also the cryptographic functions. The fixture points the platform's folders into a
 * temporary one, and a new Runtime stands for a new start of the client, so a value read after
 * Restart must have come from disk. Several Runtimes on the same folders stand for several
 * clients, either on their own threads or switched on one thread.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/CredentialStore.h"
#include "engine/system/Crypto.h"
#include "engine/system/FileLock.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/Preferences.h"
#include "engine/system/SaveQueue.h"
#include "support/core/FullDisk.h"
#include "support/core/LogCapture.h"
#include "support/core/PrivateFile.h"
#include "support/core/TestPaths.h"

namespace engine {
namespace {

using namespace zevrin;

class Storage : public testing::Test {
protected:
    Storage() { Restart(); }

    void Restart() {
        // Destroys the old Runtime before it makes the new one. The folders have to be set again
        // afterwards, as for every Runtime in these tests.
        run.emplace();
        UseFolders();
    }
    void UseFolders() const {
        Platform::Instance().configFolder = home / "config";
        Platform::Instance().dataFolder = home / "data";
        Platform::Instance().workingFolder = home / "work";
    }

    support::TempFolder home;
    // Declared after home, so the Runtime ends while its folder still exists.
    std::optional<Runtime> run;
};

TEST_F(Storage, AWriteThatFailsHalfWayLeavesTheOldContent) {
    Files::WriteAllText("deep/file", "old");
    {
        const support::FullDisk disk(4);
        EXPECT_THROW(Files::WriteAllText("deep/file", "much too long"), IOError);
    }
    EXPECT_EQ(Files::ReadAllText(home / "work/deep/file"), "old");
    // The listing shows that the failed write leaves no partial file beside the old one.
    EXPECT_THAT(Files::List("deep"), testing::ElementsAre("file"));
    EXPECT_THROW(Files::ReadAllBytes("deep"), IOError);
}

TEST_F(Storage, PreferencesAreKeptForTheNextStart) {
    // The file holds lines such as "level=4", so an equals sign in a key or a line break in a
    // value would split the entry if written as it is. The value's %41% must also come back
    // unchanged, not decoded to a letter.
    Preferences::SetString("a=b", "一\n%41%");
    Preferences::SetInt("level", -3);
    Restart();
    EXPECT_EQ(Preferences::GetString("a=b"), "一\n%41%");
    EXPECT_EQ(Preferences::GetInt("level"), -3);
    // The stored text is no number, so the default of 7 is returned.
    EXPECT_EQ(Preferences::GetInt("a=b", 7), 7);
    EXPECT_FALSE(Preferences::Has("missing"));
}

TEST_F(Storage, AClientThatHangsKeepsOthersNeitherFromPlayingNorFromSaving) {
    Preferences::SetInt("level", 4);
    // Level 4 has to be in the file before the lock is taken, since the check below expects it
    // there while level 5 cannot be saved.
    SaveQueue::Instance().Finish();
    FileLock hanging;
    ASSERT_TRUE(hanging.TryTake(home / "config/preferences"));
    Preferences::SetInt("level", 5);
    EXPECT_EQ(Preferences::GetInt("level"), 5);
    EXPECT_EQ(Files::ReadAllText(home / "config/preferences"), "level=4\n");
    // Here preferences is a file, so no lock file can be created below it. TryTake still reports
    // success, and the caller is not kept waiting for a lock that can never exist.
    EXPECT_TRUE(FileLock().TryTake(home / "config/preferences/lock")) << "no file can have this name";
    // The lock is still held during this restart, yet level 5 has to reach the next start.
    Restart();
    EXPECT_EQ(Preferences::GetInt("level"), 5);
}

TEST_F(Storage, OnlyASaveThatTheDiskRefusesIsNoErrorOfTheClient) {
    LogCapture log;
    SaveQueue::Instance().Add("", [] { throw IOError("the disk is full"); });
    SaveQueue::Instance().Add("", [] { throw InvalidOperationError("a wrong key"); });
    SaveQueue::Instance().Finish();
    // Both jobs throw, but the IOError must not appear among the errors. The second job also shows
    // that the queue goes on after a failed one.
    EXPECT_THAT(log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("a wrong key")));
}

// Repeats this, because a lost wake-up needs Finish to come just when the thread begins to wait.
TEST_F(Storage, TheQueueFinishesWhileItsThreadBeginsToWait) {
    constexpr int kRounds = 200;
    std::atomic<int> saved = 0;
    for (int round = 1; round <= kRounds; ++round) {
        SaveQueue::Instance().Add("", [&] { ++saved; });
        while (saved < round) std::this_thread::yield();
        SaveQueue::Instance().Finish();
    }
}

TEST_F(Storage, CredentialsAreEncryptedAndPrivate) {
    CredentialStore::Set("password", "open sesame");
    Restart();
    EXPECT_EQ(CredentialStore::Get("password"), "open sesame");
    for (const std::string& path : {home / "config/credentials", home / "data/credentials.key"}) {
        EXPECT_THAT(Files::ReadAllText(path), testing::Not(testing::HasSubstr("sesame")));
        EXPECT_TRUE(support::IsPrivate(path)) << path;
    }

    auto damaged = Files::ReadAllBytes(home / "config/credentials");
    // One flipped bit in the middle must make the store give an empty password, not a changed one
    // or an exception.
    damaged[damaged.size() / 2] ^= 1;
    Files::WriteAllBytes(home / "config/credentials", damaged);
    Restart();
    EXPECT_EQ(CredentialStore::Get("password"), "");
}

TEST_F(Storage, TwoClientsCanWriteAtTheSameTimeWithoutLoss) {
    constexpr int kRounds = 20;
    // Each thread creates its own Runtime, so the two act as separate clients that share the
    // folders.
    const auto play = [this](const std::string& name) {
        const Runtime client;
        UseFolders();
        for (int round = 0; round < kRounds; ++round) {
            Preferences::SetInt(name + std::to_string(round), round);
            Preferences::Change("list", [&](const std::string& old) { return old + name; });
            CredentialStore::Set("username", name);
            CredentialStore::Set("password", name);
        }
    };
    { const std::jthread first(play, "a"), second(play, "b"); }
    // Both threads were joined at the end of the block above, so this start reads what the two
    // clients left.
    Restart();
    for (int round = 0; round < kRounds; ++round) {
        EXPECT_TRUE(Preferences::Has("a" + std::to_string(round)) && Preferences::Has("b" + std::to_string(round)));
    }
    // Each of the 40 changes appends one letter. A shorter list would mean that one client had
    // overwritten an addition of the other.
    EXPECT_EQ(Preferences::GetString("list").size(), 2u * kRounds);
    EXPECT_EQ(CredentialStore::Get("username").size(), 1u);
    // Either client may have written last, but the name and password must not be a mixture of
    // both.
    EXPECT_EQ(CredentialStore::Get("username"), CredentialStore::Get("password"));
}

TEST_F(Storage, EachClientHasItsOwnAccountAndRemovesNoOther) {
    const auto logIn = [](const std::string& name) {
        CredentialStore::Set("username", name);
        CredentialStore::Set("password", "same");
        SaveQueue::Instance().Finish();
    };
    const auto logOut = [] {
        CredentialStore::Remove("username");
        CredentialStore::Remove("password");
        SaveQueue::Instance().Finish();
    };
    Runtime other;
    UseFolders();
    // Creating the other Runtime made it the current one, so the first has to be chosen again
    // before it logs in.
    run->MakeCurrent();
    logIn("a");
    {
        const Runtime::Scope scope(other);
        logIn("b");
    }
    // Client b saved later, but the first client still sees the account it logged in with.
    EXPECT_EQ(CredentialStore::Get("username"), "a");
    logOut();
    EXPECT_EQ(CredentialStore::Get("username"), "");

    const Runtime next;
    UseFolders();
    // Logging out removed a's account and left b's, which a newly started client now takes over.
    // Once that client logs out too, the last one finds nothing.
    EXPECT_EQ(CredentialStore::Get("username") + CredentialStore::Get("password"), "bsame");
    logOut();
    const Runtime last;
    UseFolders();
    EXPECT_EQ(CredentialStore::Get("username") + CredentialStore::Get("password"), "");
}

TEST(Crypto, MatchesPublishedVectors) {
    using namespace Crypto;
    EXPECT_EQ(Md5Hex(AsBytes("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(HmacSha1(AsBytes("Jefe"), AsBytes("what do ya want for nothing?"))),
              "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_EQ(ToBase64(AsBytes("foob")), "Zm9vYg==");
    EXPECT_EQ(ToHex(PublicKeyOf(*FromHex("9d61b19deffd5a60ba844af492ec2cc44449c5697b326919703bac031cae7f60"))),
              "d75a980182b10ab7d54bfed3c964073a0ee172f3daa62325af021a68f707511a");
}

TEST(Crypto, AcceptsOnlyDataSignedWithTheKey) {
    using namespace Crypto;
    const Bytes key = RandomBytes(kKeyBytes);
    const std::string publicKey = ToHex(PublicKeyOf(key));
    Bytes pack{1, 2, 3};
    // The signature is computed before pack grows, so it covers the three bytes of data and then
    // follows them.
    std::ranges::copy(Sign(key, pack), std::back_inserter(pack));
    EXPECT_EQ(OpenSigned(publicKey, pack).value().size(), 3u);

    // An empty key, one that is not hexadecimal, and a well-formed key that belongs to another
    // pair.
    for (const std::string& wrong : {std::string(), std::string("zz"), ToHex(PublicKeyOf(RandomBytes(kKeyBytes)))}) {
        EXPECT_FALSE(OpenSigned(wrong, pack));
    }
    // The data alone, with its signature cut off.
    EXPECT_FALSE(OpenSigned(publicKey, std::span(pack).first(3)));
    pack[0] ^= 1;
    EXPECT_FALSE(OpenSigned(publicKey, pack));
}

}  // namespace
}  // namespace engine
