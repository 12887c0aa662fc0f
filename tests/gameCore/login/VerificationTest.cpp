#include <gtest/gtest.h>

#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/Account.h"
#include "support/game/RouteTest.h"

namespace tyrsk {
namespace {

struct VerificationTest : support::RouteTest {
    VerificationTest() {
        ReceivePlayer();
        OpenView("VerificationView");
    }
};

TEST_F(VerificationTest, SendsOnlyWellFormedNumbers) {
    const struct {
        const char *field, *text, *button, *key;
    } cases[] = {{"phone", "", "获取验证码", "E_Verify_6"},
                 {"code", "", "绑定", "E_Verify_4"},
                 {"code", "12345", "绑定", "E_Verify_3"},
                 {"phone", "1380000000", "获取验证码", "E_Verify_5"},
                 {"code", "9999999999", "绑定", "E_Verify_3"}};
    for (const auto& bad : cases) {
        Fill(bad.field, bad.text);
        Click(bad.button);
        EXPECT_EQ(Toast(), StringConfig::GetValue(bad.key)) << bad.text;
    }
    Fill("phone", "13800000000");
    Click("获取验证码");
    Fill("code", "123456");
    Click("绑定");
    ASSERT_EQ(Sent<NET_C2S_VerifyPhone>().size(), 1u);
    EXPECT_EQ(Sent<NET_C2S_VerifyPhone>()[0].n64Number, 13800000000);
    ASSERT_EQ(Sent<NET_C2S_VerifyPhoneKey>().size(), 1u);
    EXPECT_EQ(Sent<NET_C2S_VerifyPhoneKey>()[0].nKey, 123456);
}

TEST_F(VerificationTest, ARefusalAlwaysShowsItsErrorCode) {
    for (const int code : {1, 2, 7, 8}) {
        Receive(NET_S2C_VerifyPhoneResult{.nError = code});
        EXPECT_EQ(Toast(), Format("手机绑定失败（{0}）", code));
    }
}

TEST_F(VerificationTest, WaitsAMinuteBetweenCodesAndShowsTheBoundNumber) {
    Receive(NET_S2C_VerifyPhoneResult{.nError = 22});
    Advance(1.5f);
    EXPECT_EQ(TextOf("NextGetVerifyCodeWait"), StringConfig::GetFormatValue("E_Verify_7", 58));
    EXPECT_FALSE(Sees("获取验证码"));
    Advance(58);
    EXPECT_TRUE(Sees("获取验证码"));

    Receive(NET_S2C_VerifyPhoneResult{.n64Phone = 13800000000});
    Step();
    EXPECT_EQ(Cache<RoleRegion>().bindPhone(), 13800000000);
    EXPECT_TRUE(SeesText("已绑定手机：13800000000"));
    EXPECT_TRUE(SeesText(StringConfig::GetValue("E_Verify_8")));
}

}  // namespace
}  // namespace tyrsk
