#include "gameCore/login/account/AccountEncrypt.h"

#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Clock.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Crypto.h"
#include "engine/system/Platform.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk {
namespace {

using namespace std::string_literals;

constexpr int64_t kFactor = 250'000'000'000;

struct AccountEncryptTest : testing::Test {
    Runtime runtime;
};

TEST_F(AccountEncryptTest, BuildsTheBodiesThatTheServerReads) {
    EXPECT_EQ(AsText(AccountEncrypt::EncryptVersionCheck()),
              "\x1b"
              "dulm2-C-WindowsPlayer-1.2.1");

    Platform::Instance().kind = PlatformKind::Android;
    EXPECT_EQ(Crypto::ToHex(AccountEncrypt::EncryptLogin(kFactor, "abc", "abc", "f00d")),
              Crypto::ToHex(AsBytes("\x1a"
                                    "dulm2-L-Android-1.2.1-f00d")) +
                  "004429353a000000" + "0361a68c" + "10" + Crypto::Md5Hex(AsBytes("\x61\xa6\x8c")));

    // With an encryption factor of 0, the text stays readable.
    const std::string noFactor(8, '\0');
    EXPECT_EQ(AsText(AccountEncrypt::EncryptRegister(0, {"a", "b", "1", "b"}, "")),
              "\x15"
              "dulm2-R-Android-1.2.1" +
                  noFactor + "\x3a\0"s + R"({"username":"a","password":"b","phone":"1","identity":"b"})");
    EXPECT_EQ(AsText(AccountEncrypt::EncryptLogout(0, {"a", "b"}, "")),
              "\x15"
              "dulm2-Z-Android-1.2.1" +
                  noFactor + "\x44\0"s + R"({"username":"a","password":"b","phone":"","email":"","verifyCode":0})");
}

TEST_F(AccountEncryptTest, RefusesTextsTooLongForTheirLengthField) {
    EXPECT_NO_THROW(AccountEncrypt::EncryptLogin(kFactor, std::string(255, 'a'), "p", ""));
    EXPECT_THROW(AccountEncrypt::EncryptLogin(kFactor, std::string(256, 'a'), "p", ""), ArgumentError);
    EXPECT_THROW(AccountEncrypt::EncryptRegister(kFactor, {"a", std::string(65536, 'p')}, ""), ArgumentError);
}

TEST_F(AccountEncryptTest, SignsAReceiptWithoutTheServerName) {
    Clock::Set(DateTime::UnixEpoch() + TimeSpan::FromMilliseconds(1'514'764'800'000 + 42));
    GAMECFG::Instance().encryptKey = "key";
    LoginDataCache& login = LoginDataCache::Instance();
    login.SetLoginedData({.userId = "lin"});
    login.SetProofResult({.dw_account_id = 7});
    login.SetEnterServInfo("青云山", 1);

    const std::string signedText = "account=7&role=0&produce=gems&time=42&user=lin";
    EXPECT_EQ(AsText(AccountEncrypt::EncryptPay("R", "gems")),
              "receipt=R&" + signedText +
                  "&server=青云山&sign=" + Crypto::ToBase64(Crypto::HmacSha1(AsBytes("key"), AsBytes(signedText))));
}

TEST_F(AccountEncryptTest, AnotherAccountGetsNoDataOfTheOldOne) {
    LoginDataCache& login = LoginDataCache::Instance();
    const tagSimRole role{.szRoleName = "林远", .dw_role_id = 5};
    login.SetLoginedData({.userId = "lin"});
    login.SetProofResult({.dw_account_id = 7});
    login.SetEnterServInfo("青云山", 1);
    login.SetPlayerSimRoleData(&role);

    login.SetLoginedData({.userId = "lin", .token = "renewed"});
    EXPECT_EQ(login.playerRoleName, "林远");
    EXPECT_EQ(login.playerRoleId, 5);

    login.SetLoginedData({.userId = "su"});
    EXPECT_FALSE(login.GetProofResult());
    EXPECT_FALSE(login.PlayerSimRoleData());
    EXPECT_EQ(login.playerRoleId, 0);
    EXPECT_EQ(login.GetEnterServName(), "");
}

}  // namespace
}  // namespace tyrsk
