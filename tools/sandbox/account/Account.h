#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "sandbox/Session.h"

namespace sandbox {

/// A player's account. An area keeps what it has of an account, such as its roles, in `account.State<T>()`.
struct Account : States, Tracked {
    int32_t id = 0;
    std::string name;
    /// None for an account that came to be by logging in: it takes any password.
    std::optional<std::string> password;
    /// Of the latest login; the gate wants to see it.
    std::string token;
    /// Of the latest proof; the game server wants to see it.
    std::optional<int32_t> verifyCode;
    /// The server that the latest proof named.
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

/// The account that has joined on this connection; null until then.
Account* AccountOf(Session& session);

/// Raised after the answer to an accepted join. `roleId` is 0 unless the client is hopping between servers.
struct AccountJoined {
    Session& session;
    Account& account;
    int32_t roleId;
};

/// What the client keeps on the server for a leading role.
struct StoredSettings {
    /// At first only a length word of 0, which the client takes for its defaults without a warning.
    std::vector<uint8_t> data = {0, 0};
};

}  // namespace sandbox
