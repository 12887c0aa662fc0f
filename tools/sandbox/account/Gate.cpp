// The gate checks the account's ticket. Then the client joins a game server.

#include "Zevrin.CoreModule/Random.h"
#include "gameProtocal/tyrsk/Login.h"
#include "sandbox/Sandbox.h"
#include "sandbox/account/Account.h"

namespace sandbox {

namespace {

constexpr int32_t kTicketRefused = 1;
constexpr int32_t kNotProved = 100;

Account* AccountOfTicket(const NET_C2L_proof_sdk_ticketid& ticket) {
    const std::string name = ticket.szUserid.Text();
    const std::string token = ticket.szTicketid.Text();
    if (name.empty() || token.empty()) return nullptr;

    // A ticket without a code comes from a distribution channel. The sandbox cannot ask the channel, so it accepts the
    // ticket.
    if (ticket.szCode.Text().empty()) return &Accounts::Instance().FindOrCreate("channel:" + name);
    Account* account = Accounts::Instance().Find(name);
    return account && account->token == token ? account : nullptr;
}

}  // namespace

ANSWER(NET_C2L_proof_sdk_ticketid) {
    Account* account = AccountOfTicket(request);
    session.Send(NET_C2L_proof_sdk_ticketid_result{
        .dwErrorID = account ? 0 : kTicketRefused, .szUserid = request.szUserid, .szCode = request.szCode});
    if (!account) return;

    account->verifyCode = Random::Shared().Next();
    account->serverId = request.dw_world_name_crc;
    session.Send(NET_L2C_proof_result{.dwVerifyCode = *account->verifyCode,
                                      .dw_account_id = account->id,
                                      .szIP = Sandbox::Current().Address(ServerKind::Game)});
}

ANSWER(NET_SIC_join_game) {
    Account* account = Accounts::Instance().Find(request.dw_account_id);
    if (!account || account->verifyCode != request.dwVerifyCode) {
        return session.Send(NET_SIS_join_game{.dw_error_code = kNotProved});
    }
    session.State<Ref<Account>>() = account;
    session.Send(NET_SIS_join_game{});
    Raise(AccountJoined{session, *account, request.dwRoleID});
}

}  // namespace sandbox
