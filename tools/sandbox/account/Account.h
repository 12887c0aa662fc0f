#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "sandbox/Session.h"

namespace sandbox {

/// A player's account. Other source files store their own data about it in `account.State<T>()`, such as the account's
/// roles.
struct Account : States, Tracked {
    int32_t id = 0;
    std::string name;
    /// Empty for an account that was created without a registration. Such an account accepts every password.
    std::optional<std::string> password;
    /// The token of the latest login. The gate accepts only this token. The gate does not check the tokens of
    /// distribution channels.
    std::string token;
    /// The code that the gate sent when it last accepted the account. The game server accepts only this code.
    std::optional<int32_t> verifyCode;
    /// The server that the player had chosen when the gate last accepted the account.
    int32_t serverId = 0;
};

class Accounts : public Singleton<Accounts> {
public:
    Account* Find(const std::string& name);
    Account* Find(int32_t id);
    Account& FindOrCreate(const std::string& name);

private:
    std::map<std::string, Account> byName;
    int32_t lastId = 10000;
};

/// Returns the account that has joined the game on this connection, or null.
Account* AccountOf(Session& session);

/// Raised when an account has joined the game, after the reply to the client. `roleId` is 0 unless the client is
/// changing servers.
struct AccountJoined {
    Session& session;
    Account& account;
    int32_t roleId;
};

/// The settings of a leader that the client stores on the server.
struct StoredSettings {
    /// At first contains only a length of 0. The client then uses its defaults without a warning.
    std::vector<uint8_t> data = {0, 0};
};

}  // namespace sandbox
