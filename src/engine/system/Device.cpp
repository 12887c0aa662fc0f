#include "engine/system/Device.h"

#include "engine/system/Crypto.h"

namespace engine {

using zevrin::AsBytes;

Device::Device() {
    uniqueIdentifier = Crypto::ToHex(Crypto::HmacSha1(AsBytes(applicationIdentifier), AsBytes(MachineIdentity())));
}

}  // namespace engine
