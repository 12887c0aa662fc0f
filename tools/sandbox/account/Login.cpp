// The account server: login, registration and logout.

#include <algorithm>

#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/system/Crypto.h"
#include "sandbox/WebServer.h"
#include "sandbox/account/Account.h"

namespace sandbox {

/// The fields of a registration or a logout that the sandbox uses.
struct Credentials {
    std::string username;
    std::string password;
};

namespace {

namespace Crypto = engine::Crypto;

constexpr int kFactorBytes = 8;
constexpr size_t kTokenBytes = 16;

/// Adds the first factor to the first byte, the second to the second, and so on, and repeats the factors as needed. If
/// `sign` is -1, subtracts them instead.
std::string Mix(ConstSegment bytes, ConstSegment factors, int sign) {
    std::string text(AsText(bytes));
    for (size_t i = 0; i < text.size(); ++i) text[i] = char(text[i] + sign * factors[i % factors.size()]);
    return text;
}

Credentials ReadCredentials(ByteReader& body, ConstSegment factors) {
    const auto length = uint16_t(body.ReadInt16());
    return JsonHelper::Parse<Credentials>(Mix(body.ReadBytes(length), factors, -1));
}

std::string Refuse(std::string_view reason) {
    return Format(R"({{"error":"{0}"}})", reason);
}

std::string Admit(Account& account) {
    account.token = Crypto::ToHex(Crypto::RandomBytes(kTokenBytes));
    return Format(R"({{"userId":"{0}","token":"{1}"}})", account.id, account.token);
}

std::string LogIn(ByteReader& body, ConstSegment factors) {
    const std::string name = Mix(body.ReadBytes(body.ReadByte()), factors, -1);
    const ConstSegment digest = body.ReadBytes(body.ReadByte());
    Account& account = Accounts::Instance().FindOrCreate(name);
    if (account.password) {
        const std::string mixed = Mix(AsBytes(*account.password), factors, 1);
        if (!std::ranges::equal(digest, Crypto::Md5(AsBytes(mixed)))) return Refuse("账号或密码错误");
    }
    return Admit(account);
}

std::string Register(const Credentials& credentials) {
    if (IsBlank(credentials.username)) return Refuse("账号不能为空");
    if (Accounts::Instance().Find(credentials.username)) return Refuse("该账号已被注册");
    Account& account = Accounts::Instance().FindOrCreate(credentials.username);
    account.password = credentials.password;
    return Admit(account);
}

std::string LogOut(const Credentials& credentials) {
    Account* account = Accounts::Instance().Find(credentials.username);
    if (!account || (account->password && account->password != credentials.password)) {
        return R"({"errorCode":1,"info":"账号或密码错误"})";
    }
    account->token.clear();
    return R"({"errorCode":0})";
}

}  // namespace

ON(AccountRequest) {
    if (event.action == 'C') return;
    try {
        ByteReader body(event.body);
        const ConstSegment factors = body.ReadBytes(kFactorBytes);
        if (event.action == 'L') event.reply = LogIn(body, factors);
        if (event.action == 'R') event.reply = Register(ReadCredentials(body, factors));
        if (event.action == 'Z') event.reply = LogOut(ReadCredentials(body, factors));
    } catch (const Error&) {
        // Leaves the reply empty, so that the client receives "400 Bad Request".
    }
}

}  // namespace sandbox
