#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Makes a button start a payment: `<Button component="PayInvoker" productId="yuanbao60" onClick="DoPay"/>`.
class PayInvoker : public Component {
public:
    /// Starts the platform's payment for a product of the Recharge table. The client does not use the platform's
    /// result. Does nothing for an unknown id.
    static void Pay(const std::string& productId);

    void DoPay() { Pay(productId); }

    std::string productId;
};

}  // namespace tyrsk
