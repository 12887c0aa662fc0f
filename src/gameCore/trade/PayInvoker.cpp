#include "gameCore/trade/PayInvoker.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Network/SentRequests.h"
#include "engine/scene/Declare.h"
#include "engine/system/Device.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/Recharge.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/login/sdk/SDKImpl.h"

namespace tyrsk {
namespace {

std::string PayerId() {
    const LoginDataCache& login = LoginDataCache::Instance();
    const NET_L2C_proof_result* proof = login.GetProofResult();
    const Device& device = Device::Instance();
    return Format("{0}#{1}#{2}#{3}#{4}", login.GetEnterServId(), Cache<RoleRegion>().playerRoleId(),
                  proof ? proof->dw_account_id : 0, device.applicationIdentifier, device.uniqueIdentifier);
}

}  // namespace

COMPONENT(PayInvoker, Component) {
    FIELD(productId);
    HANDLER(DoPay);
}

void PayInvoker::Pay(const std::string& productId) {
    const auto* product = config::Recharge::Find(productId);
    if (!product) return;
    const std::string orderId = std::to_string(ServerTime::Instance().GetServerTimeTotalMilliseconds());
    const auto* servers = CustomServerlistData::Instance();
    SentRequests::Instance().Add();
    SDKImpl::Instance().Pay(productId, product->goodsName, product->goodsPrice, orderId, PayerId(),
                            servers ? servers->aquireOrderUrl : "");
}

}  // namespace tyrsk
