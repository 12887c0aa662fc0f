#include "sandbox/account/Account.h"

namespace sandbox {

Account* Accounts::Find(const std::string& name) {
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : &found->second;
}

Account* Accounts::Find(int32_t id) {
    for (auto& [name, account] : byName) {
        if (account.id == id) return &account;
    }
    return nullptr;
}

Account& Accounts::FindOrCreate(const std::string& name) {
    Account& account = byName[name];
    if (account.id == 0) {
        account.id = ++lastId;
        account.name = name;
    }
    return account;
}

Account* AccountOf(Session& session) {
    return session.State<Ref<Account>>().Get();
}

}  // namespace sandbox
